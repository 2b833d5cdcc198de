#pragma once
#include "engine/motion/tween.h"
#include "engine/screens/controls.h"
#include "engine/screens/text.h"

namespace PlayerView {
// A card with a buff of a hunt. Nothing in the game uses it yet.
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
  void onClicked() { Open(); }
  COMPONENT(BuffCardController)
};

// Shuffles cards from which the player chooses. Nothing in the game uses it yet.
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
