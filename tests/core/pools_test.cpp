#include "../engine/world.h"
#include "core/pools/typed_object_pool.h"

namespace {
struct Shell : Referable {
  int flown = 0;
};

struct Shells : RecordProvider<Shell> {
  void onReturn(Shell& shell) override {
    say("cleaned");
    shell.flown = 0;
  }
};

struct Cells : IInstanceProvider<SceneObject> {
  SceneObject& parent;
  explicit Cells(SceneObject& p) : parent(p) {}
  SceneObject& instantiate() override { return parent.addChild("cell"); }
  void onDestroy(SceneObject& cell) override { cell.destroyNow(); }
};

struct PoolTest : testing::Test, World {};
using Expansion = ObjectPoolExpansionMethod;
}  // namespace

TEST_F(PoolTest, GrowsByItsMethodWhenNoneIsFree) {
  struct Case {
    Expansion method;
    int capacity, taken, size;
  };
  for (const Case& c : std::vector<Case>{{Expansion::SINGLE, 0, 1, 1},
                                         {Expansion::SINGLE, 3, 4, 4},
                                         {Expansion::DOUBLE, 3, 4, 6},
                                         {Expansion::FIXED, 4, 5, 8},
                                         {Expansion::FIXED, 0, 2, 2}}) {
    ObjectPool<Shell> pool(std::make_unique<Shells>(), c.capacity, c.method);
    for (int i = 0; i < c.taken; ++i) pool.getObject();
    EXPECT_EQ(pool.size(), c.size) << nameOf(c.method) << " from " << c.capacity;
    EXPECT_EQ(pool.taken(), c.taken);
  }
}

TEST_F(PoolTest, HandsOutWhatCameBackLastAndRefsToItReadAsNone) {
  ObjectPool<Shell> pool(std::make_unique<Shells>(), 2, Expansion::DOUBLE);
  pool.prewarm();
  Shell &first = pool.getObject(), &second = pool.getObject();
  first.flown = 7;
  const Ref<Shell> held = first;
  pool.returnObject(second);
  pool.returnObject(first);
  pool.returnObject(first);
  EXPECT_EQ(heard(), "cleaned cleaned") << "a second return is none";
  EXPECT_FALSE(held);
  EXPECT_EQ(&pool.getObject(), &first);
  EXPECT_EQ(first.flown, 0);
  EXPECT_EQ(&pool.getObject(), &second) << "it is in the pool only once";
}

TEST_F(PoolTest, RefusesStrangers) {
  ObjectPool<Shell> pool(std::make_unique<Shells>(), 1, Expansion::SINGLE);
  Shell stranger;
  pool.returnObject(stranger);
  ASSERT_EQ(errors.size(), 1u);
  EXPECT_EQ(heard(), "");
}

TEST_F(PoolTest, ForgetsWhatOthersDestroyed) {
  ObjectPool<SceneObject> pool(std::make_unique<Cells>(object()), 3, Expansion::SINGLE);
  SceneObject &lost = pool.getObject(), &kept = pool.getObject();
  pool.returnObject(lost);
  pool.returnObject(kept);
  lost.destroyNow();
  kept.destroyNow();
  frames(1);
  for (int i = 0; i < 3; ++i) EXPECT_TRUE(Ref<SceneObject>(pool.getObject()));
  EXPECT_EQ(pool.taken(), 3);
  pool.forceReturnAll();
  EXPECT_EQ(pool.taken(), 0);
}

TEST_F(PoolTest, KeepsNothingWhereMemoryIsShort) {
  ObjectPool<SceneObject> pool(std::make_unique<Cells>(object()), 0, Expansion::SINGLE);
  pool.keeps = false;
  const Ref<SceneObject> cell = pool.getObject();
  pool.returnObject(*cell);
  EXPECT_FALSE(cell);
  EXPECT_EQ(pool.size(), 0);
}

TEST_F(PoolTest, TypedPoolsMakeAPoolForEachKindOnFirstUse) {
  std::vector<std::string> made;
  TypedObjectPool<Shell, std::string> pools([&](const std::string& kind) {
    made.push_back(kind);
    return std::make_unique<Shells>();
  });
  Shell &rocket = pools.getObject("rocket"), &bomb = pools.getObject("bomb");
  EXPECT_EQ(made, (std::vector<std::string>{"rocket", "bomb"}));
  pools.returnObject(bomb, "rocket");
  EXPECT_EQ(errors.size(), 1u);
  EXPECT_EQ(pools.taken(), 2);
  pools.forceReturnAll();
  EXPECT_EQ(pools.taken(), 0);
  EXPECT_EQ(&pools.getObject("rocket"), &rocket);
  EXPECT_EQ(made.size(), 2u);
}
