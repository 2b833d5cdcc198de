#pragma once
#include <span>

#include "engine/motion/animator.h"
#include "engine/motion/tween.h"
#include "engine/screens/smart_text.h"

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

  void FillPips(int filled);  // shows so many arms of the star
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
// Shows each step of a monster's evolution as an arm of a star.
void PopulateEvoTierPips(std::span<const Ref<EVOTier>>, int step, bool endAnimations = false);
}  // namespace MonsterVisualUtils

// Shows the evolution of a monster as a row of stars.
class MonsterEvoTierContainer : public Component {
 public:
  void SetLevel(int step);  // shows how many steps the monster has evolved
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
  Ref<SmartText> m_lvlBannerNormalText;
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
