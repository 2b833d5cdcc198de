#pragma once
#include <algorithm>

#include "engine/scene/component.h"
#include "logic/characters/fighter.h"

namespace GameLogic {
struct Kill;

// Runs the frenzy that a potion starts, in which the squad is stronger.
class BerserkSystem : public Component {
 public:
  static constexpr float BerserkDuration = 90;     // seconds of fighting, without boosts
  static constexpr float BerserkBuffAmount = 200;  // per cent; only for texts that players read

  // Uses a potion to start a frenzy, if that is possible now.
  void StartBerserk();
  void StopBerserk();  // ends the frenzy; the seconds that are left are lost
  // Whether a frenzy is about to start, but the server has not confirmed it yet.
  bool BerserkWillBecomeActive() const { return m_berserkWillBecomeActive; }
  // Whether a frenzy is starting or ending. Both include a reload of the district.
  bool isStartingOrEnding() const { return m_change.running(); }
  // Whether the district is being reloaded because a potion has started a frenzy.
  bool isJustStartedByPotion() const { return m_isJustStartedByPotion; }
  float BerserkSecondsRemaining() const { return std::min(m_berserkTimer, maxFrenzySeconds()); }
  // Returns the remaining seconds to save in the profile, even if a hunt will end the frenzy sooner.
  float secondsToSave() const { return m_berserkTimer; }
  // Sets how many seconds the frenzy of a loaded profile still lasts.
  void setSavedSeconds(double seconds);
  static float durationWithBoosts();  // how many seconds a new frenzy lasts
  static bool hasTimeForFrenzy() { return maxFrenzySeconds() > 0; }

 private:
  void enabled() override;
  void update() override;
  Routine<> start(float seconds, int potions);
  Routine<> resumeBerserk();
  Routine<> finish();
  void stop(float secondsLeft);
  void onGameStateInitialized();
  void onFloorProgression() { m_isInBossOrTransition = false; }
  void healKiller(const Kill&);
  void setPaused(bool);
  static void KillPerk(std::string_view id);
  static float maxFrenzySeconds();  // the longest time that a frenzy can last now, in seconds

  float m_berserkTimer = 0;
  bool m_berserkWillBecomeActive = false, m_isJustStartedByPotion = false, m_paused = false;
  // Keeps a frenzy running during a boss fight and the transition to the next district.
  bool m_isInBossOrTransition = false;
  bool m_isEffective = false;  // the frenzy's perks work, and a kill by the player's side heals the killer
  RoutineHandle m_change;
};
}  // namespace GameLogic
