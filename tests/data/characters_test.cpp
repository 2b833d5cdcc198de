#include <gtest/gtest.h>

#include "data/characters/limits.h"
#include "data/characters/pets.h"
#include "data/characters/prefabs.h"
#include "data/economy/squad.h"

using namespace data;

namespace {
template <class Evo>
std::vector<Evo> steps(int Evo::*tierOf, std::initializer_list<int> tiers) {
  std::vector<Evo> rows;
  for (const int tier : tiers) {
    rows.emplace_back().*tierOf = tier;
    rows.back().m_id = std::to_string(rows.size());
  }
  return rows;
}
constexpr auto monsterTier = &MonsterEvoData::m_monsterEvoEnhancementTier;
constexpr auto petTier = &PetEvoData::m_petEvoEnhancementTier;
}  // namespace

TEST(Evolution, CountsTheStepsOfEachTier) {
  const MonsterEvoDatabase evo(steps(monsterTier, {1, 1, 1, 1, 1, 2, 2, 2, 2, 2, 3}));
  EXPECT_EQ(evo.GetMaxEvoTierCount(), 3);
  EXPECT_EQ(evo.GetMaxEvoEnhancementCount(), 11);
  EXPECT_EQ(evo.GetEnhancementLevelForEvoTier(2), 6);
  EXPECT_EQ(evo.GetEnhancementLevelForEvoTier(4), 0);
  EXPECT_EQ(evo.GetTierCountInEvo(1), 5);
  EXPECT_EQ(evo.GetTierCountInEvo(3), 0);
  EXPECT_EQ(evo.GetNormalisedEvo(1), 0);
  EXPECT_EQ(evo.GetNormalisedEvo(2), 0.5f);
  EXPECT_EQ(evo.GetNormalisedEvo(3), 1);
  EXPECT_EQ(evo.step(0).m_id, "1");
  EXPECT_EQ(evo.step(99).m_id, "11");

  EXPECT_THROW(MonsterEvoDatabase(std::vector<MonsterEvoData>()), std::runtime_error);
  EXPECT_THROW(MonsterEvoDatabase(steps(monsterTier, {1, 3})), std::runtime_error);
  EXPECT_THROW(PetEvoDatabase(steps(petTier, {2, 1})), std::runtime_error);
  auto withGap = steps(monsterTier, {1, 1, 1, 2});
  // Leave out a step. The table must throw: otherwise a monster at step 2 would get the values of step 3, and
  // so on.
  withGap.erase(withGap.begin() + 1);
  EXPECT_THROW((MonsterEvoDatabase(withGap)), std::runtime_error);
}

TEST(LevelTables, EndBeforeTheFirstUnusedRow) {
  std::vector<MonsterLevelData> rows(62);
  for (auto& row : rows) row.m_id = std::to_string(&row - rows.data());
  EXPECT_EQ(MonsterLevelDatabase(rows).Levels(), 62);
  rows[60].m_isUsed = false;
  const MonsterLevelDatabase levels(rows);
  EXPECT_EQ(levels.Levels(), 60);
  EXPECT_EQ(levels.GetMonsterLevelData(75).m_id, "61");
  EXPECT_EQ(levels.GetMonsterLevelData(-3).m_id, "0");

  EXPECT_EQ(PlayerLevelDatabase({{0, 10, "", true}, {1, 20, "", true}, {2, 0, "", false}, {3, 0, "", true}})
                .Levels(),
            2);
}

TEST(Monsters, GrowByLevelEvolutionAndPrestige) {
  MonsterData dino;
  dino.m_attackDamage = 100;
  dino.m_stepDamage = 10;
  dino.m_levelingStatsType = MonsterStatsType::Type1;
  MonsterLevelData level;
  level.m_attackDamageType1 = 0.5f;
  MonsterEvoData evo;
  evo.m_attackDamageIncrease = 0.25f;
  evo.m_footstepDamageMultiplier = 3;
  EXPECT_DOUBLE_EQ(monsterStat(dino, BaseStat::AttackDamage, evo, level, 0.1), 100 * 1.75 * 1.1);
  EXPECT_DOUBLE_EQ(monsterStat(dino, BaseStat::FootstepDamage, evo, level, 0.5), 10 * 1.5 * 3);
  EXPECT_THROW(dino.stat(BaseStat::ProjectileId), std::out_of_range);
}

TEST(Debuffs, DoNotWeakenBeyondTheCap) {
  EXPECT_DOUBLE_EQ(combinedBuffFactor({-0.4, -0.5}, 0), 0.3);
  EXPECT_DOUBLE_EQ(combinedBuffFactor({-0.4, -0.5}, 0.5), 0.5);
  EXPECT_DOUBLE_EQ(combinedBuffFactor({0.2, 0.3, -0.5}, 0.1), 0.75);
  EXPECT_DOUBLE_EQ(combinedBuffFactor({}, 0.5), 1);
}

TEST(WalkerTable, CharactersOfOneClassShareARow) {
  EXPECT_EQ(sharedRowIdOf(CharacterPrefab::Rabbit), "Monster");
  EXPECT_EQ(sharedRowIdOf(CharacterPrefab::boss_mech_v2_s4_01), "Boss");
  EXPECT_EQ(sharedRowIdOf(CharacterPrefab::soldier_s1_03), "Soldier");
  EXPECT_EQ(sharedRowIdOf(CharacterPrefab::combat_jeep_s1_01), "Default");
  EXPECT_EQ(prefabOf("robodino"), CharacterPrefab::RoboDino);
  EXPECT_EQ(prefabOf("soldier_s1_01"), CharacterPrefab::soldier_s1_01);
  EXPECT_EQ(prefabOf("nobody"), CharacterPrefab::UNSPECIFIED);
}
