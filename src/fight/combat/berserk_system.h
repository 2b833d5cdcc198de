#pragma once
#include "engine/scene/component.h"
#include "player/characters/fighter.h"

namespace GameLogic {
struct Kill;

// Runs the frenzy that the player starts with a potion. For a while the squad is faster, its enemies are
// weaker, and bosses come by themselves.
//
// If the game is closed during a frenzy, the frenzy goes on at the next start of the game.
class BerserkSystem : public Component {
 public:
  static constexpr float BerserkDuration = 90;     // seconds of fighting; boosts make a frenzy longer
  static constexpr float BerserkBuffAmount = 200;  // per cent; only for texts that players read

  // Uses a potion to start a frenzy. Does nothing without a potion, or in a frenzy.
  void StartBerserk();
  void StopBerserk();  // ends the frenzy, however much time is left
  // Whether a frenzy is about to start: the server has not confirmed it yet, or the squad does not fight yet.
  bool BerserkWillBecomeActive() const { return m_berserkWillBecomeActive; }
  // Whether a frenzy is starting or ending. Both include a reload of the district.
  bool isStartingOrEnding() const { return m_change.running(); }
  // Whether a potion has just started a frenzy, and the district is still being reloaded for it.
  bool isJustStartedByPotion() const { return m_isJustStartedByPotion; }
  float BerserkSecondsRemaining() const { return m_berserkTimer; }
  // Sets how many seconds of frenzy a loaded profile still has. Does not start the frenzy.
  void setSavedSeconds(double seconds);
  float shareLeft() const;            // share of the running frenzy's whole time that is left
  static float durationWithBoosts();  // how many seconds of frenzy a potion gives

 private:
  void enabled() override;
  void update() override;
  Routine<> start(bool usesPotion);
  Routine<> resumeBerserk();
  Routine<> finish();
  void onGameStateInitialized();
  void allowFrenzyToEnd() { m_isInBossOrTransition = false; }
  void healKiller(const Kill&);
  void setPaused(bool);
  static void KillPerk(std::string_view id);
  // Whether the hunt ends so soon that a frenzy must stop. False outside hunts.
  static bool isHuntAlmostOver();

  float m_berserkTimer = 0, m_wholeTime = BerserkDuration;
  bool m_berserkWillBecomeActive = false, m_isJustStartedByPotion = false, m_paused = false;
  bool m_wasAutoBrawlTrueBeforeBerserk = false;  // the setting AutoSummonBosses before the frenzy
  // While this flag is true, the frenzy does not end when `m_berserkTimer` reaches 0.
  bool m_isInBossOrTransition = false;
  // While this is true, the frenzy's perks work, and each kill by the player's side heals the killer.
  bool m_isEffective = false;
  RoutineHandle m_change;
};
}  // namespace GameLogic
