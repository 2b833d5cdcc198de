// The bounds of all numbers and lists in records. Saves, stored profiles and a server's answers may hold any
// value, since they can be forged. A new number or list needs its bound here: see engine/fields/sanitise.h.
#include "engine/fields/sanitise.h"
#include "online/records/account.h"
#include "online/records/answers.h"
#include "online/records/events.h"
#include "online/records/inbox.h"
#include "online/requests.h"

namespace online {
namespace {
constexpr double highest = 1e6;  // highest level, rank or index
constexpr double longestList = 1000;
// The largest number of materials of one tier. One of the highest tier can be broken down into 81 common
// ones, and their number must fit into an int.
constexpr int mostParts = 10'000'000;
constexpr double mostRewards = 10'000;      // most unclaimed rewards of one player
constexpr double widestWindow = 100;        // most goods on the shop's shelf
constexpr double endOfTime = 253402300799;  // the last second of the year 9999

constexpr auto times = [](auto&... moments) { clampTo(endOfTime, moments...); };

void resetUnknownTier(data::EvoMaterialType& tier) {
  if (nameOf(tier).empty()) tier = {};
}
}  // namespace

// ---- the profile

void PlayerStats::sanitise() {
  clampTo(maxDistrict, HighestFloorReached);
  clampCounts(TotalPrestiges, TotalBossesKilled, CityBossesKilled, MissionsCompleted,
              TotalMissionSetsCompleted);
}
void BuffData::sanitise() { clampTo(highest, BuffLevel); }
void PlayerData::sanitise() {
  times(NextGachaTimeStamp);
  clampTo(longestList, PrestigeBuffs, CompletedTutorials);
}

void GameProgressStats::sanitise() {
  clampTo(maxDistrict, HighestFloorReached);
  clampCounts(TotalBossesKilled, CityBossesKilled, MissionsCompleted);
}
void SquadUpgradeStats::sanitise() { clampTo(highest, Upgrades); }
void MonsterSquadData::sanitise() { clampTo(longestList, SquadIDs, SelectedIndex); }
void PerkData::sanitise() { clampTo(highest, Level); }
void GameProgressData::sanitise() {
  clampTo(maxDistrict, CurrentFloor);
  clampCounts(MinionsKilledOnFloor);
  clampTo(longestList, SquadUpgradeStats, Perks);
}

void PlayerLevelData::sanitise() {
  clampTo(highest, Level);
  clampCounts(XP);
}
void PlayerCurrencyWalletData::sanitise() {
  clampCounts(SoftCurrency, PremiumCurrency, PrestigeCurrency, PerkCurrency);
}
void PlayerItemWalletData::sanitise() { clampCounts(RevivePotions, FrenzyPotions, XPPotions, BossTickets); }

void PlayerMonsterLevel::sanitise() { clampTo(highest, Level, Enhancements); }
void PlayerMonsterWallet::sanitise() {
  clampTo(mostParts, Material1Upgrades, Material2Upgrades, Material3Upgrades, Material4Upgrades,
          Material5Upgrades);
}
void RemoteSkillTree::sanitise() { clampTo(highest, Level); }
void PlayerMonsterSkillData::sanitise() {
  clampTo(highest, SkillResets, AvailablePoints);
  clampTo(longestList, SkillTrees);
}

void RemoteMissionData::sanitise() {
  clampTo(longestList, MissionId);
  clampCounts(MissionProgress, Requirement);
}
void RemoteMissionCollectionData::sanitise() {
  clampTo(longestList, Missions);
  times(RefreshTimeStamp, CollectionDuration);
}
void RemotePlayerData::sanitise() {
  clampTo(longestList, Monsters);
  clampTo(mostRewards, UnclaimedRewards);
}

void requests::Unsaved::sanitise() {
  clampTo(longestList, Saves, Deeds);
  times(Until);
}

void requests::FinishBerserk::sanitise() {
  clampTo(maxDistrict, NewFloor);
  clampTo(longestList, Perks.record, Upgrades.record);
}

// ---- rewards and offers

// Limits the numbers of a reward, but leaves negative amounts as they are. They give nothing, and the server
// refuses a gift from the support staff that has one.
void RemoteRewardData::sanitise() {
  for (int* amount : {&CurrencyPremium, &CurrencySquadStats, &CurrencySquadPerks, &CurrencyPrestige,
                      &PotionFrenzy, &PotionRevive, &PotionXP, &PlayerXP, &CurrencySquadStatsEnemyCount})
    *amount = std::min(*amount, 1'000'000'000);
  for (int* parts : {&MonsterEvoMaterialCount, &PetEvoMaterialCount}) *parts = std::min(*parts, mostParts);
  clampTo(maxDistrict, WonInDistrict);
  resetUnknownTier(MonsterEvoMaterialID), resetUnknownTier(PetEvoMaterialID);
}
void UserIVIStateData::sanitise() {
  times(BundleNextRefreshTimeStamp, StoreNextRefreshTimeStamp, CounterRefreshTimeStamp);
  clampCounts(TotalClaimedCount);
}
void UserFOMOItemData::sanitise() { clampTo(longestList, SlotIndex); }
void UserFOMOStateData::sanitise() {
  clampTo(widestWindow, StoreItems);
  times(NextRefreshTimeStamp);
}
void UserLTOStateData::sanitise() { times(FTOExpiryTimeStamp, CurrentLTOExpiryTimeStamp); }

// ---- answers

void PassiveProgress::sanitise() {
  clampTo(maxDistrict, NumFloorCompletions);
  clampCounts(NumBossAdditionalDrops, NumBossKills, NumMinionKills, NumMinionKillsOnBossProgressStop,
              NumOverflowedMinionKills, PassiveCoinReward, PassiveTokenReward, minionCoinDropRatio);
  times(Until);
}
void RewardResponseData::sanitise() { clampTo(mostRewards, Rewards); }
void ClaimGachaResponseData::sanitise() {
  clampTo(mostRewards, Rewards);
  times(NextGachaTimeStamp);
}
void ClaimMissionRewardResponseData::sanitise() {
  clampTo(mostRewards, Rewards);
  times(ExpireTimeStamp, TimerDuration);
}
void ClaimFOMORewardResponseData::sanitise() { clampTo(mostRewards, Rewards); }

void RemoteUserCloudData::sanitise() {
  clampTo(highest, PlayerLevel);
  clampTo(maxDistrict, PlayerFloor);
  times(LastSaveTimestamp);
}
void OneOffOfferRewardStateResponseData::sanitise() { clampTo(longestList, ids, ranges); }

// ---- live events

void EventData::sanitise() {
  clampCounts(EventID);
  times(StartTime, EndTime);
}
void BossHuntEventData::sanitise() {
  EventData::sanitise();
  clampTo(longestList, MaxParticipationCount, CityCategoryIndex, CityBossIndex, MilestoneTargetId);
}
void EventListData::sanitise() { clampTo(longestList, BossHuntEvents); }
void EventMetaData::sanitise() { clampCounts(ParticipantCount); }
void EventRewardData::sanitise() { clampTo(longestList, RewardTiers); }
void EventPendingMilestoneRewardData::sanitise() {
  clampTo(highest, Milestone);
  clampTo(longestList, Rewards);
}
void EventPendingRewardData::sanitise() { clampTo(mostRewards, MilestoneRewards); }
void EventBuffData::sanitise() { clampTo(highest, BuffLevel); }
void EventBuffStateData::sanitise() { clampTo(mostRewards, MilestoneBuffs, VendorBuffs); }
void EventUserLeaderboardState::sanitise() { clampCounts(Score); }
void EventLeaderboardEntryData::sanitise() { clampCounts(Rank, Score); }
void EventLeaderboardData::sanitise() { clampTo(longestList, Entries); }

// ---- messages

void InboxMessageData::sanitise() { times(ExpiryTime); }
void InboxData::sanitise() {
  clampTo(longestList, UserInbox, AppInbox, AllianceInbox);
  if (OfferInbox) clampTo(longestList, *OfferInbox);
}
}  // namespace online
