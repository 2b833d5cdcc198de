#pragma once
#include "engine/scene/colour.h"
#include "engine/screens/image.h"

namespace PlayerView {
// Hides what changes behind it, in real time: the whole screen goes into one colour and comes back, or it
// stays as it was and blends into what has come.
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
  void setOpaque(bool);

  void freezeScreen();  // what is seen now, whatever changes
  RoutineHandle blend(double duration);
  bool Animating() const { return m_fade.running(); }
  bool IsBlack() const { return FadeToBlack->object().isSwitchedOn() && FadeToBlack->alpha >= 1; }

  FIELDS(FadeToBlack, Still)
  COMPONENT(ScreenTransitionEffect)

 private:
  void created() override;
  Routine<> run(Colour, bool covers, double duration, double delay);
  void show(float alpha);
  Routine<> runBlend(double duration);

  RoutineHandle m_fade, m_blend;
};
}  // namespace PlayerView
