#pragma once
#include <span>

#include "engine/motion/animator.h"
#include "engine/motion/tween.h"
#include "engine/screens/text.h"

namespace GameLogic {
class MonsterInstanceData;
}

// Widgets for a monster's level and evolution. Each tier of evolution is a star, each step an arm of a star.
namespace PlayerView {
class EVOTier : public Component {
 public:
  static constexpr float PIP_ANIMATION_DURATION = 0.25f;
  // The children of this object are the arms of the star, in the order in which they are filled.
  Ref<SceneObject> Pips;
  // An image that marks which arm of the star is filled next. AnimateCompleteStar() lets the image grow and
  // fade away.
  Ref<SceneObject> m_completeStar;
  FIELDS(Pips, m_completeStar)

  // Shows `filled` arms of the star, then `affordable` small ones for steps of evolution that the player can
  // pay for.
  void FillPips(int filled, int affordable = 0);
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
  Ref<Animator> animator() const { return object().findHere<Animator>(); }
};

namespace MonsterVisualUtils {
// Shows each step of a monster's evolution as an arm of a star. `affordable`: further steps that the player
// can pay, shown smaller.
void PopulateEvoTierPips(std::span<const Ref<EVOTier>>, int step, bool endAnimations = false,
                         int affordable = 0);
}  // namespace MonsterVisualUtils

// Shows the evolution of a monster as a row of stars.
class MonsterEvoTierContainer : public Component {
 public:
  // Shows how many steps the monster has evolved, and how many more the player can pay for.
  void SetLevel(int step, int affordable = 0);
  // Returns how many steps of evolution the stars show now.
  int Level() const { return m_level; }
  // Fills the monster's stars up to this step of evolution. `reachesNewTier`: the step brings the monster to
  // a new tier.
  RoutineHandle AnimateToLevel(int step, bool reachesNewTier, double delay = 0);
  void SetEvoTierHoldersToDefault();
  FIELDS()
  COMPONENT(MonsterEvoTierContainer)

 private:
  Routine<> Animate(int step, bool reachesNewTier, double delay);
  const std::vector<Ref<EVOTier>>& stars();

  std::vector<Ref<EVOTier>> m_pipList;
  int m_level = 0;  // how many steps of evolution the stars show now
  RoutineHandle m_animation;
};

class MonsterLvlContainer : public Component {
 public:
  Ref<Text> m_lvlBannerNormalText;
  FIELDS(m_lvlBannerNormalText)
  void Initialise(const GameLogic::MonsterInstanceData&);
  COMPONENT(MonsterLvlContainer)
};

// Shows a monster's level and the stars of its evolution.
class MonsterEvoLvlStats : public Component {
 public:
  Ref<MonsterEvoTierContainer> m_evoTierContainer;
  Ref<MonsterLvlContainer> m_lvlContainer;
  FIELDS(m_evoTierContainer, m_lvlContainer)
  void Initialise(const GameLogic::MonsterInstanceData&);
  COMPONENT(MonsterEvoLvlStats)
};
}  // namespace PlayerView
