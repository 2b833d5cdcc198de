#include "fight/combat/death.h"

#include <chrono>
#include <thread>

#include "data/enums/skill_type.h"
#include "fight.h"
#include "fight/commands/character_control.h"
#include "fight/events/combat_events.h"
#include "fight/phases/time_system.h"
#include "fight/squad/squad.h"
#include "fight/squad/switch_character.h"
#include "player/events/gameplay_events.h"
#include "player/gameplay_holds.h"

namespace GameLogic {
namespace {
struct Deaths : testing::Test, Fight {
  CharacterInstance& dino = monster("dino");
};

TEST_F(Deaths, ABodyLiesForAWhileBeforeItReturnsToThePool) {
  bystander();
  auto& soldier = defender({3, 0, 0});
  const Fighter held = soldier;
  const auto shrinks = combatEvents().DeadBodyShrinks.connect([](Fighter) { say("shrinks"); });
  const auto gone = combatEvents().CharacterPreDestroyed.connect([](Fighter) { say("gone"); });
  hit(soldier, 1000, dino);
  EXPECT_TRUE(soldier.IsDead);
  EXPECT_EQ(soldier.KilledBy.get(), &dino);
  frames(60);
  EXPECT_TRUE(held) << "the body is still there";
  EXPECT_FALSE(Binder::DeathSystem->allQueuedCharactersDestroyed());
  frames(80);
  EXPECT_FALSE(held);
  EXPECT_EQ(heard(), "shrinks gone");
  EXPECT_EQ(Binder::CharacterPool->takenCount(), 2);

  Binder::DeathSystem->killAllNonPersistentCharacters(true, true);
  frames(1);
  EXPECT_EQ(Binder::CharacterPool->takenCount(), 1) << "all but the squad are removed at once";
}

// ProcessingQueuedEvents() must be true until all deaths are reported: code that clears the street waits for
// that.
TEST_F(Deaths, ManyDeathsAreReportedOverSeveralFrames) {
  std::vector<Fighter> told;
  const auto hears = combatEvents().CharacterKilled.connect([&](const Kill& kill) {
    told.push_back(kill.target);
    EXPECT_TRUE(Binder::DeathSystem->ProcessingQueuedEvents());
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
  });
  auto &first = defender({3, 0, 0}), &second = defender({4, 0, 0});
  for (auto* one : {&first, &second}) Binder::DeathSystem->CharacterKilled_Queued({.target = *one});
  EXPECT_TRUE(told.empty());
  frames(1);
  EXPECT_EQ(told, std::vector<Fighter>{first});
  EXPECT_TRUE(Binder::DeathSystem->ProcessingQueuedEvents());
  frames(1);
  EXPECT_EQ(told, (std::vector<Fighter>{first, second}));
  EXPECT_FALSE(Binder::DeathSystem->ProcessingQueuedEvents());
}

TEST_F(Deaths, KillsWinTheDistrictAndOnlyTheLastBossIsReportedAsLast) {
  data::MapData district{.m_isBossLevel = true, .m_groupsRequiredToProgress = 2};
  dungeon.DistrictData = &district;
  bystander();
  int all = 0, last = 0;
  const auto hearAll = gameplayEvents().AllEnemiesKilled.connect([&](Ref<Room>) { ++all; });
  const auto hearLast = combatEvents().LastBossKilled.connect([&](Fighter) { ++last; });
  for (int i = 0; i < 3; ++i) {
    EXPECT_EQ(all, i == 2 ? 1 : 0);
    hit(defender({3, 0, 0}), 1000, dino);
  }
  EXPECT_EQ(player.progress.MinionsKilledSinceLastRoomCompletion, 3);
  EXPECT_EQ(all, 1) << "once";

  auto &first = defender({3, 0, 0}), &second = defender({4, 0, 0});
  first.IsBoss = second.IsBoss = second.IsBossClone = true;
  hit(first, 1000, dino);
  EXPECT_TRUE(first.IsBossClone);
  EXPECT_EQ(last, 0);
  hit(second, 1000, dino);
  EXPECT_FALSE(second.IsBossClone);
  EXPECT_EQ(last, 1);
  EXPECT_EQ(dungeon.BossesKilled, 2);
  frames(5);
  EXPECT_LT(scene.clock.scale, 0.5) << "the player sees the last boss fall in slow motion";
}

TEST_F(Deaths, ACloneIsAsStrongAsItsBoss) {
  dungeon.setDistrict(39);
  room.CharacterSpawnpoints = {{.WorldPt = {0, 0, 9}, .IsBoss = true}};
  Binder::CharacterSpawningSystem->summonActiveRoomBoss();
  CharacterInstance& boss = *room.ActiveCharacters.back();
  Binder::CharacterSpawningSystem->spawnBossClone(boss);
  const CharacterInstance& clone = *room.ActiveCharacters.back();
  ASSERT_TRUE(clone.IsBossClone);
  EXPECT_EQ(clone.MaxLife(), boss.MaxLife());
  EXPECT_EQ(clone.DamagePerHit(), boss.DamagePerHit());
}

TEST_F(Deaths, AClonePushesItsBossNowhereAndStandsClose) {
  CharacterInstance& boss = defender({0, 0, 9}, "boss_alarm_clock");
  boss.IsBoss = true;
  Binder::CharacterSpawningSystem->spawnBossClone(boss);
  CharacterInstance& clone = *room.ActiveCharacters.back();
  clone.PhysicsBody->object().setPosition({0, 0, 10});
  frames(30);
  EXPECT_LT(groundDistance(boss.position(), {0, 0, 9}), 0.1f);
  EXPECT_GT(groundDistance(clone.position(), boss.position()), 2);
  EXPECT_LT(groundDistance(clone.position(), boss.position()), boss.Radius() + clone.Radius());
}

TEST_F(Deaths, TheNextLivingMonsterReplacesAFallenOne) {
  auto &gorilla = monster("gorilla"), &moth = monster("moth");
  auto& soldier = defender({3, 0, 0});
  soldier.TargetCharacter = dino;
  const Vector3 place{2, 0, 1};
  dino.PhysicsBody->object().setPosition(place);
  {
    const Token collection = gameplayHolds().squadMustStay.hold();
    hit(dino, 1e9, soldier);
    EXPECT_FALSE(soldier.TargetCharacter);
    frames(100);
    EXPECT_EQ(player.squad.ActiveCharacter().get(), &dino)
        << "no monster can enter while the squad must stay";
    gorilla.IsDead = true;  // the gorilla would enter next, but dies before it can
  }
  frames(30);
  EXPECT_TRUE(IsSwapping());
  EXPECT_EQ(dungeon.CurrentGameplayState, GameplayState::WAITING);
  frames(120);
  EXPECT_EQ(player.squad.ActiveCharacter().get(), &moth);
  EXPECT_EQ(dungeon.CurrentGameplayState, GameplayState::ACTION);
  EXPECT_TRUE(moth.PhysicsBody->object().active());
  EXPECT_FALSE(dino.PhysicsBody->object().active());
  EXPECT_LT(distance(moth.position(), place), 0.5f);
  EXPECT_EQ(moth.SwitchTimer(), 0);

  player.settings.AutoSummonBosses = true;
  hit(moth, 1e9, soldier);
  frames(200);
  EXPECT_FALSE(IsSwapping());
  EXPECT_FALSE(player.settings.AutoSummonBosses) << "a defeat turns off automatic bosses";
  EXPECT_TRUE(dungeon.IsDead());
  CmdReviveCharacter(moth, 0.5f);
  EXPECT_FALSE(moth.IsDead);
  EXPECT_DOUBLE_EQ(moth.CurrentHp, moth.MaxLife() / 2);
}

TEST_F(Deaths, ThePlayerSwitchesMonstersOnlyWhenTheyAreFreeAndRested) {
  auto& gorilla = monster("gorilla");
  monster("moth");
  bystander();
  const auto call = [&](size_t index) {
    layer.start(CmdSwitchActiveCharacter(index));
    frames(45);  // enough time for a switch: the old monster leaps away, and the next one enters
    return player.squad.ActiveCharacterIndex;
  };
  EXPECT_EQ(call(7), 0u);
  dino.IsExecutingSkill = true;
  EXPECT_EQ(call(1), 0u);
  dino.IsExecutingSkill = false;
  EXPECT_EQ(call(1), 1u);
  EXPECT_GT(dino.SwitchTimer(), 0);
  EXPECT_EQ(call(0), 1u) << "a monster must rest before it can return";
  layer.start(CmdSwitchActiveCharacter(2));
  layer.start(CmdSwitchActiveCharacter(0));  // ignored: the switch to monster 2 is still running
  frames(120);
  EXPECT_EQ(player.squad.ActiveCharacterIndex, 2u);
  EXPECT_FALSE(gorilla.PhysicsBody->object().active());
}

TEST_F(Deaths, MonstersRecoverOnTheirWayToTheNextGroup) {
  auto& gorilla = monster("gorilla");
  auto &near = defender({3, 0, 0}), &far = defender({20, 0, 0});
  gameplayEvents().GameplayStarted(&dungeon);
  hit(dino, 200, near);
  hit(gorilla, 1e9, near);
  const double hurt = dino.CurrentHp;
  frames(100);
  EXPECT_EQ(dino.CurrentHp, hurt);
  CmdSetCharacterTarget(dino, near);
  frames(20);
  EXPECT_EQ(dino.CurrentHp, hurt);
  CmdSetCharacterTarget(dino, far);
  frames(1);
  EXPECT_FALSE(gorilla.IsDead);
  frames(70);
  EXPECT_EQ(dino.CurrentHp, dino.MaxLife());

  room.MainBossSummoned = true;
  hit(dino, 100, near);
  frames(60);
  EXPECT_LT(dino.CurrentHp, dino.MaxLife()) << "nobody recovers during a boss fight";
}

// In a boss fight, the whole squad is in the street. Only fallen monsters leave it.
TEST_F(Deaths, TheSquadStaysInABossFightWhenTheLeaderChanges) {
  auto& gorilla = monster("gorilla");
  gorilla.PhysicsBody->object().setActive(true);
  gorilla.PhysicsBody->object().setPosition({4, 0, 0});
  bystander();
  room.MainBossSummoned = true;
  const auto lead = [&](size_t index) {
    layer.start(CmdSwitchActiveCharacter(index));
    frames(36);
    return player.squad.ActiveCharacterIndex;
  };
  EXPECT_EQ(lead(1), 1u);
  EXPECT_EQ(lead(0), 0u);
  frames(120);
  EXPECT_TRUE(dino.PhysicsBody->object().active());
  EXPECT_TRUE(gorilla.PhysicsBody->object().active());
  EXPECT_NEAR(gorilla.position().x, 4, 0.1);
  hit(dino, 1e9);
  frames(200);
  EXPECT_EQ(player.squad.ActiveCharacterIndex, 1u);
  EXPECT_FALSE(dino.PhysicsBody->object().active());
}

TEST_F(Deaths, ANewLeaderTakesOverWhenTheOldOneFallsTogetherWithTheBoss) {
  auto& gorilla = monster("gorilla");
  gorilla.PhysicsBody->object().setActive(true);
  bystander();
  room.MainBossSummoned = room.CompletionTriggered = true;
  hit(dino, 1e9);
  frames(200);
  EXPECT_EQ(player.squad.ActiveCharacterIndex, 1u);
}

TEST_F(Deaths, ABossFightBringsBackAMonsterThatIsLeaving) {
  monster("gorilla");
  bystander();
  layer.start(CmdSwitchActiveCharacter(1));
  frames(2);
  ASSERT_FALSE(dino.PhysicsBody->isSolid());
  room.MainBossSummoned = true;
  frames(200);
  EXPECT_TRUE(dino.PhysicsBody->object().active());
  EXPECT_TRUE(dino.PhysicsBody->isSolid()) << "the monster must be solid again to be able to walk";
}

TEST_F(Deaths, AfterASwitchInABossFightTheLastLeaderForgetsWhereItWasSent) {
  monster("gorilla", {2, 0, 0}).PhysicsBody->object().setActive(true);
  defender({0, 0, 3}).IsBoss = room.MainBossSummoned = true;
  CmdSetCharacterTarget(dino, {}, Vector3{0, 0, -9});
  layer.start(CmdSwitchActiveCharacter(1));
  frames(2);
  EXPECT_EQ(player.squad.ActiveCharacterIndex, 1u);
  EXPECT_FALSE(dino.ManualTargetPos);
}

// A frenzy can reload the district while one monster takes another's place. Afterwards, exactly one monster
// must be in the street.
TEST_F(Deaths, ANewDistrictDuringASwitchLeavesOneMonsterInTheStreet) {
  auto& gorilla = monster("gorilla");
  bystander();
  for (const bool isChosen : {false, true}) {
    for (const int framesBefore : {2, 20, 40, 60, 80, 100, 120}) {
      if (isChosen)
        layer.start(CmdSwitchActiveCharacter(1 - player.squad.ActiveCharacterIndex));
      else
        hit(dino, 1e9);
      frames(framesBefore);
      respawnSquad({});
      frames(200);
      const bool gorillaLeads = activeMonster() == &gorilla;
      EXPECT_EQ(dino.PhysicsBody->object().active(), !gorillaLeads) << isChosen << framesBefore;
      EXPECT_EQ(gorilla.PhysicsBody->object().active(), gorillaLeads) << isChosen << framesBefore;
    }
  }
}

TEST_F(Deaths, ASwapPutsAMonsterIntoTheSquadOnlyOnce) {
  monster("gorilla");
  bystander();
  auto& moth = player.collection.MonsterCollection.emplace_back(*kind("moth")->MonsterData);
  moth.Level = 1;
  moth.Summon();
  CmdSwapWithCollection("dino", "moth");
  EXPECT_EQ(player.squad.Loadout.MonsterIds, (std::vector<std::string>{"moth", "gorilla"}));
  EXPECT_EQ(player.squad.CharacterInstances.size(), 2u);
  EXPECT_EQ(player.squad.ActiveCharacter()->MonsterInstanceData->Id(), "moth");
  EXPECT_TRUE(player.squad.ActiveCharacter()->PhysicsBody->object().active());
  player.collection.MonsterCollection.emplace_back(*kind("rabbit")->MonsterData);
  CmdSwapWithCollection("", "rabbit");
  EXPECT_EQ(player.squad.CharacterInstances.size(), 2u) << "a monster that is not summoned yet cannot join";
  CmdSwapWithCollection("", "dino");
  EXPECT_EQ(player.squad.Loadout.MonsterIds, (std::vector<std::string>{"moth", "gorilla", "dino"}));
  EXPECT_EQ(player.squad.CharacterInstances.size(), 3u);
  CmdSwapWithCollection("moth", "gorilla");
  EXPECT_EQ(player.squad.CharacterInstances.size(), 3u) << "the gorilla is in the squad already";
}

TEST_F(Deaths, AMonsterSwappedInDuringABossFightAppearsAtOnce) {
  const Fighter gorilla = monster("gorilla");
  bystander();
  player.collection.MonsterCollection.emplace_back(*kind("moth")->MonsterData).Summon();
  gorilla->PhysicsBody->object().setPosition({3, 0, 4});
  gorilla->IsDead = true;
  room.MainBossSummoned = true;
  CmdSwapWithCollection("gorilla", "moth");
  const Fighter moth = player.squad.CharacterInstances[1];
  EXPECT_TRUE(moth->PhysicsBody->object().active());
  EXPECT_EQ(moth->position(), (Vector3{3, 0, 4}));
  EXPECT_EQ(player.squad.ActiveCharacterIndex, 0u);
}

TEST_F(Deaths, AMonsterSwappedIntoAFallenSquadTakesTheLead) {
  monster("gorilla").IsDead = dino.IsDead = true;
  bystander();
  player.collection.MonsterCollection.emplace_back(*kind("moth")->MonsterData).Summon();
  CmdSwapWithCollection("gorilla", "moth");
  frames(400);
  EXPECT_EQ(player.squad.ActiveCharacter()->MonsterInstanceData->Id(), "moth");
}

TEST_F(Deaths, AnUnlockedMonsterFightsAtOnceWithAllUnlockedSkills) {
  monster("gorilla");
  bystander();
  player.progress.UnlockedSkills = {data::SkillType::Slam};
  const Fighter moth = CmdUnlockCharacter("moth");
  ASSERT_TRUE(moth);
  EXPECT_TRUE(moth->PhysicsBody->object().active());
  EXPECT_GT(groundDistance(moth->position(), player.squad.ActiveCharacter()->position()), 0.5f);
  EXPECT_EQ(player.squad.CharacterInstances.back(), moth);
  EXPECT_TRUE(getSkillInstance(*moth, data::SkillType::Slam));
  EXPECT_FALSE(CmdUnlockCharacter("moth")) << "the moth is in the squad already";
  EXPECT_FALSE(CmdUnlockCharacter("rabbit")) << "the squad is full";
}
}  // namespace
}  // namespace GameLogic
