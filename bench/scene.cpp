#include "engine/scene/scene.h"

#include "bench.h"

namespace {
struct Busy : Component {
  int count = 0;

  void update() override { ++count; }
  Routine<> everyFrame() {
    for (;;) co_await nextFrame();
  }
  Routine<> sleepRepeatedly(double time) {
    for (;;) co_await seconds(time);
  }
  Routine<> checkEachFrame() {
    co_await until([this] { return count < 0; });
  }
  Routine<> endAtOnce() { co_return; }
};

struct World {
  Clock clock;
  Scene scene{clock};

  Busy& addBusy() { return scene.root().addChild("busy").add<Busy>(); }
  void frame() { scene.frame(1.0 / 30); }
};
}  // namespace

BENCH(Frame) {
  World world;
  std::vector<Busy*> all;
  for (int i = 0; i < 10'000; ++i) all.push_back(&world.addBusy());
  world.frame();
  measure("10,000 live components", 80us, [&] { world.frame(); });
  for (int i = 0; i < 1000; ++i) all[i]->start(all[i]->sleepRepeatedly(0.1 + i % 50));
  measure("and 1,000 routines that wait for their time", 150us, [&] { world.frame(); });
  for (int i = 0; i < 1000; ++i) {
    all[i]->stopRoutines();
    all[i]->start(all[i]->everyFrame());
  }
  measure("and 1,000 routines that go on every frame", 200us, [&] { world.frame(); });
}

BENCH(Component) {
  World world;
  auto& busy = world.addBusy();
  for (int i = 0; i < 1000; ++i) world.addBusy();
  measure(
      "one update", 4ns, [&] { world.frame(); }, 1000);
  measure("switching an object on and off", 80ns, [&] {
    busy.object().setActive(false);
    busy.object().setActive(true);
  });
  const Ref<Busy> ref = busy;
  measure(
      "a call through a Ref", 5ns,
      [&] {
        for (int i = 0; i < 1000; ++i) ref->update();
      },
      1000);
}

BENCH(Routine) {
  World world;
  auto& busy = world.addBusy();
  measure("starting one that ends at once", 300ns, [&] {
    busy.start(busy.endAtOnce());
    world.frame();
  });
  for (int i = 0; i < 1000; ++i) busy.start(busy.everyFrame());
  measure(
      "one resume", 100ns, [&] { world.frame(); }, 1000);
  busy.stopRoutines();
  for (int i = 0; i < 1000; ++i) busy.start(busy.sleepRepeatedly(1e6));
  measure(
      "one that sleeps", 60ns, [&] { world.frame(); }, 1000);
  busy.stopRoutines();
  for (int i = 0; i < 1000; ++i) busy.start(busy.checkEachFrame());
  measure(
      "one that checks a condition", 60ns, [&] { world.frame(); }, 1000);
}

BENCH(Event) {
  Event<int> event;
  ListEvent<int> list;
  std::vector<Subscription> held;
  int sum = 0;
  for (int i = 0; i < 10; ++i) {
    held.push_back(event.connect([&](int n) { sum += n; }));
    held.push_back(list.connect([&](int n) { sum += n; }));
  }
  measure("one raise to ten listeners", 200ns, [&] { event(1); });
  measure("the same, of a list event", 200ns, [&] { list(1); });
  measure("connect and drop", 300ns, [&] { const auto hold = event.connect([](int) {}); });
}
