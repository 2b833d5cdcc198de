#pragma once
#include "engine/scene/component.h"

// Destroys its object when the object becomes active. No template uses this yet.
class DestroyOnAwake : public Component {
 public:
  FIELDS()
  COMPONENT(DestroyOnAwake)

 private:
  void created() override;
};
