#pragma once
#include "core/timing/manual_timer.h"
#include "engine/scene/component.h"

namespace GameLogic {
struct Kill;
struct MeleeAttack;

enum class FrenzyEndReason : int { Success, Death, BossHuntTransition, Ascension };

// Not the frenzy that players know, which is BerserkSystem. Nothing in the game begins this one: a minute in
// which the monster is faster and stronger and jumps to whoever is far away. Its kills make it last longer.
class FrenzySystem : public Component {
 public:
  void activateFrenzy();  // one that runs already goes on
  void deactivateFrenzy(FrenzyEndReason);
  bool isFrenzyActive() const { return !m_timer.Idle(); }
  float getNormalizedFrenzyGauge() const;  // 1 when it begins, 0 when it is over

  // In seconds: all of it, and what a fallen defender and several at one blow add
  static float getDuration();
  static float getDurationBonusPerKill();
  static float getDurationBonusPerMultikill();

 private:
  void enabled() override;
  void fixedStep() override;
  void onKilled(const Kill&);
  void onAttackEnded(const MeleeAttack&);
  void onMultikill(int killCount, double coins);
  void onPrestiged(int) { deactivateFrenzy(FrenzyEndReason::Ascension); }
  void prolong(float seconds);
  void finish(FrenzyEndReason);

  ManualTimer m_timer;
};
}  // namespace GameLogic
