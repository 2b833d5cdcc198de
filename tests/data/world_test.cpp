#include <gtest/gtest.h>

#include "data/world/maps.h"

using namespace data;

namespace {
CitiesData city(const char* id, int bosses, bool loop = false) {
  CitiesData city;
  city.m_id = id;
  city.m_numDistricts = bosses;
  city.m_loop = loop;
  return city;
}
MapData district(const char* id, bool boss = false, bool loop = false) {
  MapData map;
  map.m_id = id;
  map.m_isBossLevel = boss;
  map.m_loop = loop;
  map.m_groupIds = {"soldiers"};
  map.m_groupSpacing = {1};
  return map;
}
BossListData boss(const char* id, bool loop = false) {
  BossListData boss;
  boss.m_id = id;
  boss.m_loop = loop;
  return boss;
}
}  // namespace

TEST(Cities, AreFoundByTheNumberOfDefeatedBosses) {
  const CitiesDatabase cities({city("A", 3), city("B", 2), city("C", 4, true), city("D", 1, true)});
  EXPECT_EQ(cities.LoopIndex(), 2);
  EXPECT_EQ(cities.TotalBossKillsNotInLoop(), 5);
  EXPECT_EQ(cities.TotalBossKillsInLoop(), 5);
  const struct {
    int kills;
    std::string_view city;
    int completed;
    bool cityBossNext;
  } way[] = {
      {-1, "A", 0, false},
      {0, "A", 0, false},
      {2, "A", 0, true},
      {3, "B", 1, false},
      {4, "B", 1, true},
      {5, "C", 2, false},
      {8, "C", 2, true},
      {9, "D", 3, true},
      {10, "C", 4, false},
      {13, "C", 4, true},
      {14, "D", 5, true},
      {15, "C", 6, false},
      {1000005, "C", 400002, false},
  };
  for (auto& step : way) {
    const auto* there = cities.GetCitiesDataForBossKills(step.kills);
    ASSERT_TRUE(there) << step.kills;
    EXPECT_EQ(there->m_id, step.city) << step.kills;
    EXPECT_EQ(cities.GetCitiesCompleted(step.kills), step.completed) << step.kills;
    EXPECT_EQ(cities.IsCityBossDistrict(step.kills), step.cityBossNext) << step.kills;
  }
}

TEST(Cities, EndAfterTheLastOneIfNoneRepeats) {
  const CitiesDatabase cities({city("A", 3)});
  EXPECT_EQ(cities.GetCitiesDataForBossKills(3), nullptr);
  EXPECT_EQ(cities.GetCitiesCompleted(3), -1);
  EXPECT_FALSE(cities.IsCityBossDistrict(3));
}

TEST(Cities, KnowWhichMonsterIsTheirLastBoss) {
  CitiesData one = city("A", 3), many = city("B", 3);
  one.m_monsterIds = {"gorilla"};
  many.m_monsterIds = {"dino", "moth"};
  EXPECT_EQ(one.BossMonster(0), "gorilla");
  EXPECT_EQ(one.BossMonster(4), "gorilla");
  EXPECT_EQ(many.BossMonster(1), "moth");
  EXPECT_EQ(many.BossMonster(2), "");
  EXPECT_EQ(many.BossMonster(-1), "");
}

TEST(Maps, DistrictsMarkedAsLoopRepeatAfterTheLastOne) {
  std::vector<MapData> rows;
  for (int i = 0; i < 10; ++i) rows.push_back(district(std::to_string(i).c_str(), i % 3 == 2, i >= 6));
  const MapDatabase maps(rows);
  const std::pair<int, const char*> looped[] = {{9, "9"}, {10, "6"}, {11, "7"}, {13, "9"}, {14, "6"}};
  for (auto [number, id] : looped) EXPECT_EQ(maps.GetNextMap(number)->m_id, id);
  EXPECT_EQ(maps.GetNextMap(-1), nullptr);
  for (int district = 0, bosses = 0; district < 20; ++district) {
    EXPECT_EQ(maps.bossesBefore(district), bosses) << district;
    const auto* map = maps.GetNextMap(district);
    bosses += map && map->m_isBossLevel;
  }

  // If no row has `m_loop`, the maps repeat after one district without a map. Here, that is district 2.
  const MapDatabase plain({district("0"), district("1")});
  EXPECT_EQ(plain.GetNextMap(2), nullptr);
  EXPECT_EQ(plain.GetNextMap(3)->m_id, "0");
}

TEST(BossList, RepeatsTheRowsWithLoopAtTheEnd) {
  const BossListDatabase bosses({boss("a"), boss("b"), boss("c"), boss("d", true), boss("a", true)});
  const std::pair<int, const char*> met[] = {{-3, "a"}, {0, "a"}, {2, "c"}, {5, "d"}, {6, "a"}, {7, "d"}};
  for (auto [killed, id] : met) EXPECT_EQ(bosses.GetNextBoss(killed).m_id, id) << killed;

  const BossListDatabase plain({boss("a"), boss("b")});
  const std::pair<int, const char*> plainlyMet[] = {{2, "a"}, {3, "a"}, {4, "b"}};
  for (auto [killed, id] : plainlyMet) EXPECT_EQ(plain.GetNextBoss(killed).m_id, id) << killed;
}
