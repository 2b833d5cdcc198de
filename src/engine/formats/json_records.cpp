#include "engine/formats/json_records.h"

#include <cmath>
#include <limits>
#include <stdexcept>

#include "engine/fields/numbers.h"
#include "engine/formats/field_path.h"

namespace {
template <class T>
T& at(void* value) {
  return *static_cast<T*>(value);
}

Json write(void* value, const Type& type) {
  switch (type.kind) {
    case Type::Bool: return at<bool>(value);
    case Type::Byte: return at<uint8_t>(value);
    case Type::Int:
    case Type::Enum: return at<int32_t>(value);
    case Type::Long: return at<int64_t>(value);
    case Type::Float: return at<float>(value);
    case Type::Double: return at<double>(value);
    case Type::Text: return at<std::string>(value);
    case Type::Value: return type.print(value);
    case Type::Nullable: return type.count(value) ? write(type.at(value, 0), *type.item) : Json();
    case Type::List: {
      Json::List items;
      for (size_t i = 0; i < type.count(value); ++i) items.push_back(write(type.at(value, i), *type.item));
      return items;
    }
    case Type::Map: {
      struct Members {
        const Type& type;
        Json::Object all;
      } members{type, {}};
      type.each(value, &members, [](void* context, const void* key, void* item) {
        auto& [map, all] = at<Members>(context);
        const Json name = write(const_cast<void*>(key), *map.key);
        const auto* text = name.as<std::string>();
        all.emplace_back(text ? *text : name.text(), write(item, *map.item));
      });
      return std::move(members.all);
    }
    case Type::Record: {
      Json::Object members;
      eachField(type, value, [&](const Field& field) {
        if (field.type->kind == Type::Reserved) return;
        members.emplace_back(field.name, write(field.at, *field.type));
      });
      return members;
    }
    case Type::Reference:
    case Type::Reserved: break;
  }
  return nullptr;
}

template <class T>
const T& expect(const Json& json, const FieldPath& place, std::string_view what) {
  if (const T* value = json.as<T>()) return *value;
  place.fail(std::string(what) + " is needed, not " + std::string(json.kind()));
}

template <class N>
N whole(const Json& json, const FieldPath& place) {
  if (!json.number()) place.fail("a number is needed, not " + std::string(json.kind()));
  const auto number = json.nearestWholeNumber();
  if (!number || !std::in_range<N>(*number)) place.fail("the number " + json.text() + " is out of range");
  return static_cast<N>(*number);
}

// A function that gets a message about each JSON value that does not fit. Where it is null, such a value
// throws an error.
using Wrong = std::function<void(std::string)>;

void read(const Json& json, void* value, const Type& type, const FieldPath& place, const Wrong* wrong);

int enumeration(const Json& json, const Type& type, const FieldPath& place) {
  const auto* name = json.as<std::string>();
  if (!name) return whole<int32_t>(json, place);
  const auto member = enumValue(*type.members, *name);
  if (!member) place.fail("there is no '" + *name + "'");
  return *member;
}

void readMember(const std::string& name, const Json& json, void* map, const Type& type,
                const FieldPath& outer, const Wrong* wrong) {
  const FieldPath place{&outer, name};
  const auto put = [&](const void* key) { read(json, type.put(map, key), *type.item, place, wrong); };
  if (type.key->kind == Type::Text) {
    // All text types derive from std::string and add no members, so a std::string can stand for any of them.
    put(&name);
    return;
  }
  int64_t number = 0;
  const Json key = parseNumber(name, number) ? Json(number) : Json(name);
  if (type.key->kind == Type::Long) {
    const auto same = whole<int64_t>(key, place);
    put(&same);
  } else {
    const int32_t same =
        type.key->kind == Type::Enum ? enumeration(key, *type.key, place) : whole<int32_t>(key, place);
    put(&same);
  }
}

void readField(const Json& json, const Field& field, const FieldPath& place, const Wrong* wrong) {
  if (!wrong) return read(json, field.at, *field.type, place, wrong);
  try {
    read(json, field.at, *field.type, place, wrong);
  } catch (const std::runtime_error& mistake) {
    // Empty a list, map or optional value: part of it may have been read before the error.
    if (field.type->clear) field.type->clear(field.at);
    (*wrong)(mistake.what());
  }
}

void readRecord(const Json::Object& members, void* record, const Type& type, const FieldPath& place,
                const Wrong* wrong) {
  // Search for each field from the last found member on: most JSON has its members in the order of the
  // fields.
  size_t next = 0;
  eachField(type, record, [&](const Field& field) {
    for (size_t tried = 0; tried < members.size(); ++tried, ++next) {
      if (next >= members.size()) next = 0;
      if (members[next].first != field.name) continue;
      readField(members[next++].second, field, {&place, field.name}, wrong);
      return;
    }
  });
  if (type.sanitise) type.sanitise(record);
}

void read(const Json& json, void* value, const Type& type, const FieldPath& place, const Wrong* wrong) {
  if (json.isNull()) {  // null empties a text, list, map or optional value; other values stay as they are
    if (type.kind == Type::Text)
      at<std::string>(value).clear();
    else if (type.clear)
      type.clear(value);
    return;
  }
  switch (type.kind) {
    case Type::Bool: at<bool>(value) = expect<bool>(json, place, "true or false"); break;
    case Type::Byte: at<uint8_t>(value) = whole<uint8_t>(json, place); break;
    case Type::Int: at<int32_t>(value) = whole<int32_t>(json, place); break;
    case Type::Enum: at<int32_t>(value) = enumeration(json, type, place); break;
    case Type::Long: at<int64_t>(value) = whole<int64_t>(json, place); break;
    case Type::Float:
    case Type::Double: {
      const auto number = json.number();
      if (!number) place.fail("a number is needed, not " + std::string(json.kind()));
      if (type.kind == Type::Double)
        at<double>(value) = *number;
      else if (std::abs(*number) <= std::numeric_limits<float>::max())
        at<float>(value) = static_cast<float>(*number);
      else
        place.fail("the number " + json.text() + " is out of range");
      break;
    }
    case Type::Text: at<std::string>(value) = expect<std::string>(json, place, "a text"); break;
    case Type::Value: {
      const auto& text = expect<std::string>(json, place, "a text");
      std::string why = "'" + text + "' does not fit";
      try {
        if (type.parse(value, text)) break;
      } catch (const std::runtime_error& mistake) {
        why = mistake.what();
      }
      place.fail(why);
    }
    case Type::Nullable:
      type.clear(value);
      read(json, type.add(value), *type.item, place, wrong);
      break;
    case Type::List: {
      const auto& items = expect<Json::List>(json, place, "a list");
      type.clear(value);
      type.reserve(value, items.size());
      for (size_t i = 0; i < items.size(); ++i)
        read(items[i], type.add(value), *type.item, {&place, {}, i}, wrong);
      break;
    }
    case Type::Map:
      type.clear(value);
      for (const auto& [name, item] : expect<Json::Object>(json, place, "an object")) {
        readMember(name, item, value, type, place, wrong);
      }
      break;
    case Type::Record:
      readRecord(expect<Json::Object>(json, place, "an object"), value, type, place, wrong);
      break;
    case Type::Reference:
    case Type::Reserved: break;
  }
}
}  // namespace

Json toJson(const void* record, const Type& type) { return write(const_cast<void*>(record), type); }

void fromJson(const Json& json, void* record, const Type& type, std::string_view name) {
  read(json, record, type, {nullptr, name}, nullptr);
}

void fromJsonLenient(const Json& json, void* record, const Type& type, std::string_view name,
                     const Wrong& wrong) {
  try {
    read(json, record, type, {nullptr, name}, &wrong);
  } catch (const std::runtime_error& mistake) {
    wrong(mistake.what());
  }
}
