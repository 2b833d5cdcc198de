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
  online::UserFOMOStateData FOMOState;  // the shelf of the shop, whose goods change every few hours
  online::UserLTOStateData LTOState;    // the player's offers with a time limit
  // Some districts have a gift for each player who completes them. These are the numbers of the gifts that
  // the player has claimed, in ascending order.
  std::vector<int> ClaimedOneTimeOfferRewardIDs;
  // The oldest reward comes first. This is a list so that a `Ref` to a reward stays valid when others are
  // claimed.
  std::list<Reward> UnclaimedRewards;
  // The hashes of rewards that the player has claimed. The server may still send them as unclaimed until it
  // knows of the claim.
  std::set<std::string> ClaimedHashes;
  GameLogic::Vendor Vendor, PetVendor{Vendor::VendorType::PetVendor};
  online::PassiveProgress UnshownEarnings;  // offline earnings that are paid but not shown yet
  // The server time up to which offline earnings have been paid. 0: they have been paid up to the last save,
  // and the server knows when that was.
  int64_t EarningsPaidUntil = 0;
  int MysteryChestsWithCoinsConsumed = 0;
  bool HasPurchasedStarterBundle = false, HasOpenedStarterBundleOfferFromTaskPanel = false;
  // profileExtrasOf() saves only these members. Most others have fields of their own in the server's records.
  // Some are not saved at all, such as ClaimedHashes.
  FIELDS(MysteryChestsWithCoinsConsumed, HasPurchasedStarterBundle, HasOpenedStarterBundleOfferFromTaskPanel)

  // GetUnclaimedRewardsFromSource() and GetUnclaimedRewardsFromChestType() return the newest reward first.
  std::vector<Ref<Reward>> GetUnclaimedRewardsFromSource(data::RewardSourceType);
  std::vector<Ref<Reward>> GetUnclaimedRewardsFromChestType(data::ChestType);
  // Returns the unclaimed rewards in chests of these types, the oldest first. Nothing uses this yet.
  std::vector<Ref<Reward>> GetUnclaimedRewardsFromChestTypes(std::initializer_list<data::ChestType>);
  int getUnclaimedRewardCount(data::ChestType) const;
  // Returns the server time at which the rewards for watching videos change next: one of them is replaced, or
  // the count of claimed ones starts again from 0.
  int64_t earliestVideoRefresh() const;
};
}  // namespace GameLogic
