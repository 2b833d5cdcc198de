#pragma once
#include "engine/screens/image.h"
#include "engine/screens/scroll.h"

namespace PlayerView {
// Returns the scroll position at which the point `targetCenterPos` below the top is in the middle.
float ScrollToTransformCenter(float targetCenterPos, float totalContentHeight, float viewRectHeight);
// Returns the scroll position that brings a row to the top. Rows are counted from the bottom, from 1.
float ScrollToNormalisedAtTop(int targetIndex, int rows, float totalContentHeight, float viewRectHeight);

// Scrolls to an object with an animation. Needs a ScrollRect on the same object.
class ScrollRectScrollTo : public Component {
 public:
  FIELDS()
  void ScrollToTransform(const SceneObject& target);  // scrolls the object to the middle of the view
  // Scrolls a row of a vertical list to the top, counting rows from the bottom. Nothing calls this yet.
  void ScrollToNormalised(int targetIndex, int rows);
  COMPONENT(ScrollRectScrollTo)
};

// Keeps a row of a list visible. The game does not use it yet.
class ScrollRectCenterer : public Component {
 public:
  Ref<SceneObject> TargetRectTm;  // the row that is kept visible; null: no row
  FIELDS(TargetRectTm)

 private:
  void lateUpdate() override;
  COMPONENT(ScrollRectCenterer)
};

// Receives touches for its parent, so that a small button is easier to hit.
class Hitbox : public Image {
 public:
  FIELDS()

 private:
  void created() override;
  COMPONENT(Hitbox)
};
}  // namespace PlayerView
