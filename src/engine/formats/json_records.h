#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "engine/fields/fields.h"
#include "engine/formats/json.h"

// Converts a record to a JSON object. Enumerations are written as numbers.
Json toJson(const void* record, const Type&);
// Reads a record from JSON. Fields that the JSON lacks keep their value. Throws if a value does not fit.
void fromJson(const Json&, void* record, const Type&, std::string_view name);
// Like fromJson(), but skips values that do not fit, and reports them to `wrong`.
void fromJsonLenient(const Json&, void* record, const Type&, std::string_view name,
                     const std::function<void(std::string)>& wrong);

template <class T>
Json toJson(const T& record) {
  return toJson(&record, typeOf<T>());
}
template <class T>
T fromJson(const Json& json, std::string_view name = "JSON") {
  T record{};
  fromJson(json, &record, typeOf<T>(), name);
  return record;
}
template <class T>
T fromJsonLenient(const Json& json, std::string_view name, const std::function<void(std::string)>& wrong) {
  T record{};
  fromJsonLenient(json, &record, typeOf<T>(), name, wrong);
  return record;
}
