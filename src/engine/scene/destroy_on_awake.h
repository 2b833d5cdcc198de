#pragma once
#include "engine/scene/component.h"

// Destroys its object in the frame in which the object first becomes active. For parts of a template that
// only its authors need. No template of the game uses it yet.
class DestroyOnAwake : public Component {
 public:
  FIELDS()
  COMPONENT(DestroyOnAwake)

 private:
  void created() override;
};
