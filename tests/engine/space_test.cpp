#include "engine/space/space.h"

#include <gtest/gtest.h>

#include "engine/scene/scene.h"

namespace {
struct SpaceTest : testing::Test {
  Clock clock;
  Scene scene{clock};
  Space& space = spaceOf(scene);

  template <class T>
  T& put(Layer layer, Vector3 at, ColliderShape shape = ColliderShape::Box, Vector3 size = {1, 1, 1}) {
    auto& object = scene.root().addChild("thing", false);
    object.layer = layer;
    object.setPosition(at);
    T& collider = object.add<T>();
    if constexpr (!std::is_same_v<T, CharacterCapsule>) {
      collider.shape = shape;
      collider.size = size;
      collider.radius = size.x / 2;
    }
    object.setActive(true);
    return collider;
  }
  CharacterCapsule& character(Vector3 at, Layer layer = Layer::Characters) {
    return put<CharacterCapsule>(layer, at);
  }
  Collider& ground() { return put<Collider>(Layer::Ground, {0, -1, 0}, ColliderShape::Box, {200, 2, 200}); }
  void steps(int n) {
    for (int i = 0; i < n; ++i) scene.frame(clock.fixedDelta);
  }
};
}  // namespace

TEST_F(SpaceTest, RaysStopAtTheFirstHitOfTheirLayers) {
  auto& near = put<Collider>(Layer::Props, {0, 1, 5});
  auto& far = put<Collider>(Layer::Obstacles, {0, 1, 10}, ColliderShape::Box, {4, 4, 4});
  auto& ball = put<Collider>(Layer::Obstacles, {8, 1, 0}, ColliderShape::Sphere, {2, 2, 2});
  ground();
  const auto any = space.ray({0, 1, 0}, {0, 0, 1}, 50);
  ASSERT_TRUE(any);
  EXPECT_EQ(any->collider.get(), &near);
  EXPECT_NEAR(any->distance, 4.5, 0.01);
  const auto obstacle = space.ray({0, 1, 0}, {0, 0, 3}, 50, ObstacleLayerMask);
  ASSERT_TRUE(obstacle);
  EXPECT_EQ(obstacle->collider.get(), &far);
  EXPECT_NEAR(obstacle->point.z, 8, 0.01);
  EXPECT_FALSE(space.ray({0, 1, 0}, {0, 0, 1}, 7.9f, ObstacleLayerMask));
  EXPECT_NEAR(space.ray({0, 1, 0}, {1, 0, 0}, 50)->distance, 7, 0.01);
  EXPECT_NEAR(space.ray({3, 6, 3}, {0, -1, 0}, 1e9f, GroundLayerMask)->distance, 6, 0.01);
  EXPECT_FALSE(space.ray({8, 1, 0}, {1, 0, 0}, 50)) << "a ray must pass the collider in which it begins";
  ball.object().layer = Layer::Props;
  EXPECT_FALSE(space.ray({0, 1, 0}, {1, 0, 0}, 50, ObstacleLayerMask)) << "a new layer must count at once";
  near.setEnabled(false);
  EXPECT_EQ(space.ray({0, 1, 0}, {0, 0, 1}, 50)->collider.get(), &far)
      << "a ray must pass a collider that was switched off";
}

TEST_F(SpaceTest, LineOfSightIsBlockedByOthersButNotByTheTarget) {
  auto& hero = character({0, 0, 20}, Layer::IgnoreCharacters);
  auto& soldier = character({0, 0, 0});
  character({0, 0, 10});  // a defender between the two characters above, which does not block the view
  const auto sees = [&] { return space.hasLineOfSight({0, 2, 0}, {0, 2, 20}, LineOfSightLayerMask, &hero); };
  EXPECT_TRUE(sees());
  EXPECT_FALSE(space.hasLineOfSight({0, 2, 0}, {0, 2, 20}, LineOfSightLayerMask, &soldier));
  auto& helper = character({0, 0, 15}, Layer::IgnoreCharacters);
  EXPECT_FALSE(sees());
  helper.object().destroyNow();
  EXPECT_TRUE(sees());
  EXPECT_TRUE(space.hasLineOfSight({0, 2, 0}, {0, 2, 0}, LineOfSightLayerMask))
      << "a line between equal points is clear";
  put<Collider>(Layer::Obstacles, {0, 1, 5}, ColliderShape::Box, {3, 4, 1});
  EXPECT_FALSE(sees());
}

TEST_F(SpaceTest, OverlapsAndSweepsReportAllCollidersInReach) {
  auto& a = character({0, 0, 4});
  auto& b = character({1.5f, 0, 8}, Layer::SupportCharacters);
  auto& c = character({0.5f, 0, 0}, Layer::IgnoreCharacters);
  character({3, 0, 6});
  const auto hits = space.sweepBall({0, 1, 0}, {0, 0, 1}, 20, 1, AllCharactersLayerMask);
  ASSERT_EQ(hits.size(), 3u);
  EXPECT_EQ(hits[0].collider.get(), &c) << "the sphere touches this collider from the start";
  EXPECT_EQ(hits[1].collider.get(), &a);
  EXPECT_NEAR(hits[1].distance, 4 - 1.75, 0.02);
  EXPECT_EQ(hits[2].collider.get(), &b);

  EXPECT_EQ(space.inSphere({0, 1, 4}, 2, AllCharactersLayerMask).size(), 1u);
  EXPECT_EQ(space.inSphere({0, 1, 4}, 2.6f, AllCharactersLayerMask).size(), 1u);
  EXPECT_EQ(space.inSphere({0, 1, 4}, 3.6f, AllCharactersLayerMask).size(), 4u);
  EXPECT_TRUE(space.anythingWithin({0, 1, 2.3f}, 1, maskOf(Layer::Characters)));
  EXPECT_FALSE(space.anythingWithin({0, 1, 2.2f}, 1, maskOf(Layer::Characters)));

  // The box below is long, narrow and turned by 45 degrees: it touches `house`, but not the next collider.
  auto& house = put<Collider>(Layer::DestructibleStatics, {34, 1, 34});
  put<Collider>(Layer::DestructibleStatics, {34, 1, 26});
  const auto inBox =
      space.inBox({30, 0, 30}, {1, 5, 6}, Quaternion::around({0, 1, 0}, 45), DestructibleLayerMask);
  ASSERT_EQ(inBox.size(), 1u);
  EXPECT_EQ(*inBox.begin(), &house);

  for (int i = 0; i < 120; ++i) put<Collider>(Layer::Props, {-50, 0, i * 0.01f});
  EXPECT_EQ(space.inSphere({-50, 0, 0}, 5).size(), Colliders::MAX_COLLIDERS);
}

TEST_F(SpaceTest, CharactersSlideAlongWallsAndStayOnTheGround) {
  ground();
  put<Collider>(Layer::Obstacles, {0, 2, 10}, ColliderShape::Box, {20, 4, 2});
  auto& body = character({0, 0, 0});
  for (int i = 0; i < 100; ++i) body.move({0.1f, 0, 0.2f});
  EXPECT_NEAR(body.object().position().x, 10, 0.3) << "the wall must not stop the movement along it";
  EXPECT_NEAR(body.object().position().z, 9 - 0.75, 0.06);
  EXPECT_EQ(body.object().position().y, 0);
  body.object().setPosition({0, 0, 0});
  body.move({0, 0, 60});
  EXPECT_NEAR(body.object().position().z, 9 - 0.75, 0.06) << "a long step must not jump over the wall";

  auto& other = character({0, 0, -5});
  for (int i = 0; i < 50; ++i) other.move({0, 0, 0.5f});
  EXPECT_LT(other.object().position().z, 7) << "another character must block the way";
  other.object().setPosition({0, 0, -5});
  other.object().layer = Layer::IgnoreCharacters;
  for (int i = 0; i < 50; ++i) other.move({0, 0, 0.5f});
  EXPECT_NEAR(other.object().position().z, 9 - 0.75, 0.06)
      << "a character that ignores others must pass them";
  other.setEnabled(false);
  other.move({0, 0, 10});
  EXPECT_GT(other.object().position().z, 18) << "a character without its capsule must not be stopped";
}

TEST_F(SpaceTest, CharactersInsideAnObstacleLeaveItOnTheNearestSide) {
  struct Case {
    float houseAngle, characterAngle;
    Vector3 start, end;  // in the coordinates of the house, which is 4 m wide and 12 m long
  };
  const Case cases[] = {
      {0, 0, {1.5f, 0, 1}, {2.75f, 0, 1}},      {0, 0, {-0.5f, 0, 1}, {-2.75f, 0, 1}},
      {0, 90, {1.5f, 0, 1}, {2.75f, 0, 1}},     {40, 0, {1.5f, 0, 1}, {2.75f, 0, 1}},
      {40, 130, {-1.5f, 0, 1}, {-2.75f, 0, 1}}, {40, 130, {0, 0, 5.5f}, {0, 0, 6.75f}},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(testing::Message() << "house turned by " << c.houseAngle << ", character by "
                                    << c.characterAngle << ", start " << c.start.x << ", " << c.start.z);
    auto& house = put<Collider>(Layer::Obstacles, {0, 0, 0}, ColliderShape::Box, {4, 20, 12});
    house.object().setRotation(Quaternion::around({0, 1, 0}, c.houseAngle));
    auto& body = character(house.object().world().toParent(c.start));
    body.object().setRotation(Quaternion::around({0, 1, 0}, c.characterAngle));
    steps(1);
    body.move({});
    const Vector3 end = house.object().world().toLocal(body.object().position());
    EXPECT_NEAR(end.x, c.end.x, 0.06);
    EXPECT_NEAR(end.z, c.end.z, 0.06);
    house.object().destroyNow();
    body.object().destroyNow();
  }
}

TEST_F(SpaceTest, TriggersReportEachTouchOnce) {
  auto& shot = put<Collider>(Layer::Projectiles, {0, 1, -5}, ColliderShape::Sphere);
  shot.trigger = true;
  auto& enemy = character({0, 0, 0});
  auto& boost = put<Collider>(Layer::DungeonBoosts, {0, 1, 3});
  boost.trigger = true;
  std::vector<std::string> heard;
  const auto name = [&](Ref<Collider> c) {
    return c.get() == &enemy ? "enemy" : c.get() == &boost ? "boost" : "other";
  };
  auto in = shot.touched.connect([&](Ref<Collider> c) { heard.push_back(std::string("+") + name(c)); });
  auto out = shot.left.connect([&](Ref<Collider> c) { heard.push_back(std::string("-") + name(c)); });
  steps(1);
  for (int i = 0; i < 60; ++i) {
    shot.object().setPosition(shot.object().position() + Vector3{0, 0, 0.2f});
    steps(1);
  }
  EXPECT_EQ(heard, (std::vector<std::string>{"+enemy", "-enemy", "+boost", "-boost"}));

  heard.clear();
  character({0.2f, 0, 0});
  shot.object().setActive(false);
  shot.object().setPosition({0, 1, 0});
  shot.object().setActive(true);
  // Switch the trigger off at its first report. It must not report the second character then.
  auto stop = shot.touched.connect([&](Ref<Collider>) { shot.object().setActive(false); });
  steps(2);
  EXPECT_EQ(heard, (std::vector<std::string>{"+enemy"}));
}

TEST_F(SpaceTest, FreeBodiesSleepUntilTheyAreHit) {
  ground();
  auto& hydrant = put<FreeBody>(Layer::Props, {0, 0.5f, 0});
  auto& bin = put<FreeBody>(Layer::Props, {3, 0.5f, 0});
  auto& walker = character({0, 0, -3});
  steps(20);
  for (int i = 0; i < 30; ++i) walker.move({0, 0, 0.2f}), steps(1);
  EXPECT_TRUE(hydrant.asleep());
  EXPECT_EQ(hydrant.object().position(), (Vector3{0, 0.5f, 0}));

  auto& block = scene.root().addChild("block");  // the new parent of the hydrant is scaled and rotated
  block.setWorld({{7, 0, 3}, Quaternion::around({0, 1, 0}, 37), {0.7f, 0.7f, 0.7f}});
  hydrant.object().setParent(block);
  hydrant.velocity = {6, 4, 0};
  hydrant.spin = {0, 5, 0};
  steps(10);
  EXPECT_FALSE(hydrant.asleep());
  EXPECT_GT(hydrant.object().position().y, 0.9f);
  EXPECT_NEAR(hydrant.velocity.y, 4 - 9.81 * 0.2, 0.1);
  EXPECT_TRUE(bin.asleep());
  steps(600);
  EXPECT_TRUE(hydrant.asleep());
  EXPECT_EQ(hydrant.velocity, Vector3{});
  EXPECT_NEAR(hydrant.object().position().y, 0.5, 0.05);
  EXPECT_GT(bin.object().position().x, 3.05f) << "the hydrant must have pushed the bin";
}

TEST_F(SpaceTest, PhysicsGivesTheSameResultInEveryRun) {
  const auto run = [] {
    Clock clock;
    Scene scene(clock);
    std::vector<FreeBody*> bodies;
    auto& floor = scene.root().addChild("ground", false);
    floor.layer = Layer::Ground;
    floor.add<Collider>().size = {100, 0.2f, 100};
    floor.setActive(true);
    for (int i = 0; i < 60; ++i) {
      auto& object = scene.root().addChild("prop", false);
      object.layer = Layer::Props;
      object.setPosition({i % 5 * 0.9f, 1.0f + i / 5, i % 3 * 0.7f});
      bodies.push_back(&object.add<FreeBody>());
      bodies.back()->velocity = {0, 0.1f, 0};
      object.setActive(true);
    }
    for (int i = 0; i < 200; ++i) scene.frame(1 / 30.0);
    std::vector<Vector3> places;
    for (auto* body : bodies) places.push_back(body->object().position());
    return places;
  };
  EXPECT_EQ(run(), run());
}
