// What each record can hold, whoever has written it: a save, a stored profile, an answer of a server. A
// number or list that is new in a record gets its bound here; fields/mend.h says how.
#include "engine/fields/mend.h"
#include "online/records/account.h"
#include "online/records/answers.h"
#include "online/records/events.h"
#include "online/records/inbox.h"
#include "online/requests.h"

namespace online {
namespace {
constexpr double highest = 1e6;  // level, rank or place
constexpr double longestList = 1000;
constexpr int mostParts = 10'000'000;       // of one tier, as the highest is worth 27 common ones
constexpr double mostRewards = 10'000;      // the server lets no more wait for one player
constexpr double widestWindow = 100;        // of a shop
constexpr double endOfTime = 253402300799;  // the last second of the year 9999

constexpr auto times = [](auto&... moments) { upTo(endOfTime, moments...); };

void kindOf(data::EvoMaterialType& tier) {
  if (nameOf(tier).empty()) tier = {};
}
}  // namespace

// ---- the profile

void PlayerStats::mend() {
  upTo(farthestDistrict, HighestFloorReached);
  counts(TotalPrestiges, TotalBossesKilled, CityBossesKilled, MissionsCompleted, TotalMissionSetsCompleted);
}
void BuffData::mend() { upTo(highest, BuffLevel); }
void PlayerData::mend() {
  times(NextGachaTimeStamp);
  upTo(longestList, PrestigeBuffs, CompletedTutorials);
}

void GameProgressStats::mend() {
  upTo(farthestDistrict, HighestFloorReached);
  counts(TotalBossesKilled, CityBossesKilled, MissionsCompleted);
}
void SquadUpgradeStats::mend() { upTo(highest, Upgrades); }
void MonsterSquadData::mend() { upTo(longestList, SquadIDs, SelectedIndex); }
void PerkData::mend() { upTo(highest, Level); }
void GameProgressData::mend() {
  upTo(farthestDistrict, CurrentFloor);
  counts(MinionsKilledOnFloor);
  upTo(longestList, SquadUpgradeStats, Perks);
}

void PlayerLevelData::mend() {
  upTo(highest, Level);
  counts(XP);
}
void PlayerCurrencyWalletData::mend() {
  counts(SoftCurrency, PremiumCurrency, PrestigeCurrency, PerkCurrency);
}
void PlayerItemWalletData::mend() { counts(RevivePotions, FrenzyPotions, XPPotions, BossTickets); }

void PlayerMonsterLevel::mend() { upTo(highest, Level, Enhancements); }
void PlayerMonsterWallet::mend() {
  upTo(mostParts, Material1Upgrades, Material2Upgrades, Material3Upgrades, Material4Upgrades,
       Material5Upgrades);
}
void RemoteSkillTree::mend() { upTo(highest, Level); }
void PlayerMonsterSkillData::mend() {
  upTo(highest, SkillResets, AvailablePoints);
  upTo(longestList, SkillTrees);
}

void RemoteMissionData::mend() {
  upTo(longestList, MissionId);
  counts(MissionProgress, Requirement);
}
void RemoteMissionCollectionData::mend() {
  upTo(longestList, Missions);
  times(RefreshTimeStamp, CollectionDuration);
}
void RemotePlayerData::mend() {
  upTo(longestList, Monsters);
  upTo(mostRewards, UnclaimedRewards);
}

void requests::Unsaved::mend() {
  upTo(longestList, Saves, Deeds);
  times(Until);
}

void requests::FinishBerserk::mend() {
  upTo(farthestDistrict, NewFloor);
  upTo(longestList, Perks.record, Upgrades.record);
}

// ---- rewards and offers

// An amount below 0 stays: it gives nothing, and whoever writes one as a gift is told so.
void RemoteRewardData::mend() {
  for (int* amount : {&CurrencyPremium, &CurrencySquadStats, &CurrencySquadPerks, &CurrencyPrestige,
                      &PotionFrenzy, &PotionRevive, &PotionXP, &PlayerXP, &CurrencySquadStatsEnemyCount})
    *amount = std::min(*amount, 1'000'000'000);
  for (int* parts : {&MonsterEvoMaterialCount, &PetEvoMaterialCount}) *parts = std::min(*parts, mostParts);
  upTo(farthestDistrict, WonInDistrict);
  kindOf(MonsterEvoMaterialID), kindOf(PetEvoMaterialID);
}
void UserIVIStateData::mend() {
  times(BundleNextRefreshTimeStamp, StoreNextRefreshTimeStamp, CounterRefreshTimeStamp);
  counts(TotalClaimedCount);
}
void UserFOMOItemData::mend() { upTo(longestList, SlotIndex); }
void UserFOMOStateData::mend() {
  upTo(widestWindow, StoreItems);
  times(NextRefreshTimeStamp);
}
void UserLTOStateData::mend() { times(FTOExpiryTimeStamp, CurrentLTOExpiryTimeStamp); }

// ---- answers

void PassiveProgress::mend() {
  upTo(farthestDistrict, NumFloorCompletions);
  counts(NumBossAdditionalDrops, NumBossKills, NumMinionKills, NumMinionKillsOnBossProgressStop,
         NumOverflowedMinionKills, PassiveCoinReward, PassiveTokenReward, minionCoinDropRatio);
  times(Until);
}
void RewardResponseData::mend() { upTo(mostRewards, Rewards); }
void ClaimGachaResponseData::mend() {
  upTo(mostRewards, Rewards);
  times(NextGachaTimeStamp);
}
void ClaimMissionRewardResponseData::mend() {
  upTo(mostRewards, Rewards);
  times(ExpireTimeStamp, TimerDuration);
}
void ClaimFOMORewardResponseData::mend() { upTo(mostRewards, Rewards); }

void RemoteUserCloudData::mend() {
  upTo(highest, PlayerLevel);
  upTo(farthestDistrict, PlayerFloor);
  times(LastSaveTimestamp);
}
void OneOffOfferRewardStateResponseData::mend() { upTo(longestList, ids, ranges); }

// ---- live events

void EventData::mend() {
  counts(EventID);
  times(StartTime, EndTime);
}
void BossHuntEventData::mend() {
  EventData::mend();
  upTo(longestList, MaxParticipationCount, CityCategoryIndex, CityBossIndex, MilestoneTargetId);
}
void EventListData::mend() { upTo(longestList, BossHuntEvents); }
void EventMetaData::mend() { counts(ParticipantCount); }
void EventRewardData::mend() { upTo(longestList, RewardTiers); }
void EventPendingMilestoneRewardData::mend() {
  upTo(highest, Milestone);
  upTo(longestList, Rewards);
}
void EventPendingRewardData::mend() { upTo(mostRewards, MilestoneRewards); }
void EventBuffData::mend() { upTo(highest, BuffLevel); }
void EventBuffStateData::mend() { upTo(mostRewards, MilestoneBuffs, VendorBuffs); }
void EventUserLeaderboardState::mend() { counts(Score); }
void EventLeaderboardEntryData::mend() { counts(Rank, Score); }
void EventLeaderboardData::mend() { upTo(longestList, Entries); }

// ---- messages

void InboxMessageData::mend() { times(ExpiryTime); }
void InboxData::mend() {
  upTo(longestList, UserInbox, AppInbox, AllianceInbox);
  if (OfferInbox) upTo(longestList, *OfferInbox);
}
}  // namespace online
