#include "fight/commands/run.h"

#include "core/root/binder.h"
#include "data/enums/resource_type.h"
#include "engine/content/scenes.h"
#include "fight.h"
#include "fight/commands/boss_train.h"
#include "fight/commands/explore_dungeon.h"
#include "fight/commands/gameplay.h"
#include "fight/dungeon/boss_fight.h"
#include "fight/dungeon/dungeon_resources.h"
#include "fight/events/combat_events.h"
#include "fight/phases/gameplay_state_machine.h"
#include "fight/phases/time_system.h"
#include "fight/squad/boss_fight_places.h"
#include "fight/squad/squad.h"
#include "fight/squad/switch_character.h"
#include "online/records/profile.h"
#include "player/commands/execute.h"
#include "player/events/gameplay_events.h"
#include "player/profile/district_utils.h"
#include "player/profile/hero_stats.h"

namespace GameLogic {
namespace {
// Counts pairs of characters that overlap more than in a usual crowd. Each pair counts twice.
int bodiesInEachOther(const Room& room) {
  constexpr float pressed = 0.58f;
  int found = 0;
  // A monster that leaps over a boss is not solid.
  const auto stands = [](auto& one) { return one && !one->IsDead && one->PhysicsBody->isSolid(); };
  for (auto& a : room.ActiveCharacters) {
    for (auto& b : room.ActiveCharacters) {
      if (a == b || !stands(a) || !stands(b)) continue;
      found += groundDistance(a->position(), b->position()) < pressed * (a->Radius() + b->Radius());
    }
  }
  return found;
}

// A fight in a real street, with AI for all characters, but without cutscenes.
struct Run : testing::Test, Fight {
  int completed = 0, bosses = 0;
  Subscription hearRooms = gameplayEvents().RoomCompleted.connect([this](Ref<Room>) { ++completed; });
  Subscription hearBosses = combatEvents().LastBossKilled.connect([this](Fighter) { ++bosses; });

  Run() {
    layer.createPersistentGameObject<AiView::AiBehaviourSystem>();
    App::createSystem<&Binder::GameplayStateMachine>(layer);
    scene.root().child("Ground")->destroyNow();
    for (auto id : {"dino", "gorilla", "moth"}) monster(id);
    Binder::GameState.ActiveDungeon = {};
  }

  // Plays a district to its end. Only five defenders have to be defeated before the boss can be called.
  void fightFor(int floor) {
    const int before = completed;
    scene.routines.start(CmdStartGameplay({.floor = floor, .seamlessTransition = floor > 0}));
    frames(3);
    const auto run = activeRun();
    player.progress.MinionsKilledSinceLastRoomCompletion = run->GetNumberOfEnemiesKilledToProgress() - 5;
    CmdChangeGameplayState(GameplayState::ACTION);
    Binder::CharacterSpawningSystem->ResetSpawningSystem();
    int framesInEachOther = 0;
    for (int i = 0; i < 120 * 30 && completed == before; ++i) {
      frames(1, 1 / 30.);
      // A monster that lands beside another pushes it away within a frame or two.
      framesInEachOther = bodiesInEachOther(*run->ActiveRoom) > 0 ? framesInEachOther + 1 : 0;
      EXPECT_LE(framesInEachOther, 2);
      if (!run->canManuallySummonFloorBoss() || run->ActiveRoom->MainBossSummoned) continue;
      // The calls below start the boss fight. In the game, a cutscene plays between them.
      execute(CmdStartBossFight(BossSummonMethod::Player));
      placeHealedOthersBesideLeader();
      Binder::CharacterSpawningSystem->summonActiveRoomBoss();
      getFirstAliveBoss()->CurrentHp = 1;
      CmdChangeGameplayState(GameplayState::BOSS_FIGHT);
      CmdChangeGameplayState(GameplayState::ACTION);
    }
    ASSERT_EQ(completed, before + 1);
    hideSquadExceptLeader();
  }
};

// After the last district, the player plays it again: the server accepts no district above `maxDistrict`.
TEST_F(Run, TheLastDistrictRepeats) {
  for (const int district : {online::maxDistrict - 1, online::maxDistrict}) {
    scene.routines.start(CmdStartGameplay({.floor = district - 1}));
    frames(3);
    scene.routines.start(CmdCompleteRoom(RoomEndCondition::NORMAL_COMPLETION));
    frames(3);
    EXPECT_EQ(player.progress.getCurrentFloor() + 1, online::maxDistrict);
    EXPECT_EQ(player.progress.getHighestFloorReached(), online::maxDistrict);
  }
}

// `LoadTestScene` is a setting for developers.
TEST_F(Run, WithLoadTestSceneAllDistrictsUseTheSameBlock) {
  App::Binder::LoadTestScene = true;
  const SceneObject* block = nullptr;
  for (const int floor : {0, 1}) {
    scene.routines.start(CmdStartGameplay({.floor = floor, .seamlessTransition = floor > 0}));
    frames(3);
    const Room& here = *activeRun()->ActiveRoom;
    EXPECT_TRUE(here.IsTest);
    EXPECT_EQ(here.PlayerStartingSpawnpointIndex, 0);
    EXPECT_EQ(std::ranges::count(here.CharacterSpawnpoints, true, &Spawnpoint::IsPlayer), 1);
    EXPECT_TRUE(std::ranges::is_sorted(here.CharacterSpawnpoints, {}, [](auto& p) { return p.WorldPt.z; }));
    const auto* there = scenesIn(scene).findLoaded("CityBlockTest");
    EXPECT_TRUE(there);
    EXPECT_EQ(std::exchange(block, there), floor > 0 ? there : nullptr);
  }
  App::Binder::LoadTestScene = false;
}

// Plays four districts again and again, each from its last few defenders on.
TEST_F(Run, TwentyFightsLeakNoCharactersOrRoutines) {
  constexpr int fights = 20, districts = 4, squad = 3;
  size_t routines = 0;
  for (int fight = 0; fight < fights; ++fight) {
    fightFor(fight % districts);
    player.progress.LastCompletedDistrict = (fight + 1) % districts - 1;
    player.progress.CumulativeHeroStats->HighestFloor = 0;  // otherwise, bosses would come only once
    Binder::DeathSystem->killAllNonPersistentCharacters(true, true);
    frames(3);
    EXPECT_EQ(Binder::CharacterPool->takenCount(), squad);
    if (fight < districts) routines = std::max(routines, scene.routines.size());
  }
  EXPECT_LE(scene.routines.size(), routines);
  frames(100);
  EXPECT_EQ(bosses, fights / districts);
  EXPECT_LE(Binder::CharacterPool->size(), 64);
  EXPECT_EQ(Binder::ProjectilePool->size(), 32);
}

// In a boss train, the squad goes straight to the next boss, and skips districts without a boss.
TEST_F(Run, ABossTrainGoesFromBossToBoss) {
  scene.routines.start(CmdStartGameplay({.floor = 3}));
  frames(3);
  player.progress.LastCompletedDistrict = 2;
  CmdStartBossTrain(2);  // the number of bosses
  int before = 2;
  while (player.progress.BossTrain.Active) {
    CmdChangeGameplayState(GameplayState::ACTION);
    frames(3);
    const ActiveDungeon& run = *activeRun();
    EXPECT_GT(run.Floor, before);
    EXPECT_TRUE(run.isBossFloor());
    ASSERT_EQ(activeRoom()->BossSummonedWith, BossSummonMethod::BossTrain);
    before = run.Floor;
    const int rooms = completed;
    execute(CmdCompleteRoom(RoomEndCondition::NORMAL_COMPLETION));
    while (completed == rooms) frames(1);
    EXPECT_EQ(player.progress.getCurrentFloor(), before + 1);
    EXPECT_EQ(player.progress.CumulativeHeroStats->HighestFloor, before + 2) << "counted from 1";
    EXPECT_EQ(player.progress.NonCumulativeHeroStats->HighestFloor, before + 2);
    activeRoom()->resetBossAndCompletion();
    activeRoom()->CompletionTriggered = false;
    activeRun()->setDistrict(before + 1);
  }
  EXPECT_EQ(player.progress.BossTrain.NumBossFloorsCompleted, 2);
}

TEST_F(Run, ALostBossFightKillsNoDefenders) {
  scene.routines.start(CmdStartGameplay({.floor = 3}));
  frames(3);
  auto& soldier = defender({});
  activeRoom()->MainBossSummoned = true;
  activeMonster()->IsDead = true;
  execute(CmdCompleteRoom(RoomEndCondition::FAIL));
  EXPECT_FALSE(soldier.IsDead);
  EXPECT_TRUE(player.progress.LastBossEncounterFailed);

  const int best = player.progress.CumulativeHeroStats->HighestFloor;
  player.EventIdForProfileData = 5;
  activeMonster()->IsDead = false;
  execute(CmdCompleteRoom(RoomEndCondition::NORMAL_COMPLETION));
  EXPECT_TRUE(soldier.IsDead);
  EXPECT_FALSE(player.progress.LastBossEncounterFailed);
  EXPECT_EQ(player.progress.CumulativeHeroStats->HighestFloor, best)
      << "districts of a hunt do not count for the story";
}

// After a boss fight all monsters but the leader leap away. If the next boss comes meanwhile, they come back.
TEST_F(Run, TheSquadLeavesAfterABossUnlessTheNextOneHasCome) {
  scene.routines.start(CmdStartGameplay({.floor = 3}));
  frames(3);
  const auto& all = player.squad.CharacterInstances;
  const auto standing = [&] {
    return std::ranges::count_if(all, [](auto& one) { return one->PhysicsBody->object().isSwitchedOn(); });
  };
  placeHealedOthersBesideLeader();
  EXPECT_EQ(standing(), 3);
  execute(playExitExceptLeader());
  EXPECT_GT(all[1]->SwitchTimer(), 1) << "a leaving monster cannot be called back at once";
  frames(90, 1 / 30.);
  EXPECT_EQ(standing(), 1);

  placeHealedOthersBesideLeader();
  execute(playExitExceptLeader());
  activeRoom()->MainBossSummoned = true;
  frames(90, 1 / 30.);
  EXPECT_EQ(standing(), 3);

  activeRoom()->MainBossSummoned = false;
  // Let the second monster lead. It must still lead when the district begins again.
  player.squad.ActiveCharacterIndex = 1;
  execute(playExitExceptLeader());
  frames(10, 1 / 30.);
  int revived = 0;
  const auto hear = combatEvents().CharacterRevived.connect([&](Fighter) { ++revived; });
  activeMonster()->CurrentHp = 1;
  respawnSquad(activeRoom()->CharacterSpawnpoints[0]);
  EXPECT_EQ(revived, 0) << "living monsters are not revived";
  EXPECT_EQ(activeMonster()->CurrentHpNormalized(), 1);
  frames(90, 1 / 30.);
  EXPECT_EQ(standing(), 1);
  EXPECT_EQ(activeMonster(), all[1]);
  EXPECT_TRUE(activeMonster()->PhysicsBody->object().isSwitchedOn());
  // When the whole squad has died, its first monster must lead after the respawn.
  for (auto& member : all) member->IsDead = true;
  respawnSquad(activeRoom()->CharacterSpawnpoints[0]);
  EXPECT_EQ(activeMonster(), all[0]);
  EXPECT_EQ(revived, 3);
}

TEST_F(Run, ExploringADungeonCostsItsPrice) {
  Binder::DungeonResources = std::make_shared<DungeonResources>("5,,0,30,1\n");
  player.wallet.setResourceAmount(data::ResourceType::Coin, 100);
  EXPECT_TRUE(CmdExploreDungeon(activeMonster(), "5"));
  EXPECT_FALSE(CmdExploreDungeon(activeMonster(), "6"));
  EXPECT_EQ(player.wallet.getResourceAmount(data::ResourceType::Coin), 70);
  EXPECT_EQ(player.progress.DungeonExplored.size(), 1u);
  Binder::DungeonResources = nullptr;
}
}  // namespace
}  // namespace GameLogic
