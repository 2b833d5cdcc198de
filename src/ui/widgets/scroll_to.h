#pragma once
#include "engine/screens/image.h"
#include "engine/screens/scroll.h"

namespace PlayerView {
// Where a list of this height stands, from 1 at its top to 0, when this place of it lies in the middle of the
// view. What is not taller than its view stands at the top.
float ScrollToTransformCenter(float targetCenterPos, float totalContentHeight, float viewRectHeight);
// The same when so many of its equal rows lie below the upper edge of the view.
float ScrollToNormalisedAtTop(int targetIndex, int rows, float totalContentHeight, float viewRectHeight);

// Scrolls to something, until it is there or the player drags. Stands beside a ScrollRect.
class ScrollRectScrollTo : public Component {
 public:
  FIELDS()
  void ScrollToTransform(const SceneObject& target);   // into the middle of the view
  void ScrollToNormalised(int targetIndex, int rows);  // equal ones, counted from the last: to the upper edge
  COMPONENT(ScrollRectScrollTo)
};

// Keeps one of a list's rows in sight, by scrolling no more than it must. Stands beside a ScrollRect.
class ScrollRectCenterer : public Component {
 public:
  Ref<SceneObject> TargetRectTm;  // none: it does nothing
  FIELDS(TargetRectTm)

 private:
  void lateUpdate() override;
  COMPONENT(ScrollRectCenterer)
};

// Catches touches for its parent, and is not seen. What is too small for a thumb has a larger one:
//   Touch at=centre size=*+50,*+50 :Hitbox
class Hitbox : public Image {
 public:
  FIELDS()

 private:
  void created() override;
  COMPONENT(Hitbox)
};
}  // namespace PlayerView
