// Calls random operations of the scene, nested in callbacks and destructors. The sanitizers must report
// nothing, and no object, routine or listener may be left at the end.
#include <random>

#include "world.h"

namespace {
struct Agent;

struct Chaos : World {
  std::mt19937 random;
  std::unique_ptr<Event<int>> plain = std::make_unique<Event<int>>();
  std::unique_ptr<ListEvent<int>> list = std::make_unique<ListEvent<int>>();
  std::unique_ptr<LiveEvent<int>> live = std::make_unique<LiveEvent<int>>();
  std::unique_ptr<QueuedEvent<int>> queued = std::make_unique<QueuedEvent<int>>();
  std::vector<Ref<SceneObject>> objects;
  std::vector<Ref<Agent>> agents;
  std::vector<RoutineHandle> handles;
  int depth = 0;  // how many calls of act() are nested at the moment
  int left = 0;   // how many more random actions can happen at most

  explicit Chaos(unsigned seed) : random(seed) {}
  unsigned below(unsigned n) { return random() % n; }
  template <class T>
  T any(std::vector<T>& all) {
    return all.empty() ? T() : all[below(all.size())];
  }
  void act();
  void actOnce();
  void populate();
};
Chaos* chaos = nullptr;

struct ActsWhenFreed {
  ~ActsWhenFreed() { chaos->act(); }
};

struct Agent : Component {
  RoutineHandle slot;
  std::vector<Subscription> held;
  std::vector<Routine<int>> byHand;
  // Callbacks write here, so that the sanitizers report a callback that comes after the component is freed.
  int touched = 0;
  enum { New, Off, On, Gone } life = New;

  // Checks that `life` is one of `from`, sets it to `to`, and may then do something random. Callbacks such as
  // update() call this function.
  void turn(std::initializer_list<int> from, int to) {
    EXPECT_TRUE(std::ranges::count(from, life)) << life << " to " << to;
    life = decltype(life)(to);
    chaos->act();
  }
  void created() override { turn({New}, Off); }
  void enabled() override {
    on(*chaos->plain, &Agent::hear);
    on(*chaos->list, &Agent::hear);
    on(*chaos->live, &Agent::hear);
    on(*chaos->queued, &Agent::hear);
    turn({Off}, On);
  }
  void disabled() override { turn({On}, Off); }
  void destroyed() override { turn({Off}, Gone); }
  void firstFrame() override { turn({On}, On); }
  void fixedStep() override { turn({On}, On); }
  void update() override {
    turn({On}, On);
    for (size_t i = 0; i < byHand.size(); ++i) byHand[i].step();
    if (byHand.size() > 4) const auto old = std::exchange(byHand, {});
  }
  void lateUpdate() override { turn({On}, On); }
  void hear(int) {
    ++touched;
    chaos->act();
  }

  Routine<int> run(int waits, Ref<Agent> other) {
    const ActsWhenFreed end;
    for (int i = 0; i < waits; ++i) {
      ++touched;
      chaos->act();
      switch (chaos->below(10)) {
        case 0: co_await nextFrame(); break;
        case 1: co_await nextFixedStep(); break;
        case 2: co_await seconds(0.03); break;
        case 3: co_await fixedSeconds(0.03); break;
        case 4: co_await frameEnd(); break;
        case 5:
          co_await until([this] {
            ++touched;
            chaos->act();
            return chaos->below(3) == 0;
          });
          break;
        case 6: {
          auto raise = next(*chaos->plain, [](int) {
            chaos->act();
            return chaos->below(2) == 0;
          });
          co_await raise;
          break;
        }
        case 7:
          if (other) touched += co_await other->run(waits - 1, this);
          break;
        case 8: co_await start(run(waits - 1, other)); break;
        case 9:
          co_await chaos->any(chaos->handles);
          if (chaos->below(20) == 0) throw std::runtime_error("by chance");
      }
    }
    co_return touched;
  }
};

void Chaos::act() {
  if (left <= 0 || depth > 6) return;
  --left;
  ++depth;
  if (below(2)) actOnce();
  --depth;
}

void Chaos::actOnce() {
  const auto object = any(objects);
  const auto agent = any(agents);
  const bool room = SceneObject::countAll() < 60;
  switch (below(23)) {
    case 0:
    case 1:
      if (room) objects.push_back(&(object ? *object : scene.root()).addChild("object", below(4)));
      break;
    case 2:
    case 3:
      if (room && object) agents.push_back(&object->add<Agent>());
      break;
    case 4:
      if (object) object->destroy();
      break;
    case 5:
      if (object) object->destroyNow();
      break;
    case 6:
    case 7:
      if (object) object->setActive(below(2));
      break;
    case 8:
      if (agent) agent->setEnabled(below(2));
      break;
    case 9:
      if (agent) handles.push_back(agent->start(agent->run(below(4), any(agents))));
      break;
    case 10:
      if (agent) agent->start(agent->slot, agent->run(below(4), {}));
      break;
    case 11: any(handles).stop(); break;
    case 12:
      if (agent) agent->slot.stop();
      break;
    case 13: (*plain)(1); break;
    case 14: (*list)(1); break;
    case 15: (*live)(1); break;
    case 16: (*queued)(1); break;
    case 17:
      if (agent)
        agent->held.push_back(
            list->connect([freed = std::make_shared<ActsWhenFreed>()](int) { chaos->act(); }));
      break;
    case 18:
      if (agent && !agent->held.empty()) {
        const Subscription dropped = std::move(agent->held[below(agent->held.size())]);
      }
      break;
    case 19:
      if (agent) agent->byHand.push_back(agent->run(3, {}));
      break;
    case 20:
      if (const auto parent = any(objects); object && parent) {
        for (auto* above = parent.get(); above; above = above->parent()) {
          if (above == object.get()) return;
        }
        object->setParent(*parent);
      }
      break;
    case 21:
      if (agent) agent->stopRoutines();
      break;
    case 22:
      if (agent) agent->destroyNow();
  }
}

void Chaos::populate() {
  while (SceneObject::countAll() < 25) {
    objects.push_back(&scene.root().addChild("object"));
    agents.push_back(&objects.back()->add<Agent>());
  }
  if (handles.size() > 100) handles.erase(handles.begin(), handles.begin() + 50);
  std::erase_if(objects, [](auto& object) { return !object; });
  std::erase_if(agents, [](auto& agent) { return !agent; });
}

void play(unsigned seed) {
  const int before = SceneObject::countAll();
  Chaos all(seed);
  chaos = &all;
  for (int frame = 0; frame < 100; ++frame) {
    all.left = 3000;
    all.populate();
    all.scene.frame(0.02);
  }
  // With some seeds, objects may start up to 2000 more random operations while the scene is cleared.
  all.left = seed % 2 ? 2000 : 0;
  if (seed % 3 == 0) {
    all.left = 0;
    all.plain.reset();
    all.queued.reset();
  }
  all.scene.clear();
  all.left = 0;
  all.scene.clear();
  EXPECT_EQ(SceneObject::countAll(), before + 1);
  EXPECT_EQ(all.scene.routines.size(), 0u);
  EXPECT_EQ(all.list->listeners(), 0u);
}
}  // namespace

// Plays 50 random runs. Another --gtest_random_seed, such as 7, plays 50 others.
TEST(Fuzz, SceneSurvivesRandomCallsInsideItsCallbacks) {
  const unsigned first = 50 * GTEST_FLAG_GET(random_seed);
  for (unsigned seed = first; seed < first + 50 && !HasFailure(); ++seed) {
    SCOPED_TRACE("seed " + std::to_string(seed));
    play(seed);
  }
  EXPECT_GT(loggedErrors("by chance"), 0);
  EXPECT_GT(loggedErrors("a routine's object was destroyed before the routine had a result"), 0);
}
