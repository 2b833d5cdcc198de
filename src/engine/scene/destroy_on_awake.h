#pragma once
#include "engine/scene/component.h"

// Destroys its object when the object becomes active: for objects that only help to edit a template. Only
// tests use this class.
class DestroyOnAwake : public Component {
 public:
  FIELDS()
  COMPONENT(DestroyOnAwake)

 private:
  void created() override;
};
