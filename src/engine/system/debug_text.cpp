#include "engine/system/debug_text.h"

#include "engine/fields/numbers.h"

namespace {
template <class T>
const T& valueAt(const void* value) {
  return *static_cast<const T*>(value);
}
void appendToList(std::string& list, const std::string& part) { list += (list.empty() ? "" : ", ") + part; }

std::string fieldsInWords(void* record, const Type& type) {
  std::string text;
  eachField(type, record, [&](const Field& field) {
    if (field.type->kind != Type::Reserved)
      appendToList(text, std::string(field.name) + "=" + debugText(field.at, *field.type));
  });
  return text;
}

std::string mapInWords(void* map, const Type& type) {
  struct Members {
    const Type& type;
    std::string text;
  } members{type, {}};
  type.each(map, &members, [](void* context, const void* key, void* item) {
    auto& [map, text] = *static_cast<Members*>(context);
    appendToList(text, debugText(key, *map.key) + "=" + debugText(item, *map.item));
  });
  return members.text;
}
}  // namespace

std::string debugText(const void* value, const Type& type, std::string_view name) {
  // Some functions of Type take a pointer without `const`, but those used here do not change the value.
  void* const changeable = const_cast<void*>(value);
  switch (type.kind) {
    case Type::Bool: return valueAt<bool>(value) ? "True" : "False";
    case Type::Byte: return std::to_string(valueAt<uint8_t>(value));
    case Type::Int: return std::to_string(valueAt<int32_t>(value));
    case Type::Long: return std::to_string(valueAt<int64_t>(value));
    case Type::Float: return numberText(valueAt<float>(value));
    case Type::Double: return numberText(valueAt<double>(value));
    case Type::Text: return valueAt<std::string>(value);
    case Type::Value: return type.print(value);
    case Type::Enum: {
      const std::string_view member = enumName(*type.members, valueAt<int32_t>(value));
      return member.empty() ? std::to_string(valueAt<int32_t>(value)) : std::string(member);
    }
    case Type::Nullable: return type.count(value) ? debugText(type.at(changeable, 0), *type.item) : "";
    case Type::List: {
      std::string items;
      for (size_t i = 0; i < type.count(value); ++i)
        appendToList(items, debugText(type.at(changeable, i), *type.item));
      return "[" + items + "]";
    }
    case Type::Map: return "[" + mapInWords(changeable, type) + "]";
    case Type::Record:
      return "[" + (name.empty() ? "" : std::string(name) + ": ") + fieldsInWords(changeable, type) + "]";
    case Type::Reference:
    case Type::Reserved: break;
  }
  return "";
}
