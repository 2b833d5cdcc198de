#pragma once
#include <memory>

namespace GameLogic {
// A member whose type is only declared in the header of its class. Then a new member in T compiles only those
// files again that include T's header. Constructors and destructor of the class stand in its source file.
template <class T>
class Part {
 public:
  Part() : m_value(std::make_unique<T>()) {}
  Part(const Part& other) : m_value(std::make_unique<T>(*other)) {}

  T* operator->() { return m_value.get(); }
  const T* operator->() const { return m_value.get(); }
  T& operator*() { return *m_value; }
  const T& operator*() const { return *m_value; }

 private:
  std::unique_ptr<T> m_value;
};
}  // namespace GameLogic
