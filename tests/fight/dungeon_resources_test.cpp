#include "fight/dungeon/dungeon_resources.h"

#include <gtest/gtest.h>

namespace GameLogic {
namespace {
std::string problemOf(const std::string& csv) {
  try {
    DungeonResources{csv};
    return "none";
  } catch (const std::exception& error) {
    return error.what();
  }
}

TEST(DungeonResources, ARuleFileFillsEachFieldOfADungeon) {
  const DungeonResources dungeons(
      "7,DUNGEON_7, +5,,-2,,,Skeleton,9,\"x = 5 ; y;z=q;x=8\",,Egypt,MoodSahara,, a; b ;;c,\n"
      "\n"
      "T1,,0,0,1,0,,,,y,Elite,3,,,,Layout005_001\n");
  const Dungeon& seven = *dungeons.getResource("7");
  EXPECT_EQ(seven.LevelRequirement, 5);
  EXPECT_EQ(seven.ExploreCost, 0);
  EXPECT_EQ(seven.BaseDifficulty, -2);
  EXPECT_EQ(seven.PrimaryMinionType, data::CharacterType::Skeleton);
  EXPECT_EQ(static_cast<int>(seven.SecondaryMinionType), 9) << "a type can be given as a number";
  EXPECT_EQ(seven.BossPool, (std::vector<std::pair<std::string, int>>{{"x", 5}, {"y", 556}, {"z", 0}}));
  EXPECT_EQ(seven.FtueBoss, "x");
  EXPECT_EQ(seven.Theme, data::DungeonThemeType::Egypt);
  EXPECT_EQ(seven.LootPool, (std::vector<std::string>{"a", "b", "", "c"}));
  EXPECT_TRUE(seven.LayoutPool.empty());

  const Dungeon& tutorial = *dungeons.getResource("T1");
  EXPECT_TRUE(tutorial.EliteTag);
  EXPECT_EQ(tutorial.FtueBoss, "");
  EXPECT_EQ(tutorial.PrimaryMinionType, data::CharacterType::UNSPECIFIED);
  EXPECT_FALSE(dungeons.getResource("8"));
  ASSERT_TRUE(dungeons.getResource("Debug1"));
  for (auto* dungeon : dungeons.getDungeons(data::DungeonThemeType::Theme001))
    EXPECT_NE(dungeon->Id, "Debug1") << "the dungeon for tests belongs to no theme";
}

TEST(DungeonResources, AnInvalidCellIsReportedWithLineAndColumn) {
  EXPECT_EQ(problemOf("1,,0\n2,,many\n"),
            "JDW/Rules/Dungeon-Instances.csv:2: column 3 holds 'many' and not a whole number");
  EXPECT_EQ(problemOf("1,,,,,,,skeleton\n"),
            "JDW/Rules/Dungeon-Instances.csv:1: column 8 holds 'skeleton' and not one of the known names; "
            "did you mean 'Skeleton'?");
  EXPECT_EQ(problemOf("1\n1\n"),
            "JDW/Rules/Dungeon-Instances.csv:2: column 1 holds '1' and not an id that no row above has");
}
}  // namespace
}  // namespace GameLogic
