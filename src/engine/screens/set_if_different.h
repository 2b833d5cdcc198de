#pragma once
#include <utility>

// Sets `to` to this value. Returns whether that has changed it.
template <class T, class Value>
bool setIfDifferent(T& to, Value&& value) {
  if (to == value) return false;
  to = std::forward<Value>(value);
  return true;
}
