#pragma once
#include "data/enums/rewards.h"

// Live events and the player's part in them. All live events so far are boss hunts.
namespace online {
ENUM(EventType, Invalid = -1, BossHunt = 100)
ENUM(EventVariation, Standard)
ENUM(EventParticipationState, Unentered, Participated, Collected)

struct EventData {
  int EventID = 0;
  int64_t StartTime = 0, EndTime = 0;
  online::EventType EventType{};
  FreeText EventName;
  FreeText EventHash;  // not used
  online::EventVariation EventVariation{};
  FIELDS(EventID, StartTime, EndTime, EventType, EventName, EventHash, EventVariation)
  void sanitise();
};

struct BossHuntEventData : EventData {
  FreeText StringId;    // key of the text with the city's name
  FreeText BossHuntId;  // id of the row in BossHuntDetailsDatabase with the hunt's rules
  FreeText MonsterId, CategoryId;
  int MilestonePoolId = 0;        // not used
  FreeText MoodId;                // id of the hunt's light and weather; empty: those of each district
  int MaxParticipationCount = 0;  // number of ranks in the leaderboard, including those that nobody has yet
  int CityCategoryIndex = 0,
      CityBossIndex = 0;  // which of the city's monster families and bosses the hunt uses, counted from 1
  FreeText DistrictType;
  // Which variant of the milestones this hunt uses, from 1. Variants differ in how many bosses the player
  // must beat.
  int MilestoneTargetId = 0;
  FIELDS_OF(EventData, StringId, BossHuntId, MonsterId, CategoryId, MilestonePoolId, MoodId,
            MaxParticipationCount, CityCategoryIndex, CityBossIndex, DistrictType, MilestoneTargetId)
  void sanitise();
};

struct EventListData {
  std::vector<BossHuntEventData> BossHuntEvents;
  FIELDS(BossHuntEvents)
  void sanitise();
};

struct EventMetaData {
  int EventID = 0;
  int ParticipantCount = 0;
  FIELDS(EventID, ParticipantCount)
  void sanitise();
};

struct EventRewardTierData {
  int MinRank = 0, MaxRank = 0;
  FreeText RewardId;
  FIELDS(MinRank, MaxRank, RewardId)
};
struct EventRewardData {
  int Partition = 0;
  std::vector<EventRewardTierData> RewardTiers;
  FIELDS(Partition, RewardTiers)
  void sanitise();
};

// A card with a buff, which the player gets at a milestone of a hunt or buys in a pack.
struct MilestoneRewardData {
  FreeText RewardID;  // id of the hunt buff that the player gets
  FreeText CostID;    // id of the price that the player must still pay for this buff; empty: none
  bool IsPurchased = false;
  data::BuffRarity Rarity{};
  FIELDS(RewardID, CostID, IsPurchased, Rarity)
};
struct EventPendingMilestoneRewardData {
  FreeText RewardHash;  // hash of the reward that the player claims to get the buffs in `Rewards`
  int Milestone = 0;
  std::vector<MilestoneRewardData> Rewards;
  FIELDS(RewardHash, Milestone, Rewards)
  void sanitise();
};
struct EventPendingRewardData {
  std::vector<EventPendingMilestoneRewardData> MilestoneRewards;
  FIELDS(MilestoneRewards)
  void sanitise();
};

struct EventBuffData {
  FreeText BuffID;
  int BuffLevel = 0;
  data::BuffRarity BuffRarity{};
  FIELDS(BuffID, BuffLevel, BuffRarity)
  void sanitise();
};
struct EventBuffStateData {
  std::vector<EventBuffData> MilestoneBuffs, VendorBuffs;
  FIELDS(MilestoneBuffs, VendorBuffs)
  void sanitise();
};

struct EventUserLeaderboardState {
  int Score = 0;
  int SubPartition = 0;
  FIELDS(Score, SubPartition)
  void sanitise();
};

struct EventUserStateData {
  int EventID = 0;
  EventParticipationState State{};
  EventRewardData RawRewards;  // which prize each final rank in the leaderboard brings
  EventPendingRewardData PendingRewards;
  EventBuffStateData BuffState;
  EventUserLeaderboardState UserLeaderboardState;
  FIELDS(EventID, State, RawRewards, PendingRewards, BuffState, UserLeaderboardState)
};

struct LeaderboardEntryMetaData {
  bool IsVIP = false;
  FIELDS(IsVIP)
};
struct EventLeaderboardEntryData {
  int Rank = 0, Score = 0;
  FreeText Alias;
  int TrivaneId = 0;  // number of the player's account on the backend platform
  LeaderboardEntryMetaData RawMetadata;
  FIELDS(Rank, Score, Alias, TrivaneId, RawMetadata)
  void sanitise();
};
struct EventLeaderboardData {
  std::vector<EventLeaderboardEntryData> Entries;
  int EventID = 0;
  int SubPartition = 0;
  FIELDS(Entries, EventID, SubPartition)
  void sanitise();
};

// A buff card in a pool from which the server could draw. Nothing in the game uses this record and the two
// below yet.
struct PoolData {
  FreeText ID;
  int Rarity = 0;
  FIELDS(ID, Rarity)
};
struct EventVendorPoolData {
  std::vector<PoolData> EpicPool, CommonPool;
  FIELDS(EpicPool, CommonPool)
};
struct UserPoolData {
  std::vector<PoolData> MilestonePool;
  EventVendorPoolData VendorPool;
  FIELDS(MilestonePool, VendorPool)
};
}  // namespace online
