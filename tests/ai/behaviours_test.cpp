#include "../fight/fight.h"
#include "ai/bosses.h"
#include "ai/casting.h"
#include "ai/companions.h"
#include "data/enums/ai_behaviour_type.h"
#include "data/skills/skill_tables.h"
#include "fight/combat/attack.h"
#include "fight/combat/death.h"
#include "fight/combat/skill_break_system.h"
#include "fight/commands/character_control.h"
#include "fight/commands/gameplay.h"
#include "fight/dungeon/boss_arena.h"
#include "fight/dungeon/queries.h"
#include "fight/dungeon/street.h"
#include "fight/events/combat_events.h"
#include "fight/events/skill_events.h"
#include "fight/skills/skill.h"
#include "fight/squad/boss_fight_places.h"

namespace {
using namespace GameLogic;
using data::AiBehaviourType;

// An open square on which all characters are controlled by their AI.
struct AiTest : testing::Test, Fight {
  AiView::AiBehaviourSystem& minds = layer.createPersistentGameObject<AiView::AiBehaviourSystem>();
  std::list<Character> kinds;

  // Returns a copy of a character's definition with another behaviour.
  const Character& kindLike(std::string_view id, AiBehaviourType behaviour) {
    Character& made = kinds.emplace_back(*kind(id));
    made.CoreAiBehaviour = behaviour;
    return made;
  }
  CharacterInstance& spawn(const Character& who, Vector3 at, const CharacterRoles& roles = {}) {
    SpawningData data;
    static_cast<CharacterRoles&>(data) = roles;
    data.Character = &who;
    data.SpawnWorldPos = at;
    return CmdSpawnCharacter(data);
  }
  CharacterInstance& helper(AiBehaviourType behaviour, Vector3 at, std::string_view like = "Critter001") {
    return spawn(kindLike(like, behaviour), at, {.IsPlayerCharacter = true, .IsSupport = true});
  }
  void freeze(CharacterInstance& character) {
    character.RemainInPlaceOnGuard = character.IsExecutingSkill = true;
  }
};

TEST_F(AiTest, EachBehaviourIsRemovedWithItsCharacter) {
  monster("dino");
  defender({20, 0, 0});
  const size_t before = minds.behaviourCount();
  for (int type = int(AiBehaviourType::HeroMelee); type <= int(AiBehaviourType::SupportFrostSlider); ++type) {
    const auto behaviour = AiBehaviourType(type);
    if (behaviour == AiBehaviourType::BossSummoner || behaviour == AiBehaviourType::BossCaster) continue;
    auto& one = spawn(kindLike("soldier_s1_01", behaviour), {5, 0, 5}, {.IsPlayerCharacter = type < 14});
    EXPECT_EQ(minds.behaviourCount(), before + 1) << nameOf(behaviour);
    frames(10);
    CmdDestroyCharacter(one);
    EXPECT_EQ(minds.behaviourCount(), before) << nameOf(behaviour);
  }
  spawn(kindLike("soldier_s1_01", AiBehaviourType::None), {5, 0, 5});
  EXPECT_EQ(minds.behaviourCount(), before);
}

TEST_F(AiTest, CharactersActOnlyWhileTheFightRuns) {
  auto& dino = monster("dino");
  auto& soldier = defender({12, 0, 0});
  bystander();
  dungeon.CurrentGameplayState = GameplayState::WAITING;
  frames(30);
  EXPECT_EQ(dino.Velocity, Vector3{});
  EXPECT_FALSE(soldier.TargetCharacter);
  dungeon.CurrentGameplayState = GameplayState::ACTION;
  frames(90);
  EXPECT_GT(dino.position().x, 1);
  EXPECT_EQ(soldier.TargetCharacter.get(), &dino);

  auto& gorilla = monster("gorilla", {-6, 0, 0});
  gorilla.PhysicsBody->object().setActive(true);
  frames(60);
  EXPECT_LT(distance(gorilla.position(), {-6, 0, 0}), 0.1f)
      << "a monster that is not the leader stays where it is";
  room.MainBossSummoned = true;
  frames(60);
  EXPECT_GT(distance(gorilla.position(), {-6, 0, 0}), 0.5f) << "in a boss fight the whole squad fights";

  auto& beside = defender(dino.position());
  beside.CurrentHp = 1e6;
  combatEvents().CharacterStepped(dino);
  EXPECT_LT(beside.CurrentHp, 1e6);
}

TEST_F(AiTest, TheLeaderKeepsInsideTheStreetIfTheBossStandsAtItsEnd) {
  auto& dino = monster("dino");
  auto& boss = defender({0, 0, -29.9f}, "boss_mech_v1_s3_01");
  const Vector3 place = placeAgainstBoss(dino, boss);
  EXPECT_TRUE(navigationOf(scene).nearest(place, 0.5f)) << "it stands at " << place.z;
}

// While a menu is open, the player can neither see that a skill charges nor interrupt it.
TEST_F(AiTest, AMenuPausesTheChargingOfASkill) {
  auto& dino = monster("dino");
  defender({2, 0, 0}).CurrentHp = 1e6;
  bystander();
  std::vector<float> told;
  const auto hears = skillEvents().CharacterSkillChargeUpStarted.connect(
      [&](Fighter, float chargeTime, float) { told.push_back(chargeTime); });
  const auto isUsed = [&] { return dino.Skills.at(1)->IsOnCooldown(); };
  frames(5);
  RoutineHandle casts;
  dino.PhysicsBody->start(casts, AiView::PerformSkillAfterDelay(dino, 1, 1, 0.5f));
  frames(30);
  {
    const Token menu = holdFight();
    frames(200);
  }
  frames(10);
  EXPECT_FALSE(isUsed());
  EXPECT_EQ(told.size(), 1u);
  frames(15);
  EXPECT_TRUE(isUsed());

  dino.PhysicsBody->start(casts, AiView::PerformSkillAfterDelay(dino, 0, 1, 0.5f));
  frames(10);
  Binder::BuffSystem->startBuff(dino, {.Stuns = true, .DurationSeconds = 2});
  {
    const Token menu = holdFight();
    frames(10);
  }
  frames(10);
  EXPECT_EQ(told.size(), 2u) << "an interrupted skill does not go on charging";
}

TEST_F(AiTest, AStunnedCharacterDoesNotUseTheSkillThatItWasCharging) {
  auto& dino = monster("dino");
  defender({2, 0, 0}).CurrentHp = 1e6;
  bystander();
  frames(5);
  RoutineHandle casts;
  dino.PhysicsBody->start(casts, AiView::PerformSkillAfterDelay(dino, 1, 0.2f, 0.1f));
  frames(3);
  Binder::BuffSystem->startBuff(dino, {.Stuns = true, .DurationSeconds = 2});
  frames(60);
  EXPECT_FALSE(casts.running()) << "the charging time is over";
  EXPECT_FALSE(dino.Skills.at(1)->IsOnCooldown());
}

TEST_F(AiTest, TheMonsterChangesItsTargetOnlyForAMuchNearerOne) {
  auto& dino = monster("dino");
  auto &first = defender({10, 0, 0}), &second = defender({0, 0, 14});
  for (auto* one : {&first, &second}) freeze(*one);
  frames(60);
  ASSERT_EQ(dino.TargetCharacter.get(), &first);
  freeze(dino);
  const auto place = [&](Vector3 at) {
    second.PhysicsBody->object().setPosition(at);
    dino.IsExecutingSkill = false;
    frames(6);
    return dino.TargetCharacter.get();
  };
  const float way = groundDistance(dino.position(), first.position());
  EXPECT_EQ(place(dino.position() + Vector3{0, 0, way - 1}), &first);
  EXPECT_EQ(place(dino.position() + Vector3{0, 0, way - 3}), &second);
}

TEST_F(AiTest, TheMonsterGoesWhereThePlayerSendsItFirst) {
  auto& dino = monster("dino");
  auto& soldier = defender({14, 0, 0});
  freeze(soldier);
  frames(60);
  ASSERT_EQ(dino.TargetCharacter.get(), &soldier);
  CmdSetCharacterTarget(dino, {}, Vector3{0, 0, -4});
  float nearest = 10;
  for (int i = 0; i < 170 && dino.ManualTargetPos; ++i) {
    frames(1);
    nearest = std::min(nearest, groundDistance(dino.position(), {0, 0, -4}));
  }
  EXPECT_LT(nearest, 1.1f);
  frames(10);
  EXPECT_EQ(dino.TargetCharacter.get(), &soldier) << "after it has arrived, the monster fights again";

  auto& clone = helper(AiBehaviourType::SupportClone, dino.position() + Vector3{0, 0, 2});
  CmdSetCharacterTarget(dino, {}, Vector3{0, 0, -5000});
  frames(60);
  EXPECT_TRUE(dino.ManualTargetPos && clone.ManualTargetPos);
  frames(150);
  EXPECT_FALSE(dino.ManualTargetPos || clone.ManualTargetPos) << "a target outside the city is given up";

  auto& guard = defender(dino.position() + Vector3{0, 0, 3});
  freeze(guard);
  CmdSetCharacterTarget(dino, {}, guard.position() + Vector3{0, 0, 4});
  frames(20);
  EXPECT_EQ(dino.TargetCharacter.get(), &guard) << "the monster attacks a defender in its way";
  EXPECT_TRUE(dino.ManualTargetPos);
  guard.CurrentHp = 1;
  for (int i = 0; i < 100 && !guard.IsDead; ++i) frames(1);
  ASSERT_TRUE(guard.IsDead);
  EXPECT_FALSE(dino.ManualTargetPos) << "the monster stays where that defender has fallen";
}

TEST_F(AiTest, HelpersFollowTheMonsterAndAttackItsTarget) {
  auto& dino = monster("dino");
  auto& far = defender({20, 0, 0});
  freeze(far);
  freeze(dino);
  auto& clone = helper(AiBehaviourType::SupportClone, {0, 0, 2});
  auto& archer = helper(AiBehaviourType::CompanionRanged, {0, 0, -2}, "CritterElf");
  dino.TargetCharacter = far;
  frames(20);
  EXPECT_EQ(clone.TargetCharacter.get(), &far) << "the clone has the monster's target";
  EXPECT_EQ(archer.TargetCharacter.get(), &far);

  auto& near = defender({5, 0, 0});
  freeze(near);
  near.PhysicsBody->object().setRotation(Quaternion::looking({-1, 0, 0}));
  dino.TargetCharacter = near;
  CmdSetCharacterTarget(clone, {});
  bool wasBehind = false;
  for (int i = 0; i < 400 && !near.IsDead; ++i) {
    frames(1);
    wasBehind |= clone.position().x > near.position().x + 0.5f;
  }
  EXPECT_TRUE(wasBehind);

  auto& wall = defender({5, 0, 0});
  freeze(wall);
  CmdSetCharacterTarget(clone, {});
  CmdSetCharacterTarget(dino, wall, Vector3{12, 0, 0});
  const auto goesAlong = [&] { return clone.ManualTargetPos == dino.ManualTargetPos; };
  for (int i = 0; i < 100 && !goesAlong(); ++i) frames(1);
  ASSERT_TRUE(goesAlong());
  CmdSetCharacterTarget(dino, wall);
  frames(300);
  EXPECT_FALSE(clone.ManualTargetPos) << "the clone has arrived and fights again";
}

TEST_F(AiTest, ADecoyAttractsDefendersAndStandsStill) {
  auto& dino = monster("dino");
  freeze(dino);
  auto& soldier = defender({12, 0, 0});
  frames(100);
  ASSERT_EQ(soldier.TargetCharacter.get(), &dino);
  auto& decoy = helper(AiBehaviourType::SupportDecoy, {9, 0, 3});
  frames(100);
  EXPECT_EQ(soldier.TargetCharacter.get(), &decoy);
  EXPECT_LT(distance(decoy.position(), {9, 0, 3}), 0.5f);
}

TEST_F(AiTest, AShooterUsesMeleeAttacksWhenAMonsterIsNear) {
  auto& dino = monster("dino");
  freeze(dino);
  bystander();
  auto& gunner = spawn(kindLike("soldier_s1_02", AiBehaviourType::MonsterRangedToMelee), {8, 0, 0});
  int shots = 0, blows = 0;
  const auto hearShots =
      combatEvents().CharacterRangedAttackStarted.connect([&](const RangedAttack&) { ++shots; });
  const auto hearBlows =
      combatEvents().CharacterMeleeAttackStarted.connect([&](const MeleeAttack&) { ++blows; });
  for (int left = 200; shots == 0 && left > 0; --left) frames(1);
  EXPECT_GT(shots, 0);
  EXPECT_EQ(blows, 0);
  gunner.PhysicsBody->object().setPosition({2, 0, 0});
  frames(200);
  EXPECT_GT(blows, 0);
}

// The player must have something to interrupt in each boss fight.
TEST_F(AiTest, BossesThatSummonOrSplitAlsoChargeASkill) {
  auto& dino = monster("dino");
  freeze(dino);
  room.MainBossSummoned = true;
  std::map<const CharacterInstance*, int> charges;
  const auto heard = skillEvents().CharacterSkillChargeUpStarted.connect(
      [&](Fighter boss, float, float) { ++charges[boss.get()]; });
  for (const auto* id : {"boss_carrier", "boss_alarm_clock"}) {
    dino.CurrentHp = 1e9;
    charges.clear();
    auto& boss = spawn(*kind(id), {0, 0, 4}, {.IsBoss = true});
    frames(400);
    EXPECT_GT(charges[&boss], 0) << id;
    EXPECT_LT(dino.CurrentHp, 1e9) << id;
    for (auto& one : std::vector(room.ActiveCharacters)) {
      if (!(one == dino)) CmdDestroyCharacter(*one);
    }
  }
}

// Otherwise, the fight repeats one gesture, or the player sees no reason to interrupt a skill.
TEST_F(AiTest, BossesThatAreMachinesHurtTheSquadWithSeveralSkillsInOneFight) {
  auto& dino = monster("dino");
  freeze(dino);
  room.MainBossSummoned = true;
  std::set<std::string> hurt;
  const auto heard = combatEvents().CharacterDealtDamage.connect([&](const DealtDamage& blow) {
    if (blow.skill && blow.target == Ref(dino)) hurt.insert(blow.skill->Data.m_id);
  });
  for (const auto* id : {"boss_mech_v1_s3_01", "boss_mech_v2_s4_01", "boss_mech_v3_s5_01", "boss_carrier"}) {
    hurt.clear();
    auto& boss = spawn(*kind(id), {0, 0, 4}, {.IsBoss = true});
    for (int i = 0; i < 30 && hurt.size() < boss.Skills.size(); ++i) {
      boss.CurrentHp = dino.CurrentHp = 1e9;
      // The Sergeant walks away in between, and monsters then follow it.
      if (groundDistance(boss.position(), dino.position()) > 5)
        dino.PhysicsBody->object().setPosition(boss.position() - Vector3{0, 0, 4});
      frames(60);
    }
    EXPECT_GT(boss.Skills.size(), 1u) << id;
    EXPECT_EQ(hurt.size(), boss.Skills.size()) << id;
    for (auto& one : std::vector(room.ActiveCharacters)) {
      if (!(one == dino)) CmdDestroyCharacter(*one);
    }
  }
}

// A squad in the street of a boss fight, and a boss that does nothing.
struct BossStageTest : AiTest {
  const Vector3 start{2, 0, 5};  // where the boss appears
  const std::vector<Fighter>& squad = player.squad.CharacterInstances;
  std::map<std::string_view, int> blows;  // by id of the monster
  Subscription heard = combatEvents().CharacterMeleeAttackContact.connect(
      [this](const MeleeAttack& blow) { ++blows[blow.source->Character->Id]; });

  BossStageTest() {
    scene.root().child("Ground")->findHere<Collider>()->size = {arenaWidth, 1, 60};
    navigationOf(scene).rebuildWalkGrid();
    for (const auto& [id, place] :
         {std::pair{"blob", Vector3{-3, 0, -14}}, {"moth", {3, 0, -8}}, {"gorilla", {-3, 0, -8}}})
      monster(id, place).PhysicsBody->object().setActive(true);
    room.MainBossSummoned = true;
  }

  CharacterInstance& bossFor(int tier) {
    for (auto& one : squad) {
      one->MonsterInstanceData->SetEvoLevel(tier);
      one->PhysicsBody->adaptToCharacter();
    }
    blows.clear();
    auto& boss = spawn(*Binder::CharacterResources->getBoss("yeti"), start, {.IsBoss = true});
    boss.PhysicsBody->adaptToCharacter();
    freeze(boss);
    boss.CurrentHp = 1e9;
    return boss;
  }
};

TEST_F(BossStageTest, TheWholeSquadHitsABossOfEachSize) {
  for (const int tier : {1, 3, 5}) {
    auto& boss = bossFor(tier);
    frames(1200);
    for (auto& one : squad)
      EXPECT_GT(blows[one->Character->Id], 5) << one->Character->Id << ", tier " << tier;
    CmdDestroyCharacter(boss);
  }
}

TEST_F(BossStageTest, TheSquadGoesWhereThePlayerSendsItAfterTheBossHasGone) {
  auto& boss = bossFor(3);
  frames(60);  // the squad is on its way to its places round the boss
  CmdDestroyCharacter(boss);
  const Vector3 place{0, 0, -20};
  for (auto& one : squad) one->ManualTargetPos = place;
  const float before = groundDistance(squad[0]->position(), place);
  frames(30);
  EXPECT_LT(groundDistance(squad[0]->position(), place), before - 0.5f);
}

TEST_F(AiTest, BossesSummonHelpersOrSplit) {
  auto& dino = monster("dino");
  freeze(dino);
  const auto boss = [&](AiBehaviourType how, const char* skill) -> CharacterInstance& {
    Character& kind =
        const_cast<Character&>(kindLike("boss_mech_v2_s4_01", AiBehaviourType::MonsterRangedToMelee));
    kind.BossAiBehaviour = how;
    kind.BossAiParameters = {FreeText(skill)};
    return spawn(kind, {6, 0, 0}, {.IsBoss = true});
  };
  auto& leader = boss(AiBehaviourType::BossSummoner, "BossLeader");
  frames(60);
  EXPECT_EQ(room.numberOfFriendlyCharactersAlive(leader), 0);
  leader.CurrentHp = leader.MaxLife() / 2;
  frames(200);
  EXPECT_EQ(room.numberOfFriendlyCharactersAlive(leader), 4);
  frames(200);
  EXPECT_EQ(room.numberOfFriendlyCharactersAlive(leader), 4) << "the boss summons helpers only once";
  Binder::DeathSystem->killAllNonPersistentCharacters(true, true);
  frames(10);

  spawn(*kind("boss_alarm_clock"), {6, 0, 0}, {.IsBoss = true});
  for (int i = 0; i < 20; ++i) {
    frames(60);
    dino.CurrentHp = dino.MaxLife();
  }
  EXPECT_EQ(room.numberOfBossesAlive(), 3);

  using AiView::GetBossAiDescription;
  EXPECT_EQ(GetBossAiDescription(AiBehaviourType::BossSummoner, {}), "Error! Invalid summoner");
  EXPECT_EQ(GetBossAiDescription(AiBehaviourType::MonsterMelee, {}), "");
  const auto parsed = AiView::BossCasterAiBehaviour::ParseParameters(
      {FreeText("Slam"), FreeText("SkillUpgradeSlam3"), FreeText(""), FreeText("SkillUpgradeSlam4")});
  EXPECT_EQ(parsed.PerkTypes.size(), 2u);
  EXPECT_THROW(AiView::BossCasterAiBehaviour::ParseParameters({FreeText("Slamm")}), std::runtime_error);
}
}  // namespace
