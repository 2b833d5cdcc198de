#include <gtest/gtest.h>

#include "engine/content/resources.h"
#include "engine/picture/particles/effect.h"
#include "engine/scene/scene.h"

namespace {
struct Particles : testing::Test {
  Clock clock;
  Scene scene{clock};
  ParticleSystem& smoke = scene.root().addChild("Smoke", false).add<ParticleSystem>();

  Particles() {
    smoke.shower.rate = 10;
    smoke.shower.lasts = 1;
    smoke.shower.life = 0.5f;
  }
  void begin() { smoke.object().setActive(true); }
  void frames(int count) {
    for (int i = 0; i < count; ++i) scene.frame(0.1);
  }
};
}  // namespace

TEST_F(Particles, LiveAndDieWithoutAWindow) {
  begin();
  frames(3);
  EXPECT_EQ(smoke.particles.size(), 3u);
  frames(7);
  EXPECT_FALSE(smoke.playing());
  EXPECT_TRUE(smoke.alive()) << "the last particles must still live";
  frames(6);
  EXPECT_FALSE(smoke.alive());
}

TEST_F(Particles, LoopUntilTheyAreStoppedAndVanishWhenCleared) {
  smoke.loops = true;
  smoke.most = 4;
  begin();
  frames(40);
  EXPECT_TRUE(smoke.playing());
  EXPECT_EQ(smoke.particles.size(), 4u);
  smoke.stop();
  EXPECT_TRUE(smoke.alive());
  smoke.clear();
  EXPECT_FALSE(smoke.alive());
}

TEST_F(Particles, CanBeAdvancedByHandAndRestarted) {
  smoke.begins = false;
  smoke.shower.rate = 0;
  smoke.shower.burst = 3;
  begin();
  frames(3);
  EXPECT_FALSE(smoke.alive());
  smoke.advance(0, true);
  EXPECT_EQ(smoke.particles.size(), 3u);
  smoke.advance(0.4);
  smoke.advance(0, true);
  EXPECT_EQ(smoke.particles.size(), 3u);
  EXPECT_EQ(smoke.particles[0].age, 0);
  smoke.emits = false;
  smoke.advance(0, true);
  EXPECT_TRUE(smoke.particles.empty());
  EXPECT_TRUE(smoke.alive()) << "a system that emits nothing must play on";
}

TEST_F(Particles, GoOnInAPauseIfTheyRunOnRealTime) {
  clock.scale = 0.001;
  begin();
  frames(10);
  EXPECT_TRUE(smoke.particles.empty());
  smoke.runsOn = RunsOn::RealTime;
  frames(3);
  EXPECT_EQ(smoke.particles.size(), 3u);
}

TEST_F(Particles, StayWhereTheyWereEmitted) {
  begin();
  frames(1);
  smoke.object().setPosition({5, 0, 0});
  frames(1);
  EXPECT_EQ(smoke.particles[0].position, Vector3{});
  EXPECT_EQ(smoke.particles[1].position, (Vector3{5, 0, 0}));
}

TEST_F(Particles, AreReadFromContent) {
  auto& object = scene.root().addChild("Wood", false);
  auto& wood = object.add<Effect>();
  wood.name = "wood_breaks";
  object.setActive(true);
  frames(1);
  const auto systems = object.findAllWithin<ParticleSystem>();
  ASSERT_EQ(systems.size(), 2u);
  EXPECT_EQ(systems[0]->particleModel(), "Models/Effects/plank");
  EXPECT_EQ(systems[0]->particles.size(), 7u);
  EXPECT_EQ(systems[1]->shower.soft, SoftShape::mist);
  frames(5);
  EXPECT_TRUE(wood.alive());
  frames(10);
  EXPECT_FALSE(wood.alive());
  wood.play();
  EXPECT_TRUE(wood.alive());
}
