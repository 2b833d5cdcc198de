#pragma once
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/fields/fields.h"
#include "engine/scene/event.h"
#include "engine/scene/ref.h"
#include "engine/scene/routine.h"

class Scene;
class SceneObject;

// The order of update() and lateUpdate() in a frame. Among components with the same value, the oldest comes
// first.
enum class UpdateOrder {
  Bodies,   // characters and other moving things, which are updated first; also the default
  Views,    // visible models of characters and streets, and what is fixed to them
  Effects,  // effects, lights and trails, which are updated after the models
  Aims,     // components that decide where the cameras look
  Cameras,
  Marks,    // components that need the cameras' final position, such as a health bar over a head
  Culling,  // what must run last, such as the component that hides objects outside the view
};

// The base of everything that a scene object can do. Override the callbacks that you need, also as private
// functions; the others cost no time.
//   class BuffSystem : public Component {
//     void enabled() override { on(combatEvents().CharacterKilled, &BuffSystem::onKilled); }
//     void onKilled(const Kill& kill);  // no longer called once the component is disabled
//   };
// A class can choose when it is updated within a frame. A health bar over a head must come after the cameras:
//   static constexpr UpdateOrder updateOrder = UpdateOrder::Marks;
class Component : public Referable {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Bodies;
  virtual ~Component() = default;

  SceneObject& object() const { return *m_object; }
  Scene& scene() const;
  const Clock& clock() const;
  // Whether the component is switched on and its object is active: `m_enabled` combines both.
  bool isEnabled() const { return m_enabled; }
  // Returns the value that setEnabled() has set last, even if the object is inactive.
  bool isSwitchedOn() const { return m_on; }
  // Switches the component on or off. While it is off, it is not updated and gets no events, but its
  // routines go on.
  void setEnabled(bool);
  void destroyNow();  // destroys this component at once; its object stays

  RoutineHandle start(RoutineBody);  // returns an empty handle, and starts nothing, if the object is inactive
  // Stops the routine in the slot, and starts this one there. If the object is inactive, starts nothing.
  void start(RoutineHandle& slot, RoutineBody);
  // Stops all routines that this component started. A routine that calls this runs on to its next wait.
  void stopRoutines();

  // Called once, inside the call that adds the component or first activates its object.
  virtual void created() {}
  virtual void enabled() {}
  virtual void firstFrame() {}  // called once, before the first update()
  virtual void fixedStep() {}
  // Called after fixedStep() of all components; moves bodies and finds collisions.
  virtual void simulatePhysics() {}
  virtual void update() {}
  // Updates animation graphs, clips and timelines. Called after update() and the routines.
  virtual void animate() {}
  virtual void lateUpdate() {}
  virtual void layOut() {}   // screens compute the sizes and positions of their objects here
  virtual void present() {}  // called after layOut(): the renderer and the sound read the scene here
  // Called when the component or its object is switched off or destroyed.
  virtual void disabled() {}
  virtual void destroyed() {}

  // Called on the copy after copyObject() has copied the members in FIELDS. Override this for other members.
  virtual void copiedFrom(const Component&) {}

  // The macros COMPONENT and CALLS override these three functions, so that files in content/ can use the
  // component.
  virtual const Type* type() const { return nullptr; }
  virtual std::string_view kind() const { return {}; }
  virtual bool call([[maybe_unused]] std::string_view name, [[maybe_unused]] std::string_view argument,
                    [[maybe_unused]] bool onlyAsk = false) {
    return false;
  }

 protected:
  // Calls the listener whenever the event is raised, until this component is disabled. Call on() in
  // enabled(), not in created().
  template <class E, class T, class... A>
  void on(E& event, void (T::*listener)(A...)) {
    // Refuse on() in created(): disabling removes the listener, and created() never runs again to add it.
    if (!m_enabled) failNotEnabled();
    m_subscriptions.push_back(event.connect(
        [self = static_cast<T*>(this), listener](const auto&... a) { (self->*listener)(a...); }));
  }

 private:
  friend class Scene;
  friend class SceneObject;
  enum Visit { FixedStep, SimulatePhysics, Update, Animate, LateUpdate, LayOut, Present, VisitCount };
  template <class T>
  static constexpr unsigned updatePhasesOf();
  [[noreturn]] void failNotEnabled() const;
  void callEnabledOrDisabled();
  void callDestroyedAndEmptyRefs();

  SceneObject* m_object = nullptr;
  std::vector<Subscription> m_subscriptions;
  std::vector<RoutineHandle> m_routines;
  uint64_t m_serial = 0;  // callbacks run in the order of these numbers; the highest byte is the UpdateOrder
  unsigned m_visits = 0;  // one bit for each callback in Visit that the class overrides
  bool m_on = true, m_enabled = false;
  bool m_created = false, m_inCreated = false, m_started = false, m_gone = false;
};

// Whether T overrides this callback. Also true if `&T::callback` does not compile, because the override is
// then private or protected.
#define OVERRIDES(T, callback) \
  (!requires { requires std::is_same_v<decltype(&T::callback), void (Component::*)()>; })

template <class T>
constexpr unsigned Component::updatePhasesOf() {
  return OVERRIDES(T, fixedStep) << FixedStep | OVERRIDES(T, simulatePhysics) << SimulatePhysics |
         OVERRIDES(T, update) << Update | OVERRIDES(T, animate) << Animate |
         OVERRIDES(T, lateUpdate) << LateUpdate | OVERRIDES(T, layOut) << LayOut |
         OVERRIDES(T, present) << Present;
}

// A function that adds a component of one class to an object.
using AddComponent = Component& (*)(SceneObject&);
void registerComponent(std::string_view kind, AddComponent);
// Returns the function that adds a component of this class; null if content/ cannot use the class.
AddComponent findComponentKind(std::string_view kind);
// Returns the names of all component classes that content can use, sorted.
std::vector<std::string_view> componentKinds();

// Lets content/ use the class T. Write this below all public members of T, and DEFINE_COMPONENT(T) in its
// source file.
#define COMPONENT(T)                                    \
 public:                                                \
  const Type* type() const override;                    \
  std::string_view kind() const override { return #T; } \
                                                        \
 private:

// Lets content/ use the component T. Write this macro in T's source file: in a header, it would define
// T::type() several times.
#define DEFINE_COMPONENT(T)                            \
  const Type* T::type() const { return &typeOf<T>(); } \
  [[maybe_unused]] static const bool registered##T =   \
      (registerComponent(#T, [](SceneObject& o) -> Component& { return addTo<T>(o); }), true);

// Lists functions that files in content/ can call, for example with a button. They can have one parameter: a
// number, text or enum.
#define CALLS(...)                                                                              \
 public:                                                                                        \
  bool call([[maybe_unused]] std::string_view name, [[maybe_unused]] std::string_view argument, \
            [[maybe_unused]] bool onlyAsk = false) override {                                   \
    FIELDS_EACH(CALLS_ONE, __VA_ARGS__)                                                         \
    return false;                                                                               \
  }
#define CALLS_ONE(f)                                                                       \
  if (name == #f) {                                                                        \
    if (!onlyAsk) callWith(*this, &std::remove_reference_t<decltype(*this)>::f, argument); \
    return true;                                                                           \
  }

double numberOrZero(std::string_view argument);
template <class T, class C>
void callWith(T& object, void (C::*f)(), [[maybe_unused]] std::string_view argument) {
  (object.*f)();
}
template <class T, class C, class A>
void callWith(T& object, void (C::*f)(A), std::string_view argument) {
  using Value = std::decay_t<A>;
  if constexpr (std::is_enum_v<Value>) {
    (object.*
     f)(static_cast<Value>(enumValue(namesOf(Value{}), argument).value_or(int(numberOrZero(argument)))));
  } else if constexpr (std::is_arithmetic_v<Value>) {
    (object.*f)(static_cast<Value>(numberOrZero(argument)));
  } else {
    (object.*f)(Value(argument));
  }
}

#include "engine/scene/scene_object.h"
