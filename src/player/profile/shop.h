#pragma once
#include <initializer_list>
#include <list>
#include <set>
#include <string>
#include <vector>

#include "online/records/rewards.h"
#include "player/profile/vendor.h"
#include "player/rewards/reward.h"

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

// What the player can buy or claim, and what he has already bought or claimed.
struct Shop {
  double NextGachaTimeStamp = 0;  // when the next free summon is ready, in server time
  std::vector<PrestigeBuffOffer> PrestigeBuffOffers;
  PrestigeBuffOffer LastPurchasedPrestigeBuff;
  online::UserIVIStateData IVIState;    // the player's rewards for watching videos
  online::UserFOMOStateData FOMOState;  // the goods of the shop that change every few hours
  online::UserLTOStateData LTOState;    // the player's offers with a time limit
  // Which of the districts' presents the player has claimed: their row numbers in OneOffRewardDatabase,
  // counted from 1.
  std::vector<int> ClaimedOneTimeOfferRewardIDs;
  // The oldest reward comes first. This is a list so that a `Ref` to a reward stays valid when others are
  // claimed.
  std::list<Reward> UnclaimedRewards;
  // Hashes of claimed rewards. They are ignored if the server still sends them as unclaimed.
  std::set<std::string> ClaimedHashes;
  GameLogic::Vendor Vendor, PetVendor{Vendor::VendorType::PetVendor};
  online::PassiveProgress UnshownEarnings;  // offline earnings that are paid but not shown yet
  // The server time up to which offline earnings are paid; 0: up to the last save.
  int64_t EarningsPaidUntil = 0;
  int MysteryChestsWithCoinsConsumed = 0;
  bool HasPurchasedStarterBundle = false, HasOpenedStarterBundleOfferFromTaskPanel = false;
  // The members that profileExtrasOf() saves. Others have fields in the server's records, or are not saved.
  FIELDS(MysteryChestsWithCoinsConsumed, HasPurchasedStarterBundle, HasOpenedStarterBundleOfferFromTaskPanel)

  // GetUnclaimedRewardsFromSource() and GetUnclaimedRewardsFromChestType() return the newest reward first.
  std::vector<Ref<Reward>> GetUnclaimedRewardsFromSource(data::RewardSourceType);
  std::vector<Ref<Reward>> GetUnclaimedRewardsFromChestType(data::ChestType);
  // Returns the unclaimed rewards in chests of these types, the oldest first. Nothing uses this yet.
  std::vector<Ref<Reward>> GetUnclaimedRewardsFromChestTypes(std::initializer_list<data::ChestType>);
  int getUnclaimedRewardCount(data::ChestType) const;
  // Returns the server time at which IVIState, the data about rewards for watching videos, becomes outdated.
  int64_t EarliestRefresh() const;
};
}  // namespace GameLogic
