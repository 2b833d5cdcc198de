#pragma once
#include <string>

#include "engine/fields/fields.h"
#include "engine/system/type_name.h"

// Returns a record's fields as text for the log. Do not call this for records with secrets.
std::string debugText(const void* record, const Type&, std::string_view name = {});
template <class T>
std::string debugText(const T& record) {
  const std::string name = typeName<T>();
  const size_t from = name.rfind(':');
  return debugText(&record, typeOf<T>(), std::string_view(name).substr(from == name.npos ? 0 : from + 1));
}
