#include <gtest/gtest.h>

#include "engine/device/screen.h"
#include "engine/picture/cameras/camera.h"
#include "engine/picture/cameras/camera_rig.h"
#include "engine/picture/cameras/seen_spheres.h"
#include "engine/picture/cameras/target_group.h"
#include "engine/picture/world_pin.h"
#include "engine/scene/rect_transform.h"
#include "engine/scene/scene.h"

namespace {
struct Cameras : testing::Test {
  Clock clock;
  Scene scene{clock};
  SceneObject& eye = scene.root().addChild("Eye");
  Camera& camera = eye.add<Camera>();
  SceneObject& monster = scene.root().addChild("Monster");

  Cameras() {
    screen().width = 1000;
    screen().height = 2000;
  }
  ~Cameras() {
    screen().width = 1080;
    screen().height = 1920;
  }

  VirtualCamera& add(const char* name, int priority) {
    auto& made = scene.root().addChild(name).add<VirtualCamera>();
    made.priority = priority;
    made.follow = monster;
    made.lookAt = monster;
    made.offset = {0, 8, -10};
    return made;
  }
  void frames(int count) {
    for (int i = 0; i < count; ++i) scene.frame(0.1);
  }
  Vector2 onScreen(Vector3 place) {
    const Vector3 p = camera.toViewport(place);
    return {p.x, 1 - p.y};
  }
};
void expectNear(Vector3 a, Vector3 b, float within = 1e-3f) {
  EXPECT_LT(distance(a, b), within) << a.x << "," << a.y << "," << a.z;
}
void expectNear(Vector2 a, Vector2 b, float within = 1e-3f) {
  EXPECT_LT(distance(a, b), within) << a.x << "," << a.y;
}
}  // namespace

// A camera that takes over must look at the monster at once, not turn slowly from the monster's old place.
TEST_F(Cameras, LookAtTheirTargetAtOnceWhenTheyTakeOver) {
  eye.add<CameraRig>();
  auto& usual = add("Usual", 50);
  auto& other = add("Other", 60);
  usual.turnTime = other.turnTime = 5;
  other.offset = {0, 12, -5};
  frames(5);
  other.priority = 0;
  frames(5);
  monster.setPosition({30, 0, -60});
  frames(30);
  other.priority = 60;
  other.blendTime = 0.5f;
  for (int i = 0; i < 10; ++i) {
    frames(1);
    EXPECT_TRUE(camera.sees(monster.position(), 0.5f)) << i;
  }
}

// A camera that looks north (+z) shows the east (+x) on the left. This is intended: see docs/engine.md.
TEST_F(Cameras, ConvertWorldPositionsToTheScreenAndBack) {
  eye.setPosition({0, 2, 0});
  camera.fieldOfView = 90;
  expectNear(camera.toViewport({0, 2, 10}), {0.5f, 0.5f, 10});
  expectNear(camera.toViewport({5, 2, 10}), {0, 0.5f, 10});
  expectNear(camera.toViewport({0, 12, 10}), {0.5f, 1, 10});
  EXPECT_LT(camera.toViewport({0, 2, -3}).z, 0);
  eye.setRotation(Quaternion::euler({20, 130, 0}));
  for (float size : {0.0f, 6.0f}) {
    camera.orthographicSize = size;
    expectNear(camera.toWorld(camera.toViewport({3, 1, -7})), {3, 1, -7});
  }
}

TEST_F(Cameras, FitAnObjectIntoAPartOfTheScreen) {
  for (const Rect part : {Rect{0.5f, 0.5f, 0.5f, 0.1f}, Rect{0.2f, 0, 0.1f, 1}}) {
    const Vector3 middle{-1000, 3, 7};
    camera.moveToFill(part, middle, {2, 4}, Quaternion::euler({10, 70, 0}));
    const auto corner = [&](float right, float up) {
      const Vector3 p = camera.toViewport(middle + camera.right() * right + camera.up() * up);
      return Vector2{p.x, p.y};
    };
    expectNear(corner(0, 0), part.centre());
    const Vector2 size = corner(1, 2) - corner(-1, -2);
    EXPECT_NEAR(std::max(size.x / part.width, size.y / part.height), 1, 1e-3f);
  }
  camera.moveToFill({}, {1, 2, 3}, {2, 4}, {});
  expectNear(eye.position(), {1, 2, 3});
}

TEST_F(Cameras, ConvertAHorizontalFieldOfView) {
  camera.fieldOfView = 60;
  camera.horizontal = true;
  EXPECT_NEAR(camera.verticalFieldOfView(), 98.2f, 0.1f);
}

TEST_F(Cameras, SeeSpheresThatTouchTheView) {
  camera.fieldOfView = 90;
  for (auto [place, radius, seen] :
       std::initializer_list<std::tuple<Vector3, float, bool>>{{{0, 0, 50}, 1, true},
                                                               {{0, 0, 102}, 1, false},
                                                               {{0, 0, 102}, 3, true},
                                                               {{0, 0, -2}, 1, false},
                                                               {{7, 0, 10}, 1, false},
                                                               {{7, 0, 10}, 2, true},
                                                               {{0, 12, 10}, 1, false},
                                                               {{0, 11, 10}, 1, true}}) {
    EXPECT_EQ(camera.sees(place, radius), seen)
        << place.x << "," << place.y << "," << place.z << " " << radius;
  }
}

TEST_F(Cameras, SeeLongShadowsWhenTheSunIsLow) {
  const Vector3 size{2.9f, 9.5f, 2.7f}, middle = Vector3{0, size.y, 0} / 2;
  const Vector3 evening = normalised(Vector3{0.72f, -0.48f, -0.38f});
  const Vector3 tip = Vector3{size.x / 2, size.y, -size.z / 2} + evening * (size.y / -evening.y);
  camera.fieldOfView = 1;
  eye.setRotation(Quaternion::euler({90, 0, 0}));  // the camera looks straight down
  eye.setPosition(tip + Vector3{0, 20, 0});
  EXPECT_TRUE(camera.seesShadow(middle, length(size) / 2, evening));
  const Vector3 below{0, -1000, 0};
  eye.setPosition(tip + below + Vector3{0, 20, 0});
  EXPECT_TRUE(camera.seesShadow(middle + below, length(size) / 2, evening))
      << "on a stage below the street the shadow is as long";
  eye.setPosition(tip * 3 + Vector3{0, 20, 0});
  EXPECT_FALSE(camera.seesShadow(middle, length(size) / 2, evening))
      << "this point lies far beyond the shadow";
  eye.setPosition(tip * -1 + Vector3{0, 20, 0});
  EXPECT_FALSE(camera.seesShadow(middle, length(size) / 2, evening)) << "this point lies on the sunny side";
}

TEST_F(Cameras, ReportOnceWhenASphereComesIntoViewOrLeavesIt) {
  std::vector<std::string> heard;
  SeenSpheres places;
  places.spheres = {{{0, 0, 10}, 1}, {{0, 0, 30}, 1}, {{0, 0, -10}, 1}};
  places.camera = camera;
  places.reference = monster;
  places.farthest = 20;
  places.changed = [&](size_t i, bool seen) { heard.push_back((seen ? "+" : "-") + std::to_string(i)); };
  places.look();
  places.look();
  EXPECT_EQ(heard, (std::vector<std::string>{"+0"}));
  monster.setPosition({0, 0, 35});
  places.look();
  EXPECT_EQ(heard, (std::vector<std::string>{"+0", "-0", "+1"}));
  camera.setEnabled(false);
  places.look();
  EXPECT_EQ(heard.back(), "-1") << "a camera that is switched off must see nothing";
}

TEST_F(Cameras, KeepTheirTargetAtTheGivenScreenPosition) {
  eye.add<CameraRig>();
  auto& main = add("Main", 50);
  main.screen = {0.3f, 0.6f};
  monster.setPosition({4, 0, 9});
  frames(1);
  expectNear(onScreen({4, 0, 9}), {0.3f, 0.6f});
  expectNear(eye.position(), {4, 8, -1});
}

TEST_F(Cameras, TurnWhenTheirTargetLeavesTheDeadZone) {
  eye.add<CameraRig>();
  auto& main = add("Main", 50);
  main.follow = nullptr;
  main.object().setPosition({0, 10, -20});
  main.deadZone = {0.2f, 0.2f};
  main.softZone = {0.5f, 0.5f};
  main.turnTime = 1;
  frames(1);
  const Quaternion before = eye.rotation();
  monster.setPosition({0.5f, 0, 0});
  frames(1);
  EXPECT_LT(angleBetween(before, eye.rotation()), 0.1f) << "inside the dead zone, the camera must not turn";
  monster.setPosition({40, 0, 0});
  frames(1);
  EXPECT_NEAR(onScreen({40, 0, 0}).x, 0.25f, 1e-2f) << "the target must not leave the soft zone";
  frames(30);
  EXPECT_NEAR(onScreen({40, 0, 0}).x, 0.4f, 1e-2f)
      << "the target must come back to the edge of the dead zone";
}

TEST_F(Cameras, BlendFromThePictureOnTheScreenToTheHighestPriority) {
  auto& rig = eye.add<CameraRig>();
  auto& main = add("Main", 50);
  auto& boss = add("Boss", 0);
  boss.offset = {0, 8, -20};
  boss.fieldOfView = 60;
  boss.blendTime = 1;
  frames(2);
  EXPECT_EQ(rig.liveCamera(), &main);
  expectNear(eye.position(), {0, 8, -10});
  boss.priority = 2000;
  frames(1);
  expectNear(eye.position(), {0, 8, -10});
  frames(5);
  expectNear(eye.position(), {0, 8, -15});
  EXPECT_FLOAT_EQ(camera.fieldOfView, 50);
  // The camera `main` takes over again in the middle of a blend: the picture must not jump.
  main.priority = 2001;
  frames(1);
  expectNear(eye.position(), {0, 8, -15});
  frames(11);
  expectNear(eye.position(), {0, 8, -10});
  EXPECT_FALSE(rig.blending());
  boss.blendTime = 0;
  boss.priority = 3000;
  frames(1);
  expectNear(eye.position(), {0, 8, -20});
}

TEST_F(Cameras, BlendInAPauseIfTheyRunOnRealTime) {
  auto& rig = eye.add<CameraRig>();
  add("Main", 50);
  auto& boss = add("Boss", 0);
  boss.offset = {0, 8, -20};
  boss.blendTime = 1;
  frames(2);
  clock.scale = 0.001;
  boss.priority = 2000;
  frames(20);
  expectNear(eye.position(), {0, 8, -10});
  rig.runsOn = RunsOn::RealTime;
  frames(10);
  expectNear(eye.position(), {0, 8, -20});
}

TEST_F(Cameras, FrameAGroupByWeightAndRadius) {
  eye.add<CameraRig>();
  auto& group = scene.root().addChild("Group").add<TargetGroup>();
  auto& boss = scene.root().addChild("Boss");
  boss.setPosition({12, 0, 0});
  group.members = {{monster, 1, 2}, {boss, 1, 3}};
  auto& fight = add("Fight", 50);
  fight.body = CameraBody::Frame;
  fight.lookAt = group.object();
  fight.farthest = 200;
  fight.object().setRotation(Quaternion::euler({20, -40, 0}));
  frames(1);
  expectNear(group.object().position(), {7.2f, 0, 0});  // nearer to the larger one
  EXPECT_FLOAT_EQ(group.radius(), 9.2f);
  expectNear(onScreen({7.2f, 0, 0}), {0.5f, 0.5f});
  EXPECT_TRUE(camera.sees({12, 0, 0}, 0) && camera.sees({0, 0, 0}, 0));
  group.members[0].weight = 0;
  frames(1);
  expectNear(group.object().position(), {12, 0, 0});
  EXPECT_FLOAT_EQ(group.radius(), 3);
}

TEST_F(Cameras, OrbitTheirTargetOnThreeRings) {
  eye.add<CameraRig>();
  auto& menu = add("Menu", 50);
  menu.body = CameraBody::Orbit;
  menu.turnTime = 0;
  menu.topOrbit = {1, 5};
  menu.middleOrbit = {3, 2};
  menu.bottomOrbit = {2, 1};
  for (auto [heading, rise, place] : std::initializer_list<std::tuple<float, float, Vector3>>{
           {0, 0, {0, 1, -2}}, {90, 0.5f, {-3, 2, 0}}, {180, 1, {0, 5, 1}}, {0, 0.75f, {0, 3.5f, -2}}}) {
    menu.heading = heading;
    menu.rise = rise;
    frames(1);
    expectNear(eye.position(), place);
    expectNear(onScreen({0, 0, 0}), {0.5f, 0.5f});
  }
}

TEST_F(Cameras, ShakeWithoutDriftingAway) {
  eye.add<CameraRig>();
  auto& main = add("Main", 50);
  frames(1);
  const auto still = eye.world();
  main.shake = 5;
  frames(3);
  EXPECT_GT(angleBetween(still.rotation, eye.rotation()), 0.01f);
  EXPECT_LT(angleBetween(still.rotation, eye.rotation()), 4);
  main.shake = 0;
  frames(1);
  expectNear(eye.position(), still.position);
  EXPECT_LT(angleBetween(still.rotation, eye.rotation()), 0.1f);
}

TEST_F(Cameras, MoveWorldPinsWithTheirTarget) {
  eye.setPosition({0, 0, -10});
  SceneObject& number = scene.root().addChild("Number");
  number.rect = std::make_unique<RectTransform>();
  auto& pin = number.add<WorldPin>();
  pin.target = monster;
  pin.place = {0, 2, 0};
  pin.distance = 20;
  monster.setPosition({1, 0, 10});
  frames(1);
  const Vector3 seen = camera.toViewport({1, 2, 10});
  expectNear(number.rect->anchorMin, Vector2{seen.x, seen.y});
  EXPECT_FLOAT_EQ(number.local().scale.x, 1);
  monster.setPosition({0, 0, 0});
  frames(1);
  EXPECT_FLOAT_EQ(number.local().scale.x, 2);
  monster.setPosition({0, 0, -30});
  frames(1);
  EXPECT_FLOAT_EQ(number.local().scale.x, 0) << "a pin behind the camera must not be seen";
}
