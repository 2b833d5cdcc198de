#pragma once
#include <array>
#include <string>
#include <string_view>

#include "engine/scene/scene_object.h"

// A value in the scene that timed lines change: at, x, y, z, rotation, angle, scale or shown of an object,
// what its rectangle on a screen has, or else the first field of that name among its components. On a screen,
// x and y lead away from the place that the object has there.
class Property {
 public:
  struct Value {
    alignas(8) std::array<std::byte, 32> plain;  // numbers, vectors, colours, choices
    std::string text;
  };

  Property(SceneObject&, std::string_view name);  // throws a sentence that says what is missing

  Value parse(std::string_view text) const;  // throws if the text does not fit
  Value read() const;
  void write(const Value&) const;  // nothing once its object or component is gone
  bool blends() const { return m_type->blend; }
  Value blend(const Value& from, const Value& to, float share) const;

 private:
  enum Of { Field, At, X, Y, Z, Rotation, Angle, Scale, Shown };
  bool findField(std::string_view name);
  void* in(Value& value) const;
  const void* in(const Value& value) const { return in(const_cast<Value&>(value)); }
  void* fieldNow() const;

  std::string m_name;
  Ref<SceneObject> m_object;
  Of m_of = Field;
  Ref<Component> m_component;
  bool m_ofRectangle = false;
  void* m_at = nullptr;
  const Type* m_type = nullptr;
};
