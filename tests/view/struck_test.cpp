#include "ai/casting.h"
#include "data/enums/effect_type.h"
#include "fight/buffs/buff_system.h"
#include "fight/combat/damage.h"
#include "fight/combat/death.h"
#include "fight/combat/skill_break_system.h"
#include "fight/events/combat_events.h"
#include "fight/events/flow_events.h"
#include "fight/skills/skill.h"
#include "player/gameplay_holds.h"
#include "seen_fight.h"
#include "view/effects/effect_system.h"
#include "view/events.h"

// Tests how characters look and move, above all when they are hit.
namespace {
using namespace GameLogic;
using data::DamageType;

struct StruckTest : testing::Test, SeenFight {
  CharacterInstance& dino = monster("dino");
  CharacterInstance& soldier = defender({0, 0, 2});

  StruckTest() { bystander(); }
  void strike(CharacterInstance& target, double share, DamageType how = DamageType::Melee) {
    CmdDealDamageToCharacter(dino, target, {.amount = share * target.MaxLife(), .damageType = how});
  }
  Vector3 seenAt(CharacterInstance& one) { return viewOf(one)->object().position(); }
};
}  // namespace

TEST_F(StruckTest, AKilledDefenderFliesAwayFromTheBlow) {
  strike(soldier, 2);
  float highest = 0;
  for (int i = 0; i < 40; ++i) {
    frames(1);
    highest = std::max(highest, seenAt(soldier).y);
  }
  EXPECT_GT(highest, 1);
  EXPECT_GT(distance(seenAt(soldier), dino.position()), 4.5f);
  EXPECT_NEAR(seenAt(soldier).y, 0, 0.01);
  EXPECT_EQ(stateOf(soldier), "Landed");
  frames(300);
  auto& next = defender({1, 0, 1});
  frames(1);
  EXPECT_EQ(seenAt(next), (Vector3{1, 0, 1})) << "a reused view stands in its own place";
  EXPECT_EQ(stateOf(next), "Idle");
}

TEST_F(StruckTest, AKilledDefenderDoesNotFlyThroughAHouse) {
  auto& wall = scene.root().addChild("Wall", false);
  wall.layer = ::Layer::Obstacles;
  wall.add<Collider>().size = {20, 8, 1};
  wall.setPosition({0, 4, 5});
  wall.setActive(true);
  frames(1);
  strike(soldier, 2);
  frames(60);
  EXPECT_LT(seenAt(soldier).z, 4.5f);
}

TEST_F(StruckTest, ACharacterThatDiesInTheAirFallsToTheGround) {
  const auto leap = [&](CharacterInstance& one) { viewOf(one)->leap(0.5f, 2); };
  const auto turn = [&](CharacterInstance& one) { one.Facing = -viewOf(one)->object().forward(); };
  const auto dieInTheAir = [&](CharacterInstance& one, const auto& rise) {
    rise(one);
    for (int i = 0; i < 20 && seenAt(one).y < 0.1f; ++i) frames(1);
    ASSERT_GE(seenAt(one).y, 0.1f);
    CmdKillCharacter(one, {.killer = dino});
    frames(60);
    EXPECT_NEAR(seenAt(one).y, 0, 0.001);
  };
  dieInTheAir(soldier, leap);  // a killed soldier is thrown backwards while it falls; a monster only falls
  dieInTheAir(dino, leap);
  CmdReviveCharacter(dino, 1);
  frames(60);
  dieInTheAir(dino, turn);
}

TEST_F(StruckTest, AHitDefenderStaggersAndReturnsToItsPlace) {
  strike(soldier, 0.3);
  frames(5);
  EXPECT_GT(seenAt(soldier).z, 2.3f);
  EXPECT_GT(seenAt(soldier).y, 0.05f) << "a pushed soldier must leave the ground";
  EXPECT_EQ(stateOf(soldier), "HIT");
  frames(60);
  EXPECT_FLOAT_EQ(seenAt(soldier).z, 2);
  strike(soldier, 0.3, DamageType::Ranged);
  frames(5);
  EXPECT_FLOAT_EQ(seenAt(soldier).z, 2) << "a bullet does not push its target";
}

TEST_F(StruckTest, LargerMonstersAndHeavyBlowsThrowDefendersFartherBack) {
  const auto farthestAfterBlow = [&](int blow) {
    dino.AttackSourceCounter = blow;
    strike(soldier, 0.01);
    float farthest = 0;
    for (int i = 0; i < 60; ++i) {
      frames(1);
      farthest = std::max(farthest, seenAt(soldier).z - soldier.position().z);
    }
    return farthest;
  };
  const float before = farthestAfterBlow(1), size = dino.Size();
  EXPECT_NEAR(farthestAfterBlow(2), before, 0.01);
  EXPECT_GT(farthestAfterBlow(3), 1.3f * before) << "each third blow is heavy";
  dino.MonsterInstanceData->SetEvoLevel(11);
  ASSERT_GT(dino.Size(), size);
  EXPECT_NEAR(farthestAfterBlow(4) / before, dino.Size() / size, 0.3);
}

// While another monster of the squad waits to enter, the leaving one must not take its time.
TEST_F(StruckTest, AMonsterWavesOnlyWhenItLeavesTheDistrict) {
  flowEvents().MonsterTransitionOutStarted(dino);
  frames(2);
  EXPECT_EQ(stateOf(dino), "ASCENT_START");
  viewOf(dino)->Animation->Reset();
  const Token swaps = gameplayHolds().swapping.hold();
  flowEvents().MonsterTransitionOutStarted(dino);
  frames(2);
  EXPECT_EQ(stateOf(dino), "LEAVES_AT_ONCE");
}

TEST_F(StruckTest, DefendersHopBackWhereAMonsterLands) {
  PlayerView::viewEvents().AnimationEvent(PlayerView::AnimationEventIdentifier::MonsterEnterLanded);
  frames(5);
  EXPECT_GT(seenAt(soldier).z, 2.3f);
  frames(60);
  EXPECT_FLOAT_EQ(seenAt(soldier).z, 2);
}

TEST_F(StruckTest, AMonsterReactsOnlyToStrongHits) {
  struct Case {
    double share;
    const char* state;
  };
  for (const auto& [share, state] :
       {Case{0.02, "Idle"}, Case{0.08, "HIT"}, Case{0.2, "CHARACTER_TAKEN_DAMAGE"}}) {
    dino.CurrentHp = dino.MaxLife();
    CmdDealDamageToCharacter(soldier, dino,
                             {.amount = share * dino.MaxLife(), .damageType = DamageType::Melee});
    frames(2);
    EXPECT_EQ(stateOf(dino), state) << share;
    frames(90);
  }
}

TEST_F(StruckTest, ADamagedTankFlashesAndSmokes) {
  auto& tank = defender({0, 0, 3}, "tank_v1_s2_01");
  const auto flashes = [&] { return viewOf(tank)->object().findWithin<Model>()->looks.flash > 0; };
  const auto effects = [] { return View::ParticleEffectPool->takenCount(); };
  frames(2);
  const int before = effects();
  strike(tank, 0.01);
  frames(1);
  EXPECT_TRUE(flashes());
  frames(300);
  EXPECT_EQ(effects(), before) << "a nearly undamaged tank does not smoke";
  for (const double left : {0.45, 0.2}) {
    tank.CurrentHp = tank.MaxLife() * (left + 0.1);
    strike(tank, 0.1);
    frames(300);
    EXPECT_EQ(effects(), before + 1) << "smoke that stays, at " << left;
  }
  strike(tank, 1);
  frames(600);
  EXPECT_EQ(effects(), before);
}

TEST_F(StruckTest, ABossFeelsSmallBlowsAndShowsHowMuchHealthIsLeft) {
  SpawningData data;
  data.Character = GameLogic::Binder::CharacterResources->getBoss("gorilla");
  data.SpawnWorldPos = {0, 0, 4};
  data.IsBoss = true;
  auto& boss = CmdSpawnCharacter(data);
  const auto stateAfterBlow = [&](bool critted) {
    frames(90);
    CmdDealDamageToCharacter(
        dino, boss, {.amount = 0.01 * boss.MaxLife(), .critted = critted, .damageType = DamageType::Melee});
    frames(2);
    return stateOf(boss);
  };
  const auto height = [&] { return viewOf(boss)->object().child("HeroRoot")->local().scale.y; };
  const float upright = height();
  EXPECT_EQ(stateAfterBlow(false), "HIT");
  const float afterLightBlow = height();
  EXPECT_LT(afterLightBlow, upright);
  EXPECT_EQ(stateAfterBlow(true), "CHARACTER_TAKEN_DAMAGE");
  EXPECT_LT(height(), afterLightBlow) << "a critical hit squashes the boss more";
  frames(300);
  EXPECT_FLOAT_EQ(height(), upright);
  const int before = View::ParticleEffectPool->takenCount();
  for (const double left : {0.505, 0.255}) {
    boss.CurrentHp = left * boss.MaxLife();
    EXPECT_EQ(stateAfterBlow(false), "CHARACTER_TAKEN_DAMAGE") << "a quarter lost, at " << left;
    frames(300);
    EXPECT_EQ(View::ParticleEffectPool->takenCount(), before + 1) << "smoke or steam that stays, at " << left;
  }
}

// A boss that charges a skill winds up until the blow, and only an interruption can end that earlier.
TEST_F(StruckTest, ABossWindsUpUntilItsChargedBlow) {
  constexpr float chargeTime = 1.2f;
  auto& boss = defender({0, 0, 2}, "dino_boss");
  boss.IsBoss = true;
  boss.CurrentHp = 1e9;
  const auto clip = [&] { return viewOf(boss)->Animation->animator()->state(); };
  const auto strain = [&] { return viewOf(boss)->Strain; };
  for (const bool isInterrupted : {false, true}) {
    boss.PhysicsBody->start(AiView::PerformSkillAfterDelay(boss, 1, chargeTime, 0.5f));
    frames(40);
    const float before = strain();
    strike(boss, 0.001);
    frames(20);
    EXPECT_EQ(clip().name, "Charge 1") << "it has not struck yet";
    EXPECT_GT(strain(), before);
    if (isInterrupted) {
      GameLogic::Binder::SkillBreakSystem->SkillBreak(boss);
      frames(3);
      EXPECT_EQ(clip().name, "SKILL_BROKEN");
      until([&] { return clip().name != "SKILL_BROKEN"; });
      EXPECT_EQ(clip().name, "STUN");
    } else {
      double struckAt = -1;
      const auto hears = combatEvents().CharacterDealtDamage.connect([&](const DealtDamage& hit) {
        if (hit.source == boss && struckAt < 0) struckAt = clip().progress;
      });
      frames(60);
      EXPECT_NEAR(struckAt, 0.5, 0.06) << "its foot lands when the damage is dealt";
    }
    EXPECT_EQ(strain(), 0);
    EXPECT_EQ(viewOf(boss)->Animation->animator()->speed, 1);
    frames(300);
    boss.Skills[1]->ResetCooldown();
  }
}

// The fight can wait while a boss charges, for example for an open menu. It can also end: the boss's
// defenders can knock the squad out meanwhile.
TEST_F(StruckTest, ABossStopsWindingUpWithTheFight) {
  auto& boss = defender({0, 0, 2}, "dino_boss");
  boss.IsBoss = true;
  const auto clip = [&] { return viewOf(boss)->Animation->animator()->state(); };
  boss.PhysicsBody->start(AiView::PerformSkillAfterDelay(boss, 1, 1.2f, 0.5f));
  frames(30);
  dungeon.CurrentGameplayState = GameplayState::WAITING;
  frames(200);
  EXPECT_EQ(clip().name, "Charge 1") << "it has not struck yet";
  room.CompletionTriggered = true;
  frames(30);
  EXPECT_EQ(clip().name, "CHEER");
  EXPECT_EQ(viewOf(boss)->Strain, 0);
}

TEST_F(StruckTest, ATrampledDefenderIsFlattened) {
  strike(soldier, 2, DamageType::Footstep);
  frames(20);
  EXPECT_LT(viewOf(soldier)->object().local().scale.y, 0.2f);
  EXPECT_EQ(stateOf(soldier), "Idle") << "a trampled soldier does not fall over";
  EXPECT_LT(distance(seenAt(soldier), {0, 0, 2}), 0.1f);
}

TEST_F(StruckTest, AFrozenDefenderLooksFrozen) {
  const auto model = viewOf(soldier)->object().findWithin<Model>();
  BuffEffect frost;
  frost.Freezes = true;
  frost.DurationSeconds = 1;
  const int before = View::ParticleEffectPool->takenCount();
  GameLogic::Binder::BuffSystem->startBuff(soldier, frost);
  frames(40);
  EXPECT_TRUE(soldier.has(data::CharacterCondition::Freeze));

  EXPECT_GT(model->looks.fresnelTint.a, 0.3f);
  EXPECT_GT(View::ParticleEffectPool->takenCount(), before);
  frames(200);
  EXPECT_LT(model->looks.fresnelTint.a, 0.01f);
  EXPECT_EQ(View::ParticleEffectPool->takenCount(), before);
}

TEST_F(StruckTest, AStunDuringASkillIsShownAfterTheSkill) {
  soldier.IsExecutingAnimation = true;
  GameLogic::Binder::BuffSystem->startBuff(soldier, {.Stuns = true, .DurationSeconds = 3});
  frames(2);
  soldier.IsExecutingAnimation = false;
  frames(2);
  EXPECT_EQ(stateOf(soldier), "STUN");
  frames(200);
  EXPECT_EQ(stateOf(soldier), "Idle");
}

// If the running animation went on after the monster stops, its steps would still cause sounds and damage.
TEST_F(StruckTest, AMonsterThatStopsNoLongerRuns) {
  const auto runs = [&] {
    dino.Velocity = {0, 0, 5};
    frames(10);
    return stateOf(dino) == "Run" || stateOf(dino) == "Walk";
  };
  ASSERT_TRUE(runs());
  dino.IsExecutingAnimation = true;
  dino.Velocity = {};
  frames(10);
  EXPECT_EQ(stateOf(dino), "Idle") << "a monster that waits in a skill does not run";
  dino.IsExecutingAnimation = false;
  ASSERT_TRUE(runs());
  dino.IsDead = true;
  frames(10);
  EXPECT_EQ(stateOf(dino), "Idle");
}

TEST_F(StruckTest, AReusedViewAnimatesAtNormalSpeed) {
  auto& view = *viewOf(dino);
  view.Animation->Send(PlayerView::AnimationTriggerEvent::MELEE);
  frames(2);
  ASSERT_NE(view.Animation->animator()->speed, 1);
  view.cleanUpForReuse();
  EXPECT_EQ(view.Animation->animator()->speed, 1);
}

TEST_F(StruckTest, InvulnerableHelpersShowNoShield) {
  soldier.IsSupport = true;
  frames(40);
  EXPECT_LT(viewOf(soldier)->object().findWithin<Model>()->looks.fresnelTint.a, 0.01f);
}

TEST_F(StruckTest, CharactersAndTheirEffectsAreHiddenDuringACutscene) {
  const auto aura =
      View::EffectSystem->playEffectFollow(dino.PhysicsBody->object(), data::EffectType::Aura_Ice);
  frames(1);
  PlayerView::viewEvents().CutsceneStarted();
  frames(1);
  EXPECT_FALSE(viewOf(dino)->IsVisible);
  EXPECT_EQ(aura->object().layer, ::Layer::TransparentFX);
  PlayerView::viewEvents().CutsceneEnded();
  frames(1);
  EXPECT_TRUE(viewOf(dino)->IsVisible);
  EXPECT_EQ(aura->object().layer, ::Layer::Default);
}
