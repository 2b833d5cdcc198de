#pragma once
#include <string>
#include <string_view>

#include "engine/fields/fields.h"

// A record as a MessagePack array, with an element for each field in the order of FIELDS; bytes are kept in
// strings. On reading, surplus elements are skipped and missing ones become zero or none, whatever defaults
// the record has. What may be absent on the wire is a std::optional or std::unique_ptr; elsewhere nil reads
// as an empty text, list or record. Bytes that do not fit throw an error that names the field:
// "message.Items[2].Name: a text is needed".
//
// Whoever sends them may mean harm, so reading costs no more than their size. Fractions are always numbers,
// and a record with a mend() keeps its own bounds (fields/mend.h): nothing behind this loops over what
// somebody else has written.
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
