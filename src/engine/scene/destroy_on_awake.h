#pragma once
#include "engine/scene/component.h"

// Destroys its object when the object becomes active. For objects that only authors of templates need; not
// used yet.
class DestroyOnAwake : public Component {
 public:
  FIELDS()
  COMPONENT(DestroyOnAwake)

 private:
  void created() override;
};
