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
// One level of a boost that the player can buy.
struct PrestigeBuffOffer {
  std::string BuffId;
  int Level = 0;
  friend bool operator==(const PrestigeBuffOffer&, const PrestigeBuffOffer&) = default;
};

// What the player can buy or claim at the moment.
struct Shop {
  double NextGachaTimeStamp = 0;  // when the next free summon is ready, in server time
  std::vector<PrestigeBuffOffer> PrestigeBuffOffers;
  PrestigeBuffOffer LastPurchasedPrestigeBuff;
  online::UserIVIStateData IVIState;    // the player's rewards for watching videos
  online::UserFOMOStateData FOMOState;  // the goods of the shop that change every few hours
  online::UserLTOStateData LTOState;    // the player's offers with a time limit
  // Numbers of the presents on the road map that the player has claimed.
  std::vector<int> ClaimedOneTimeOfferRewardIDs;
  // In a list, a `Ref` to a reward stays valid when others are claimed.
  std::list<Reward> UnclaimedRewards;  // the oldest first
  // Hashes of claimed rewards, which the server may still send as unclaimed.
  std::set<std::string> ClaimedHashes;
  GameLogic::Vendor Vendor, PetVendor{Vendor::VendorType::PetVendor};
  online::PassiveProgress UnshownEarnings;  // offline earnings that are paid but not shown yet
  // The server time up to which offline earnings are paid; 0: up to the last save.
  int64_t EarningsPaidUntil = 0;
  int MysteryChestsWithCoinsConsumed = 0;
  bool HasPurchasedStarterBundle = false, HasOpenedStarterBundleOfferFromTaskPanel = false;
  // profileExtrasOf() saves these members: the server's records have no fields for them.
  FIELDS(MysteryChestsWithCoinsConsumed, HasPurchasedStarterBundle, HasOpenedStarterBundleOfferFromTaskPanel)

  // Return unclaimed rewards, the newest first.
  std::vector<Ref<Reward>> GetUnclaimedRewardsFromSource(data::RewardSourceType);
  std::vector<Ref<Reward>> GetUnclaimedRewardsFromChestType(data::ChestType);
  // Returns rewards in these types of chest, the oldest first; not used yet.
  std::vector<Ref<Reward>> GetUnclaimedRewardsFromChestTypes(std::initializer_list<data::ChestType>);
  int getUnclaimedRewardCount(data::ChestType) const;
  // Returns the server time of the next change of the rewards for watching videos.
  int64_t earliestVideoRefresh() const;
};
}  // namespace GameLogic
