#include "core/root/context.h"

#include "../engine/world.h"

namespace {
struct Radar : Component {
  void disabled() override { say("-radar"); }
};
struct Sonar : Component {
  void disabled() override { say("-sonar"); }
};
struct Binder {
  static inline Ref<Radar> Radar;
  static inline Ref<Sonar> Sonar;
};

struct Ship : App::Context {
  const App::SystemList systems{App::createSystem<&Binder::Radar>, App::createSystem<&Binder::Sonar>};
  bool hurries = false;

  Routine<> MapBindings(bool allocatePersistentObjectPools) override {
    if (allocatePersistentObjectPools) {
      say("pools");
      createPersistentPool<ObjectPool<Referable>>(std::make_unique<RecordProvider<Referable>>(), 1,
                                                  ObjectPoolExpansionMethod::SINGLE);
    }
    if (!hurries) co_await nextFrame();
    for (auto make : systems) make(*this);
    say("mapped");
  }
  void onInitialize() override { say("initialised"); }
  void OnCleanup() override { say(Binder::Radar ? "radar stands" : "clean"); }
};

struct ContextTest : testing::Test, World {
  Ship& ship = make<Ship>();
};
}  // namespace

TEST_F(ContextTest, CreatesItsSystemsAtEachStartAndItsPoolsOnce) {
  RoutineHandle boot = ship.start(ship.initialize());
  boot.stop();
  EXPECT_EQ(heard(), "pools");
  ship.start(ship.initialize());
  frames(1);
  EXPECT_EQ(heard(), "pools mapped initialised")
      << "the first start was stopped halfway, so it must begin again";
  EXPECT_EQ(ship.object().children().front()->name, typeName<Radar>());
  ship.cleanup();
  EXPECT_EQ(heard(), "-sonar -radar clean") << "systems must be destroyed in reverse order";
  ship.hurries = true;
  ship.start(ship.initialize());
  EXPECT_EQ(heard(), "mapped initialised") << "without a wait, the context must be ready at once";
}
