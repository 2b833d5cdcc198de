#pragma once
#include <optional>
#include <string>
#include <vector>

#include "devtools/menu_bot.h"
#include "devtools/refusal.h"
#include "engine/scene/event.h"
#include "engine/scene/ref.h"
#include "engine/scene/vector.h"

namespace DebugView {
struct Habits {
  double betweenTaps = 0.9;   // seconds between two taps
  double betweenVisits = 45;  // usual seconds between two visits to the squad's panel, or to other menus
  double betweenSkills = 3;
  float restless = 0;     // share of taps, from 0 to 1, that follow no plan
  float pressesBack = 0;  // chance, from 0 to 1, that the player presses the back key after a tap in a menu
  bool looks = true;
  float trembles = 0;  // chance, from 0 to 1, that the player accidentally repeats a tap
  float curious = 0;   // share of taps, from 0 to 1, that go to a random control
  float fumbles = 0;
  bool refuses = false;   // the player refuses everything that a lesson wants
  bool restarts = false;  // the player prestiges as soon as that is possible
};

// Returns all controls that a tap can hit now, even disabled ones.
std::vector<Ref<SceneObject>> tappableControls();
std::optional<Vector2> randomControlPosition();

// Chooses the taps of a simulated player.
class TapBot {
 public:
  explicit TapBot(Habits);

  double holds = 0;          // seconds for which the next touch lasts; 0: a short tap
  bool isUnplanned = false;  // whether Habits::restless caused the last tap from next()
  std::string types;         // text to type after the tap; empty: none
  double waits = 1;          // seconds until the next tap; varied a little at random

  std::optional<Vector2> next(double now);  // returns the next tap in pixels; none: no tap now

 private:
  std::optional<Vector2> chooseTap(double now);
  void updateIsStuck(double now);
  bool wantsPrestige() const;
  bool hasHuntedEnough(double now);
  bool wantsFrenzy() const;
  std::optional<Vector2> nextTapInStreet(double now);
  std::optional<Vector2> nextTapInSquadPanel(double now);
  std::optional<Vector2> nextTapInStoryMenu() const;
  std::optional<Vector2> nextTapInFight(double now);

  Habits m_habits;
  MenuBot m_errands;
  Refusal m_refusal;
  int m_strength = 0;  // sum of the squad stats' levels when the player last called a boss
  // Sum of the squad stats' levels when the player last opened the squad's panel.
  int m_statLevelsAtLastVisit = 0;
  // Defeats since the last district that was won without a frenzy, or since the player joined or left a hunt.
  int m_defeats = 0;
  int m_district = -1;
  double m_secondsInDistrict = 0, m_lastLook = 0;
  bool m_isStuck = false;
  double m_nextVisit = 0, m_nextSkill = 0, m_huntsSince;
  bool m_isHunting = false;
  size_t m_skill = 0;
  bool m_hasOpenedChest = false;  // since the last visit to the squad's panel
  int m_openTab = -1;             // index of the squad panel's tab that was opened last; -1: none yet
  Subscription m_ends, m_turns;
};
}  // namespace DebugView
