#include "fight.h"
#include "logic/dungeon/more_queries.h"

namespace GameLogic {
namespace {
using enum data::TargetSelectionType;

// Three soldiers in a row before the monster, a small boss behind it and a friend at its side.
struct Queries : testing::Test, Fight {
  CharacterInstance& hero = monster("dino");
  CharacterInstance& near = defender({0, 0, 4});
  CharacterInstance& middle = defender({0.5f, 0, 8});
  CharacterInstance& far = defender({4, 0, 12});
  CharacterInstance& boss = defender({0, 0, -9});

  Queries() {
    boss.IsBoss = true;
    middle.CurrentHp = 1;
    frames(1);
  }
};

TEST_F(Queries, ChooseOneOfTheEnemies) {
  EXPECT_EQ(getFarthestEnemyCharacter(hero), Fighter(far));
  EXPECT_EQ(getClosestEnemyBossCharacter(hero), Fighter(boss));
  EXPECT_EQ(getClosestEnemyCharacterWithHighestLife(hero, 10), Fighter(near)) << "of equals the nearest";
  EXPECT_FALSE(getClosestEnemyCharacterWithHighestLife(hero, 1));
  EXPECT_EQ(getFriendlyCharacterOfType(near, middle.Prefab()), Fighter(middle)) << "not itself";
  EXPECT_FALSE(getFriendlyCharacterOfType(hero, middle.Prefab()));
  EXPECT_EQ(getClosestCharacterWithinRadius({0, 0, 9}, 2, hero, Enemies), Fighter(middle));
  EXPECT_FALSE(getClosestCharacterWithinRadius({0, 0, 9}, 2, hero, Allies));

  const GroundArea behind{
      .shape = data::TargetAreaType::Circle, .centre = {0, 0, -9}, .radius = 2};
  EXPECT_EQ(getRandomCharacterWithin(behind, hero, Enemies, true), Fighter(boss));
  EXPECT_FALSE(getRandomCharacterWithin(behind, hero, Enemies, false));
}

TEST_F(Queries, FindWhoStandsInALine) {
  const auto met = getCharactersAlongLineSegment({0, 0, 10}, {0, 0, 0}, hero, Enemies);
  EXPECT_EQ(met, (std::vector<Fighter>{middle, near}));
  EXPECT_TRUE(getCharactersAlongLineSegment({9, 0, 0}, {9, 0, 9}, hero, Enemies).empty());
}

TEST_F(Queries, CountBossesOnlyWhileTheyLive) {
  boss.CurrentHp = boss.MaxLife() * 0.25;
  far.IsBoss = true;
  EXPECT_FLOAT_EQ(getCumulativeNormalizedBossHp(), 0.625f);
  EXPECT_EQ(getFirstAliveBoss(), Fighter(far)) << "who came first";
  boss.IsDead = far.IsDead = true;
  EXPECT_EQ(getCumulativeNormalizedBossHp(), 0);
  EXPECT_FALSE(getFirstAliveBoss());
}
}  // namespace
}  // namespace GameLogic
