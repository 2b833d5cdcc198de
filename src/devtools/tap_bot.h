#pragma once
#include <optional>
#include <string>
#include <vector>

#include "devtools/menu_bot.h"
#include "devtools/refusal.h"
#include "engine/scene/event.h"
#include "engine/scene/ref.h"
#include "engine/scene/vector.h"

namespace DevTools {
struct Habits {
  double betweenTaps = 0.9;   // seconds, as are the next two
  double betweenVisits = 45;  // to the squad's panel
  double betweenSkills = 3;
  float restless = 0;     // how often he taps anywhere; whoever looks, at a defender
  float pressesBack = 0;  // how often he finds the phone's key that closes a menu
  bool looks = true;      // at what the game wants of him
  float trembles = 0;     // how often he taps twice at once
  float curious = 0;      // how often he taps whatever else can be tapped
  float fumbles = 0;      // how often his finger slips, lies there for long or has company
  bool refuses = false;   // whatever a lesson wants of him
  bool restarts = false;  // begins anew as soon as he may, wall or none
};

// Whatever can be tapped now, also if it only shakes its head; and one of them.
std::vector<Ref<SceneObject>> allControls();
std::optional<Vector2> anyControl();

// Somebody who plays by taps alone. He taps what the finger points at, uses his skills, calls bosses, opens
// chests, turns coins into strength and looks after all that he owns. After a defeat he grows first and
// drinks a potion, and after several he begins anew, if he may: his tokens become boosts.
class TapBot {
 public:
  explicit TapBot(Habits);

  double holds = 0;     // seconds for which the next touch lasts
  bool steers = false;  // it only tells the monster where to go
  std::string types;    // after it
  double waits = 1;     // seconds until the next one, more or less

  std::optional<Vector2> next(double now);  // as a point of the screen, or nothing for now

 private:
  void lookHowFar(double now);
  bool wantsToBeginAnew() const;
  bool hasHuntedEnough(double now);
  bool wantsToRage() const;
  std::optional<Vector2> nextTapInStreet(double now);
  std::optional<Vector2> nextTapInSquadPanel(double now);
  std::optional<Vector2> nextTapInStory() const;
  std::optional<Vector2> useASkill(double now);

  Habits m_habits;
  MenuBot m_errands;
  Refusal m_refusal;
  int m_strength = 0;  // when he last called a boss
  int m_before = 0;    // his strength as he opened the squad's panel
  int m_defeats = 0;   // in this district
  int m_district = -1;
  double m_districtSince = 0;
  bool m_isStuck = false;
  double m_nextVisit = 0, m_nextSkill = 0, m_huntsSince;
  size_t m_skill = 0;
  int m_openTab = -1;  // of the squad's panel
  Subscription m_ends, m_turns;
};
}  // namespace DevTools
