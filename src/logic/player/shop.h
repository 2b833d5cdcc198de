#pragma once
#include <initializer_list>
#include <list>
#include <set>
#include <string>
#include <vector>

#include "logic/player/vendor.h"
#include "logic/rewards/reward.h"
#include "online/records/rewards.h"

namespace data {
enum class ChestType : int;
enum class RewardSourceType : int;
}  // namespace data

namespace GameLogic {
// The next level of a prestige buff, as the store offers it.
struct PrestigeBuffOffer {
  std::string BuffId;
  int Level = 0;
  friend bool operator==(const PrestigeBuffOffer&, const PrestigeBuffOffer&) = default;
};

// What is offered to the player, and what waits for him.
struct Shop {
  double NextGachaTimeStamp = 0;  // the next free summon, in server time
  std::vector<PrestigeBuffOffer> PrestigeBuffOffers;
  PrestigeBuffOffer LastPurchasedPrestigeBuff;
  online::UserIVIStateData IVIState;              // rewards for watching videos
  online::UserFOMOStateData FOMOState;            // the store whose goods change by the hour
  online::UserLTOStateData LTOState;              // offers that end
  std::vector<int> ClaimedOneTimeOfferRewardIDs;  // ascending
  std::list<Reward> UnclaimedRewards;             // the oldest first; who holds one keeps that one
  std::set<std::string> ClaimedHashes;  // of those that are taken, though the server may not know yet
  GameLogic::Vendor Vendor, PetVendor{Vendor::VendorType::PetVendor};
  online::PassiveProgress UnshownEarnings;  // is his already, and waits to be shown
  int64_t EarningsPaidUntil = 0;  // the hours before that, though no save may have told the server yet
  int MysteryChestsWithCoinsConsumed = 0;
  bool HasPurchasedStarterBundle = false, HasOpenedStarterBundleOfferFromTaskPanel = false;
  FIELDS(MysteryChestsWithCoinsConsumed, HasPurchasedStarterBundle,
         HasOpenedStarterBundleOfferFromTaskPanel)  // saved; the server has places for the rest

  // Of the unclaimed rewards the newest first
  std::vector<Ref<Reward>> GetUnclaimedRewardsFromSource(data::RewardSourceType);
  std::vector<Ref<Reward>> GetUnclaimedRewardsFromChestType(data::ChestType);
  std::vector<Ref<Reward>> GetUnclaimedRewardsFromChestTypes(
      std::initializer_list<data::ChestType>);  // but of these the oldest first
  int getUnclaimedRewardCount(data::ChestType) const;
  int64_t earliestVideoRefresh() const;  // when something new comes for watching videos
};
}  // namespace GameLogic
