#pragma once
#include "engine/screens/image.h"
#include "engine/screens/scroll.h"

namespace PlayerView {
// Returns the scroll position (1: top, 0: end) that centres a point of the list.
float ScrollToTransformCenter(float centreFromTop, float totalContentHeight, float viewRectHeight);
// Returns the scroll position (1: top, 0: end) that puts a row at the top of the view. `rowFromEnd`: 1 is the
// last row.
float ScrollToNormalisedAtTop(int rowFromEnd, int rows, float totalContentHeight, float viewRectHeight);

// Scrolls a list smoothly to one of its rows. Add this component to the object that has the list's
// ScrollRect.
class ScrollRectScrollTo : public Component {
 public:
  FIELDS()
  void ScrollToTransform(const SceneObject& target);  // scrolls the object to the middle of the view
  // Scrolls a row to the upper edge of the view. `rowFromEnd`: 1 is the last row. Nothing uses this yet.
  void ScrollToNormalised(int rowFromEnd, int rows);
  COMPONENT(ScrollRectScrollTo)
};

// Keeps a row of a list visible. Needs a ScrollRect on the same object. Nothing in the game uses it yet.
class ScrollRectCenterer : public Component {
 public:
  Ref<SceneObject> TargetRectTm;  // the row that is kept visible; null: no row
  FIELDS(TargetRectTm)

 private:
  void lateUpdate() override;
  COMPONENT(ScrollRectCenterer)
};

// Receives touches for its parent, so that a small button is easier to hit. In a template:
//   Touch at=centre size=*+50,*+50 :Hitbox
class Hitbox : public Image {
 public:
  FIELDS()

 private:
  void created() override;
  COMPONENT(Hitbox)
};
}  // namespace PlayerView
