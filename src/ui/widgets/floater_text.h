#pragma once
#include "engine/motion/tween.h"
#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"

namespace PlayerView {
// A banner that appears when several defenders are defeated at once, and disappears by itself.
class FloaterText : public Component {
 public:
  Ref<SmartText> Caption, Line, ResourceAmount;
  Ref<SceneObject> Words;  // parent of all words of the banner
  FIELDS(Caption, Line, ResourceAmount, Words)

  // Shows a banner for a group of defenders defeated at once. Does nothing while the banner shows a larger
  // group.
  void showOrRefreshMultikill(int multikillCount, double coins);
  // Announces a defeated boss of a hunt. Nothing calls this yet.
  void showTournamentBossKill(double pointsGained);
  void endEarly();

 private:
  void created() override { object().rect->alpha = SmartText::showsSamples ? 1 : 0; }
  void showBanner(float size);
  void scaleWords(float size);
  int m_visibleKillCount = 0;  // 0 while the banner fades or is hidden, and for a boss
  Tween m_life;
  COMPONENT(FloaterText)
};
}  // namespace PlayerView
