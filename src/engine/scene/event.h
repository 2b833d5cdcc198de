#pragma once
#include <deque>
#include <functional>
#include <memory>
#include <tuple>
#include <type_traits>
#include <utility>
#include <vector>

// Decides when a listener counts as added or unsubscribed, if this happens while the event is being raised.
enum class Delivery {
  Plain,  // adding or unsubscribing a listener takes effect at the next raise
  // In a ListEvent, new listeners and calls of unsubscribe() take effect only when no raise of the event is
  // running.
  List,
  Live,  // adding or unsubscribing a listener takes effect at once, even while the event is being raised
  // Further raises, new listeners and calls of unsubscribe() wait until the event has called all its
  // listeners.
  Queued,
};

// The part of an event that does not depend on its argument types, so that it is compiled only once.
class EventCore {
 public:
  using Call = std::function<void(void* arguments)>;

  explicit EventCore(Delivery delivery) : m_delivery(delivery) {}
  unsigned add(Call);
  void remove(unsigned id, bool atOnce);
  // Calls all listeners. An exception in a listener is logged, and the others are still called.
  void raise(void* arguments);
  void runQueued();
  bool raising() const { return m_raising; }
  bool mustQueue() const { return m_delivery == Delivery::Queued && m_raising; }
  size_t size() const;

  std::deque<std::function<void()>> queue;

 private:
  struct Listener {
    unsigned id;
    Call call;
    long since;       // how often the event had been raised when the listener was added
    long until = -1;  // how often the event had been raised when the listener was removed; -1: not removed
    bool gone = false;
  };
  bool removesBySwapping() const { return m_delivery == Delivery::List || m_delivery == Delivery::Queued; }
  bool mustCall(const Listener&, long raise) const;
  std::shared_ptr<Listener> find(unsigned id) const;
  std::shared_ptr<Listener> removeFromLists(unsigned id);
  void applyListenerChanges();

  const Delivery m_delivery;
  std::vector<std::shared_ptr<Listener>> m_listeners, m_added;
  std::vector<unsigned> m_removed;
  int m_raising = 0;
  unsigned m_lastId = 0;
  long m_raises = 0;
};

// Destroying the subscription removes the listener from the event. The event may be destroyed first.
class [[nodiscard]] Subscription {
 public:
  Subscription() = default;
  Subscription(std::weak_ptr<EventCore> event, unsigned id) : m_event(std::move(event)), m_id(id) {}
  Subscription(Subscription&& other) noexcept
      : m_event(std::move(other.m_event)), m_id(std::exchange(other.m_id, 0)) {}
  Subscription& operator=(Subscription&& other) noexcept;
  ~Subscription() { drop(); }

  void drop();  // removes the listener at once: it is not called any more, even if the event is being raised
  // Removes the listener. If the event is being raised, its `Delivery` decides when the removal takes effect.
  void unsubscribe();
  // Whether there may still be a listener to remove.
  explicit operator bool() const { return m_id; }

 private:
  std::weak_ptr<EventCore> m_event;
  unsigned m_id = 0;
};

// An event calls its listeners in the order in which they were added. In a ListEvent or a QueuedEvent,
// removing a listener can change this order.
template <Delivery D, class... Args>
class BasicEvent {
  static_assert(((!std::is_reference_v<Args> || std::is_const_v<std::remove_reference_t<Args>>)&&...),
                "event arguments are values: pass a Ref or a small struct");

 public:
  using Arguments = std::tuple<std::decay_t<Args>...>;

  BasicEvent() = default;
  BasicEvent(const BasicEvent&) = delete;

  Subscription connect(std::function<void(Args...)> listener) {
    const unsigned id = m_core->add([listener = std::move(listener)](void* arguments) {
      std::apply(listener, *static_cast<View*>(arguments));
    });
    return {m_core, id};
  }

  void operator()(const std::decay_t<Args>&... args) const {
    const auto core = m_core;  // keeps the listeners alive if one of them destroys this event
    if (core->mustQueue()) {
      core->queue.push_back([raised = core.get(), copy = Arguments(args...)] {
        std::apply(
            [raised](auto&... copied) {
              View view(copied...);
              raised->raise(&view);
            },
            copy);
      });
      return;
    }
    View view(args...);
    core->raise(&view);
    core->runQueued();
  }

  size_t listeners() const { return m_core->size(); }

 private:
  using View = std::tuple<const std::decay_t<Args>&...>;
  std::shared_ptr<EventCore> m_core = std::make_shared<EventCore>(D);
};

template <class... Args>
using Event = BasicEvent<Delivery::Plain, Args...>;
template <class... Args>
using ListEvent = BasicEvent<Delivery::List, Args...>;
template <class... Args>
using LiveEvent = BasicEvent<Delivery::Live, Args...>;
template <class... Args>
using QueuedEvent = BasicEvent<Delivery::Queued, Args...>;
