#include "engine/scene/vector.h"

#include "engine/system/random.h"

namespace {
Vector3 anywhere(Random& random) {
  return {random.between(-10, 10), random.between(-10, 10), random.between(-10, 10)};
}
Quaternion anyTurn(Random& random) {
  return Quaternion::euler({random.between(0, 360), random.between(0, 360), random.between(0, 360)});
}
}  // namespace

TEST(Quaternion, RotatesLeftHanded) {
  const Vector3 north{0, 0, 1}, east{1, 0, 0}, up{0, 1, 0};
  EXPECT_LT(distance(Quaternion::around(up, 90) * north, east), 1e-6f);
  EXPECT_LT(distance(Quaternion::around(east, -90) * north, up), 1e-6f);
  // euler() rotates around z first, then around y.
  EXPECT_LT(distance(Quaternion::euler({0, 90, 90}) * east, up), 1e-6f);
}

TEST(Quaternion, LooksAlongAnyDirection) {
  Random random;
  std::vector<Vector3> directions{{0, 1, 0}, {0, -1, 0}, {0, 0, -1}, {-1, 0, 0}, {0, 0, 1}};
  for (int i = 0; i < 200; ++i) directions.push_back(anywhere(random));
  for (auto& direction : directions) {
    const Quaternion turn = Quaternion::looking(direction);
    EXPECT_LT(distance(turn * Vector3{0, 0, 1}, normalised(direction)), 1e-4f);
    // The turned object is never upside down.
    EXPECT_GE((turn * Vector3{0, 1, 0}).y, -1e-4f);
  }
  EXPECT_EQ(Quaternion::looking({}), Quaternion());
}

TEST(Quaternion, EulerAnglesGiveTheSameRotationBack) {
  Random random;
  std::vector<Vector3> angles{{90, 30, 0}, {270, 30, 0}, {90, 30, 70}, {270, 200, 10}, {0, 359, 180}};
  for (int i = 0; i < 200; ++i) angles.push_back(anyTurn(random).eulerAngles());
  for (auto& degrees : angles) {
    const Quaternion turn = Quaternion::euler(degrees);
    const Vector3 again = turn.eulerAngles();
    EXPECT_LT(angleBetween(Quaternion::euler(again), turn), 0.2f)
        << degrees.x << " " << degrees.y << " " << degrees.z;
    EXPECT_TRUE(again.x >= 0 && again.x <= 360 && again.y >= 0 && again.y <= 360);
  }
}

TEST(Quaternion, SlerpTakesTheShorterWay) {
  const auto at = [](float degrees) { return Quaternion::around({0, 1, 0}, degrees); };
  EXPECT_LT(angleBetween(slerp(at(350), at(30), 0.5f), at(10)), 0.01f);
  EXPECT_LT(angleBetween(slerp(at(10), at(300), 0.25f), at(352.5f)), 0.01f);
  EXPECT_LT(angleBetween(slerp(at(10), at(20), 7), at(20)), 0.01f);
}

TEST(Placement, ConvertsIntoItsParentAndBack) {
  Random random;
  for (int i = 0; i < 100; ++i) {
    const Placement parent{anywhere(random), anyTurn(random), {2, 2, 2}};
    const Placement child{anywhere(random), anyTurn(random), {0.5f, 1, 3}};
    const Placement outside = child.combinedWith(parent), back = outside.relativeTo(parent);
    const Vector3 point = anywhere(random);
    EXPECT_LT(distance(outside.toParent(point), parent.toParent(child.toParent(point))), 1e-3f);
    EXPECT_LT(distance(parent.toLocal(parent.toParent(point)), point), 1e-4f);
    EXPECT_LT(distance(back.position, child.position), 1e-4f);
    EXPECT_LT(angleBetween(back.rotation, child.rotation), 0.01f);
    EXPECT_LT(distance(back.scale, child.scale), 1e-5f);
  }
  const Placement flat{.scale = {4, 1, 0}}, twice{.scale = {2, 2, 2}};
  EXPECT_EQ(twice.relativeTo(flat).scale, (Vector3{0.5f, 2, 2}));
}
