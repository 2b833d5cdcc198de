#pragma once
#include "data/tables/long_time.h"
#include "data/world/boss_hunts.h"
#include "data/world/cities.h"
#include "data/world/city_scene.h"
#include "engine/fields/demands.h"

namespace data {
// A boss hunt in the calendar, with its monster, rewards and duration.
struct HuntCalendarData {
  static constexpr std::string_view table = "Data/DatabaseObjects/BossHuntCalendarDatabase";
  struct RankReward {
    // The last rank in the hunt that gets this reward. The last entry also holds for all later ranks.
    int m_lastRank = 0;
    Required<RewardId> m_rewardId;
    WORDS(m_lastRank, m_rewardId)
    FIELDS(m_lastRank, m_rewardId)
  };
  FreeText m_id;
  Required<RowOf<BossHuntDetailsData>> m_huntId;
  Required<MonsterId> m_monsterId;  // the monster that is the last boss of each city in the hunt
  Required<RowOf<MonsterCategoryData>> m_categoryId;  // the monster family that is stronger in the hunt
  Required<RowOf<DistrictTypeDefinitionData>> m_districtType;
  RowOf<MoodData> m_moodId;  // light and weather of all districts; empty: as in BossHunt_MapDatabase
  TextKey m_title;
  // Which variant of each milestone in BossHuntMilestonesDatabase this hunt uses, from 1.
  int m_milestoneVariant = 1;
  SmallCount m_players = 50;  // number of places in the hunt's leaderboard
  Positive<TimeSpan> m_duration;
  TimeSpan m_untilNext;
  std::vector<RankReward> m_rankRewards;
  WORDS(m_id)
  LINES(m_rankRewards)
  FIELDS(m_id, m_huntId, m_monsterId, m_categoryId, m_districtType, m_moodId, m_title, m_milestoneVariant,
         m_players, m_duration, m_untilNext, m_rankRewards)
};
class HuntCalendarDatabase : public TypedDatabase<HuntCalendarData> {
 public:
  explicit HuntCalendarDatabase(std::vector<HuntCalendarData> rows) : TypedDatabase(std::move(rows)) {
    if (Count() == 0) throw std::runtime_error("the table needs at least one hunt");
  }
};
}  // namespace data
