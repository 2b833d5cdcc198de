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
// A level of a prestige buff that the store offers.
struct PrestigeBuffOffer {
  std::string BuffId;
  int Level = 0;
  friend bool operator==(const PrestigeBuffOffer&, const PrestigeBuffOffer&) = default;
};

// What the player can buy or claim at the moment.
struct Shop {
  double NextGachaTimeStamp = 0;  // when the next summon is free, in server time
  std::vector<PrestigeBuffOffer> PrestigeBuffOffers;
  PrestigeBuffOffer LastPurchasedPrestigeBuff;
  online::UserIVIStateData IVIState;              // rewards for watching videos
  online::UserFOMOStateData FOMOState;            // the shelf, whose goods change every few hours
  online::UserLTOStateData LTOState;              // offers with a time limit
  std::vector<int> ClaimedOneTimeOfferRewardIDs;  // presents of the road map, by number, ascending
  // Oldest first. This is a list so that a `Ref` to a reward stays valid when others are claimed.
  std::list<Reward> UnclaimedRewards;
  // Rewards that the player has claimed, by hash. The server may still send them as unclaimed for a moment.
  std::set<std::string> ClaimedHashes;
  GameLogic::Vendor Vendor, PetVendor{Vendor::VendorType::PetVendor};
  online::PassiveProgress UnshownEarnings;  // offline earnings that are paid but not shown yet
  // Up to this server time offline earnings are paid; 0: the server knows it from the last save.
  int64_t EarningsPaidUntil = 0;
  int MysteryChestsWithCoinsConsumed = 0;
  bool HasPurchasedStarterBundle = false, HasOpenedStarterBundleOfferFromTaskPanel = false;
  // Saved by possessionsOf(). The server's records have fields of their own for the other members.
  FIELDS(MysteryChestsWithCoinsConsumed, HasPurchasedStarterBundle, HasOpenedStarterBundleOfferFromTaskPanel)

  // These two functions return the newest reward first.
  std::vector<Ref<Reward>> GetUnclaimedRewardsFromSource(data::RewardSourceType);
  std::vector<Ref<Reward>> GetUnclaimedRewardsFromChestType(data::ChestType);
  // Returns the oldest reward first.
  std::vector<Ref<Reward>> GetUnclaimedRewardsFromChestTypes(std::initializer_list<data::ChestType>);
  int getUnclaimedRewardCount(data::ChestType) const;
  int64_t earliestVideoRefresh() const;  // when the next reward for a video is ready, in server time
};
}  // namespace GameLogic
