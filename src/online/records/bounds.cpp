// Bounds for numbers and lists in records, because saves and answers can be forged. Add bounds for new fields
// here.
#include "engine/fields/sanitise.h"
#include "online/records/account.h"
#include "online/records/answers.h"
#include "online/records/events.h"
#include "online/records/inbox.h"
#include "online/requests.h"

namespace online {
namespace {
constexpr double highest = 1e6;  // limit for levels and similar numbers
constexpr double longestList = 1000;
// The limit for the materials of one tier. They can be broken down into 81 times as many, which must fit into
// an int.
constexpr int maxMaterials = 10'000'000;
constexpr double maxRewards = 10'000;       // limit for the number of rewards or hunt buffs in a list
constexpr double maxShopGoods = 100;        // limit for the number of goods in the shop
constexpr double endOfTime = 253402300799;  // the last second of the year 9999

constexpr auto times = [](auto&... moments) { clampFromZeroTo(endOfTime, moments...); };

void resetUnknownTier(data::EvoMaterialType& tier) {
  if (nameOf(tier).empty()) tier = {};
}
}  // namespace

// ---- Records of the profile, and requests that contain them

void PlayerStats::sanitise() {
  clampFromZeroTo(maxDistrict, HighestFloorReached);
  clampCounts(TotalPrestiges, TotalBossesKilled, CityBossesKilled, MissionsCompleted,
              TotalMissionSetsCompleted);
}
void BuffData::sanitise() { clampFromZeroTo(highest, BuffLevel); }
void PlayerData::sanitise() {
  times(NextGachaTimeStamp);
  clampFromZeroTo(longestList, PrestigeBuffs, CompletedTutorials);
}

void GameProgressStats::sanitise() {
  clampFromZeroTo(maxDistrict, HighestFloorReached);
  clampCounts(TotalBossesKilled, CityBossesKilled, MissionsCompleted);
}
void SquadUpgradeStats::sanitise() { clampFromZeroTo(highest, Upgrades); }
void MonsterSquadData::sanitise() { clampFromZeroTo(longestList, SquadIDs, SelectedIndex); }
void PerkData::sanitise() { clampFromZeroTo(highest, Level); }
void GameProgressData::sanitise() {
  clampFromZeroTo(maxDistrict, CurrentFloor);
  clampCounts(MinionsKilledOnFloor);
  clampFromZeroTo(longestList, SquadUpgradeStats, Perks);
}

void PlayerLevelData::sanitise() {
  clampFromZeroTo(highest, Level);
  clampCounts(XP);
}
void PlayerCurrencyWalletData::sanitise() {
  clampCounts(SoftCurrency, PremiumCurrency, PrestigeCurrency, PerkCurrency);
}
void PlayerItemWalletData::sanitise() { clampCounts(RevivePotions, FrenzyPotions, XPPotions, BossTickets); }

void PlayerMonsterLevel::sanitise() { clampFromZeroTo(highest, Level, Enhancements); }
void PlayerMonsterWallet::sanitise() {
  clampFromZeroTo(maxMaterials, Material1Upgrades, Material2Upgrades, Material3Upgrades, Material4Upgrades,
                  Material5Upgrades);
}
void RemoteSkillTree::sanitise() { clampFromZeroTo(highest, Level); }
void PlayerMonsterSkillData::sanitise() {
  clampFromZeroTo(highest, SkillResets, AvailablePoints);
  clampFromZeroTo(longestList, SkillTrees);
}

void RemoteMissionData::sanitise() {
  clampFromZeroTo(longestList, MissionId);
  clampCounts(MissionProgress);
}
void RemoteMissionCollectionData::sanitise() {
  clampFromZeroTo(longestList, Missions);
  times(RefreshTimeStamp, CollectionDuration);
}
void RemotePlayerData::sanitise() {
  clampFromZeroTo(longestList, Monsters);
  clampFromZeroTo(maxRewards, UnclaimedRewards);
}

void requests::Unsaved::sanitise() {
  clampFromZeroTo(longestList, Saves, Deeds);
  times(Until);
}

void requests::FinishBerserk::sanitise() {
  clampFromZeroTo(maxDistrict, NewFloor);
  clampFromZeroTo(longestList, Perks.record, Upgrades.record);
}

// ---- Records of rewards and offers

// Lowers amounts that are too high. Negative ones stay, so that the server can refuse gifts with them.
void RemoteRewardData::sanitise() {
  for (int* amount : {&CurrencyPremium, &CurrencySquadStats, &CurrencySquadPerks, &CurrencyPrestige,
                      &PotionFrenzy, &PotionRevive, &PotionXP, &PlayerXP, &CurrencySquadStatsEnemyCount})
    *amount = std::min(*amount, 1'000'000'000);
  for (int* parts : {&MonsterEvoMaterialCount, &PetEvoMaterialCount}) *parts = std::min(*parts, maxMaterials);
  clampFromZeroTo(maxDistrict, WonInDistrict);
  resetUnknownTier(MonsterEvoMaterialID), resetUnknownTier(PetEvoMaterialID);
}
void UserIVIStateData::sanitise() {
  times(BundleNextRefreshTimeStamp, StoreNextRefreshTimeStamp, CounterRefreshTimeStamp);
  clampCounts(TotalClaimedCount);
}
void UserFOMOItemData::sanitise() { clampFromZeroTo(longestList, SlotIndex); }
void UserFOMOStateData::sanitise() {
  clampFromZeroTo(maxShopGoods, StoreItems);
  times(NextRefreshTimeStamp);
}
void UserLTOStateData::sanitise() { times(FTOExpiryTimeStamp, CurrentLTOExpiryTimeStamp); }

// ---- Records in answers of the game server

void PassiveProgress::sanitise() {
  clampFromZeroTo(maxDistrict, NumFloorCompletions);
  clampCounts(NumBossAdditionalDrops, NumBossKills, NumMinionKills, NumMinionKillsOnBossProgressStop,
              NumOverflowedMinionKills, PassiveCoinReward, PassiveTokenReward, minionCoinDropRatio);
  times(Until);
}
void RewardResponseData::sanitise() { clampFromZeroTo(maxRewards, Rewards); }
void ClaimGachaResponseData::sanitise() {
  clampFromZeroTo(maxRewards, Rewards);
  times(NextGachaTimeStamp);
}
void ClaimMissionRewardResponseData::sanitise() {
  clampFromZeroTo(maxRewards, Rewards);
  times(ExpireTimeStamp, TimerDuration);
}
void ClaimFOMORewardResponseData::sanitise() { clampFromZeroTo(maxRewards, Rewards); }

void RemoteUserCloudData::sanitise() {
  clampFromZeroTo(highest, PlayerLevel);
  clampFromZeroTo(maxDistrict, PlayerFloor);
  times(LastSaveTimestamp);
}
void OneOffOfferRewardStateResponseData::sanitise() { clampFromZeroTo(longestList, ids, ranges); }

// ---- Records of live events

void EventData::sanitise() {
  clampCounts(EventID);
  times(StartTime, EndTime);
}
void BossHuntEventData::sanitise() {
  EventData::sanitise();
  clampFromZeroTo(longestList, MaxParticipationCount, CityCategoryIndex, CityBossIndex, MilestoneTargetId);
}
void EventListData::sanitise() { clampFromZeroTo(longestList, BossHuntEvents); }
void EventMetaData::sanitise() { clampCounts(ParticipantCount); }
void EventRewardData::sanitise() { clampFromZeroTo(longestList, RewardTiers); }
void EventPendingMilestoneRewardData::sanitise() {
  clampFromZeroTo(highest, Milestone);
  clampFromZeroTo(longestList, Rewards);
}
void EventPendingRewardData::sanitise() { clampFromZeroTo(maxRewards, MilestoneRewards); }
void EventBuffData::sanitise() { clampFromZeroTo(highest, BuffLevel); }
void EventBuffStateData::sanitise() { clampFromZeroTo(maxRewards, MilestoneBuffs, VendorBuffs); }
void EventUserLeaderboardState::sanitise() { clampCounts(Score); }
void EventLeaderboardEntryData::sanitise() { clampCounts(Rank, Score); }
void EventLeaderboardData::sanitise() { clampFromZeroTo(longestList, Entries); }

// ---- Records of letters

void InboxMessageData::sanitise() { times(ExpiryTime); }
void InboxData::sanitise() {
  clampFromZeroTo(longestList, UserInbox, AppInbox, AllianceInbox);
  if (OfferInbox) clampFromZeroTo(longestList, *OfferInbox);
}
}  // namespace online
