#include "engine/scene/event.h"

#include "world.h"

namespace {
// An event with the listeners a to d. raise() returns the names of the called listeners, in their order.
template <class E>
struct Crowd {
  E event;
  std::map<char, Subscription> listeners;
  std::function<void(char)> whenCalled = [](char) {};  // each listener calls this with its name

  Crowd() {
    for (char name : {'a', 'b', 'c', 'd'}) add(name);
  }
  void add(char name) {
    listeners[name] = event.connect([this, name](int) {
      say({name});
      whenCalled(name);
    });
  }
  void once(char name, std::function<void()> act) {
    whenCalled = [this, name, act](char called) {
      if (called != name) return;
      const auto now = act;
      whenCalled = [](char) {};
      now();
    };
  }
  std::string raise() {
    event(0);
    return heard();
  }
};
}  // namespace

TEST(Event, AppliesChangesFromTheNextRaiseOn) {
  Crowd<Event<int>> crowd;
  crowd.once('a', [&] {
    crowd.listeners['c'].unsubscribe();
    crowd.add('e');
  });
  EXPECT_EQ(crowd.raise(), "a b c d");
  EXPECT_EQ(crowd.raise(), "a b d e");
}

TEST(Event, RunsAnInnerRaiseAtOnceWithTheListenersOfThatMoment) {
  Crowd<Event<int>> crowd;
  crowd.once('b', [&] {
    crowd.listeners['c'].unsubscribe();
    crowd.add('e');
    crowd.event(0);
    say("|");
  });
  EXPECT_EQ(crowd.raise(), "a b a b d e | c d");
}

TEST(Event, DoesNotCallAListenerWhoseSubscriptionIsDestroyed) {
  Crowd<Event<int>> crowd;
  crowd.once('a', [&] { crowd.listeners.erase('c'); });
  EXPECT_EQ(crowd.raise(), "a b d");
}

TEST(Event, LogsAListenerThatFailsAndCallsTheOthers) {
  World world;
  Crowd<Event<int>> plain;
  Crowd<QueuedEvent<int>> queued;
  for (auto* once : {&plain.whenCalled, &queued.whenCalled}) {
    *once = [](char name) {
      if (name == 'b') throw std::runtime_error("b fails");
    };
  }
  EXPECT_EQ(plain.raise(), "a b c d");
  EXPECT_EQ(queued.raise(), "a b c d");
  EXPECT_EQ(loggedErrors("b fails"), 2);
}

TEST(ListEvent, AppliesChangesOfItsListenersAfterTheOutermostRaise) {
  Crowd<ListEvent<int>> crowd;
  crowd.listeners['a'].drop();
  // When a listener is removed, the last one takes its place in the order.
  EXPECT_EQ(crowd.raise(), "d b c");

  Crowd<ListEvent<int>> other;
  other.once('a', [&] {
    other.add('e');
    other.listeners['a'].unsubscribe();
    other.listeners['b'].unsubscribe();
    // Raise the event again before all listeners have been called. The changes above do not apply yet, so a
    // to d hear it.
    other.event(0);
    say("|");
  });
  EXPECT_EQ(other.raise(), "a a b c d | b c d");
  EXPECT_EQ(other.raise(), "d c e");
}

TEST(ListEvent, IgnoresAListenerThatIsAddedAndRemovedWithinOneRaise) {
  Crowd<ListEvent<int>> crowd;
  crowd.once('a', [&] {
    crowd.add('e');
    crowd.listeners['e'].drop();
  });
  EXPECT_EQ(crowd.raise(), "a b c d");
  EXPECT_EQ(crowd.raise(), "a b c d");
}

TEST(LiveEvent, AppliesSubscriptionChangesDuringTheCall) {
  Crowd<LiveEvent<int>> crowd;
  crowd.once('a', [&] {
    crowd.listeners['c'].unsubscribe();
    crowd.add('e');
    crowd.listeners['a'].unsubscribe();
  });
  EXPECT_EQ(crowd.raise(), "a b d e");
  EXPECT_EQ(crowd.raise(), "b d e");
}

TEST(QueuedEvent, RunsAnInnerRaiseAfterTheOuterOne) {
  Crowd<QueuedEvent<int>> crowd;
  crowd.once('b', [&] {
    crowd.event(0);
    crowd.add('e');
    say("|");
  });
  EXPECT_EQ(crowd.raise(), "a b | c d a b c d e");
}

TEST(Event, MayBeDestroyedBeforeItsSubscriptions) {
  auto event = std::make_unique<Event<int>>();
  Subscription first = event->connect([&](int) {
    say("first");
    event.reset();
  });
  Subscription second = event->connect([](int) { say("second"); });
  (*event)(0);
  EXPECT_EQ(heard(), "first second");
  first.drop();
}

TEST(Event, KeepsTheRunningListenerInPlaceWhileOthersAreAdded) {
  Event<int> event;
  std::vector<Subscription> more;
  Subscription self;
  self = event.connect([&, text = std::string(100, 'x')](int) {
    for (int i = 0; i < 100; ++i) more.push_back(event.connect([](int) {}));
    self.drop();
    say(text.substr(0, 1));
  });
  event(0);
  EXPECT_EQ(heard(), "x");
  EXPECT_EQ(event.listeners(), 100u);
}

// A listener can own a subscription to the same event. That subscription must end when the event frees the
// listener.
TEST(Event, FreesListenersThatOwnSubscriptionsToIt) {
  for (bool duringRaise : {false, true}) {
    Event<int> event;
    std::vector<Subscription> all;
    for (int i = 0; i < 4; ++i) {
      auto inner = std::make_shared<Subscription>(event.connect([](int) { say("inner"); }));
      all.push_back(event.connect([inner](int) { say("outer"); }));
    }
    Subscription dropper;
    if (duringRaise) {
      dropper = event.connect([&](int) { all.clear(); });
      event(0);
    } else {
      all.clear();
    }
    heard();
    event(0);
    EXPECT_EQ(heard(), "");
    EXPECT_EQ(event.listeners(), duringRaise ? 1u : 0u);
  }
}
