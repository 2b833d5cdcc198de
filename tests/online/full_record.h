#pragma once
#include "engine/fields/fields.h"

// Fills a record with values: a test then notices if a field is lost, or if two numbers or texts are mixed
// up.
class Filler {
 public:
  void fill(void* value, const Type& type) {
    switch (type.kind) {
      case Type::Bool: *static_cast<bool*>(value) = true; break;
      case Type::Byte: *static_cast<uint8_t*>(value) = 1 + next() % 255; break;
      case Type::Int: *static_cast<int32_t*>(value) = next(); break;
      case Type::Enum: *static_cast<int32_t*>(value) = type.members->back().second; break;
      case Type::Long: *static_cast<int64_t*>(value) = 1'798'000'000 + next(); break;
      case Type::Float: *static_cast<float*>(value) = next() + 0.5f; break;
      case Type::Double: *static_cast<double*>(value) = 1'798'000'000 + next() + 0.5; break;
      case Type::Text: *static_cast<std::string*>(value) = "text " + std::to_string(next()); break;
      case Type::Nullable: fill(type.add(value), *type.item); break;
      case Type::List:
        for (int i = 0; i < items; ++i) fill(type.add(value), *type.item);
        break;
      case Type::Record:
        eachField(type, value, [this](const Field& field) { fill(field.at, *field.type); });
        break;
      default: break;
    }
  }
  int items = 2;  // number of items in each list

 private:
  int next() { return m_last += 3; }
  int m_last = 0;
};

template <class T>
T fullRecord(int itemsInLists = 2) {
  T record;
  Filler filler;
  filler.items = itemsInLists;
  filler.fill(&record, typeOf<T>());
  return record;
}
