#pragma once
#include "engine/scene/colour.h"
#include "engine/screens/image.h"

namespace PlayerView {
// Hides what changes behind it: the whole screen goes into one colour and comes back, in real time.
class ScreenTransitionEffect : public Component {
 public:
  Ref<Image> FadeToBlack;

  RoutineHandle fadeToBlack(double duration, double delay = 0) {
    return fade({0, 0, 0, 1}, true, duration, delay);
  }
  RoutineHandle fadeFromBlack(double duration, double delay = 0) {
    return fade({0, 0, 0, 1}, false, duration, delay);
  }
  RoutineHandle fade(Colour, bool covers, double duration, double delay = 0);
  void setOpaque(bool);
  bool Animating() const { return m_fade.running(); }
  bool IsBlack() const { return FadeToBlack->object().isActive() && FadeToBlack->alpha >= 1; }

  FIELDS(FadeToBlack)
  COMPONENT(ScreenTransitionEffect)

 private:
  void created() override;
  Routine<> run(Colour, bool covers, double duration, double delay);
  void show(float alpha);

  RoutineHandle m_fade;
};
}  // namespace PlayerView
