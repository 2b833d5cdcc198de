#include "engine/scene/scene.h"

#include "world.h"

namespace {
struct SceneTest : testing::Test, World {};

// A component that notes each of its callbacks in the diary: "a:update" for update() of the component "a".
struct Life : Component {
  std::string name;
  // Functions by the name of a callback, such as "update". Each runs at the first call of its callback only.
  std::map<std::string, std::function<void()>> when;

  explicit Life(std::string n) : name(std::move(n)) {}
  Life(std::string n, std::string callback, std::function<void()> act) : name(std::move(n)) {
    when[std::move(callback)] = std::move(act);
  }
  void tell(const std::string& callback) {
    say(name + ":" + callback);
    if (auto act = when.extract(callback)) act.mapped()();
  }

 private:  // the scene must call these overrides although they are private
  void created() override { tell("created"); }
  void enabled() override { tell("on"); }
  void firstFrame() override { tell("first"); }
  void update() override { tell("update"); }
  void disabled() override { tell("off"); }
  void destroyed() override { tell("destroyed"); }
};
}  // namespace

// ---- Callbacks and frames

TEST_F(SceneTest, CallbacksFollowTheActivityOfTheObjectAndItsParents) {
  auto& parent = object(false);
  auto& child = parent.addChild("child");
  parent.add<Life>("p");
  parent.add<Life>("q");
  child.add<Life>("c");
  EXPECT_EQ(heard(), "");
  parent.setActive(true);
  EXPECT_EQ(heard(), "p:created p:on q:created q:on c:created c:on");
  frames(1);
  EXPECT_EQ(heard(), "p:first q:first c:first p:update q:update c:update");
  parent.setActive(false);
  EXPECT_EQ(heard(), "p:off q:off c:off");
  child.setActive(false);
  parent.setActive(true);
  EXPECT_EQ(heard(), "p:on q:on");
  parent.destroy();
  EXPECT_EQ(heard(), "");
  frames(1);
  EXPECT_EQ(heard(), "p:update q:update p:off q:off c:destroyed q:destroyed p:destroyed");
}

TEST_F(SceneTest, UpdateNewComponentsUpdatesThoseThatMissedTheFrame) {
  auto &parent = object(false), &other = object(false);
  parent.add<Life>("p");
  parent.addChild("child").add<Life>("c");
  other.add<Life>("o");
  object().add<Life>("screen").when["update"] = [&] {
    parent.setActive(true);
    other.setActive(true);
    scene.updateNewComponents(parent);
  };
  heard();
  frames(1);
  EXPECT_EQ(heard(),
            "screen:first screen:update p:created p:on c:created c:on o:created o:on p:first c:first "
            "p:update c:update");
  frames(1);
  EXPECT_EQ(heard(), "o:first p:update c:update o:update screen:update");
}

TEST_F(SceneTest, ComponentsMaySwitchOffOrDestroyThemselvesWhileTheyStart) {
  auto& off = object();
  off.add<Life>("a", "created", [&] { off.setActive(false); });
  EXPECT_EQ(heard(), "a:created");

  auto& gone = object();
  gone.add<Life>("b", "on", [&] { gone.destroyNow(); });
  EXPECT_EQ(heard(), "b:created b:on b:off b:destroyed");

  auto& hidden = object();
  struct Hidden : Life {
    Hidden() : Life("c") {}
    void created() override { setEnabled(false); }
  };
  hidden.add<Hidden>();
  EXPECT_TRUE(scene.root().findWithin<Hidden>());  // findWithin() also finds components that are switched off
  hidden.findHere<Hidden>()->setEnabled(true);
  EXPECT_EQ(heard(), "c:on");

  // A component that is switched off and on again in created() is enabled once, after created().
  struct Undecided : Life {
    Undecided() : Life("d") {}
    void created() override {
      setEnabled(false);
      setEnabled(true);
      say("d:created");
    }
  };
  object().add<Undecided>();
  EXPECT_EQ(heard(), "d:created d:on");

  frames(1);
  EXPECT_EQ(heard(), "c:first d:first c:update d:update");
}

TEST_F(SceneTest, ComponentsUpdateInTheOrderOfTheirCreation) {
  auto& a = make<Life>("a");
  auto& b = make<Life>("b");
  make<Life>("c", "update", [&] { make<Life>("d"); });
  frames(1);
  heard();
  a.setEnabled(false);
  b.object().setActive(false);
  b.object().setActive(true);
  a.setEnabled(true);
  heard();
  frames(1);
  EXPECT_EQ(heard(), "d:first a:update b:update c:update d:update");
  a.when["update"] = [&] { b.setEnabled(false); };
  frames(1);
  EXPECT_EQ(heard(), "a:update b:off c:update d:update");
}

namespace {
struct Mark : Life {
  using Life::Life;
  static constexpr UpdateOrder updateOrder = UpdateOrder::Marks;
};
struct Camera : Life {
  using Life::Life;
  static constexpr UpdateOrder updateOrder = UpdateOrder::Cameras;
};
}  // namespace

TEST_F(SceneTest, ComponentsUpdateInTheirUpdateOrder) {
  make<Mark>("mark");
  make<Life>("body");
  make<Camera>("camera");
  make<Life>("other");
  frames(1);
  heard();
  frames(1);
  EXPECT_EQ(heard(), "body:update other:update camera:update mark:update");
}

TEST_F(SceneTest, FailureEndsOnlyTheCallbackThatFails) {
  make<Life>("a", "on", [] { throw std::runtime_error("a"); });
  make<Life>("b", "update", [] { throw std::runtime_error("b"); });
  heard();
  frames(2);
  EXPECT_EQ(heard(), "a:first b:first a:update b:update a:update b:update");
  EXPECT_EQ(loggedErrors("a"), 1);
  EXPECT_EQ(loggedErrors("b"), 1);
}

namespace {
struct Phases : Component {
  void firstFrame() override { say("first"); }
  void fixedStep() override { say("step"); }
  void simulatePhysics() override { say("bodies"); }
  void update() override { say("update"); }
  void animate() override { say("animate"); }
  void lateUpdate() override { say("late"); }
  void layOut() override { say("layout"); }
  void present() override { say("present"); }
  Routine<> run() {
    for (;;) {
      co_await nextFrame();
      say("routine");
      co_await frameEnd();
      say("end");
    }
  }
  Routine<> steps() {
    for (;;) {
      co_await nextFixedStep();
      say("stepped");
    }
  }
};
}  // namespace

TEST_F(SceneTest, FrameRunsInItsFixedOrder) {
  auto& phases = make<Phases>();
  phases.start(phases.run());
  frames(1, 0.001);
  EXPECT_EQ(heard(), "first update routine animate late layout present end");
  phases.start(phases.steps());
  frames(1, 0.039);
  EXPECT_EQ(heard(),
            "step bodies stepped step bodies stepped update routine animate late layout present end");
}

TEST_F(SceneTest, LongFramesSlowTheGameAndFixedStepsGoOnInAPause) {
  scene.frame(5);
  EXPECT_DOUBLE_EQ(clock.time, 0.2);
  EXPECT_DOUBLE_EQ(clock.fixedTime, 0.2);
  clock.scale = 0.001;
  frames(9, 0.1);
  EXPECT_DOUBLE_EQ(clock.fixedTime, 0.2);
  // These frames and the 9 above take 20 s, but game time runs 1000 times slower: only 0.02 s pass.
  frames(191, 0.1);
  EXPECT_NEAR(clock.fixedTime, 0.22, 0.0011);
  EXPECT_NEAR(clock.unscaledTime, 20.2, 1e-9);
}

namespace {
struct Steps : Component {
  std::vector<double> lengths;
  void fixedStep() override { lengths.push_back(clock().delta); }
};
}  // namespace

// Objects that move in fixed steps must have reached the right position in each frame, whatever the frame
// rate.
TEST_F(SceneTest, TheLastFixedStepEndsWithTheFrame) {
  auto& steps = make<Steps>();
  frames(1);
  for (const double length : {1 / 144., 1 / 60., 0.02, 1 / 47., 0.033, 1 / 30., 0.05, 0.011, 0.2}) {
    steps.lengths.clear();
    frames(1, length);
    EXPECT_NEAR(clock.fixedTime, clock.time, 1e-9) << length;
    EXPECT_EQ(steps.lengths.size(), size_t(std::ceil(length / 0.02 - 1e-6))) << length;
    for (const double step : steps.lengths) EXPECT_DOUBLE_EQ(step, steps.lengths.front());
  }
}

// ---- Components that listen to events

namespace {
struct Ear : Component {
  Event<int>& event;
  std::function<void()> then = [] {};

  explicit Ear(Event<int>& e) : event(e) {}
  void enabled() override { on(event, &Ear::hear); }
  void hear(int) {
    say("heard");
    then();
  }
};
struct Hasty : Ear {
  using Ear::Ear;
  void created() override { on(event, &Hasty::hear); }
};
}  // namespace

TEST_F(SceneTest, ComponentsListenToEventsWhileEnabled) {
  Event<int> event;
  auto& ear = make<Ear>(event);
  for (int i = 0; i < 3; ++i) {
    ear.object().setActive(false);
    event(0);
    EXPECT_EQ(heard(), "");
    ear.object().setActive(true);
    event(0);
    EXPECT_EQ(heard(), "heard");
  }
  EXPECT_EQ(event.listeners(), 1u);
  // Listening in created() is an error: the subscription would end for good when the component is disabled.
  make<Hasty>(event);
  EXPECT_EQ(loggedErrors("Hasty calls on() while it is not enabled"), 1);
}

TEST_F(SceneTest, ListenersMayDestroyEachOtherDuringARaise) {
  Event<int> event;
  std::vector<Ear*> ears;
  for (int i = 0; i < 4; ++i) ears.push_back(&make<Ear>(event));
  ears[0]->then = [&] {
    ears[2]->object().destroyNow();
    ears[3]->object().setActive(false);  // ears[3] still gets the current event, but no later ones
    ears[0]->object().destroyNow();
    make<Ear>(event);
  };
  event(0);
  EXPECT_EQ(heard(), "heard heard heard");
  EXPECT_EQ(event.listeners(), 2u);
}

// ---- The tree of scene objects

TEST_F(SceneTest, FindsObjectsByNameAndComponentsByType) {
  auto& top = object();
  auto& left = top.addChild("left");
  auto& deep = left.addChild("wanted");
  auto& near = top.addChild("wanted");
  auto& off = top.addChild("off", false);
  auto& life = deep.add<Life>("deep");
  auto& hidden = off.add<Life>("hidden");
  EXPECT_EQ(top.findDescendant("wanted"), &near);
  EXPECT_EQ(top.child("left"), &left);
  EXPECT_EQ(left.child("Wanted"), nullptr);
  EXPECT_EQ(top.findWithin<Component>().get(), &life);
  EXPECT_EQ(deep.findHereOrAbove<Life>().get(), &life);
  EXPECT_FALSE(left.findHereOrAbove<Life>());
  EXPECT_FALSE(off.findWithin<Life>());
  EXPECT_EQ(off.findWithin<Life>(true).get(), &hidden);
  EXPECT_EQ(top.findAllWithin<Life>().size(), 1u);
  EXPECT_EQ(top.findAllWithin<Life>(true).size(), 2u);
}

TEST_F(SceneTest, SiblingOrderCanChange) {
  auto& top = object();
  for (const char* name : {"a", "b", "c", "d"}) top.addChild(name);
  const auto order = [&] {
    std::string names;
    for (auto& child : top.children()) names += child->name;
    return names;
  };
  top.child("a")->setSiblingIndex(2);
  EXPECT_EQ(order(), "bcad");
  top.child("d")->setSiblingIndex(0);
  EXPECT_EQ(order(), "dbca");
  top.child("b")->setSiblingIndex(99);
  EXPECT_EQ(order(), "dcab");
  EXPECT_EQ(top.child("c")->siblingIndex(), 1u);
}

TEST_F(SceneTest, SetParentKeepsTheWorldPositionOrTheLocalOne) {
  auto& turned = object();
  turned.setLocal({{10, 0, 0}, Quaternion::around({0, 1, 0}, 90), {2, 2, 2}});
  auto& thing = object();
  thing.setLocalPosition({1, 2, 3});
  thing.setParent(turned);
  EXPECT_LT(distance(thing.position(), Vector3{1, 2, 3}), 1e-5f);
  EXPECT_LT(distance(thing.world().scale, Vector3{1, 1, 1}), 1e-5f);
  thing.setParent(scene.root(), SceneObject::Keep::Local);
  EXPECT_LT(distance(thing.position(), Vector3{-1.5f, 1, -4.5f}), 1e-5f) << thing.position().z;

  auto& below = thing.addChild("below");
  const unsigned before = below.placeVersion();
  EXPECT_EQ(below.placeVersion(), before);
  thing.setPosition({0, 0, 5});
  EXPECT_NE(below.placeVersion(), before);
  EXPECT_EQ(below.position(), (Vector3{0, 0, 5}));
  EXPECT_THROW(thing.setParent(below), std::logic_error);
}

TEST_F(SceneTest, SetParentTakesOverTheActivityOfTheNewParent) {
  auto& off = object(false);
  auto& life = make<Life>("a");
  heard();
  life.object().setParent(off);
  EXPECT_EQ(heard(), "a:off");
  life.object().setParent(scene.root());
  EXPECT_EQ(heard(), "a:on");
}

// ---- Destroying objects and components

TEST_F(SceneTest, ObjectsAreDestroyedAtOnceAtTheEndOfTheFrameOrLater) {
  const Ref<SceneObject> now = object(), soon = object(), late = object(), later = object();
  const Ref<Life> part = now->add<Life>("now");
  late->destroyAfter(0.1);
  later->destroyAfter(0.1);
  late->destroyAfter(0.3);
  now->destroyNow();
  EXPECT_FALSE(now);
  EXPECT_FALSE(part);
  soon->destroy();
  EXPECT_TRUE(soon);
  frames(1, 0.05);
  EXPECT_FALSE(soon);
  later->destroyNow();
  EXPECT_TRUE(late);
  frames(2, 0.05);
  EXPECT_FALSE(late);
  frames(10, 0.05);
}

TEST_F(SceneTest, ObjectsThatDestroyEachOtherAreDestroyedOnce) {
  auto& parent = object();
  auto& child = parent.addChild("child");
  parent.add<Life>("p", "destroyed", [&] { child.destroyNow(); });
  child.add<Life>("c", "destroyed", [&] { parent.destroyNow(); });
  heard();
  child.destroyNow();
  EXPECT_EQ(heard(), "c:off c:destroyed p:off p:destroyed");
  frames(1);
  EXPECT_EQ(heard(), "");
}

TEST_F(SceneTest, ComponentsCanBeDestroyedWithoutTheirObject) {
  auto& thing = object();
  const Ref<Life> first = thing.add<Life>("a");
  thing.add<Life>("b", "off", [&] { first->destroyNow(); });
  thing.add<Life>("c");
  heard();
  thing.setActive(false);
  EXPECT_EQ(heard(), "a:off b:off a:destroyed c:off");
  EXPECT_EQ(thing.components().size(), 2u);
  EXPECT_FALSE(first);
  thing.add<Life>("d", "created", [&] { thing.components().back()->destroyNow(); });
  thing.setActive(true);
  EXPECT_EQ(heard(), "b:on c:on d:created d:destroyed");
  frames(1);
  EXPECT_EQ(heard(), "b:first c:first b:update c:update");
}
