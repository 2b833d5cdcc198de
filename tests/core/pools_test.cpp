#include "../engine/world.h"
#include "core/pools/game_object_provider.h"
#include "core/pools/spawn_pool.h"
#include "core/pools/typed_object_pool.h"
#include "engine/content/resources.h"
#include "engine/screens/canvas.h"
#include "engine/screens/rect.h"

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

TEST_F(PoolTest, GrowsByItsExpansionMethodWhenNoObjectIsFree) {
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
    EXPECT_EQ(pool.takenCount(), c.taken);
  }
}

TEST_F(PoolTest, ReusesTheLastReturnedObjectAndEmptiesRefsToIt) {
  ObjectPool<Shell> pool(std::make_unique<Shells>(), 2, Expansion::DOUBLE);
  pool.prewarm();
  Shell &first = pool.getObject(), &second = pool.getObject();
  first.flown = 7;
  const Ref<Shell> held = first;
  pool.returnObject(second);
  pool.returnObject(first);
  pool.returnObject(first);
  EXPECT_EQ(heard(), "cleaned cleaned") << "returning an object twice must count once";
  EXPECT_FALSE(held);
  EXPECT_EQ(&pool.getObject(), &first);
  EXPECT_EQ(first.flown, 0);
  EXPECT_EQ(&pool.getObject(), &second) << "the first object must be in the pool only once";
}

TEST_F(PoolTest, TakesAnObjectOnceIfOnReturnReturnsItAgain) {
  struct Boomerangs : RecordProvider<Shell> {
    ObjectPool<Shell>* pool = nullptr;
    void onReturn(Shell& shell) override {
      say("cleaned");
      pool->returnObject(shell);
    }
  };
  auto provider = std::make_unique<Boomerangs>();
  auto& boomerangs = *provider;
  ObjectPool<Shell> pool(std::move(provider), 1, Expansion::SINGLE);
  boomerangs.pool = &pool;
  Shell& first = pool.getObject();
  pool.returnObject(first);
  EXPECT_EQ(heard(), "cleaned");
  pool.getObject();
  EXPECT_NE(&pool.getObject(), &first) << "the pool must not hand out the same object twice";
}

TEST_F(PoolTest, RejectsObjectsFromElsewhere) {
  ObjectPool<Shell> pool(std::make_unique<Shells>(), 1, Expansion::SINGLE);
  Shell stranger;
  pool.returnObject(stranger);
  EXPECT_EQ(loggedErrors("Trying to return object to pool without existing in m_all container"), 1);
  EXPECT_EQ(heard(), "");
}

TEST_F(PoolTest, ForgetsObjectsThatWereDestroyed) {
  ObjectPool<SceneObject> pool(std::make_unique<Cells>(object()), 3, Expansion::SINGLE);
  SceneObject &lost = pool.getObject(), &kept = pool.getObject();
  pool.returnObject(lost);
  pool.returnObject(kept);
  lost.destroyNow();
  kept.destroyNow();
  frames(1);
  for (int i = 0; i < 3; ++i) EXPECT_TRUE(Ref<SceneObject>(pool.getObject()));
  EXPECT_EQ(pool.takenCount(), 3);
  pool.forceReturnAll();
  EXPECT_EQ(pool.takenCount(), 0);
}

TEST_F(PoolTest, DestroysReturnedObjectsIfKeepsReturnedIsFalse) {
  ObjectPool<SceneObject> pool(std::make_unique<Cells>(object()), 0, Expansion::SINGLE);
  pool.keepsReturned = false;
  const Ref<SceneObject> cell = pool.getObject();
  pool.returnObject(*cell);
  EXPECT_FALSE(cell);
  EXPECT_EQ(pool.size(), 0);

  TypedObjectPool<SceneObject, int> streets([this](int) { return std::make_unique<Cells>(object()); });
  streets.keepsReturned = false;
  const Ref<SceneObject> street = streets.getObject(1);
  streets.returnObject(*street, 1);
  EXPECT_FALSE(street);
}

TEST_F(PoolTest, TypedPoolsCreateAPoolForEachTypeOnFirstUse) {
  std::vector<std::string> made;
  TypedObjectPool<Shell, std::string> pools([&](const std::string& kind) {
    made.push_back(kind);
    return std::make_unique<Shells>();
  });
  Shell &rocket = pools.getObject("rocket"), &bomb = pools.getObject("bomb");
  EXPECT_EQ(made, (std::vector<std::string>{"rocket", "bomb"}));
  pools.returnObject(bomb, "rocket");
  EXPECT_EQ(loggedErrors("Trying to return object to pool without existing in m_all container"), 1);
  EXPECT_EQ(pools.takenCount(), 2);
  pools.forceReturnAll();
  EXPECT_EQ(pools.takenCount(), 0);
  EXPECT_EQ(&pools.getObject("rocket"), &rocket);
  EXPECT_EQ(made.size(), 2u);
  pools.InitialCapacityPerType = {{"flare", 3}};
  pools.preWarm();
  EXPECT_EQ(pools.of("flare").size(), 3);
  EXPECT_EQ(pools.of("smoke").size(), 0);
}

namespace {
struct PriceTag : Component {
  void created() override { say("badge"); }
  FIELDS()
  COMPONENT(PriceTag)
};
DEFINE_COMPONENT(PriceTag)

struct SpawnedCopies : testing::Test, World {
  SceneObject &shelf = object(), &screen = object();
  SceneObject& original = object();
  SpawnPool& pool = *SpawnPool::Instance(scene);
  SpawnedCopies() {
    original.add<PriceTag>();
    original.setLocalPosition({1, 2, 3});
    heard();
  }
};
}  // namespace

TEST_F(SpawnedCopies, AreReusedAtThePositionOfTheOriginal) {
  SceneObject& first = pool.Spawn(original, screen);
  first.setLocalPosition({9, 9, 9});
  pool.Despawn(first);
  pool.Despawn(first);
  EXPECT_FALSE(first.active());
  SceneObject &again = pool.Spawn(original, screen, false), &other = pool.Spawn(original, screen);
  EXPECT_EQ(&again, &first);
  EXPECT_NE(&other, &first) << "a copy that was despawned twice must be reused once";
  EXPECT_FALSE(again.active());
  EXPECT_EQ(again.local().position, (Vector3{1, 2, 3}));
  EXPECT_EQ(again.parent(), &screen);
}

TEST_F(SpawnedCopies, CanBeMovedOnAScreenEachTimeTheyAreReused) {
  screen.add<Canvas>();
  fillParent(original);
  for (const float way : {100.f, 100.f, -40.f}) {
    SceneObject& copy = pool.Spawn(original, screen);
    copy.rect->aside.x = way;
    frames(2);
    EXPECT_FLOAT_EQ(copy.local().position.x, way);
    pool.Despawn(copy);
  }
}

TEST_F(SpawnedCopies, DespawnAfterTheFirstOfTwoDelays) {
  SceneObject& copy = pool.SpawnByComponent(*original.findHere<PriceTag>(), screen).object();
  pool.Despawn(copy, 0.5);
  pool.Despawn(copy, 0.1);
  frames(10);
  EXPECT_TRUE(copy.active());
  frames(20);
  EXPECT_FALSE(copy.active());
  pool.Despawn(pool.Spawn(original, screen), 0.5);
  pool.Despawn(copy);
  EXPECT_FALSE(copy.active());
  pool.Spawn(original, screen);
  frames(30);
  EXPECT_TRUE(copy.active()) << "an old delay must not despawn the reused copy";
}

TEST_F(SpawnedCopies, AreDestroyedWhenTheirOriginalIsDestroyed) {
  Ref<SceneObject> stranger = object(), copy = pool.Spawn(original, screen);
  pool.Despawn(*stranger);
  pool.Despawn(*copy);
  original.destroyNow();
  frames(1);
  pool.Spawn(shelf, screen);
  EXPECT_FALSE(stranger);
  EXPECT_FALSE(copy);
}

TEST_F(SpawnedCopies, UseTheTemplatesOfAFolderInTurnAndReturnToTheirPosition) {
  ObjectPool<SceneObject> crates(
      std::make_unique<GameObjectProvider>("Prefabs/Crates/", shelf, Layer::DungeonBoosts), 3,
      Expansion::FIXED);
  crates.prewarm();
  const auto heights = [&] {
    std::string all;
    for (auto& crate : shelf.children()) all += std::to_string(int(crate->local().position.y));
    return all;
  };
  EXPECT_EQ(heights(), "131");
  SceneObject& crate = crates.getObject();
  EXPECT_FALSE(crate.isSwitchedOn()) << "a crate must stay inactive until its user has set it up";
  EXPECT_EQ(crate.layer, Layer::DungeonBoosts);
  crate.setParent(screen);
  crate.setLocal({});
  crates.forceReturnAll();
  EXPECT_EQ(heights(), "131");
  EXPECT_EQ(crate.local().scale.x, 2);

  ObjectPool<PriceTag> lost(std::make_unique<ComponentProvider<PriceTag>>("Prefabs/Nothing", shelf), 0,
                            Expansion::SINGLE);
  EXPECT_TRUE(Ref<PriceTag>(lost.getObject()));
  EXPECT_EQ(loggedErrors("Cannot load resource at path: 'Prefabs/Nothing'."), 1);
}
