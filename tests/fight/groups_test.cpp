#include "data/enums/perk_type.h"
#include "fight.h"
#include "fight/combat/berserk_system.h"
#include "fight/dungeon/street.h"
#include "fight/events/combat_events.h"
#include "fight/squad/switch_character.h"
#include "player/commands/pets.h"
#include "player/events/gameplay_events.h"
#include "player/gameplay_holds.h"
#include "player/profile/hero_stats.h"

namespace GameLogic {
namespace {
// A street to the north with eight points, 3 metres apart, at which groups of defenders can arrive.
struct Groups : testing::Test, Fight {
  data::MapData district{.m_groupsRequiredToProgress = 1000,
                         .m_groupIds = {"patrol", "snipers"},
                         .m_groupSpacing = {0, 1},
                         .m_groupsBeforeGap = 3,
                         .m_maxEnemiesToSpawnNextGroup = 2};
  std::vector<std::string> arrived;  // z coordinates of the places where defenders have appeared, as text
  Subscription hear = combatEvents().CharacterHordeSpawned.connect(
      [this](const Spawnpoint& point, bool) { arrived.push_back(std::to_string(int(point.WorldPt.z))); });

  Groups() {
    for (int i = 0; i < 8; ++i) {
      Spawnpoint point{.WorldPt = {0, 0, float(i * 3)}};
      if (i > 0) point.ConnectedSpawnpoints[0] = i - 1;
      if (i < 7) point.ConnectedSpawnpoints[3] = i + 1;
      room.CharacterSpawnpoints.push_back(point);
    }
    dungeon.DistrictData = &district;
    monster("dino");
  }
  int left() {
    return int(std::ranges::count_if(
        room.ActiveCharacters, [](auto& one) { return one && !one->IsPlayerCharacter && !one->IsDead; }));
  }
  void leave(int count) {
    for (auto& one : std::vector(room.ActiveCharacters)) {
      if (left() > count && one && !one->IsPlayerCharacter) Binder::DeathSystem->killCharacter(*one);
    }
    frames(2);
  }
};

TEST_F(Groups, GroupsOfDefendersComeAtTheDistancesOfTheDistrictsTable) {
  Binder::CharacterSpawningSystem->ResetSpawningSystem();
  EXPECT_EQ(arrived.size(), 1u) << "the first group comes at once";
  leave(3);
  EXPECT_EQ(arrived.size(), 1u);
  leave(2);
  EXPECT_EQ(arrived.size(), 3u) << "a sniper group counts twice: for each of its kinds";
  leave(2);
  EXPECT_EQ(arrived.size(), 4u);
  leave(1);
  EXPECT_EQ(arrived.size(), 4u) << "after three groups the street must be empty";
  leave(0);
  EXPECT_EQ(arrived.size(), 6u);
  EXPECT_EQ(arrived, (std::vector<std::string>{"3", "9", "9", "12", "18", "18"}))
      << "each group starts farther along the street";

  // BerserkSystem would end this frenzy at once, because its remaining time is 0.
  Binder::BerserkSystem->setEnabled(false);
  player.squad.BerserkActive = true;
  room.CharacterSpawnpoints[0].ConnectedSpawnpoints = {1, 2, -1, -1};
  frames(10);
  EXPECT_GT(left(), 24);
}

TEST_F(Groups, NoGroupComesInAFrenzyWhenTheBossIsDue) {
  Binder::BerserkSystem->setEnabled(false);  // so that the frenzy does not end
  player.squad.BerserkActive = true;
  district.m_isBossLevel = true;
  room.CharacterSpawnpoints[0].ConnectedSpawnpoints = {1, 2, -1, -1};
  frames(10);
  EXPECT_GT(left(), 24);
  district.m_groupsRequiredToProgress = 0;
  leave(0);
  int due = 0;
  const Subscription count = gameplayEvents().EnemyGroupKilled.connect([&due] { ++due; });
  frames(10);
  EXPECT_EQ(left(), 0);
  EXPECT_EQ(due, 10) << "the next group is reported as due in each frame";
}

TEST_F(Groups, AGroupStandsOnRingsRoundItsPoint) {
  district.m_groupIds = {"snipers"};
  Binder::CharacterSpawningSystem->ResetSpawningSystem();
  ASSERT_GT(left(), 3);
  int atPoint = 0;
  for (auto& one : room.ActiveCharacters) {
    if (one->IsPlayerCharacter) continue;
    const float apart = groundDistance(one->position(), room.CharacterSpawnpoints[1].WorldPt);
    atPoint += apart < 0.01f;
    EXPECT_LT(apart, 4.3f) << one->Id;
  }
  EXPECT_GE(atPoint, 1) << "the first member stands at the point";
}

// A defender with a boss's model would be so large that it could hide the fight from the camera.
TEST_F(Groups, NoDefenderLooksLikeABoss) {
  std::set<data::CharacterPrefab> bosses;
  for (auto& boss : database<data::BossListDatabase>())
    bosses.insert(Binder::CharacterResources->getBoss(boss.m_id)->Prefab);
  EXPECT_GT(bosses.size(), 4u);
  for (auto& group : database<data::EnemyGroupsDatabase>()) {
    for (auto& member : group.m_groups)
      EXPECT_FALSE(bosses.contains(kind(member.m_enemyType)->Prefab))
          << group.m_id << ": " << member.m_enemyType;
  }
}

TEST_F(Groups, ANewDistrictBeginsWithItsFirstGroup) {
  Binder::CharacterSpawningSystem->ResetSpawningSystem();
  arrived.clear();
  Binder::CharacterSpawningSystem->ResetSpawningSystem();
  EXPECT_EQ(arrived.size(), 1u) << "a patrol; snipers would count twice";
}

TEST_F(Groups, ThePathOfSpawnPointsTurnsBackAtTheEndOfTheStreet) {
  SpawnPath path;
  path.PlayerMovementDirection = data::CardinalDirectionType::North;
  const auto& points = room.CharacterSpawnpoints;
  int at = 5;
  std::vector<int> way;
  for (int i = 0; i < 4; ++i) way.push_back(at = path.GetNextCharacterSpawnpointIndex(points, at, 1));
  EXPECT_EQ(way, (std::vector{7, 5, 3, 1}));
  EXPECT_EQ(path.GetNextCharacterSpawnpointIndex({Spawnpoint()}, 0, 3), -1);
}

TEST_F(Groups, AWildBossDoesNotCountForTheDistrict) {
  Binder::CharacterSpawningSystem->trySummonWildBoss();
  CharacterInstance& boss = *room.ActiveCharacters.back();
  EXPECT_TRUE(boss.IsBoss && boss.IsWildBoss);
  Binder::DeathSystem->killCharacter(boss);
  EXPECT_EQ(dungeon.BossesKilled, 0);
}

TEST_F(Groups, ADeselectedPetLeavesTheStreet) {
  const std::string id = database<data::PetDatabase>().Definitions().front().m_id;
  CmdGainPet(id);
  CmdSelectPet(id);
  const auto before = Binder::GameState.PersistentCharacters.size();
  CmdSelectPet(id);
  EXPECT_EQ(Binder::GameState.PersistentCharacters.size(), before);
  CmdSelectPet("");
  EXPECT_EQ(Binder::GameState.PersistentCharacters.size(), before - 1);
}

TEST_F(Groups, HelpersAreLimitedInNumberAndTime) {
  auto& dino = *player.squad.ActiveCharacter();
  auto& spawning = *Binder::CharacterSpawningSystem;
  const auto helpers = [&] {
    return std::ranges::count_if(room.ActiveCharacters, [](auto& one) { return one && one->IsCritter; });
  };
  room.MainBossSummoned = true;  // during a boss fight, no groups of defenders come
  spawning.summonSupportCritters(dino, App::ConfigGameplay::SUPPORT_CRITTER_CHARACTER_ID, 7);
  spawning.summonSupportCritters(dino, App::ConfigGameplay::ROOSTER_CRITTER_CHARACTER_ID, 3);
  spawning.summonSupportCritters(dino, App::ConfigGameplay::SUPPORT_CRITTER_CHARACTER_ID, 1);
  EXPECT_EQ(helpers(), 10);
  const auto bat = spawning.summonPerkBoundCharacter(dino, data::PerkType::SummonAtkDmgBat);
  ASSERT_TRUE(bat);
  wear({{data::PerkType::SummonAtkDmgBat, 2}});
  const double alone = bat->DamagePerHit();
  frames(2);
  EXPECT_NEAR(bat->DamagePerHit(), alone * 3, 1e-4);
  frames(20 * 50);
  EXPECT_EQ(helpers(), 1) << "only the bat of the perk stays";
}
}  // namespace
}  // namespace GameLogic
