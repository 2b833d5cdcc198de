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

  // Shows a banner for a group of defenders defeated at once. For a while afterwards, only a larger group
  // gets a new banner. A group of seven or more gets one only if it is the largest since the game has
  // started.
  void showOrRefreshMultikill(int multikillCount, double coins);
  // Announces a defeated boss of a hunt. Nothing calls this yet.
  void showTournamentBossKill(double pointsGained);
  void endEarly();

 private:
  void created() override { object().rect->alpha = SmartText::showsSamples ? 1 : 0; }
  void showBanner(float size);
  void scaleWords(float size);
  int m_lastKillCount = 0;
  int m_mostKills = 0;  // the highest number of defenders that a banner has reported
  // Until this game time, a new multikill banner appears only if it reports more defeated defenders than the
  // last one.
  double m_pausesUntil = 0;
  Tween m_life;
  COMPONENT(FloaterText)
};
}  // namespace PlayerView
