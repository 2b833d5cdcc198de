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

// Who builds on whose work of the same frame. In each part of it, components are visited by these steps, and
// within one in the order in which they were made.
enum class UpdateOrder {
  Bodies,   // whoever moves by himself: all who say nothing
  Views,    // what shows a body, or hangs on one
  Effects,  // what follows a view
  Aims,     // what cameras look at
  Cameras,
  Marks,    // what stands on the screen where something of the world is seen
  Culling,  // what asks the cameras whether it is seen
};

// What a scene object does. Override the callbacks that you need, in any section; only what is overridden is
// visited.
//   class BuffSystem : public Component {
//     void enabled() override { on(combatEvents().CharacterKilled, &BuffSystem::onKilled); }
//     void onKilled(const Kill& kill);  // ends when disabled
//   };
// A mark over a head that moves comes after whoever moves the head:
//   static constexpr Late updateOrder = Late::Marks;
class Component : public Referable {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Bodies;
  virtual ~Component() = default;

  SceneObject& object() const { return *m_object; }
  Scene& scene() const;
  const Clock& clock() const;
  bool isEnabled() const { return m_enabled; }  // switched on, and its object active
  bool switchedOn() const { return m_on; }      // its own switch
  void setEnabled(bool);                        // off: no callbacks, but calls and routines go on
  void destroyNow();                            // only this component: its object stays

  RoutineHandle start(RoutineBody);  // an inactive object starts nothing
  // Stops what the slot holds, fills it, then runs to the first wait.
  void start(RoutineHandle& slot, RoutineBody);
  void stopRoutines();  // all that this component started; the caller runs on to its next wait

  virtual void created() {}  // once, inside the call that adds it or first activates its object
  virtual void enabled() {}
  virtual void firstFrame() {}  // before the first of the next seven
  virtual void fixedStep() {}
  virtual void stepPhysics() {}  // after all fixed steps' callbacks: physics
  virtual void update() {}
  virtual void animate() {}  // after the routines that were due: graphs, clips and timelines
  virtual void lateUpdate() {}
  virtual void layOut() {}    // screens take their sizes
  virtual void present() {}   // picture and sound read the scene
  virtual void disabled() {}  // its subscriptions, and with an inactive object its routines, have ended
  virtual void destroyed() {}

  virtual void copiedFrom(const Component&) {}  // takes over what content cannot write: a live label's words

  // What content can write into it, and call on it. COMPONENT and CALLS override these.
  virtual const Type* type() const { return nullptr; }
  virtual std::string_view kind() const { return {}; }
  virtual bool call([[maybe_unused]] std::string_view name, [[maybe_unused]] std::string_view argument,
                    [[maybe_unused]] bool onlyAsk = false) {
    return false;
  }

 protected:
  // Listens until this component is disabled. Only in enabled() or later: what comes before would be lost.
  template <class E, class T, class... A>
  void on(E& event, void (T::*listener)(A...)) {
    if (!m_enabled) failNotEnabled();
    m_subscriptions.push_back(event.connect(
        [self = static_cast<T*>(this), listener](const auto&... a) { (self->*listener)(a...); }));
  }

 private:
  friend class Scene;
  friend class SceneObject;
  enum Visit { FixedStep, MoveBodies, Update, Animate, LateUpdate, LayOut, Present, VisitCount };
  template <class T>
  static constexpr unsigned visitsOf();
  [[noreturn]] void failNotEnabled() const;
  void guarded(void (Component::*callback)());  // a failure is logged
  void sync();
  void tearDown();

  SceneObject* m_object = nullptr;
  std::vector<Subscription> m_subscriptions;
  std::vector<RoutineHandle> m_routines;
  uint64_t m_serial = 0;  // the order in which components are visited
  unsigned m_visits = 0;  // a bit for each Visit that it overrides
  bool m_on = true, m_enabled = false;
  bool m_created = false, m_inCreated = false, m_started = false, m_gone = false;
};

// Whether T overrides a callback. Naming a private or overloaded override fails the inner requirement, which
// counts as yes.
#define OVERRIDES(T, callback) \
  (!requires { requires std::is_same_v<decltype(&T::callback), void (Component::*)()>; })

template <class T>
constexpr unsigned Component::visitsOf() {
  return OVERRIDES(T, fixedStep) << FixedStep | OVERRIDES(T, stepPhysics) << MoveBodies |
         OVERRIDES(T, update) << Update | OVERRIDES(T, animate) << Animate |
         OVERRIDES(T, lateUpdate) << LateUpdate | OVERRIDES(T, layOut) << LayOut |
         OVERRIDES(T, present) << Present;
}

// A component that content can name. Adding one to an object that is switched off calls nothing yet.
using AddComponent = Component& (*)(SceneObject&);
void registerComponent(std::string_view kind, AddComponent);
AddComponent findComponentKind(std::string_view kind);  // none if there is no such kind
std::vector<std::string_view> componentKinds();         // sorted

// Stands at the end of a component that content may use, after its FIELDS; its source file says
// DEFINE_COMPONENT(T).
#define COMPONENT(T)                                    \
 public:                                                \
  const Type* type() const override;                    \
  std::string_view kind() const override { return #T; } \
                                                        \
 private:

// Only this one file compiles the description of the component's fields.
#define DEFINE_COMPONENT(T)                            \
  const Type* T::type() const { return &typeOf<T>(); } \
  [[maybe_unused]] static const bool registered##T =   \
      (registerComponent(#T, [](SceneObject& o) -> Component& { return addTo<T>(o); }), true);

// The member functions that buttons, clips and messages may call by name: with nothing, a number, a text or a
// named value.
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

double numberIn(std::string_view argument);
template <class T, class C>
void callWith(T& object, void (C::*f)(), std::string_view) {
  (object.*f)();
}
template <class T, class C, class A>
void callWith(T& object, void (C::*f)(A), std::string_view argument) {
  using Value = std::decay_t<A>;
  if constexpr (std::is_enum_v<Value>) {
    (object.*f)(static_cast<Value>(enumValue(namesOf(Value{}), argument).value_or(int(numberIn(argument)))));
  } else if constexpr (std::is_arithmetic_v<Value>) {
    (object.*f)(static_cast<Value>(numberIn(argument)));
  } else {
    (object.*f)(Value(argument));
  }
}

#include "engine/scene/scene_object.h"
