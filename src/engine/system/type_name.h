#pragma once
#include <string>
#include <typeinfo>

// Returns the full name of a type, such as "GameLogic::Player".
std::string typeName(const std::type_info&);

// Returns the name of a function or type as it is written in the source, from the name that the linker uses.
std::string readableName(const char* symbol);

template <class T>
std::string typeName() {
  return typeName(typeid(T));
}
