#pragma once
#include <string>
#include <string_view>

#include "engine/fields/fields.h"

// Converts a record to a MessagePack array of its fields, in the order of FIELDS.
std::string toMessagePack(const void* value, const Type&);
// An attacker can send any number: the record's sanitise() must limit those that control loops.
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
