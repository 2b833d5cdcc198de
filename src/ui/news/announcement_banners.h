#pragma once
#include "engine/motion/tween.h"
#include "engine/screens/controls.h"
#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"
#include "engine/system/token.h"

namespace PlayerView {
// Shows one to three lines across the fight for a few seconds. A tap closes the banner early.
class AnnouncementBanner : public Component {
 public:
  Ref<SceneObject> Bg, m_skipButton;
  Ref<SmartText> Text1, Text2, Text3;
  FIELDS(Bg, m_skipButton, Text1, Text2, Text3)

  struct Lines {
    std::string text1, text2, text3 = {};
    // If true, `text1` and `text2` fall onto the banner and shake the camera, and `text3` is not shown.
    bool slam = false;
    double durationMultiplier = 1;
    // A family of monsters, which gives the banner its colour. Empty: the banner keeps its colour.
    std::string category = {};
  };
  void show(Lines);  // replaces the lines that are shown now
  void SkipBanner();
  CALLS(SkipBanner)
  bool IsVisible() const { return m_activeRoutine.running(); }

 private:
  void created() override;
  void setTexts(const Lines&);
  Routine<> openRoutine(Lines);
  Routine<> stampLine(Ref<SceneObject> line, float pitch, float shake, double pace);
  Routine<> Hide(double durationMultiplier);
  RoutineHandle m_activeRoutine;
  COMPONENT(AnnouncementBanner)
};
}  // namespace PlayerView
