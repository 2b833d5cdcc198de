#include "engine/content/dump.h"

#include <optional>

#include "engine/content/notation.h"
#include "engine/content/object_line.h"
#include "engine/fields/numbers.h"
#include "engine/scene/rect_transform.h"
#include "engine/scene/scene_object.h"
#include "engine/system/type_name.h"

namespace {
template <class T>
const T& as(const void* value) {
  return *static_cast<const T*>(value);
}

class Dump {
 public:
  std::string text;

  void object(const SceneObject& object, int level) {
    line(level, object.name.empty() ? "-" : object.name);
    text += objectLine(object);
    if (object.rect) unusual(*object.rect);
    m_from = &object;
    for (auto& each : object.components()) {
      Component& component = *each;
      const bool authored = component.type();  // others cannot be written in content
      line(level + 1, authored ? ":" + std::string(component.kind()) : "# " + typeName(typeid(component)));
      if (authored) record(dynamic_cast<void*>(&component), *component.type(), level + 1);
    }
    for (auto& child : object.children()) this->object(*child, level + 1);
  }

  // Values behind the name that stands there already, longer things on lines below it.
  void record(void* record, const Type& type, int level) {
    eachField(type, record, [&](const Field& field) {
      const auto value = inOneValue(field.at, *field.type);
      if (value && !value->empty()) text += " " + std::string(field.name) + "=" + *value;
    });
    eachField(type, record, [&](const Field& field) {
      if (field.type->kind == Type::Reserved || inOneValue(field.at, *field.type)) return;
      line(level + 1, std::string(field.name));
      below(field.at, *field.type, level + 1);
    });
  }

 private:
  void line(int level, const std::string& name) {
    if (!text.empty()) text += '\n';
    text += std::string(2 * level, ' ') + name;
  }

  void unusual(RectTransform& rect) {
    RectTransform untouched;
    std::vector<void*> usual;
    const Type& type = typeOf<RectTransform>();
    eachField(type, &untouched, [&](const Field& field) { usual.push_back(field.at); });
    eachField(type, &rect, [&, next = usual.begin()](const Field& field) mutable {
      const auto value = inOneValue(field.at, *field.type);
      if (value != inOneValue(*next++, *field.type))
        text += " " + std::string(field.name) + "=" + value.value_or("?");
    });
  }

  void below(void* value, const Type& type, int level) {
    if (type.kind == Type::Record) return record(value, type, level);
    if (type.kind == Type::Nullable) return below(type.at(value, 0), *type.item, level);
    if (type.kind == Type::List) {
      for (size_t i = 0; i < type.count(value); ++i) element(type.at(value, i), *type.item, level + 1);
      return;
    }
    struct Context {
      Dump& dump;
      const Type& type;
      int level;
    } context{*this, type, level + 1};
    type.each(value, &context, [](void* c, const void* key, void* item) {
      auto& [dump, map, inner] = *static_cast<Context*>(c);
      dump.line(inner, dump.inOneValue(key, *map.key).value_or("-"));
      if (const auto whole = dump.inOneValue(item, *map.item))
        dump.text += " " + *whole;
      else
        dump.below(item, *map.item, inner);
    });
  }

  void element(void* value, const Type& type, int level) {
    if (const auto whole = inOneValue(value, type)) return line(level, *whole);
    line(level, "-");
    below(value, type, level);
  }

  // None if it takes lines of its own, or cannot be written at all.
  std::optional<std::string> inOneValue(const void* value, const Type& type) const {
    switch (type.kind) {
      case Type::Bool: return as<bool>(value) ? "yes" : "no";
      case Type::Byte: return numberText(as<uint8_t>(value));
      case Type::Int: return numberText(as<int32_t>(value));
      case Type::Long: return numberText(as<int64_t>(value));
      case Type::Float: return numberText(as<float>(value));
      case Type::Double: return numberText(as<double>(value));
      case Type::Text: return asWritten(as<std::string>(value));
      case Type::Value: return type.readsQuotes ? type.print(value) : inQuotesIfNeeded(type.print(value));
      case Type::Enum: return enumeration(as<int>(value), *type.members);
      case Type::Reference: return reference(type.target(value));
      case Type::Nullable:
        return type.count(value) ? inOneValue(type.at(const_cast<void*>(value), 0), *type.item) : "none";
      case Type::List: return list(const_cast<void*>(value), type);
      case Type::Map: return type.count(value) ? std::nullopt : std::optional<std::string>("none");
      case Type::Record: return shortRecord(const_cast<void*>(value), type);
      case Type::Reserved: break;
    }
    return std::nullopt;
  }

  static std::string inQuotesIfNeeded(const std::string& value) {
    return value.empty() || value.find(' ') != value.npos ? inQuotes(value) : value;
  }

  static std::string enumeration(int value, const EnumNames& names) {
    if (const auto name = enumName(names, value); !name.empty()) return std::string(name);
    std::string sum;
    for (auto& [name, bit] : names) {
      if (bit > 0 && (bit & (bit - 1)) == 0 && (value & bit))
        sum += (sum.empty() ? "" : ",") + std::string(name);
    }
    return sum;  // empty if no name says it
  }

  // 1,2,3: a record whose fields are all bare words.
  std::optional<std::string> shortRecord(void* record, const Type& type) const {
    std::string all;
    size_t fields = 0;
    eachField(type, record, [&](const Field& field) {
      const auto value = inOneValue(field.at, *field.type);
      all += (fields++ ? "," : "") + value.value_or(",");
    });
    const bool isShort =
        !type.words.empty() && splitList(type.words).size() == fields && splitList(all).size() == fields;
    return isShort ? std::optional(all) : std::nullopt;
  }

  std::optional<std::string> list(void* value, const Type& type) const {
    const size_t count = type.count(value);
    if (!count) return "none";
    const auto item = type.item->kind;
    if (item == Type::Value || item == Type::List || item == Type::Record) return std::nullopt;
    std::string all;
    for (size_t i = 0; i < count; ++i) {
      const auto one = inOneValue(type.at(value, i), *type.item);
      if (!one) return std::nullopt;
      all += (i ? "," : "") + *one;
    }
    return all;
  }

  // The way there: up until the target lies below, then down.
  std::string reference(const SceneObject* target) const {
    if (!target) return "none";
    std::string up;
    for (const SceneObject* above = m_from; above; above = above->parent()) {
      std::string down;
      const SceneObject* object = target;
      for (; object && object != above; object = object->parent()) down = "/" + object->name + down;
      if (object) return up + (down.empty() ? "." : up.empty() ? down.substr(1) : down);
      up += up.empty() ? ".." : "/..";
    }
    return "none";
  }

  const SceneObject* m_from = nullptr;  // where references start
};
}  // namespace

std::string dump(const SceneObject& object) {
  Dump dump;
  dump.object(object, 0);
  return dump.text + "\n";
}

std::string dump(const void* record, const Type& type) {
  Dump dump;
  dump.record(const_cast<void*>(record), type, -1);
  return dump.text.substr(dump.text.starts_with(' ')) + "\n";
}
