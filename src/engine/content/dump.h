#pragma once
#include <string>

#include "engine/fields/fields.h"

class SceneObject;

// What an object and everything below it, or a record, holds right now, in the notation of content files.
std::string dump(const SceneObject&);
std::string dump(const void* record, const Type&);
template <class T>
std::string dump(const T& record) {
  return dump(&record, typeOf<T>());
}
