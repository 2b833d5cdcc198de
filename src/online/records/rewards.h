#pragma once
#include "data/enums/growing.h"
#include "data/enums/rewards.h"

// What the game server grants and offers. Times are in seconds since 1970.
//
// Never change the order of FIELDS: records are sent as arrays in this order.
namespace online {
// A reward from the server, which can contain several things.
struct RemoteRewardData {
  FreeText RewardID;
  FreeText RewardType;  // name of a data::ChestType, not of a data::RewardType
  // The server's id for this reward. A reward with a hash is claimed at the server when the player gets it.
  FreeText Hash;
  int CurrencyPremium = 0, CurrencySquadStats = 0, CurrencySquadPerks = 0, CurrencyPrestige = 0;
  int PotionFrenzy = 0, PotionRevive = 0, PotionXP = 0;
  int PlayerXP = 0;
  int BoostEvent = 0, BoostPrestige = 0;  // not used
  // The monster to which the materials belong. If there are no materials, the reward is the monster itself.
  FreeText MonsterID;
  data::EvoMaterialType MonsterEvoMaterialID{};
  int MonsterEvoMaterialCount = 0;
  FreeText PetID;
  data::EvoMaterialType PetEvoMaterialID{};
  int PetEvoMaterialCount = 0;
  int CurrencySquadStatsEnemyCount = 0;  // adds the coins that this number of defenders would drop
  data::RewardSourceType Source{};
  // The district, from 1, on which the number of coins depends; 0: the profile's current one.
  int WonInDistrict = 0;
  FreeText PremiumPackId;  // id of the pack whose picture and sound the reward's gems get; empty: none
  FIELDS(RewardID, RewardType, Hash, CurrencyPremium, CurrencySquadStats, CurrencySquadPerks,
         CurrencyPrestige, PotionFrenzy, PotionRevive, PotionXP, PlayerXP, BoostEvent, BoostPrestige,
         MonsterID, MonsterEvoMaterialID, MonsterEvoMaterialCount, PetID, PetEvoMaterialID,
         PetEvoMaterialCount, CurrencySquadStatsEnemyCount, Source, WonInDistrict, PremiumPackId)
  void sanitise();
};

// What the monsters have earned while the player was away.
struct PassiveProgress {
  int NumBossAdditionalDrops = 0;
  int NumBossKills = 0;
  int NumFloorCompletions = 0;
  int NumMinionKills = 0;
  int NumMinionKillsOnBossProgressStop = 0;  // not used: always 0
  int NumOverflowedMinionKills = 0;
  double PassiveCoinReward = 0, PassiveTokenReward = 0;
  double minionCoinDropRatio = 0;
  // Offline earnings have been counted up to this time, in seconds since 1970.
  int64_t Until = 0;
  FIELDS(NumBossAdditionalDrops, NumBossKills, NumFloorCompletions, NumMinionKills,
         NumMinionKillsOnBossProgressStop, NumOverflowedMinionKills, PassiveCoinReward, PassiveTokenReward,
         minionCoinDropRatio, Until)
  void sanitise();
};

// The gifts that the player can get for watching videos.
struct UserIVIStateData {
  FreeText SingleRewardID, SingleMonsterID;
  FreeText BundleRewardID, BundleMonsterID;
  int64_t BundleNextRefreshTimeStamp = 0;
  FreeText StoreRewardID, StoreMonsterID;
  int64_t StoreNextRefreshTimeStamp = 0;
  int64_t CounterRefreshTimeStamp = 0;  // when TotalClaimedCount starts again from 0
  int TotalClaimedCount = 0;
  FIELDS(SingleRewardID, SingleMonsterID, BundleRewardID, BundleMonsterID, BundleNextRefreshTimeStamp,
         StoreRewardID, StoreMonsterID, StoreNextRefreshTimeStamp, CounterRefreshTimeStamp, TotalClaimedCount)
  void sanitise();
};

// An item in the shop. The shop gets new items every few hours.
struct UserFOMOItemData {
  FreeText RewardId, CostId;
  bool IsClaimed = false;
  int SlotIndex = 0;
  FreeText MonsterId;
  FIELDS(RewardId, CostId, IsClaimed, SlotIndex, MonsterId)
  void sanitise();
};
struct UserFOMOStateData {
  std::vector<UserFOMOItemData> StoreItems;
  int64_t NextRefreshTimeStamp = 0;
  FreeText SetID;
  FIELDS(StoreItems, NextRefreshTimeStamp, SetID)
  void sanitise();
};

// The player's limited-time offers: the one for new players (FTO), and the latest of the others (LTO).
struct UserLTOStateData {
  int64_t FTOExpiryTimeStamp = 0;
  int64_t CurrentLTOExpiryTimeStamp = 0;
  FreeText CurrentLTOId;
  Reserved Unused;
  FIELDS(FTOExpiryTimeStamp, CurrentLTOExpiryTimeStamp, CurrentLTOId, Unused)
  void sanitise();
};
}  // namespace online
