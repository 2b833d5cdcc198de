#pragma once
#include "engine/motion/animator.h"
#include "engine/motion/tween.h"
#include "engine/screens/image.h"
#include "engine/screens/text.h"

namespace PlayerView {
// Experience fills the bar; each time it is full, the star jumps to the next rank.
class RenownGainController : public Component {
 public:
  Ref<Text> m_rewardReasonText, m_monsterLevelText, m_gainedXPText, Text;
  Ref<Image> Fill;
  Ref<SceneObject> Confetti;  // for a new rank
  FIELDS(m_rewardReasonText, m_monsterLevelText, m_gainedXPText, Text, Fill, Confetti)

  // From where the player stands. It ends when everything has been counted.
  Routine<> Count(std::string reason, int rank, double experience, double gained);
  void SkipToEnd() { m_skips = true; }

 private:
  void show(int rank, double experience);
  void throwConfetti();

  int m_rank = 0;
  bool m_skips = false;
  Tween m_confettiFalls;
  COMPONENT(RenownGainController)
};
}  // namespace PlayerView
