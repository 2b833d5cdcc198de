#pragma once
#include "engine/scene/component.h"

// Destroys its object when the object becomes active. For objects that are only needed while a template of
// content/ is edited; not used yet.
class DestroyOnAwake : public Component {
 public:
  FIELDS()
  COMPONENT(DestroyOnAwake)

 private:
  void created() override;
};
