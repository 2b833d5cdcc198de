#include <gtest/gtest.h>

#include "data/characters/enemies.h"
#include "data/economy/soft_currency.h"
#include "data/economy/squad.h"

using namespace data;

TEST(GrowthTable, ContinuesSmoothlyFromTierToTier) {
  const DistrictSoftCurrencyDatabase tiers(
      {{.m_softCurrencyPerDistrictIncrease = 0.1f, .m_progressHelper = 1},
       {.m_districtThreshold = 11, .m_softCurrencyPerDistrictIncrease = 0.05f, .m_progressHelper = 2}});
  const std::pair<int, double> grown[] = {
      {0, 1}, {5, 1.61051}, {10, 2.593742}, {11, 2.756632}, {15, 3.493809}};
  for (auto [level, factor] : grown) {
    EXPECT_NEAR(tiers.GetStatIncrease(DistrictSoftCurrencyData::IncreaseType::Enemy, level), factor, 1e-6)
        << level;
  }
  EXPECT_EQ(tiers.GetTierForLevel(10), &tiers.Definitions()[0]);
  EXPECT_EQ(tiers.GetTierForLevel(11), &tiers.Definitions()[1]);
}

TEST(GrowthTable, ScalesCoinsOfEnemiesBuildingsAndProps) {
  using enum DistrictSoftCurrencyData::IncreaseType;
  const DistrictSoftCurrencyDatabase coins({{.m_softCurrencyPerDistrictIncrease = 0.1f,
                                             .m_softCurrencyEnemyScale = 2,
                                             .m_softCurrencyBuildingScale = 3,
                                             .m_softCurrencyPropScale = 4,
                                             .m_progressHelper = 1}});
  EXPECT_NEAR(coins.GetStatIncrease(Enemy, 2), 2.42, 1e-6);
  EXPECT_NEAR(coins.GetStatIncrease(Building, 2), 3.63, 1e-6);
  EXPECT_NEAR(coins.GetStatIncrease(Prop, 2), 4.84, 1e-6);

  const DistrictSoftCurrencyDatabase none;
  EXPECT_EQ(none.GetStatIncrease(Enemy, 50), 1);
  EXPECT_EQ(none.GetTierForLevel(3), nullptr);
}

TEST(GrowthTable, LeavesOtherStatsUnchanged) {
  const EnemyLevelDatabase enemies(
      std::vector{EnemyLevelData{.m_maxHealthIncrease = 0.05f, .m_progressHelper = 1}});
  EXPECT_EQ(enemies.GetStatIncrease(BaseStat::AttackSpeed, 50), 1);
  EXPECT_NEAR(enemies.GetStatIncrease(BaseStat::MaxHealth, 10), std::pow(1.05, 10), 1e-6);

  const SquadStatLevelDatabase squad(
      std::vector{SquadStatLevelData{.m_costIncrease = 0.08f, .m_progressHelper = 1}});
  EXPECT_EQ(squad.GetStatIncrease(BaseStat::AttackSpeed, 10), 0);
  EXPECT_NEAR(squad.GetStatIncrease(BaseStat::Cost, 2), 1.1664, 1e-6);
}
