#pragma once
#include "core/timing/manual_timer.h"
#include "engine/scene/component.h"

namespace GameLogic {
struct Kill;
struct MeleeAttack;

enum class FrenzyEndReason : int { Success, Death, BossHuntTransition, Ascension };

// A frenzy that nothing in the game starts yet. The one that players know is BerserkSystem.
//
// For a minute, the monster is stronger, attacks faster, and teleports to distant targets. Its kills prolong
// the time.
class FrenzySystem : public Component {
 public:
  void activateFrenzy();  // does nothing if a frenzy is running
  void deactivateFrenzy(FrenzyEndReason);
  bool isFrenzyActive() const { return !m_timer.Idle(); }
  float getNormalizedFrenzyGauge() const;  // share of the frenzy's time that is left; 0 if none is running

  static float getDuration();  // seconds that a frenzy lasts without kills
  static float getDurationBonusPerKill();
  static float getDurationBonusPerMultikill();

 private:
  void enabled() override;
  void fixedStep() override;
  void endIfLeaderDied(const Kill&);
  void prolongAfterKill(const MeleeAttack&);
  void onMultikill(int killCount, double coins);
  void onPrestiged(int) { deactivateFrenzy(FrenzyEndReason::Ascension); }
  void prolong(float seconds);
  void finish(FrenzyEndReason);

  ManualTimer m_timer;
};
}  // namespace GameLogic
