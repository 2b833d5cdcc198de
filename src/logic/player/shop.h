#pragma once
#include <cstdint>
#include <deque>
#include <string>
#include <vector>

#include "logic/rewards/reward.h"

namespace GameLogic {
// The next level of a prestige buff, as the store offers it.
struct PrestigeBuffOffer {
  std::string BuffId;
  int Level = 0;
  friend bool operator==(const PrestigeBuffOffer&, const PrestigeBuffOffer&) = default;
};

// Rewards for watching videos. Times are server time.
struct UserIVIState {
  std::string SingleRewardID, SingleMonsterID;
  std::string BundleRewardID, BundleMonsterID;
  int64_t BundleNextRefreshTimeStamp = 0;
  std::string StoreRewardID, StoreMonsterID;
  int64_t StoreNextRefreshTimeStamp = 0;
  int64_t CounterRefreshTimeStamp = 0;
  int TotalClaimedCount = 0;
  bool CanClaimDoubleEarnings = true;

  int64_t EarliestRefresh() const;
};

// The store whose goods change by the hour.
struct FOMOItem {
  std::string RewardId, MonsterId, CostId;
  int SlotIndex = 0;
  bool IsClaimed = false;
};
struct UserFOMOState {
  std::string SetID;
  int64_t NextRefreshTimeStamp = 0;
  std::vector<FOMOItem> StoreItems;
};

// Offers that end: one for new players, then others.
struct UserLTOState {
  int64_t FTOExpiryTimeStamp = 0, CurrentLTOExpiryTimeStamp = 0;
  std::string CurrentLTOId;
  std::vector<std::string> PurchasedOffers;
};

// What is offered to the player, and what waits for him.
struct Shop {
  double NextGachaTimeStamp = 0;  // the next free summon, in server time
  std::vector<PrestigeBuffOffer> PrestigeBuffOffers;
  PrestigeBuffOffer LastPurchasedPrestigeBuff;
  UserIVIState IVIState;
  UserFOMOState FOMOState;
  UserLTOState LTOState;
  std::vector<int> ClaimedOneTimeOfferRewardIDs;  // ascending
  std::deque<Reward> UnclaimedRewards;            // the oldest first
};
}  // namespace GameLogic
