#pragma once
#include "engine/scene/component.h"

namespace DevTools {
// Shows the images of all cameras below its object at once, in two columns from the top. Cameras that move by
// themselves follow the monster that fights.
class CameraWall : public Component {
 public:
  FIELDS()
  COMPONENT(CameraWall)

 private:
  void firstFrame() override;
  void update() override;
};
}  // namespace DevTools
