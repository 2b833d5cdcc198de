#pragma once
#include <string>
#include <string_view>

#include "engine/fields/fields.h"

// Converts a record to a MessagePack array, with an element for each field in the order of FIELDS.
std::string toMessagePack(const void* value, const Type&);
// Reads a record from MessagePack. Fields that the message lacks become zero or empty, not the record's
// defaults. Throws if the bytes do not fit.
//
// The bytes can come from an attacker. The record's function sanitise() must limit each number that later
// code uses to count a loop.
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
