#pragma once
#include "data/enums/growing.h"
#include "data/enums/rewards.h"

// What the game server grants and offers. All records here and beside go over the wire as arrays of their
// members in the order of FIELDS: names may change, the order may not. Times are seconds since 1970.
namespace online {
// One grant. Amounts of 0 or less grant nothing of their kind.
struct RemoteRewardData {
  FreeText RewardID;
  FreeText RewardType;  // the name of a data::ChestType
  FreeText Hash;        // the server's name for this grant; consuming a reward that has one claims it
  int CurrencyPremium = 0, CurrencySquadStats = 0, CurrencySquadPerks = 0, CurrencyPrestige = 0;
  int PotionFrenzy = 0, PotionRevive = 0, PotionXP = 0;
  int PlayerXP = 0;
  int BoostEvent = 0, BoostPrestige = 0;  // not used
  // Materials of a monster, or the whole monster where tier and count are 0.
  FreeText MonsterID;
  data::EvoMaterialType MonsterEvoMaterialID{};
  int MonsterEvoMaterialCount = 0;
  FreeText PetID;
  data::EvoMaterialType PetEvoMaterialID{};
  int PetEvoMaterialCount = 0;
  int CurrencySquadStatsEnemyCount = 0;  // and as many coins as so many defenders would drop
  data::RewardSourceType Source{};
  int WonInDistrict = 0;   // from 1, whose defenders count; 0: where the player is
  FreeText PremiumPackId;  // in which the gems were bought; empty: in none
  FIELDS(RewardID, RewardType, Hash, CurrencyPremium, CurrencySquadStats, CurrencySquadPerks,
         CurrencyPrestige, PotionFrenzy, PotionRevive, PotionXP, PlayerXP, BoostEvent, BoostPrestige,
         MonsterID, MonsterEvoMaterialID, MonsterEvoMaterialCount, PetID, PetEvoMaterialID,
         PetEvoMaterialCount, CurrencySquadStatsEnemyCount, Source, WonInDistrict, PremiumPackId)
  void sanitise();
};

// What was earned while the game was closed.
struct PassiveProgress {
  int NumBossAdditionalDrops = 0;
  int NumBossKills = 0;
  int NumFloorCompletions = 0;
  int NumMinionKills = 0;
  int NumMinionKillsOnBossProgressStop = 0;  // while a boss could not be beaten
  int NumOverflowedMinionKills = 0;
  double PassiveCoinReward = 0, PassiveTokenReward = 0;
  double minionCoinDropRatio = 0;
  int64_t Until = 0;  // what is earned later comes another time
  FIELDS(NumBossAdditionalDrops, NumBossKills, NumFloorCompletions, NumMinionKills,
         NumMinionKillsOnBossProgressStop, NumOverflowedMinionKills, PassiveCoinReward, PassiveTokenReward,
         minionCoinDropRatio, Until)
  void sanitise();
};

// What the player gets for watching videos.
struct UserIVIStateData {
  FreeText SingleRewardID, SingleMonsterID;
  FreeText BundleRewardID, BundleMonsterID;
  int64_t BundleNextRefreshTimeStamp = 0;
  FreeText StoreRewardID, StoreMonsterID;
  int64_t StoreNextRefreshTimeStamp = 0;
  int64_t CounterRefreshTimeStamp = 0;  // when the count below starts again from 0
  int TotalClaimedCount = 0;
  FIELDS(SingleRewardID, SingleMonsterID, BundleRewardID, BundleMonsterID, BundleNextRefreshTimeStamp,
         StoreRewardID, StoreMonsterID, StoreNextRefreshTimeStamp, CounterRefreshTimeStamp, TotalClaimedCount)
  void sanitise();
};

// The store whose goods change with time.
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

// Offers that end: the one for new players, and the one of today.
struct UserLTOStateData {
  int64_t FTOExpiryTimeStamp = 0;
  int64_t CurrentLTOExpiryTimeStamp = 0;
  FreeText CurrentLTOId;
  Reserved Unused;
  FIELDS(FTOExpiryTimeStamp, CurrentLTOExpiryTimeStamp, CurrentLTOId, Unused)
  void sanitise();
};
}  // namespace online
