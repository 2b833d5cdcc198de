#pragma once
#include "engine/scene/component.h"

// Destroys its object as soon as that is created: for parts of a template that only its authors need.
class DestroyOnAwake : public Component {
 public:
  FIELDS()
  COMPONENT(DestroyOnAwake)

 private:
  void created() override;
};
