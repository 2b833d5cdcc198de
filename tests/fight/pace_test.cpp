// The game must run equally fast at every frame rate. Each test runs with several frame rates.
#include "fight.h"
#include "fight/commands/character_control.h"
#include "fight/commands/skills.h"
#include "fight/events/combat_events.h"

namespace GameLogic {
namespace {
// Lengths of frames in seconds. After the last one, the list begins again.
using Frames = std::vector<double>;

struct Pace : testing::TestWithParam<Frames>, Fight {
  // Runs frames for this many seconds, and calls `afterFrame` after each with the frame's length.
  template <class F>
  void play(double seconds, F&& afterFrame) {
    for (size_t i = 0; seconds > 0; ++i) {
      const double length = GetParam()[i % GetParam().size()];
      scene.frame(length);
      afterFrame(length);
      seconds -= length;
    }
  }
  void play(double seconds) {
    play(seconds, [](double) {});
  }
  // Expects that the object moves at this speed in each single frame, in metres per second.
  void expectEven(const SceneObject& flying, float speed) {
    Vector3 before = flying.position();
    play(0.5, [&](double length) {
      const Vector3 way = std::exchange(before, flying.position()) - before;
      EXPECT_NEAR(std::hypot(way.x, way.z) / length, speed, speed * 0.01) << length;
    });
  }
};
INSTANTIATE_TEST_SUITE_P(Frames, Pace,
                         testing::Values(Frames{1 / 20.}, Frames{1 / 30.}, Frames{0.033}, Frames{1 / 47.},
                                         Frames{1 / 60.}, Frames{1 / 144.},
                                         Frames{1 / 60., 0.12, 1 / 47., 0.033, 0.004}));

TEST_P(Pace, FlyingObjectsMoveInProportionToTheFrame) {
  auto& lamp = scene.root().addChild("Lamp", false);
  lamp.layer = ::Layer::Props;
  lamp.setPosition({0, 20, 5});
  auto& thrown = lamp.add<FreeBody>();
  lamp.setActive(true);
  thrown.velocity = {6, 0, 0};
  play(0.05);
  expectEven(lamp, 6);

  auto& soldier = defender({-8, 0, 0});
  data::ProjectileData shot = *database<data::ProjectileDatabase>().GetDefinitionByStringId("SoldierBullet");
  shot.m_speed = 6;
  const Ref<Projectile> bullet = Binder::ProjectilePool->getObject();
  bullet->spawnUsingCurve(soldier, {-8, 1.5f, 0}, {}, shot, {});
  play(0.05);
  expectEven(bullet->object(), 6);
}

TEST_P(Pace, APushGoesEquallyFarAtEveryFrameRate) {
  auto& soldier = defender({0, 0, 0});
  play(0.05);
  soldier.PhysicsBody->start(CmdPushCharacter(soldier, {24, 0, 0}, 8));
  play(1.5);
  EXPECT_FALSE(soldier.ExternallyControlled.on());
  EXPECT_NEAR(soldier.position().x, 2.9f, 0.05f);
}

TEST_P(Pace, ADashGoesEquallyFarAtEveryFrameRate) {
  auto& tank = defender({0, 0, 0}, "light_tank_s2_03");
  monster("dino", {-20, 0, 0});  // far away, so that it does not stop the tank
  play(0.05);
  ASSERT_TRUE(CmdActivateSkill(tank, 0));
  play(3);
  EXPECT_FALSE(tank.IsExecutingMovement);
  EXPECT_NEAR(length(tank.position()), 12.25f, 0.1f);
}

TEST_P(Pace, AttacksAreEquallyFrequentAtEveryFrameRate) {
  layer.createPersistentGameObject<AiView::AiBehaviourSystem>();
  auto& dino = monster("dino");
  auto& soldier = defender({2, 0, 0});
  bystander();
  soldier.CurrentHp = dino.CurrentHp = 1e9;
  int given = 0, taken = 0;
  const auto counts = combatEvents().CharacterDealtDamage.connect(
      [&](const DealtDamage& blow) { ++(blow.source == dino ? given : taken); });
  play(60);
  EXPECT_NEAR(given, 60 * dino.AttacksPerSecond(), 3);
  // Two defenders hit the monster about 84 times in 60 s. One of them has to walk to it first.
  EXPECT_NEAR(taken, 84, 6);
}

TEST_P(Pace, PoisonDealsTheSameDamageAtEveryFrameRate) {
  monster("dino");
  auto& soldier = defender({5, 0, 0});
  bystander();
  soldier.CurrentHp = 1000;
  Binder::BuffSystem->startBuff(soldier, {.DamagePerSecond = 10, .DurationSeconds = 4});
  play(5);
  EXPECT_EQ(soldier.CurrentHp, 960);
}
}  // namespace
}  // namespace GameLogic
