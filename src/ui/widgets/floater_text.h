#pragma once
#include "engine/motion/tween.h"
#include "engine/screens/image.h"
#include "engine/screens/text.h"

namespace PlayerView {
// Pops up for several defenders at one blow, or for the boss of a hunt, and goes after two seconds.
class FloaterText : public Component {
 public:
  Ref<Text> Caption, Line, ResourceAmount;
  Ref<SceneObject> Words;  // all of them
  FIELDS(Caption, Line, ResourceAmount, Words)

  // Fewer than it tells of now are no news.
  void showOrRefreshMultikill(int multikillCount, double coins);
  void showTournamentBossKill(double pointsGained);
  void giveWay();

 private:
  void created() override { object().rect->alpha = Text::showsSamples ? 1 : 0; }
  void pop(float size);
  int m_visibleKillCount = 0;
  Tween m_life;
  COMPONENT(FloaterText)
};
}  // namespace PlayerView
