#pragma once
#include "engine/screens/touch_input.h"

// Writes taps and gestures to the trace, so that scripts can wait for "Click", "Swipe", "Pan" and "Back".
class TouchTrace : public Component {
 public:
  void firstFrame() override;

 private:
  void onClick(Ref<SceneObject>);
  void onSwipe(const Gesture&);
  void onPanEnd(const Gesture&);
  void onBack();
};
