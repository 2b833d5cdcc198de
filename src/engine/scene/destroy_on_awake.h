#pragma once
#include "engine/scene/component.h"

// Removes its object as soon as that is made: for what a template holds only for those who edit it.
class DestroyOnAwake : public Component {
 public:
  FIELDS()
  COMPONENT(DestroyOnAwake)

 private:
  void created() override;
};
