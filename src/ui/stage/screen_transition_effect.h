#pragma once
#include "engine/scene/colour.h"
#include "engine/screens/image.h"

namespace PlayerView {
// Fades the whole screen to a colour and back, or lifts an image of the old screen off the new one.
class ScreenTransitionEffect : public Component {
 public:
  Ref<Image> FadeToBlack, Still;

  RoutineHandle fadeToBlack(double duration, double delay = 0) {
    return fade({0, 0, 0, 1}, true, duration, delay);
  }
  RoutineHandle fadeFromBlack(double duration, double delay = 0) {
    return fade({0, 0, 0, 1}, false, duration, delay);
  }
  RoutineHandle fade(Colour, bool covers, double duration, double delay = 0);
  // Makes the screen black at once, or clear again. Nothing uses it yet.
  void setOpaque(bool);

  // Covers the screen with an image of what is visible now, until unfreezeScreen().
  void freezeScreen();
  RoutineHandle unfreezeScreen(double duration);
  bool Animating() const { return m_fade.running(); }
  bool IsBlack() const { return FadeToBlack->object().isSwitchedOn() && FadeToBlack->alpha >= 1; }

  FIELDS(FadeToBlack, Still)
  COMPONENT(ScreenTransitionEffect)

 private:
  void created() override;
  Routine<> runFade(Colour, bool covers, double duration, double delay);
  void show(float alpha);
  Routine<> liftFrozenScreen(double duration);

  RoutineHandle m_fade, m_blend;
};
}  // namespace PlayerView
