#pragma once
#include "engine/scene/component.h"

namespace DebugView {
// Shows the images of all cameras below this component's scene object at once, in two columns.
class CameraWall : public Component {
 public:
  FIELDS()
  COMPONENT(CameraWall)

 private:
  void firstFrame() override;
  void update() override;
};
}  // namespace DebugView
