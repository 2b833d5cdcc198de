#pragma once
#include "engine/screens/touch_input.h"

// Writes the gestures that screens receive to the trace, so that a script can wait for them: "Click" with the
// name of the object that was tapped, "Swipe", "Pan" when the finger is lifted, and "Back".
class TouchTrace : public Component {
 public:
  void firstFrame() override;

 private:
  void onClick(Ref<SceneObject>);
  void onSwipe(const Gesture&);
  void onPanEnd(const Gesture&);
  void onBack();
};
