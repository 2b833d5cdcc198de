#pragma once
#include "engine/screens/controls.h"
#include "engine/screens/gestures.h"

namespace PlayerView {
// Turns pages: when the player swipes across this object, clicks the arrow button to the next or to the
// previous page. Does nothing while that button is hidden.
class SwipeArea : public Component {
 public:
  Ref<Button> Previous, Next;
  FIELDS(Previous, Next)

 private:
  void enabled() override;
  void onSwiped(const Gesture&);
  COMPONENT(SwipeArea)
};
}  // namespace PlayerView
