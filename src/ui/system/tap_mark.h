#pragma once
#include "engine/motion/tween.h"

namespace PlayerView {
// Shows a light spot where the player taps, so that he always sees at once that his tap has been noticed.
// Only buttons need no spot: they move when they are pressed.
class TapMark : public Component {
 public:
  Ref<SceneObject> Spot;
  FIELDS(Spot)

 private:
  void created() override;
  void update() override;
  Tween m_growth;
  COMPONENT(TapMark)
};
}  // namespace PlayerView
