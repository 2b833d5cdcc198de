#pragma once
#include "engine/scene/component.h"

namespace DevTools {
// Every camera below its object has a part of the screen, in two columns from the top; those with a way of
// their own go after whoever fights.
class CameraWall : public Component {
 public:
  FIELDS()
  COMPONENT(CameraWall)

 private:
  void firstFrame() override;
  void update() override;
};
}  // namespace DevTools
