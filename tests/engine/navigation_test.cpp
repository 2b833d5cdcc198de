#include "engine/space/navigation.h"

#include <gtest/gtest.h>

#include "engine/scene/scene.h"
#include "engine/space/collider.h"

namespace {
// A city of 50 by 50 metres: two streets cross between four blocks of houses. The streets are 10 metres wide.
struct NavigationTest : testing::Test {
  Clock clock;
  Scene scene{clock};
  Navigation& navigation = navigationOf(scene);
  std::vector<SceneObject*> houses;

  Collider& put(Layer layer, Vector3 at, Vector3 size) {
    auto& object = scene.root().addChild("thing", false);
    object.layer = layer;
    object.setPosition(at);
    auto& collider = object.add<Collider>();
    collider.size = size;
    object.setActive(true);
    return collider;
  }
  void SetUp() override {
    put(Layer::Ground, {0, -0.5f, 0}, {50, 1, 50});
    for (float x : {-15, 15}) {
      for (float z : {-15, 15}) {
        auto& slot = scene.root().addChild("slot");
        slot.setPosition({x, 0, z});
        slot.add<NotWalkable>().size = {20, 5, 20};
        houses.push_back(&slot);
      }
    }
    navigation.rebuildWalkGrid();
  }
  Walker& walker(Vector3 at, std::optional<Vector3> to = {}) {
    auto& object = scene.root().addChild("walker");
    object.setPosition(at);
    auto& walker = object.add<Walker>();
    walker.destination = to;
    return walker;
  }
  template <class F>
  bool within(double seconds, F holds) {
    for (double t = 0; t < seconds && !holds(); t += 1 / 30.0) scene.frame(1 / 30.0);
    return holds();
  }
  static float toGo(const Walker& w) { return distance(w.object().position(), *w.destination); }
};
}  // namespace

TEST_F(NavigationTest, FindsTheNearestWalkablePointAndPathsRoundHouses) {
  EXPECT_EQ(navigation.nearest({1, 3, 2}, 1), (Vector3{1, 0, 2}));
  EXPECT_FALSE(navigation.nearest({15, 0, 15}, 5));
  const auto street = navigation.nearest({7, 0, 14}, 6);
  ASSERT_TRUE(street);
  EXPECT_NEAR(street->x, 4.5, 0.51);
  EXPECT_NEAR(street->z, 14, 0.01);
  EXPECT_TRUE(navigation.nearest({300, 0, 0}, 280));

  const Path round = navigation.path({0, 0, 20}, {20, 0, 0});
  EXPECT_EQ(round.state, PathState::Complete);
  EXPECT_EQ(round.corners.size(), 2u);
  EXPECT_EQ(round.corners.back(), (Vector3{20, 0, 0}));
  float length = distance({0, 0, 20}, round.corners[0]) + distance(round.corners[0], round.corners[1]);
  EXPECT_LT(length, 2 * std::hypot(4.5, 15.5) + 1);

  const Path inside = navigation.path({0, 0, 20}, {15, 0, 13});
  EXPECT_EQ(inside.state, PathState::Partial);
  EXPECT_NEAR(inside.corners.back().z, 4.5, 0.51);
  EXPECT_EQ(navigation.path({15, 0, 15}, {0, 0, 0}).state, PathState::None);

  put(Layer::Obstacles, {0, 1, 10}, {12, 2, 1});
  EXPECT_EQ(navigation.path({0, 0, 20}, {20, 0, 0}).state, PathState::Complete)
      << "a new obstacle must not count before rebuild()";
  navigation.rebuildWalkGrid();
  EXPECT_EQ(navigation.path({0, 0, 20}, {20, 0, 0}).state, PathState::Partial);
  scene.clear();
  navigation.rebuildWalkGrid();
  EXPECT_FALSE(navigation.nearest({}, 100));
  EXPECT_EQ(navigation.path({}, {1, 0, 0}).state, PathState::None);
}

// Compares `WalkGrid` with a simple search over all squares of the grid, among random walls.
TEST(WalkGrid, PathsAreWalkableAndNotLongerThanThoseFromSquareToSquare) {
  constexpr int side = 60;
  std::mt19937 random(3);
  const auto number = [&](float to) { return std::uniform_real_distribution<float>(0, to)(random); };
  for (int city = 0; city < 10; ++city) {
    std::vector<Footprint> walls;
    for (int i = 0; i < 60; ++i) walls.push_back({{number(30), number(30)}, {number(2), number(2)}});
    WalkGrid grid;
    grid.build({{{15, 15}, {15, 15}}}, walls);
    const auto middle = [](int i) { return Vector2{(i % side + 0.5f) / 2, (i / side + 0.5f) / 2}; };
    int start = 0;
    while (!grid.walkable(middle(start))) ++start;
    std::vector<float> steps(side * side, 1e9f);
    std::set<std::pair<float, int>> open{{0.0f, start}};
    steps[start] = 0;
    while (!open.empty()) {
      const int at = open.extract(open.begin()).value().second;
      for (int y = -1; y <= 1; ++y) {
        for (int x = -1; x <= 1; ++x) {
          const auto free = [&](int dx, int dy) {
            return grid.walkable(middle(at) + Vector2{dx / 2.0f, dy / 2.0f});
          };
          if ((!x && !y) || !free(x, y) || !free(x, 0) || !free(0, y)) continue;
          const int next = at + x + y * side;
          const float cost = steps[at] + std::hypot(x, y) / 2;
          if (cost >= steps[next] - 1e-4f) continue;
          steps[next] = cost;
          open.insert({cost, next});
        }
      }
    }
    for (int i = 0; i < 100; ++i) {
      const int end = random() % (side * side);
      if (!grid.walkable(middle(end))) continue;
      std::vector<Vector2> corners;
      const bool complete = grid.path(middle(start), middle(end), corners) == PathState::Complete;
      if (steps[end] > 1e8f) {
        EXPECT_TRUE(!complete || distance(corners.back(), middle(end)) <= 0.5f);
        continue;
      }
      ASSERT_TRUE(complete);
      float length = 0;
      Vector2 at = middle(start);
      for (Vector2 corner : corners) {
        EXPECT_TRUE(grid.isLineWalkable(at, corner));
        length += distance(at, corner);
        at = corner;
      }
      EXPECT_EQ(at, middle(end));
      EXPECT_LE(length, steps[end] + 1e-3f);
    }
  }
}

TEST_F(NavigationTest, WalkersGoRoundACornerAndStopNearTheirDestination) {
  auto& soldier = walker({0, 0, 20}, Vector3{20, 0, 0});
  soldier.stoppingDistance = 2;
  scene.frame(0.1);
  EXPECT_TRUE(soldier.isOnWalkableGround());
  EXPECT_NEAR(length(soldier.velocity), 0.8, 0.01) << "a walker must start slowly";
  float fastest = 0;
  EXPECT_TRUE(within(20, [&] {
    fastest = std::max(fastest, length(soldier.velocity));
    return toGo(soldier) < 2.1f && soldier.velocity == Vector3{};
  }));
  EXPECT_NEAR(fastest, 3.5, 0.01);
  EXPECT_NEAR(toGo(soldier), 2, 0.2);
  EXPECT_GT(soldier.object().forward().x, 0.9f);

  soldier.destination = Vector3{0, 0, 0};
  within(1, [] { return false; });
  soldier.stopped = true;
  within(1, [] { return false; });
  const Vector3 halt = soldier.object().position();
  within(1, [] { return false; });
  EXPECT_EQ(soldier.object().position(), halt);
  soldier.object().setPosition({15, 0, 15});
  EXPECT_FALSE(soldier.isOnWalkableGround());
}

TEST_F(NavigationTest, WalkersOnOneSpotMoveApart) {
  std::vector<Walker*> crowd;
  for (int i = 0; i < 20; ++i) crowd.push_back(&walker({0, 0, 0}));
  auto& boss = walker({0, 0, 0});
  boss.avoidancePriority = 1;
  boss.radius = 2;
  crowd.push_back(&boss);
  within(2, [] { return false; });
  for (auto* a : crowd) {
    for (auto* b : crowd) {
      if (a == b) continue;
      EXPECT_GT(distance(a->object().position(), b->object().position()), 0.85 * (a->radius + b->radius));
    }
  }
  EXPECT_EQ(boss.object().position(), Vector3{}) << "no walker may push the one with the highest priority";
}

TEST_F(NavigationTest, CrowdsPassEachOtherWithoutGettingStuck) {
  std::vector<Walker*> crowd;
  for (int i = 0; i < 12; ++i) {
    const float side = (i % 4 - 1.5f) * 1.5f, row = 18 + i / 4 * 2.0f;
    // Walks south, towards the next walker, who walks north.
    crowd.push_back(&walker({side, 0, row}, Vector3{side, 0, -row}));
    crowd.push_back(&walker({side, 0, -row}, Vector3{side, 0, row}));
    // A third walker comes out of the side street. Its destination lies on the path of the other two.
    crowd.push_back(&walker({row, 0, side}, Vector3{side, 0, row - 8}));
  }
  float closest = 10;
  EXPECT_TRUE(within(45, [&] {
    for (auto* a : crowd) {
      for (auto* b : crowd) {
        if (a != b) closest = std::min(closest, distance(a->object().position(), b->object().position()));
      }
    }
    return std::ranges::all_of(crowd, [](auto* w) { return toGo(*w) < 1.5f; });
  }));
  EXPECT_GT(closest, 0.6f);
  for (auto* w : crowd)
    EXPECT_LT(toGo(*w), 1.5f) << w->object().position().x << " " << w->object().position().z;
}

// If walkers moved sideways, the feet of soldiers would slide.
TEST_F(NavigationTest, WalkersLookWhereTheyGoWhileTheyMakeWay) {
  constexpr float straight = 0.96f;  // cosine of 16 degrees, the largest angle that counts as straight
  std::vector<Walker*> crowd;
  for (int i = 0; i < 12; ++i) {
    const float side = (i % 4 - 1.5f) * 1.5f, row = 8 + i / 4 * 2.0f;
    crowd.push_back(&walker({side, 0, row}, Vector3{side, 0, -row}));
    crowd.push_back(&walker({side, 0, -row}, Vector3{side, 0, row}));
  }
  for (Walker* one : crowd) one->turningSpeed = 720;
  int steps = 0, askew = 0;
  within(8, [&] {
    for (const Walker* one : crowd) {
      if (length(one->velocity) < 1) continue;
      ++steps;
      askew += dot(normalised(one->velocity), one->object().forward()) < straight;
    }
    return false;
  });
  EXPECT_GT(steps, 1000);
  EXPECT_LT(askew, steps / 5);
}
