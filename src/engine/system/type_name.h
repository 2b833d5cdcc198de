#pragma once
#include <string>
#include <typeinfo>

// The type's full name as people write it: "GameLogic::Player".
std::string typeName(const std::type_info&);

// The same for a function, by the name that the linker knows.
std::string readableName(const char* symbol);

template <class T>
std::string typeName() {
  return typeName(typeid(T));
}
