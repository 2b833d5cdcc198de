#include "data/enums/effect_type.h"
#include "data/looks/assets.h"
#include "data/skills/skill_tables.h"
#include "fight/combat/attack.h"
#include "fight/combat/damage.h"
#include "fight/combat/death.h"
#include "fight/commands/character_control.h"
#include "fight/commands/skills.h"
#include "fight/events/combat_events.h"
#include "fight/events/skill_events.h"
#include "fight/squad/boss_fight_places.h"
#include "fight/squad/switch_character.h"
#include "player/commands/pets.h"
#include "seen_fight.h"
#include "view/effects/effect_system.h"

namespace {
using namespace GameLogic;
struct FightViewTest : testing::Test, SeenFight {};
}  // namespace

TEST_F(FightViewTest, EachCharacterHasAViewUntilItIsRemoved) {
  auto& soldier = defender({3, 0, 4});
  ASSERT_TRUE(viewOf(soldier));
  const auto view = viewOf(soldier);
  EXPECT_EQ(view->object().findHere<Model>() ? "" : view->object().findWithin<Model>()->file,
            "Models/Defenders/soldier");
  soldier.PhysicsBody->object().setPosition({-2, 0, 1});
  frames(1);
  EXPECT_EQ(view->object().position(), (Vector3{-2, 0, 1}));

  Binder::DeathSystem->killCharacter(soldier);
  frames(10);
  EXPECT_EQ(stateOf(soldier), "DEATH");
  frames(300);
  EXPECT_EQ(View::CharacterViewPool->takenCount(), 0);

  auto& next = defender({0, 0, 0});
  EXPECT_EQ(viewOf(next), view) << "the view is reused";
  frames(1);
  EXPECT_EQ(stateOf(next), "Idle") << "a reused view stands upright";
  EXPECT_FLOAT_EQ(view->size(), 1);
}

TEST_F(FightViewTest, ATapOnTheStreetSendsTheMonsterThereDuringAFight) {
  auto& dino = monster("dino");
  Binder::GameState.ActiveDungeon->CurrentGameplayState = GameplayState::BOSS_START;
  View::RoomView->onGroundClick({4, 0, 6});
  EXPECT_FALSE(dino.ManualTargetPos);
  Binder::GameState.ActiveDungeon->CurrentGameplayState = GameplayState::ACTION;
  View::RoomView->onGroundClick({4, 0, 6});
  EXPECT_EQ(dino.ManualTargetPos, (Vector3{4, 0, 6}));
  CmdSetCharacterTarget(dino, defender({1, 0, 1}));
  View::RoomView->onGroundClick({4, 0, 6});
  EXPECT_FALSE(dino.TargetCharacter) << "the monster leaves its enemy";
}

TEST_F(FightViewTest, AWinningMonsterTurnsToTheCamera) {
  auto& dino = monster("dino");
  const auto view = viewOf(dino);
  const SceneObject& eye = View::RoomView->RoomCamera->MainCamera->object();
  const auto looksAtUs = [&] {
    const Vector3 way = eye.position() - view->object().position();
    return dot(view->object().forward(), normalised(Vector3{way.x, 0, way.z})) > 0.95f;
  };
  const Vector3 away = view->object().position() - eye.position();
  dino.PhysicsBody->object().setRotation(Quaternion::looking({away.x, 0, away.z}));
  frames(60);
  EXPECT_FALSE(looksAtUs());
  view->playCheer();
  frames(30);
  EXPECT_TRUE(looksAtUs());
  frames(90);
  EXPECT_FALSE(looksAtUs()) << "after the celebration the monster looks at the fight again";
}

TEST_F(FightViewTest, ThePlayerSeesThePupilsOfAMonsterThatLooksAway) {
  auto& dino = monster("dino");
  const SceneObject& camera = View::RoomView->RoomCamera->MainCamera->object();
  const auto model = viewOf(dino)->object().findWithin<Model>();
  const Vector3 towardsUs = camera.position() - model->object().position();
  for (const float turned : {-110.f, -80.f, -40.f, 0.f, 40.f, 80.f, 110.f}) {
    const Quaternion facing =
        Quaternion::euler({0, turned, 0}) * Quaternion::looking({towardsUs.x, 0, towardsUs.z});
    dino.PhysicsBody->object().setRotation(facing);
    frames(60);
    // Of the two eyes, we see the one on our side of the head.
    const Placement eye = model->worldPlacementOfBone(turned < 0 ? "eyeL" : "eyeR");
    const Vector3 gaze = eye.rotation * Vector3{0, 0, 1};
    EXPECT_GT(dot(gaze, normalised(camera.position() - eye.position)), 0.6f) << "turned by " << turned;
  }
}

TEST_F(FightViewTest, ABossAndItsOpponentTurnTheirHeadsToThePlayer) {
  auto &dino = monster("dino"), &boss = defender({0, 0, 7}, "boss_mech_v1_s3_01");
  boss.IsBoss = room.MainBossSummoned = true;
  frames(30);
  const SceneObject& camera = View::RoomView->RoomCamera->MainCamera->object();
  // Returns by how many degrees the character's face is turned away from the camera.
  const auto faceIsAway = [&](CharacterInstance& character) {
    const Placement head = viewOf(character)->object().findWithin<Model>()->worldPlacementOfBone("head");
    const Vector3 way = head.toLocal(camera.position());
    return std::abs(std::atan2(way.x, way.z)) / degreesToRadians;
  };
  for (CharacterInstance* character : {&dino, &boss}) {
    for (const float turned : {-90.f, 90.f}) {
      const Vector3 towardsUs = groundDirection(character->position(), camera.position());
      character->PhysicsBody->object().setRotation(Quaternion::euler({0, turned, 0}) *
                                                   Quaternion::looking(towardsUs));
      frames(60);
      EXPECT_LT(faceIsAway(*character), 65) << character->Id << " " << turned;
      character->IsExecutingSkill = true;
      frames(60);
      EXPECT_GT(faceIsAway(*character), 75) << "a flame must come out of the mouth";
      character->IsExecutingSkill = false;
    }
  }
}

TEST_F(FightViewTest, OnlyTheFightingMonsterIsVisible) {
  auto& dino = monster("dino");
  auto& gorilla = monster("gorilla");
  frames(1);
  EXPECT_TRUE(viewOf(dino)->IsVisible);
  EXPECT_FALSE(viewOf(gorilla)->IsVisible);
  EXPECT_FLOAT_EQ(viewOf(dino)->size(), dino.EvoScale());

  CmdKillCharacter(dino, {});
  frames(5);
  EXPECT_EQ(stateOf(dino), "DEATH");
  CmdReviveCharacter(dino, 1);
  frames(2);
  EXPECT_EQ(stateOf(dino), "REVIVE");
}

// Checks the first skill of one pet, and of each character in EnemySkillDatabase.
TEST_F(FightViewTest, EachSkillHasAnAnimation) {
  bystander();
  monster("dino", {0, 0, 3});
  CmdGainPet("comet");
  CmdSelectPet("comet");
  frames(3);
  ASSERT_TRUE(CmdActivateSkill(*player.squad.ActivePet, 0));
  frames(3);
  EXPECT_EQ(stateOf(*player.squad.ActivePet), "Skill 0");
  for (auto& skilled : database<data::EnemySkillDatabase>()) {
    auto& one = defender({0, 0, 2}, skilled.m_id);
    frames(3);
    ASSERT_TRUE(CmdActivateSkill(one, 0)) << skilled.m_id;
    frames(3);
    EXPECT_TRUE(stateOf(one).starts_with("Skill") || one.IsExecutingMovement) << skilled.m_id;
    CmdDestroyCharacter(one);
  }
}

TEST_F(FightViewTest, AnAttacksAnimationHitsWhenItsDamageIsDealt) {
  auto& dino = monster("dino");
  auto& soldier = defender({0, 0, 1});
  bystander();
  std::vector<std::string> states;
  std::vector<double> moments;
  const auto hear = combatEvents().CharacterDealtDamage.connect([&](const DealtDamage& blow) {
    if (blow.damageType != data::DamageType::Melee) return;
    states.emplace_back(stateOf(dino));
    moments.push_back(viewOf(dino)->Animation->animator()->state().progress);
  });
  for (int blow = 0; blow < 6; ++blow) {
    soldier.CurrentHp = 1000;
    dino.TargetCharacter = soldier;
    startAttack(dino, soldier);
    frames(80);
  }
  EXPECT_EQ(states,
            (std::vector<std::string>{"Attack0", "Attack1", "Attack2", "Attack1", "Attack0", "Attack3"}))
      << "each third blow is heavy, and has one of two animations of its own";
  for (const double moment : moments) EXPECT_NEAR(moment, 0.65, 0.05);
}

TEST_F(FightViewTest, EffectsReturnToTheirPool) {
  using data::EffectType;
  auto& effects = *View::EffectSystem;
  SceneObject& leader = object();
  effects.playEffectStatic({1, 0, 0}, EffectType::MonsterAttackHit);
  const auto flight = effects.playEffectFollow(leader, EffectType::SoldierBullet_VFX);
  EXPECT_EQ(View::ParticleEffectPool->takenCount(), 2);
  leader.setPosition({0, 2, 5});
  frames(60);
  EXPECT_EQ(View::ParticleEffectPool->takenCount(), 1) << "the effect of a blow ends by itself";
  EXPECT_EQ(flight->object().position(), (Vector3{0, 2, 5}));
  leader.setActive(false);
  frames(500);
  EXPECT_EQ(View::ParticleEffectPool->takenCount(), 0);
  effects.playEffectStatic({}, EffectType::PetBulletSpawn_VFX);
  frames(100);
  EXPECT_EQ(View::ParticleEffectPool->takenCount(), 0) << "an endless effect without an owner ends too";
  EXPECT_FALSE(effects.playEffectStatic({}, EffectType::NONE));
}

TEST_F(FightViewTest, ABlowIntoACrowdShowsOnlySomeOfItsEffects) {
  using data::EffectType;
  const int most = data::lookOf(EffectType::MonsterAttackHit).most;
  ASSERT_GT(most, 0);
  for (int i = 0; i < 30; ++i) View::EffectSystem->playEffectStatic({}, EffectType::MonsterAttackHit);
  EXPECT_EQ(View::ParticleEffectPool->takenCount(), most);
  frames(60);
  EXPECT_TRUE(View::EffectSystem->playEffectStatic({}, EffectType::MonsterAttackHit))
      << "the old ones are gone";
}

TEST_F(FightViewTest, TheEffectsOfAShotEndWhenItHits) {
  auto& dino = monster("dino");
  auto& soldier = defender({0, 0, 5});
  soldier.PhysicsBody->object().setRotation(Quaternion::euler({0, 180, 0}));
  soldier.TargetCharacter = dino;
  startAttack(soldier, dino);
  frames(2);
  ASSERT_EQ(room.ActiveProjectiles.size(), 1u);
  EXPECT_GE(View::ParticleEffectPool->takenCount(), 1);
  frames(100);
  EXPECT_TRUE(room.ActiveProjectiles.empty());
  EXPECT_EQ(View::ParticleEffectPool->takenCount(), 0);
}

TEST_F(FightViewTest, APushedMoodReplacesTheDistrictsLight) {
  GameLogic::ActiveDungeon run;
  auto& camera = *View::RoomView->RoomCamera;
  auto& light = camera.Light->now;
  run.MoodId = "Mood_Night_1";
  gameplayEvents().GameplayStarted(&run);
  frames(1);
  EXPECT_TRUE(light == GetMood("night"));

  camera.PushMoodTransition("Mood_Frenzy_1", 1);
  frames(10);
  EXPECT_FALSE(light == GetMood("frenzy")) << "the light changes slowly";
  frames(50);
  EXPECT_TRUE(light == GetMood("frenzy"));
  camera.TransitionToMood("Mood_DaySunny_1", 0);
  frames(1);
  EXPECT_TRUE(light == GetMood("day")) << "the new light replaces the last pushed one";
  camera.PopMood();
  frames(1);
  EXPECT_TRUE(light == GetMood("night"));
  camera.PopMood();
  EXPECT_EQ(camera.CurrentMood(), "Mood_Night_1") << "the district's own light cannot be removed";
}

TEST_F(FightViewTest, TheHazeDoesNotHideABoss) {
  auto& camera = *View::RoomView->RoomCamera;
  const MoodLightingHandler& light = *camera.Light;
  dungeon.MoodId = "Mood_Night_1";
  monster("dino");
  monster("gorilla").MonsterInstanceData->SetEvoLevel(5);
  camera.refreshDefaultOrientation(true);
  camera.ApplyMood(PlayerView::RoomCamera::frenzyMood);
  const float inTheStreet = light.fogStart();
  EXPECT_EQ(light.evolution, 1);

  dungeon.CurrentGameplayState = GameLogic::GameplayState::BOSS_FIGHT;
  camera.refreshDefaultOrientation(true);
  camera.ApplyMood(PlayerView::RoomCamera::frenzyMood);
  EXPECT_EQ(light.evolution, 5) << "a small leader fights beside a large friend";
  EXPECT_GT(light.fogStart(), inTheStreet) << "the camera stands farther away";
}

TEST_F(FightViewTest, AnAuraFadesWithItsOwnerAndIsReusedWithItsOwnColours) {
  auto& effects = *View::EffectSystem;
  auto* leader = &object();
  const auto aura = effects.playEffectFollow(*leader, data::EffectType::Aura_Ice);
  aura->setColorParameters({1, 0, 0, 1});
  frames(30);
  EXPECT_TRUE(aura->isAlive()) << "an aura lasts as long as its owner";
  leader->destroyNow();
  frames(20);
  for (auto& system : aura->object().findAllWithin<ParticleSystem>()) {
    for (auto& particle : system->particles) EXPECT_EQ(particle.colour.a, 0);
  }
  frames(300);
  EXPECT_EQ(View::ParticleEffectPool->takenCount(), 0);
  const auto next = effects.playEffectStatic({}, data::EffectType::Aura_Ice);
  for (auto& system : next->object().findAllWithin<ParticleSystem>())
    EXPECT_FALSE(system->shower.colour == std::vector<Colour>{Colour(1, 0, 0, 1)});
}

TEST_F(FightViewTest, PiecesOfAHouseHaveTheColourOfItsWalls) {
  const Colour wall{1, 0, 0, 1};
  const auto collapse = View::EffectSystem->playNamed("house_falls", {});
  collapse->setWallColour(wall);
  for (auto& system : collapse->object().findAllWithin<ParticleSystem>()) {
    for (auto& particle : system->particles) EXPECT_EQ(particle.colour == wall, system->shower.walls);
  }
}

TEST_F(FightViewTest, TheRingAroundAChargingBossClosesWhenItIsTooLateToInterruptIt) {
  auto& boss = defender({0, 0, 7}, "boss_mech_v1_s3_01");
  boss.IsBoss = true;
  const auto isRingOpen = [] {
    return std::ranges::any_of(ParticleSystem::all(), [](auto* system) {
      return system->shower.name == "closes" && !system->particles.empty();
    });
  };
  for (const float seconds : {2.5f, 1.f, 2.5f}) {
    skillEvents().CharacterSkillChargeUpStarted(boss, seconds - 0.5f, 0.5f);
    frames(int(seconds * 50) - 10);
    EXPECT_TRUE(isRingOpen()) << seconds;
    frames(20);
    EXPECT_FALSE(isRingOpen()) << seconds;
  }
}

TEST_F(FightViewTest, ASecondSkillEffectStartsOnlyWhileTheFirstOnePlays) {
  auto& dino = monster("dino");
  const auto play = [&](SkillEffect::Moment moment) {
    skillEvents().SkillEffectPlayed(
        {.effect = "charges", .triggeredEffect = "puff_burst", .moment = moment, .source = dino});
    return View::ParticleEffectPool->takenCount();
  };
  EXPECT_EQ(play(SkillEffect::Triggered), 0);
  EXPECT_EQ(play(SkillEffect::Starts), 1);
  EXPECT_EQ(play(SkillEffect::Triggered), 2);
}
