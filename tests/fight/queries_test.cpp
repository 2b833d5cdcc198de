#include "data/config/dungeon_rooms.h"
#include "fight.h"
#include "fight/dungeon/boss_fight.h"
#include "fight/dungeon/rare_queries.h"
#include "fight/rooms/blocks.h"
#include "fight/rooms/decorations.h"
#include "fight/rooms/islands.h"
#include "fight/rooms/room_layout.h"

namespace GameLogic {
namespace {
using enum data::TargetSelectionType;

// Three soldiers in front of a dinosaur, and a boss behind it.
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

TEST_F(Queries, TargetQueriesChooseTheRightCharacter) {
  EXPECT_EQ(getFarthestEnemyCharacter(hero), Fighter(far));
  EXPECT_EQ(getClosestEnemyBossCharacter(hero), Fighter(boss));
  EXPECT_EQ(getClosestEnemyCharacterWithHighestLife(hero, 10), Fighter(near))
      << "of equally healthy enemies the nearest one is chosen";
  EXPECT_FALSE(getClosestEnemyCharacterWithHighestLife(hero, 1));
  EXPECT_EQ(getFriendlyCharacterOfType(near, middle.Prefab()), Fighter(middle))
      << "the character itself is never found";
  EXPECT_FALSE(getFriendlyCharacterOfType(hero, middle.Prefab()));
  EXPECT_EQ(getClosestCharacterWithinRadius({0, 0, 9}, 2, hero, Enemies), Fighter(middle));
  EXPECT_FALSE(getClosestCharacterWithinRadius({0, 0, 9}, 2, hero, Allies));
  EXPECT_EQ(getCharactersWithinRadius({0, 0, 2}, 2), (std::vector<Fighter>{hero, near}));

  EXPECT_EQ(getAgroCharacterWithinRadius({0, 0, -9}, 2, hero, Enemies, true), Fighter(boss));
  EXPECT_FALSE(getAgroCharacterWithinRadius({0, 0, -9}, 2, hero, Enemies, false));
  hero.Facing = {0, 0, 1};
  EXPECT_EQ(getRandomCharacterWithinCone({}, 12, 30, 180, hero, Enemies, true), Fighter(boss));
  EXPECT_FALSE(getRandomCharacterWithinCone({}, 12, 30, 90, hero, Enemies, true));
}

TEST_F(Queries, ALineQueryFindsTheCharactersOnIt) {
  const auto met = getCharactersAlongLineSegment({0, 0, 10}, {0, 0, 0}, hero, Enemies);
  EXPECT_EQ(met, (std::vector<Fighter>{middle, near}));
  EXPECT_TRUE(getCharactersAlongLineSegment({9, 0, 0}, {9, 0, 9}, hero, Enemies).empty());
}

TEST_F(Queries, IgnoreDeadBosses) {
  boss.CurrentHp = boss.MaxLife() * 0.25;
  far.IsBoss = true;
  EXPECT_FLOAT_EQ(getCumulativeNormalizedBossHp(), 0.625f);
  EXPECT_EQ(getFirstAliveBoss(), Fighter(far)) << "the boss that came first is chosen";
  EXPECT_EQ(getCumulativeMaxBossStamina(), 2);
  EXPECT_EQ(getCumulativeNormalizedBossStamina(), 1);
  far.IsWildBoss = true;
  EXPECT_EQ(numberOfWildBossesAlive(), 1);
  boss.IsDead = far.IsDead = true;
  EXPECT_EQ(numberOfWildBossesAlive(), 0);
  EXPECT_EQ(getCumulativeNormalizedBossHp(), 0);
  EXPECT_EQ(getCumulativeNormalizedBossStamina(), 0);
  EXPECT_FALSE(getFirstAliveBoss());
}

TEST_F(Queries, AreaQueriesOfEachShapeFindDestructibles) {
  const auto thing = [&](Vector3 at, ::Layer layer) {
    auto& made = object(false);
    made.layer = layer;
    made.add<Collider>().size = {1, 1, 1};
    made.setPosition(at);
    made.setActive(true);
  };
  for (int i = 0; i < 120; ++i) thing({20, 0, float(i)}, ::Layer::Props);
  thing({0, 0, 5}, ::Layer::DestructibleStatics);
  thing({4, 0, 0}, ::Layer::DungeonBoosts);
  thing({0, 0, -4}, ::Layer::Props);
  thing({1, 0, 5}, ::Layer::Obstacles);
  frames(1);

  using enum data::TargetAreaType;
  const struct {
    GroundArea area;
    size_t found;
  } table[] = {{{.shape = Circle, .radius = 3}, 0},
               {{.shape = Circle, .radius = 6}, 3},
               {{.shape = Cone, .radius = 6, .spread = 90}, 1},
               {{.shape = Cone, .radius = 6, .spread = 181}, 2},
               {{.shape = Rect, .width = 2, .height = 12}, 2},
               {{.shape = Rect, .width = 12, .height = 2}, 1},
               {{.shape = Global}, 123}};
  for (auto& [area, found] : table)
    EXPECT_EQ(GetDestructableObjects(scene, area).size(), found)
        << nameOf(area.shape) << " " << area.radius << " " << area.spread << " " << area.width;
}

TEST_F(Queries, EachDecorationBelongsToItsNearestIsland) {
  EXPECT_FALSE(getClosestIslandSpawnpoint(scene, {}));
  const auto at = [](float x, auto& marker) -> auto& {
    marker.object().setPosition({x, 0, 0});
    return marker;
  };
  auto& west = at(-10, make<MarkerSpawnPointIsland>());
  auto& east = at(10, make<MarkerSpawnPointIsland>());
  auto& left = at(-3, make<MarkerSpawnPointDeco>());
  auto& between = at(0, make<MarkerSpawnPointDeco>());
  auto& right = at(3, make<MarkerSpawnPointDeco>());
  using Places = std::vector<Ref<MarkerSpawnPointDeco>>;
  EXPECT_EQ(getDecoSpawnpointMarkersForIsland(west), (Places{left, between}))
      << "between two islands, the first one gets the decoration";
  EXPECT_EQ(getDecoSpawnpointMarkersForIsland(east), Places{right});

  left.DecoCategoryType = data::DungeonDecoCategoryType::Wall1B;
  left.load(data::DungeonThemeType::Theme001);
  EXPECT_EQ(unloadDecosForIsland(west), 1) << "only one place has a loaded decoration";
  EXPECT_EQ(unloadDecosForIsland(west), 0);
}

TEST_F(Queries, ARoomGetsTheDecorationOfItsTheme) {
  using enum data::DungeonThemeType;
  auto& layout = make<RoomLayout>();
  layout.Id = App::ConfigDungeons::DEFAULT_DUNGEON_LAYOUT_POOL.front();
  layout.load();
  const size_t bare = layout.object().children().size();
  for (const auto theme : {Theme001, Theme002, Theme003, Egypt, Egypt}) {
    layout.addThemeContent(theme, true);
    EXPECT_EQ(layout.object().children().size(), theme == Theme002 ? bare : bare + 1)
        << "the theme adds its fog or sea";
    for (auto& tile : layout.object().findAllWithin<DungeonBlock>())
      EXPECT_FALSE(tile->object().child("RoomBuilderContent"));
    EXPECT_EQ(loggedErrors("Cannot spawn non-obstacle block"), theme == Theme001 ? 0 : 1)
        << "in the tutorial, a place for a special tile stays empty if all such tiles are obstacles";
  }
}
}  // namespace
}  // namespace GameLogic
