#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "engine/fields/fields.h"
#include "engine/formats/json.h"

// Converts a record to a JSON object with a member for each field. Enumerations are written as numbers.
//
// fromJson() converts it back. Enumerations can be numbers or names there. Fields without a member keep their
// value, and unknown members are skipped. A value that does not fit throws an error that names the field:
// "Episode.DungeonIds[2]: a text is needed, not a list". At the end, the record's function sanitise() limits
// its values, if it has one.
Json toJson(const void* record, const Type&);
void fromJson(const Json&, void* record, const Type&, std::string_view name);
// Reads a record from JSON. A field whose value does not fit is skipped, and `wrong` gets a message about it.
// A list or map of numbers or texts becomes empty if one of them does not fit.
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
