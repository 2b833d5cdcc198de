#include "engine/motion/property.h"

#include <cstring>
#include <stdexcept>

#include "engine/content/did_you_mean.h"
#include "engine/content/reader.h"
#include "engine/scene/rect_transform.h"

namespace {
struct ObjectValue {
  std::string_view name;
  const Type& type;
};
// The values that an animation can change on every object, in the order of Property::Of.
const std::array<ObjectValue, 9>& objectValues() {
  static const Type &number = typeOf<float>(), &place = typeOf<Vector3>();
  // The first entry stands for Property::Field, the fields of components, and is not used.
  static const std::array<ObjectValue, 9> values{{{"", number},
                                                  {"at", place},
                                                  {"x", number},
                                                  {"y", number},
                                                  {"z", number},
                                                  {"rotation", typeOf<Quaternion>()},
                                                  {"angle", number},
                                                  {"scale", number},
                                                  {"shown", typeOf<bool>()}}};
  return values;
}

template <class T>
void put(void* to, T value) {
  *static_cast<T*>(to) = value;
}
template <class T>
T get(const void* from) {
  return *static_cast<const T*>(from);
}
}  // namespace

Property::Property(SceneObject& object, std::string_view name) : m_name(name), m_object(object) {
  const auto& own = objectValues();
  const auto found = std::ranges::find(own, name, &ObjectValue::name);
  if (!name.empty() && found != own.end()) {
    m_of = Of(found - own.begin());
    m_type = &found->type;
    return;
  }
  if (findField(name)) return;
  std::vector<std::string_view> known;
  for (auto& value : own) known.push_back(value.name);
  auto note = [&](const ::Field& field) { known.push_back(field.name); };
  if (object.rect) eachField(typeOf<RectTransform>(), object.rect.get(), note);
  for (auto& component : object.components()) {
    if (component->type()) eachField(*component->type(), dynamic_cast<void*>(component.get()), note);
  }
  throw std::runtime_error(object.name + " has no '" + m_name + "'" + didYouMean(name, known));
}

bool Property::findField(std::string_view name) {
  auto see = [&](const ::Field& field) {
    if (m_type || field.name != name) return;
    m_at = field.at;
    m_type = field.type;
  };
  if (m_object->rect) eachField(typeOf<RectTransform>(), m_object->rect.get(), see);
  m_ofRectangle = m_type;
  for (auto& component : m_object->components()) {
    if (m_type) break;
    if (component->type()) eachField(*component->type(), dynamic_cast<void*>(component.get()), see);
    if (m_type) m_component = component.get();
  }
  if (!m_type) return false;
  const auto kind = m_type->kind;
  const bool plain = m_type->blend || kind == Type::Bool || kind == Type::Enum || kind == Type::Text;
  if (!plain)
    throw std::runtime_error(
        m_object->name + "." + m_name +
        " cannot change over time: only numbers, vectors, colours, choices and texts can");
  return true;
}

void* Property::storageOf(Value& value) const {
  return m_type->kind == Type::Text ? static_cast<void*>(&value.text) : value.plain.data();
}

Property::Value Property::parse(std::string_view text) const {
  Value value{};
  Reader().readValue({}, text, {m_name, storageOf(value), m_type});
  return value;
}

Property::Value Property::blend(const Value& from, const Value& to, float share) const {
  Value value{};
  m_type->blend(storageOf(value), storageOf(from), storageOf(to), share);
  return value;
}

void* Property::fieldUnlessDestroyed() const { return m_ofRectangle || m_component ? m_at : nullptr; }

Property::Value Property::read() const {
  Value value{};
  if (!m_object) return value;
  void* to = storageOf(value);
  const Placement& local = m_object->local();
  const Vector2 aside = m_object->rect ? m_object->rect->aside : Vector2{};
  switch (m_of) {
    case Field:
      if (const void* field = fieldUnlessDestroyed()) {
        if (m_type->kind == Type::Text)
          value.text = get<std::string>(field);
        else
          std::memcpy(to, field, m_type->size);
      }
      break;
    case At: put(to, local.position); break;
    case X: put(to, m_object->rect ? aside.x : local.position.x); break;
    case Y: put(to, m_object->rect ? aside.y : local.position.y); break;
    case Z: put(to, local.position.z); break;
    case Rotation: put(to, local.rotation); break;
    case Angle:
      put(to, m_object->rect ? local.rotation.eulerAngles().z : local.rotation.eulerAngles().y);
      break;
    case Scale: put(to, local.scale.x); break;
    case Shown: put(to, m_object->isSwitchedOn()); break;
  }
  return value;
}

void Property::write(const Value& value) const {
  if (!m_object) return;
  SceneObject& object = *m_object;
  const void* from = storageOf(value);
  Vector3 place = object.local().position;
  float& x = object.rect ? object.rect->aside.x : place.x;
  float& y = object.rect ? object.rect->aside.y : place.y;
  switch (m_of) {
    case Field:
      if (void* field = fieldUnlessDestroyed()) {
        if (m_type->kind == Type::Text)
          *static_cast<std::string*>(field) = value.text;
        else
          std::memcpy(field, from, m_type->size);
      }
      return;
    case At: place = get<Vector3>(from); break;
    case X: x = get<float>(from); break;
    case Y: y = get<float>(from); break;
    case Z: place.z = get<float>(from); break;
    case Rotation: return object.setLocalRotation(get<Quaternion>(from));
    case Angle:
      return object.setLocalRotation(
          Quaternion::around(object.rect ? Vector3{0, 0, 1} : Vector3{0, 1, 0}, get<float>(from)));
    case Scale: return object.setLocalScale(Vector3{1, 1, 1} * get<float>(from));
    case Shown: return object.setActive(get<bool>(from));
  }
  if (place != object.local().position) object.setLocalPosition(place);
}
