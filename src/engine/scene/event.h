#pragma once
#include <deque>
#include <functional>
#include <memory>
#include <tuple>
#include <type_traits>
#include <utility>
#include <vector>

// What happens when an event is raised, or its listeners change, while it is being raised. A raise inside a
// raise runs at once, unless the event is Queued.
enum class Delivery {
  Plain,   // changed listeners count from the next raise
  List,    // listeners change after the outermost raise, removals first; the last one fills the gap
  Live,    // changed listeners count at once
  Queued,  // as List, and the inner raise follows the running one
};

// What all events share; knows no argument types.
class EventCore {
 public:
  using Call = std::function<void(void* arguments)>;

  explicit EventCore(Delivery delivery) : m_delivery(delivery) {}
  unsigned add(Call);
  void remove(unsigned id, bool atOnce);
  void raise(void* arguments);  // a listener that fails is logged, and the others are still called
  void runQueued();
  bool raising() const { return m_raising; }
  bool mustQueue() const { return m_delivery == Delivery::Queued && m_raising; }
  size_t size() const;

  std::deque<std::function<void()>> queue;

 private:
  struct Listener {
    unsigned id;
    Call call;
    long since;       // the raise during which it came
    long until = -1;  // the raise during which it left
    bool gone = false;
  };
  bool swapsLast() const { return m_delivery == Delivery::List || m_delivery == Delivery::Queued; }
  bool hears(const Listener&, long raise) const;
  std::shared_ptr<Listener> find(unsigned id) const;
  std::shared_ptr<Listener> takeOut(unsigned id);
  void settle();

  const Delivery m_delivery;
  std::vector<std::shared_ptr<Listener>> m_listeners, m_added;
  std::vector<unsigned> m_removed;
  int m_raising = 0;
  unsigned m_lastId = 0;
  long m_raises = 0;
};

// A listener's hold on an event. Event and listener may go in any order.
class [[nodiscard]] Subscription {
 public:
  Subscription() = default;
  Subscription(std::weak_ptr<EventCore> event, unsigned id) : m_event(std::move(event)), m_id(id) {}
  Subscription(Subscription&& other) noexcept
      : m_event(std::move(other.m_event)), m_id(std::exchange(other.m_id, 0)) {}
  Subscription& operator=(Subscription&& other) noexcept;
  ~Subscription() { drop(); }

  void drop();   // never called again, not even by a running raise
  void leave();  // takes effect as the event's delivery says; the destructor still drops
  explicit operator bool() const { return m_id; }  // may still be called

 private:
  std::weak_ptr<EventCore> m_event;
  unsigned m_id = 0;
};

// Something that happened, told to everybody who listens, in the order in which they came:
//   Event<const Kill&> CharacterKilled;
//   Subscription hold = CharacterKilled.connect([](const Kill& kill) { … });
//   CharacterKilled({target, killer});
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
    const auto core = m_core;  // stays alive when a listener destroys this event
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
