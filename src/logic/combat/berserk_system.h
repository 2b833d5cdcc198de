#pragma once
#include <algorithm>

#include "engine/scene/component.h"
#include "logic/characters/fighter.h"

namespace GameLogic {
struct Kill;

// What players know as a frenzy, and pay with a potion: for a while the squad strikes and runs faster, its
// enemies are weaker, its kills heal, and bosses come by themselves. The game server agrees to its beginning
// and its end. One that runs out during a boss fight lasts until the next district.
//
// What is cut off goes on in the same run, whatever the player does meanwhile: the profile holds its seconds.
// Those of a hunt that is over come home with the next login.
class BerserkSystem : public Component {
 public:
  static constexpr float BerserkDuration = 90;     // seconds of fighting, before boosts
  static constexpr float BerserkBuffAmount = 200;  // per cent, as screens promise

  void StartBerserk();  // nothing while it runs, or without a potion
  void StopBerserk();   // nothing if none runs; what was left of it is gone
  bool BerserkWillBecomeActive() const {
    return m_berserkWillBecomeActive;
  }                                                               // asked for, and not confirmed yet
  bool isStartingOrEnding() const { return m_change.running(); }  // begins or ends, with its curtain
  bool isStartedByPotion() const { return m_isStartedByPotion; }  // the potion is just drunk
  float BerserkSecondsRemaining() const { return std::min(m_berserkTimer, secondsUntilHuntEnds()); }
  float timeLeft() const { return m_berserkTimer; }  // also after the hunt
  void setTimeLeft(double seconds);                  // of one that was cut off
  static float durationWithBoosts();                 // of a whole one
  static bool canBegin() { return secondsUntilHuntEnds() > 0; }

 private:
  void enabled() override;
  void update() override;
  Routine<> start(float seconds, int potions);
  Routine<> resumeBerserk();
  Routine<> finish();
  void stop(float secondsLeft);
  void onGameStateInitialized();
  void onFloorProgression() { m_isInBossOrTransition = false; }
  void onKilled(const Kill&);
  void setPaused(bool);
  static void KillPerk(std::string_view id);
  static float secondsUntilHuntEnds();  // so many seconds can any rage still last

  float m_berserkTimer = 0;
  bool m_berserkWillBecomeActive = false, m_isStartedByPotion = false, m_paused = false;
  bool m_isInBossOrTransition = false;  // it may run out, and goes on nevertheless
  bool m_isEffective = false;           // its perks work, and its kills heal
  RoutineHandle m_change;
};
}  // namespace GameLogic
