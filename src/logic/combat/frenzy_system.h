#pragma once
#include "core/timing/manual_timer.h"
#include "engine/scene/component.h"

namespace GameLogic {
struct Kill;
struct MeleeAttack;

enum class FrenzyEndReason : int { Success, Death, BossHuntTransition, Ascension };

// Not in use yet. The frenzy that players know is in BerserkSystem.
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
