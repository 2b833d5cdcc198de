#pragma once
#include <variant>

namespace data {
// Makes it hold a fresh T, unless it holds one already.
template <class T, class Variant>
void hold(Variant& values) {
  if (!std::holds_alternative<T>(values)) values.template emplace<T>();
}
}  // namespace data
