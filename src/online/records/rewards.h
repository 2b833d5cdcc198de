#pragma once
#include "data/enums/growing.h"
#include "data/enums/rewards.h"

// Rewards and offers. Never reorder FIELDS: records are sent as arrays.
namespace online {
// A reward from the server. Amounts of 0 or less give nothing.
struct RemoteRewardData {
  FreeText RewardID;
  FreeText RewardType;  // name of a member of data::ChestType
  FreeText Hash;        // the server's id for a reward that has to be claimed there; else empty
  int CurrencyPremium = 0, CurrencySquadStats = 0, CurrencySquadPerks = 0, CurrencyPrestige = 0;
  int PotionFrenzy = 0, PotionRevive = 0, PotionXP = 0;
  int PlayerXP = 0;
  int BoostEvent = 0, BoostPrestige = 0;  // not used
  FreeText MonsterID;                     // the monster that the player gets, or whose materials he gets
  data::EvoMaterialType MonsterEvoMaterialID{};
  int MonsterEvoMaterialCount = 0;
  FreeText PetID;
  data::EvoMaterialType PetEvoMaterialID{};
  int PetEvoMaterialCount = 0;
  int CurrencySquadStatsEnemyCount = 0;  // adds the coins that this number of defenders would drop
  data::RewardSourceType Source{};
  int WonInDistrict = 0;   // district that determines the coins, from 1; 0: the current one
  FreeText PremiumPackId;  // id of the bought pack of gems, which decides the reward's picture; else empty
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
  int64_t Until = 0;  // until when the monsters have earned this, in seconds since 1970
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
  int64_t CounterRefreshTimeStamp = 0;  // when the number of claimed gifts starts again from 0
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

// The player's limited-time offer (LTO) and his first-time offer (FTO).
struct UserLTOStateData {
  int64_t FTOExpiryTimeStamp = 0;
  int64_t CurrentLTOExpiryTimeStamp = 0;
  FreeText CurrentLTOId;
  Reserved Unused;
  FIELDS(FTOExpiryTimeStamp, CurrentLTOExpiryTimeStamp, CurrentLTOId, Unused)
  void sanitise();
};
}  // namespace online
