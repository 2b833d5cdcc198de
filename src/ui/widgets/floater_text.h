#pragma once
#include "engine/motion/tween.h"
#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"

namespace PlayerView {
// A message that appears when several defenders are defeated at once, and disappears by itself.
class FloaterText : public Component {
 public:
  Ref<SmartText> Caption, Line, ResourceAmount;
  FIELDS(Caption, Line, ResourceAmount)

  // Shows how many defenders were defeated at once. Does nothing while the message names a larger number.
  void showOrRefreshMultikill(int multikillCount, double coins);
  // Announces a defeated boss of a hunt. Nothing calls this yet.
  void showTournamentBossKill(double pointsGained);

 private:
  void created() override { object().rect->alpha = SmartText::showsSamples ? 1 : 0; }
  void showBanner();
  // The number of defeated defenders in the message. 0 if the message fades, is hidden, or is about a boss.
  int m_visibleKillCount = 0;
  Tween m_life;
  COMPONENT(FloaterText)
};
}  // namespace PlayerView
