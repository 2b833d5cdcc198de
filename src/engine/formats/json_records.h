#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "engine/fields/fields.h"
#include "engine/formats/json.h"

// A record as a JSON object with a member for each field, and back. Enumerations are numbers; reading takes
// their names too. Missing members leave what the record has, unknown ones are skipped. What does not fit
// throws an error that names the field: "Episode.DungeonIds[2]: a text is needed, not a whole number". Here,
// too, a record with a mend() keeps its own bounds.
Json toJson(const void* record, const Type&);
void fromJson(const Json&, void* record, const Type&, std::string_view name);
// What fits, member by member: what does not keeps its default, and `wrong` hears of each.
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
