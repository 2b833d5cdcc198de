#pragma once
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <source_location>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/scene/clock.h"
#include "engine/scene/event.h"
#include "engine/scene/ref.h"

// A routine is a function that can wait with co_await, and so runs over many frames. Its parameters must be
// values or Refs, because other objects can be destroyed while the routine waits. Its local variables are
// destroyed even if the routine is stopped half-way, so an input lock or a pause that one of them holds
// always ends.

class Routines;
struct RoutineFrame;

// Refers to a routine that was started. The routine goes on if the handle is destroyed.
class RoutineHandle {
 public:
  bool running() const;
  // Ends the routine and destroys its local variables at once. A routine that stops itself runs on to its
  // next wait.
  void stop();
  void rethrow() const;  // throws the exception that ended the routine, if there was one
  // Two handles are equal if they refer to the same run of a routine.
  friend bool operator==(const RoutineHandle&, const RoutineHandle&) = default;

 private:
  friend class Routines;
  struct Run;
  bool endedBefore(int64_t frame) const;
  std::shared_ptr<Run> m_run;
};

// What a routine waits for, such as the next frame.
struct Wait {
  enum Kind { Frame, FixedStep, FrameEnd, Scaled, Unscaled, Fixed, Until, Ended };
  Kind kind = Frame;
  double left = 0;
  std::function<bool()> done = {};
  RoutineHandle handle = {};
};
inline Wait nextFrame() { return {Wait::Frame}; }
inline Wait nextFixedStep() { return {Wait::FixedStep}; }
inline Wait frameEnd() { return {Wait::FrameEnd}; }  // waits until this frame has been drawn
// Waits this many seconds of game time. Zero or less does not wait.
inline Wait seconds(double s) { return {Wait::Scaled, s}; }
inline Wait unscaledSeconds(double s) { return {Wait::Unscaled, s}; }
// Waits this many seconds of game time, and then goes on in a physics step.
inline Wait fixedSeconds(double s) { return {Wait::Fixed, s}; }
// Waits until the condition is true. Checks it at once, then in each frame.
inline Wait until(std::function<bool()> holds) { return {Wait::Until, 0, std::move(holds)}; }

// An operation that takes time, such as a request. `co_await` in a routine waits until done() is true.
template <class T>
concept Operation = requires(const T& t) {
  { t.done() } -> std::convertible_to<bool>;
};

// Owns a routine, and ends it when destroyed. Pass it to start(), `co_await` it, or call step().
class RoutineBody {
 public:
  RoutineBody(RoutineBody&& other) noexcept : m_frame(std::exchange(other.m_frame, nullptr)) {}
  RoutineBody& operator=(RoutineBody&& other) noexcept {
    std::swap(m_frame, other.m_frame);
    return *this;
  }
  ~RoutineBody();

  // Runs the routine to its next wait, even if its current wait is not over. Returns false once the routine
  // has ended.
  bool step();
  // Calls step() at most `steps` times. Returns whether the routine has ended. Only tests use this.
  bool finish(int steps = 1000);
  // Returns the source lines at which the routine waits, innermost first: "boss.cpp:12 < menu.cpp:40".
  std::string waitingLines() const;

 protected:
  explicit RoutineBody(RoutineFrame* frame) : m_frame(frame) {}
  RoutineFrame* m_frame;

 private:
  friend class Routines;
  Wait& wait();
  bool isConditionTrue();
  bool tryStopDestroyedParts();
};

// The state that every routine has. If A awaits B and B awaits C, A is the root and C the leaf. Only the leaf
// is resumed.
struct RoutineFrame {
  using Here = std::source_location;

  std::coroutine_handle<> code;
  RoutineFrame* root = this;
  RoutineFrame* parent = nullptr;
  // The routine that step() resumes. Only the outermost routine uses the members from `leaf` to `again`.
  RoutineFrame* leaf = this;
  Wait wait;
  bool onStack = false;
  // Whether the routine was stopped while it was executing. The routine is then freed as soon as it waits or
  // ends.
  bool orphan = false;
  // Whether step() must resume another routine at once, because an awaited one has just begun or ended.
  bool again = false;
  std::exception_ptr error;
  Ref<const Referable> self;  // if the routine is a member function: the object on which it was called
  bool member = false;
  // If routine A awaits routine B: B's `holder` points to the handle with which A will destroy B. If B is
  // stopped earlier, that handle must be emptied, or B would be destroyed twice.
  std::coroutine_handle<>* holder = nullptr;
  Here here;  // the file and line of the `co_await` at which the routine waits

  template <class First>
  void setSelf(First& first) {
    if constexpr (std::is_base_of_v<Referable, First>) {
      self = &first;
      member = true;
    }
  }

  struct Suspend {
    bool ready;
    bool await_ready() noexcept { return ready; }
    void await_suspend(std::coroutine_handle<>) noexcept {}
    void await_resume() noexcept {}
  };
  struct Final {
    RoutineFrame& me;
    bool await_ready() noexcept { return false; }
    void await_suspend(std::coroutine_handle<>) noexcept {
      if (!me.parent) return;
      me.root->leaf = me.parent;
      me.root->again = true;
    }
    void await_resume() noexcept {}
  };
  std::suspend_always initial_suspend() noexcept { return {}; }
  Final final_suspend() noexcept { return {*this}; }
  void unhandled_exception() { error = std::current_exception(); }

  Suspend await_transform(Wait, Here at = Here::current());

  // Waits until the operation is done, and returns it: const auto login = co_await servers.LogIntoServer();
  template <class O>
  struct Done : Suspend {
    O&& operation;
    O&& await_resume() noexcept { return std::forward<O>(operation); }
  };
  template <class O>
    requires Operation<std::remove_cvref_t<O>>
  Done<O> await_transform(O&& operation, Here at = Here::current()) {
    return {await_transform(until([&operation] { return operation.done(); }), at),
            std::forward<O>(operation)};
  }
  template <Operation O>
  Suspend await_transform(std::shared_ptr<O> operation, Here at = Here::current()) {
    if (!operation) return await_transform(nextFrame(), at);
    return await_transform(until([operation] { return operation->done(); }), at);
  }

  struct Join {
    RoutineHandle handle;
    bool await_ready() noexcept { return false; }
    void await_suspend(std::coroutine_handle<>) noexcept {}
    void await_resume() { handle.rethrow(); }
  };
  // Waits until a routine that was started separately has ended. Throws the exception that ended it, if any.
  Join await_transform(RoutineHandle startedBefore, Here at = Here::current());

  // Owns a routine that another routine awaits: if the awaiting routine is stopped, both end.
  template <class Promise>
  struct AwaitedRoutine {
    std::coroutine_handle<> child;
    Promise* promise;
    RoutineFrame& me;

    AwaitedRoutine(Promise* p, RoutineFrame& m) : child(p ? p->code : nullptr), promise(p), me(m) {}
    AwaitedRoutine(AwaitedRoutine&& other) noexcept
        : child(std::exchange(other.child, {})), promise(other.promise), me(other.me) {}
    ~AwaitedRoutine() {
      if (child) child.destroy();
    }
    bool await_ready() noexcept { return !child; }
    void await_suspend(std::coroutine_handle<>) noexcept {
      promise->holder = &child;
      promise->parent = &me;
      promise->root = me.root;
      me.root->leaf = promise;
      me.root->again = true;
    }
    decltype(auto) await_resume() { return promise->resultOrThrow(!child); }
  };
};

// The part of a routine's state that depends on the type of its result.
template <class T>
struct RoutineResult {
  std::optional<T> result;
  void return_value(T value) { result = std::move(value); }
};
template <>
struct RoutineResult<void> {
  void return_void() {}
};

template <class T = void>
class [[nodiscard]] Routine : public RoutineBody {
 public:
  struct promise_type : RoutineFrame, RoutineResult<T> {
    promise_type() { code = std::coroutine_handle<promise_type>::from_promise(*this); }
    template <class First, class... Rest>
    explicit promise_type(First& first, Rest&...) : promise_type() {
      setSelf(first);
    }
    Routine get_return_object() { return Routine(this); }
    // If `wasStopped` is true, the routine's state has been freed: do not use it.
    T resultOrThrow(bool wasStopped) {
      if constexpr (std::is_void_v<T>) {
        if (!wasStopped && error) std::rethrow_exception(error);
      } else {
        if (wasStopped)
          throw std::runtime_error("a routine's object was destroyed before the routine had a result");
        if (error) std::rethrow_exception(error);
        return std::move(*this->result);
      }
    }
    using RoutineFrame::await_transform;
    template <class U>
    AwaitedRoutine<typename Routine<U>::promise_type> await_transform(Routine<U>&& other,
                                                                      Here at = Here::current()) {
      here = at;
      return {other.release(), *this};
    }
  };

  promise_type* release() { return static_cast<promise_type*>(std::exchange(m_frame, nullptr)); }
  // Returns the routine's result, or throws the exception that ended it. Call it only when the routine has
  // ended.
  T result() { return static_cast<promise_type*>(m_frame)->resultOrThrow(false); }

 private:
  explicit Routine(promise_type* frame) : RoutineBody(frame) {}
};

// Whether a parameter of type A stays valid while the routine waits: a reference's target may be destroyed.
template <class A>
constexpr bool safeParameter =
    !std::is_reference_v<A> && !std::is_same_v<std::decay_t<A>, std::string_view> &&
    !(std::is_pointer_v<A> && std::is_base_of_v<Referable, std::remove_cv_t<std::remove_pointer_t<A>>>);
template <class A>
concept Complete = requires { sizeof(A); };

template <class R, class... A>
struct RoutineTraits {
  using promise_type = typename R::promise_type;
};
template <class R, class First, class... A>
struct RoutineTraits<R, First, A...> {
  // Refuse lambdas as routines, because their captures could be destroyed during a wait. `Complete`
  // recognises a lambda: its type is incomplete while its body is being compiled.
  static_assert(Complete<std::remove_reference_t<First>>,
                "a routine is a named function: a lambda's captures die before it does");
  static_assert(safeParameter<First> || std::is_base_of_v<Referable, std::remove_cvref_t<First>>,
                "a routine's parameters are values or Refs, and its object is something a Ref can point to");
  static_assert((safeParameter<A> && ...), "a routine's parameters are values or Refs");
  using promise_type = typename R::promise_type;
};
template <class T, class... A>
struct std::coroutine_traits<Routine<T>, A...> : RoutineTraits<Routine<T>, A...> {};

// Runs the started routines of a scene, in the order in which they were started.
class Routines {
 public:
  explicit Routines(const Clock& clock) : m_clock(clock) {}

  // Stores the routine in the slot, stops the one that was there, and runs the new one to its first wait.
  void start(RoutineHandle& slot, RoutineBody,
             const std::function<void(RoutineHandle)>& beforeFirstStep = {});
  RoutineHandle start(RoutineBody body) {
    RoutineHandle handle;
    start(handle, std::move(body));
    return handle;
  }
  // Returns the routine that is executing now; an empty handle if there is none. Use this to avoid stopping
  // the routine that runs your code:
  //   if (handle != routines.current()) handle.stop();
  RoutineHandle current() const;
  void run(Wait::Kind phase);  // resumes routines whose wait is over; phase: Frame, FixedStep or FrameEnd
  // Ends routines that belong to destroyed objects, before the objects' memory is freed.
  void stopDestroyed();
  size_t size() const;  // number of running routines
  // Returns for each running routine the lines on which it waits. Read them if the game hangs.
  std::vector<std::string> listWaitingLines() const;

 private:
  friend class RoutineHandle;
  void step(std::shared_ptr<RoutineHandle::Run>);
  void end(RoutineHandle::Run&);
  bool advanceWait(RoutineHandle::Run&, Wait::Kind phase, int64_t pass);  // returns whether the wait is over

  const Clock& m_clock;
  int64_t m_pass = 0;
  std::shared_ptr<RoutineHandle::Run> m_current;
  std::vector<std::shared_ptr<RoutineHandle::Run>> m_runs;
};

// Waits for the next raise of an event that passes the filter. Create it before you cause the event:
//   auto kill = next(combat.CharacterKilled, [boss](const Kill& kill) { return kill.target == boss; });
//   attack(boss);
//   co_await kill;
template <class Arguments>
class Next {
 public:
  template <class E, class F>
  Next(E& event, F filter)
      : m_hold(event.connect([seen = m_seen, filter](const auto&... a) {
          if (!*seen && filter(a...)) seen->emplace(a...);
        })) {}
  bool done() const { return m_seen->has_value(); }
  template <size_t I = 0>
  const auto& get() const {
    return std::get<I>(m_seen->value());
  }

 private:
  std::shared_ptr<std::optional<Arguments>> m_seen = std::make_shared<std::optional<Arguments>>();
  Subscription m_hold;
};
template <class E>
Next<typename E::Arguments> next(E& event) {
  return {event, [](const auto&...) { return true; }};
}
template <class E, class F>
Next<typename E::Arguments> next(E& event, F filter) {
  return {event, std::move(filter)};
}
