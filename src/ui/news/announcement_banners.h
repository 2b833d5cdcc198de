#pragma once
#include "engine/motion/tween.h"
#include "engine/screens/controls.h"
#include "engine/screens/image.h"
#include "engine/screens/text.h"
#include "engine/system/token.h"

namespace PlayerView {
// One to three lines that stretch across the fight for two seconds. A touch sends them away.
class AnnouncementBanner : public Component {
 public:
  Ref<SceneObject> Bg, m_skipButton;
  Ref<Text> Text1, Text2, Text3;
  Ref<Text> Number;  // beside them; or none
  FIELDS(Bg, m_skipButton, Text1, Text2, Text3, Number)

  struct Lines {
    std::string text1, text2, text3 = {};
    bool slam = false;  // they are thrown onto it, and the camera shakes
    double durationMultiplier = 1;
    int number = 0;
    std::string category = {};  // a family of monsters, in whose colour it is
  };
  void show(Lines);  // in place of what it shows now
  void SkipBanner();
  CALLS(SkipBanner)
  bool IsVisible() const { return m_activeRoutine.running(); }

 private:
  void created() override;
  void write(const Lines&);
  Routine<> openRoutine(Lines);
  Routine<> throwOn(Ref<SceneObject> line, float shake, double pace);
  Routine<> Hide(double durationMultiplier);
  RoutineHandle m_activeRoutine;
  COMPONENT(AnnouncementBanner)
};
}  // namespace PlayerView
