#pragma once
#include <span>

#include "engine/motion/animator.h"
#include "engine/motion/tween.h"
#include "engine/screens/text.h"

namespace GameLogic {
class MonsterInstanceData;
}

// How far a monster has come: its level, and five stars of five arms. Each step of its evolution fills an
// arm, and the fifth takes the monster to its next tier.
namespace PlayerView {
class EVOTier : public Component {
 public:
  static constexpr float PIP_ANIMATION_DURATION = 0.25f;
  Ref<SceneObject> Pips;            // an object for each arm
  Ref<SceneObject> m_completeStar;  // marks the arm that is next, and flies apart with a star that is full
  FIELDS(Pips, m_completeStar)

  void FillPips(int filled, int soon = 0);  // and small ones for steps that can be paid for
  void SetCompleteStarForwardRotation(int arm);
  void SetDefault();
  Tween AnimatePipOn(int arm);
  Tween AnimateCompleteStar();
  void PlayPipEnhanceBump() { animator()->setTrigger("PipEnhanceBump"); }
  void PlayPipEvoBump() { animator()->setTrigger("PipEvoBump"); }
  void _FillAllPipsAfterEvo() { FillPips(arms); }
  CALLS(_FillAllPipsAfterEvo)
  COMPONENT(EVOTier)

 private:
  static constexpr int arms = 5;
  void enabled() override;
  void OnAnimatorStateEntered(const StateChange&);
  Ref<Animator> animator() const { return object().find<Animator>(); }
};

namespace MonsterVisualUtils {
// Shows a step of evolution on a row of stars. `soon`: further steps that can be paid for.
void PopulateEvoTierPips(std::span<const Ref<EVOTier>>, int step, bool setDefault = false, int soon = 0);
}  // namespace MonsterVisualUtils

// A row of stars.
class MonsterEvoTierContainer : public Component {
 public:
  void SetLevel(int step, int soon = 0);  // at once
  // One arm after the other, from what is shown. If the monster evolves, the star that is full bursts.
  int Level() const { return m_level; }
  RoutineHandle AnimateToLevel(int step, bool isEvo, double delay = 0);
  void SetEvoTierHoldersToDefault();
  FIELDS()
  COMPONENT(MonsterEvoTierContainer)

 private:
  Routine<> Animate(int step, bool isEvo, double delay);
  const std::vector<Ref<EVOTier>>& stars();

  std::vector<Ref<EVOTier>> m_pipList;
  int m_level = 0;  // the step that is shown
  RoutineHandle m_animation;
};

class MonsterLvlContainer : public Component {
 public:
  Ref<Text> m_lvlBannerNormalText;
  FIELDS(m_lvlBannerNormalText)
  void Initialise(const GameLogic::MonsterInstanceData&);
  COMPONENT(MonsterLvlContainer)
};

// Both together, as on a card.
class MonsterEvoLvlStats : public Component {
 public:
  Ref<MonsterEvoTierContainer> m_evoTierContainer;
  Ref<MonsterLvlContainer> m_lvlContainer;
  FIELDS(m_evoTierContainer, m_lvlContainer)
  void Initialise(const GameLogic::MonsterInstanceData&);
  COMPONENT(MonsterEvoLvlStats)
};
}  // namespace PlayerView
