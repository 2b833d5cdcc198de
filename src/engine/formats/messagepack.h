#pragma once
#include <string>
#include <string_view>

#include "engine/fields/fields.h"

// Converts a record to a MessagePack array, with an element for each field in the order of FIELDS.
//
// fromMessagePack() converts it back. Surplus elements are skipped. Missing ones become zero or empty,
// whatever the record's defaults are. A field that can be absent is a std::optional or std::unique_ptr; in
// other fields, nil is read as an empty text, list or record. Bytes that do not fit throw an error that names
// the field: "message.Items[2].Name: a text is needed".
//
// The bytes can come from an attacker. So reading takes no more time and memory than their size justifies,
// and fractions are always finite. A record can limit its values in a function sanitise()
// (fields/sanitise.h). This is needed for each number that later code uses to count a loop: an attacker could
// choose a huge one.
std::string toMessagePack(const void* value, const Type&);
void fromMessagePack(std::string_view bytes, void* value, const Type&);

template <class T>
std::string toMessagePack(const T& value) {
  return toMessagePack(&value, typeOf<T>());
}
template <class T>
T fromMessagePack(std::string_view bytes) {
  T value{};
  fromMessagePack(bytes, &value, typeOf<T>());
  return value;
}
