#pragma once
#include <cstdint>
#include <type_traits>
#include <typeinfo>

// Base class of everything that a Ref can point to, such as components and scene objects.
class Referable {
 public:
  Referable();
  Referable(const Referable&) : Referable() {}
  Referable& operator=(const Referable&) { return *this; }
  ~Referable();

  // Empties all Refs that point to this object now. Refs made later work, so a pool can reuse the object.
  void emptyRefs();
  // Empties all Refs that point to this object. Refs that are made later are empty, too.
  void emptyRefsForGood();

 private:
  template <class>
  friend class Ref;
  // In the header for speed: each use of a Ref calls this function.
  static bool current(uint32_t slot, uint32_t generation) { return s_generations[slot] == generation; }
  static uint32_t generationOf(uint32_t slot) { return s_generations[slot]; }
  // A number for each object, by its m_slot. emptyRefs() raises it: Refs that hold the old number are then
  // empty.
  static constinit uint32_t* s_generations;
  uint32_t m_slot;  // index in s_generations; 0 after emptyRefsForGood()
};

[[noreturn]] void failDestroyed(const std::type_info&);

// A pointer that becomes empty when its target is destroyed. Using an empty Ref throws, which ends the
// callback or routine, but not the program.
//
// Pass it by value, and capture it in lambdas: it is small.
template <class T>
class Ref {
 public:
  using Target = T;

  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* target) {
    if (!target || !referable(*target).m_slot) return;
    m_target = target;
    m_slot = referable(*target).m_slot;
    m_generation = Referable::generationOf(m_slot);
  }
  Ref(T& target) : Ref(&target) {}
  template <class U>
    requires(std::is_convertible_v<U*, T*> && !std::is_same_v<U, T>)
  Ref(Ref<U> other) : Ref(other.get()) {}

  T* get() const { return m_target && Referable::current(m_slot, m_generation) ? m_target : nullptr; }
  T* operator->() const {
    if (T* target = get()) return target;
    failDestroyed(typeid(T));
  }
  T& operator*() const { return *operator->(); }
  explicit operator bool() const { return get(); }
  friend bool operator==(Ref a, Ref b) { return a.get() == b.get(); }

 private:
  static const Referable& referable(const T& target) { return target; }
  T* m_target = nullptr;
  uint32_t m_slot = 0, m_generation = 0;
};
