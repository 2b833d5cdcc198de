#pragma once
#include "engine/screens/touch_input.h"

// Traces what screens hear of the finger, so that a script can wait for it: "Click" with the name of who took
// it, "Swipe", "Pan" when the finger lets go, "Back".
class TouchTrace : public Component {
 public:
  void firstFrame() override;

 private:
  void onClick(Ref<SceneObject>);
  void onSwipe(const Gesture&);
  void onPanEnd(const Gesture&);
  void onBack(bool again);
};
