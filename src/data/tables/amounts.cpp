#include <stdexcept>

#include "data/tables/register.h"

namespace data {
void throwIfNegative(const Field& field) {
  const auto expect = [](auto number) {
    if (number < 0) throw std::runtime_error("must not be less than 0");
  };
  switch (field.type->kind) {
    case Type::Int: return expect(*static_cast<const int32_t*>(field.at));
    case Type::Long: return expect(*static_cast<const int64_t*>(field.at));
    case Type::Float: return expect(*static_cast<const float*>(field.at));
    case Type::Double: return expect(*static_cast<const double*>(field.at));
    default: break;
  }
}
}  // namespace data
