#pragma once
#include "fight/events/skill_events.h"
#include "player/events/gameplay_events.h"
#include "view/events.h"
#include "view/extras/clip_animator.h"

namespace PlayerView {
// Animates one of the player's monsters. Only content/Gallery/Extras uses this class so far.
class HeroCharacterAnimator : public AbstractCharacterAnimator {
 public:
  void RetireCeremony();
  void PlayGuitar();
  void BlowHorn();
  FIELDS()
  CALLS(RetireCeremony, PlayGuitar, BlowHorn)
  COMPONENT(HeroCharacterAnimator)

 private:
  void enabled() override;
  std::optional<StateAndSpeed> onGetTargetAnimationState() override;
  std::map<State, StateParameters> getStateClipLinks() override;
  std::map<Action, ActionParameters> getActionClipLinks() override;
  State getMenuViewDefaultState() override;

  // Whether this component animates this character in the fight; always false in a menu.
  bool isAnimatedCharacter(GameLogic::Fighter) const;
  void act(Action, float duration, int clip = anyClip, float stillAt = moving);
  void onMeleeAttack(const GameLogic::MeleeAttack&);
  void onRangedAttack(const GameLogic::RangedAttack&);
  void playLeapIfSlam(const GameLogic::SkillExecutionStats&);
  void onSkillBuildupCompleted(const GameLogic::SkillExecutionStats&);
  void onGameplayEnded(Ref<GameLogic::ActiveDungeon>);
  void onKilled(const GameLogic::Kill&);
  void onMenuChanged(const MenuPlace& left, const MenuPlace& now);

  int m_meleeAttackClipIdx = 0;
  bool m_isSpokenTo = false;
};

// Animates small creatures that can stand, run and attack.
class CritterCharacterAnimator : public AbstractCharacterAnimator {
  void enabled() override;
  std::optional<StateAndSpeed> onGetTargetAnimationState() override;
  std::map<State, StateParameters> getStateClipLinks() override;
  std::map<Action, ActionParameters> getActionClipLinks() override;
  void onMeleeAttack(const GameLogic::MeleeAttack&);
  void onRangedAttack(const GameLogic::RangedAttack&);

 public:
  FIELDS()
  COMPONENT(CritterCharacterAnimator)
};
}  // namespace PlayerView
