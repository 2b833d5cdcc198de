#pragma once
#include <string>
#include <typeinfo>

// Returns the full name of a type, such as "GameLogic::Player".
std::string typeName(const std::type_info&);

// Turns the linker's name of a function or type into its name in the source.
std::string readableName(const char* symbol);

template <class T>
std::string typeName() {
  return typeName(typeid(T));
}
