#pragma once
#include <variant>

namespace data {
// Puts a new T into the variant, unless it contains a T already.
template <class T, class Variant>
void ensureHolds(Variant& values) {
  if (!std::holds_alternative<T>(values)) values.template emplace<T>();
}
}  // namespace data
