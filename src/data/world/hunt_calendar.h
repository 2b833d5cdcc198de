#pragma once
#include "data/tables/long_time.h"
#include "data/world/boss_hunts.h"
#include "data/world/cities.h"
#include "data/world/city_scene.h"
#include "engine/fields/demands.h"

namespace data {
// The hunts, one after the other and then again from the first. Only the game server reads this.
struct HuntCalendarData {
  static constexpr std::string_view table = "Data/DatabaseObjects/BossHuntCalendarDatabase";
  struct RankReward {
    int m_lastRank = 0;  // from behind the tier before
    Required<RewardId> m_rewardId;
    WORDS(m_lastRank, m_rewardId)
    FIELDS(m_lastRank, m_rewardId)
  };
  FreeText m_id;
  Required<RowOf<BossHuntDetailsData>> m_huntId;
  Required<MonsterId> m_monsterId;                    // the boss
  Required<RowOf<MonsterCategoryData>> m_categoryId;  // the favoured family
  Required<RowOf<DistrictTypeDefinitionData>> m_districtType;
  RowOf<MoodData> m_moodId;  // without one, the hunt's usual light
  TextKey m_title;
  int m_milestoneVariant = 1;  // of each milestone's, from 1
  SmallCount m_players = 50;   // in the list of the best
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
    if (Count() == 0) throw std::runtime_error("a hunt at least is needed");
  }
};
}  // namespace data
