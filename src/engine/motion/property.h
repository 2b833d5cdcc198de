#pragma once
#include <array>
#include <string>
#include <string_view>

#include "engine/scene/scene_object.h"

// A value that an animation or cutscene can change: of an object, its RectTransform or one of its components.
//
// If the object is on a screen, its values `x` and `y` say how far it is moved right and up from its normal
// position.
class Property {
 public:
  struct Value {
    alignas(8) std::array<std::byte, 32> plain;  // the bytes of the value; unused if the value is a text
    std::string text;
  };

  // Throws if the object has no value with this name, or if that value cannot change over time.
  Property(SceneObject&, std::string_view name);

  Value parse(std::string_view text) const;  // throws if the text is no valid value
  Value read() const;
  void write(const Value&) const;  // does nothing if the object or component was destroyed
  bool canBlend() const { return m_type->blend; }
  Value blend(const Value& from, const Value& to, float share) const;

 private:
  enum Of { Field, At, X, Y, Z, Rotation, Angle, Scale, Shown };
  bool findField(std::string_view name);
  void* storageOf(Value& value) const;
  const void* storageOf(const Value& value) const { return storageOf(const_cast<Value&>(value)); }
  void* fieldUnlessDestroyed() const;

  std::string m_name;
  Ref<SceneObject> m_object;
  Of m_of = Field;
  Ref<Component> m_component;
  bool m_ofRectangle = false;
  void* m_at = nullptr;
  const Type* m_type = nullptr;
};
