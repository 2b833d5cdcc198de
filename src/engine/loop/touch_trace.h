#pragma once
#include "engine/screens/touch_input.h"

// Writes taps and gestures on screens to the trace, so that a script can wait for them: "Click" with the name
// of the object that was tapped, "Swipe", "Pan" at the end of a drag, and "Back" for the back key.
class TouchTrace : public Component {
 public:
  void firstFrame() override;

 private:
  void onClick(Ref<SceneObject>);
  void onSwipe(const Gesture&);
  void onPanEnd(const Gesture&);
  void onBack();
};
