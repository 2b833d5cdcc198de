#pragma once
#include "engine/motion/animator.h"
#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"
#include "engine/system/token.h"
#include "player/rewards/reward.h"
#include "ui/widgets/monster_stars.h"

namespace PlayerView {
class MonsterEvoTimelineController;
class MonsterProfilePanel;

// Plays the animations of the monster's profile: for a new level, a step of evolution and a new tier.
class MonsterProfileAnimator : public Component {
 public:
  ENUM_MEMBER(MonsterAnimSequence, None, LevelUp, Enhance, Evolve)

  Ref<SceneObject> m_tapToContinueGraphic;  // covers the screen; a tap skips the animation or shows rewards
  Ref<SmartText> m_monsterRewardText, m_rewardDescriptionText, m_newLevelText;
  Ref<MonsterEvoTierContainer> m_evoTierContainer;
  Ref<SceneObject> Food;  // the food that flies into the monster's mouth
  FIELDS(m_tapToContinueGraphic, m_monsterRewardText, m_rewardDescriptionText, m_newLevelText,
         m_evoTierContainer, Food)

  bool HasOngoingAnimation = false;
  void SetDefault();  // stops all animations and shows the screen in its normal state
  void PlayLevelUpSequence();
  void PlayEnhancementSequence(std::vector<GameLogic::Reward>);
  void PlayEvoSequence(std::vector<GameLogic::Reward>);

  // Loads the 3D scene of the evolution. Call this before the animation starts, because loading would
  // interrupt it.
  void setUpEvoScene();
  void takeDownEvoScene() { m_evoScene.release(); }

  void _TapToContinue();
  CALLS(_TapToContinue)
  COMPONENT(MonsterProfileAnimator)

 private:
  void disabled() override;
  MonsterProfilePanel& profile() const;
  void begin(MonsterAnimSequence, RoutineBody);
  void trigger(std::string_view state) { object().findHere<Animator>()->setTrigger(state); }
  void skipToState(std::string_view state, std::string_view stats);
  void prepareCeremony(std::string title, std::vector<GameLogic::Reward>);
  void showNewValues();
  void showSkillPoints();
  void finish();

  Routine<> LevelUp();
  Routine<> Enhance();
  Routine<> Evolve();
  Routine<> flyFoodToMouth(std::string state, double seconds);
  Routine<> ExecuteEvoTimelineScene(bool skip);
  Routine<> ShowRewards();
  Routine<> StartRewardSequence();
  void SkipLevelUp();
  void SkipEnhancementSequence();
  void SkipEvoSequence();

  MonsterAnimSequence m_currentSequence{};
  RoutineHandle m_sequence;
  bool m_tapToShowRewards = false;
  std::vector<GameLogic::Reward> m_rewardList;
  Ref<MonsterEvoTimelineController> m_timeline;
  Token m_evoScene;
};
}  // namespace PlayerView
