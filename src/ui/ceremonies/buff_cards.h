#pragma once
#include "engine/motion/tween.h"
#include "engine/screens/controls.h"
#include "engine/screens/smart_text.h"

namespace PlayerView {
// A card with a buff of a hunt. A tap turns it over, so that its front is seen. Nothing in the game uses it
// yet.
class BuffCardController : public Component {
 public:
  Ref<SceneObject> m_cardBack, m_cardFront;
  FIELDS(m_cardBack, m_cardFront)

  Event<Ref<BuffCardController>> OnOpen;
  void Open();
  void Close();

 private:
  Tween flipCard(Ref<SceneObject> from, Ref<SceneObject> to);
  void enabled() override;
  COMPONENT(BuffCardController)
};

// Turns cards face down, and then shuffles them. Nothing in the game uses this class yet.
class BuffRewardController : public Component {
 public:
  static constexpr int turns = 4;
  FIELDS()
  Routine<> ShuffleCards();  // turns all cards face down, and then shuffles them

 private:
  void enabled() override { start(m_shuffling, ShuffleCards()); }
  RoutineHandle m_shuffling;
  COMPONENT(BuffRewardController)
};
}  // namespace PlayerView
