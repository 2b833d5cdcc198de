#pragma once
#include "engine/motion/animator.h"
#include "engine/motion/tween.h"
#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"

namespace PlayerView {
// Animates the experience that the player gains. Each time the bar is full, the next rank is shown.
class RenownGainController : public Component {
 public:
  Ref<SmartText> m_rewardReasonText, m_monsterLevelText, m_gainedXPText, Text;
  Ref<Image> Fill;
  Ref<SceneObject> Confetti;     // shown for a new rank
  double m_animationLength = 3;  // seconds in which an empty bar fills
  FIELDS(m_rewardReasonText, m_monsterLevelText, m_gainedXPText, Text, Fill, Confetti, m_animationLength)

  // Animates how the player's experience grows by `gained`. `reason`: a text that says why he gets the
  // experience.
  Routine<> Count(std::string reason, int rank, double experience, double gained);
  void SkipToEnd() { m_skips = true; }
  void throwConfetti();

 private:
  Routine<> fillBar(int rank, float to, double seconds, Easing::Function);
  void show(int rank, float share);
  void celebrateNewRank();

  bool m_skips = false;
  Tween m_confettiFalls;
  COMPONENT(RenownGainController)
};
}  // namespace PlayerView
