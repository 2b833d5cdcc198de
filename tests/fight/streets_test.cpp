#include <set>

#include "fight.h"
#include "fight/commands/character_control.h"
#include "fight/commands/gameplay.h"
#include "fight/dungeon/boss_arena.h"
#include "fight/dungeon/street.h"
#include "fight/events/flow_events.h"
#include "player/events/gameplay_events.h"

namespace {
using namespace GameLogic;
using namespace data;
using Tile = data::TileType;
using Turn = data::TileRotationType;

DistrictDefinition district(int columns, int rows,
                            std::vector<DistrictDefinition::TileTypeDefinition> tiles) {
  return {.m_dimensions = {columns, rows}, .m_tiles = std::move(tiles), .m_blockSpawnData = {}};
}

// Returns the indices of all spawn points that can be reached from `start` by their links.
std::set<int> reachedFrom(const std::vector<Spawnpoint>& places, int start) {
  std::set<int> reached{start};
  std::vector<int> open{start};
  while (!open.empty()) {
    const int at = open.back();
    open.pop_back();
    for (const int next : places[size_t(at)].ConnectedSpawnpoints) {
      if (next >= 0 && reached.insert(next).second) open.push_back(next);
    }
  }
  return reached;
}
void expectWaysBack(const std::vector<Spawnpoint>& places) {
  for (size_t i = 0; i < places.size(); ++i) {
    for (size_t slot = 0; slot < 4; ++slot) {
      const int next = places[i].ConnectedSpawnpoints[slot];
      if (next >= 0) EXPECT_EQ(places[size_t(next)].ConnectedSpawnpoints[3 - slot], int(i));
    }
  }
}

struct Streets : testing::Test, Fight {};
}  // namespace

TEST(Roads, RoadExitsTurnWithTheirTile) {
  EXPECT_EQ(roadExits(Tile::TwoWayP, Turn::Rotation_180),
            (DistrictTileRotations{.North = true, .East = true}));
  EXPECT_EQ(roadExits(Tile::ThreeWay, Turn::Rotation_90),
            (DistrictTileRotations{.North = true, .West = true, .South = true}));
  EXPECT_EQ(roadExits(Tile::ThreeWayBoss, Turn::Rotation_0), roadExits(Tile::ThreeWay, Turn::None));
  EXPECT_EQ(DistrictTileRotations::Rotate(CardinalDirectionType::MAX), CardinalDirectionType::MAX);
  EXPECT_FALSE(roadExits(Tile::FourWay, Turn::Rotation_0).HasCardinalDirection(CardinalDirectionType::MAX));
  EXPECT_FALSE(IsUsable(DistrictAvailability::Residential, "residential")) << "other names are cities";
}

TEST(Roads, TwoTilesAreLinkedOnlyWhereBothHaveARoad) {
  // Three columns and two rows of tiles. All are crossings, except a straight road at the end of the first
  // row.
  const auto grid = district(
      3, 2,
      {{Tile::FourWay}, {Tile::FourWay}, {Tile::TwoWay}, {Tile::FourWay}, {Tile::FourWay}, {Tile::FourWay}});
  using enum CardinalDirectionType;
  EXPECT_EQ(grid.tileConnectedByRoad(1, North), 4);
  EXPECT_EQ(grid.tileConnectedByRoad(1, West), 0);
  EXPECT_EQ(grid.tileConnectedByRoad(1, East), -1) << "the straight road has no side street";
  EXPECT_EQ(grid.tileConnectedByRoad(2, East), -1) << "the next tile begins another row";
  EXPECT_EQ(grid.tileConnectedByRoad(4, South), 1);

  const auto places = spawnpointsOn(grid, false);
  expectWaysBack(places);
  EXPECT_EQ(reachedFrom(places, 0).size(), places.size());
  EXPECT_EQ(places[0].WorldPt, (Vector3{-8.25f, 0, 0}));
  EXPECT_EQ(spawnpointsOn(grid, true)[0].WorldPt, (Vector3{-4.75f, 0, 0}))
      << "during a frenzy the places are nearer to the street's middle";

  const auto open = spawnpointsOn(district(1, 1, {{Tile::NoRoads}}), false);
  ASSERT_EQ(open.size(), 9u);
  EXPECT_EQ(open[0].ConnectedSpawnpoints, (std::array{-1, -1, -1, -1}))
      << "a corner of a tile without roads is linked to no other place";
  EXPECT_EQ(open[4].ConnectedSpawnpoints, (std::array{1, 5, 3, 7}));
}

// Every layout needs a spawn point for the boss, and a way for monsters to each spawn point.
TEST_F(Streets, EveryPlaceOfADistrictCanBeReached) {
  for (const bool inFrenzy : {false, true}) {
    const auto layout = layoutOfDistricts(inFrenzy);
    const auto places = spawnpointsOn(*layout, inFrenzy);
    expectWaysBack(places);
    const auto start = std::ranges::find_if(places, &Spawnpoint::IsPlayer);
    ASSERT_NE(start, places.end()) << inFrenzy;
    const auto reached = reachedFrom(places, int(start - places.begin()));
    EXPECT_EQ(reached.size(), places.size()) << inFrenzy;
    EXPECT_TRUE(std::ranges::any_of(places, &Spawnpoint::IsBoss)) << inFrenzy;

    SceneObject& street = scene.root().addChild("Street");
    addWalkableGround(street, *layout);
    navigationOf(scene).rebuildWalkGrid();
    for (auto& place : places) {
      EXPECT_EQ(navigationOf(scene).path(start->WorldPt, place.WorldPt).state, PathState::Complete);
    }
    street.destroyNow();
  }
}

// Walls close the street during a boss fight, and stay after a defeat. Defenders outside are moved inside.
TEST_F(Streets, TheStreetIsClosedDuringABossFight) {
  room.District = layoutOfDistricts(false);
  scene.root().child("Ground")->destroyNow();
  SceneObject& street = scene.root().addChild("Street");
  addWalkableGround(street, *room.District);
  resources().instantiate("Districts/BossArena", street);
  const auto arena = street.findWithin<BossArenaBoundary>();
  navigationOf(scene).rebuildWalkGrid();
  auto& dino = monster("dino", {0, 0, 20});
  auto& late = defender({0, 0, 80});
  const auto isOpen = [&] {
    return navigationOf(scene).path(dino.position(), {0, 0, 80}).state == PathState::Complete;
  };
  EXPECT_TRUE(isOpen());

  const auto ends = [&](RoomEndCondition how) {
    room.EndCondition = how;
    gameplayEvents().RoomCompleted(room);
  };
  for (const auto how : {RoomEndCondition::NORMAL_COMPLETION, RoomEndCondition::BERSERK_COMPLETION,
                         RoomEndCondition::BOSS_FORFEIT}) {
    flowEvents().ShowBossArena({0, 0, 25});
    EXPECT_TRUE(arena->isShown());
    EXPECT_FALSE(isOpen());
    EXPECT_NEAR(late.position().z, 25 + 33, 1);
    EXPECT_EQ(dino.position().z, 20);
    ends(RoomEndCondition::FAIL);
    EXPECT_FALSE(isOpen()) << "after a defeat the fight may go on";
    ends(how);
    EXPECT_TRUE(isOpen());
    EXPECT_FALSE(arena->isShown());
  }
  flowEvents().ShowBossArena({0, 0, 25});
  dino.PhysicsBody->object().setPosition({0, 0, 400});
  ends(RoomEndCondition::NORMAL_COMPLETION);
  EXPECT_TRUE(dino.PhysicsBody->walker->isOnWalkableGround()) << "the arena can be longer than the street";
  flowEvents().ShowBossArena({0, 0, 25});
  CmdChangeGameplayState(GameplayState::ENDED);
  EXPECT_TRUE(isOpen());
}

TEST_F(Streets, CharactersCannotBePushedOutOfTheDistrict) {
  room.District = layoutOfDistricts(false);
  auto& soldier = defender({0, 0, -12});
  soldier.PhysicsBody->start(CmdPushCharacter(soldier, {0, 0, -24}));
  soldier.IsExecutingSkill = true;
  frames(60);
  EXPECT_GE(soldier.position().z, -12.5f);
  EXPECT_FALSE(soldier.IsExecutingSkill);
}
