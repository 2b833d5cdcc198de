#pragma once
#include "engine/scene/component.h"

namespace DevTools {
// Divides the screen into two columns, and shows there the images of all cameras among the children of this
// component's scene object. Cameras with an ICameraMode follow the monster that fights.
class CameraWall : public Component {
 public:
  FIELDS()
  COMPONENT(CameraWall)

 private:
  void firstFrame() override;
  void update() override;
};
}  // namespace DevTools
