#pragma once
#include <string>
#include <vector>

#include "engine/scene/event.h"
#include "engine/screens/controls.h"

namespace DevTools {
// Counts a bot's accidents, such as gems spent by a tap that the bot had not planned.
class Accidents : public Referable {
 public:
  Accidents();
  void nextTapIsPlanned(
      Vector2 place);  // call it before a tap that the bot makes on purpose; `place` is in pixels
  void nextTapIsUnplanned() { m_does = TapsOn; }
  void nextBackKeyIsUnplanned() { m_does = PressesBack; }

  int count = 0;

 private:
  void onTouched();
  void onSpent(const std::string& what, bool isDear);
  void countAccident(const std::string& what);

  enum { Plans, TapsOn, PressesBack } m_does = Plans;
  Ref<Selectable> m_planned;  // the last button that could spend something and that the bot tapped on purpose
  int m_plans = 0;            // how often the bot has planned to tap a button that can cost something
  // The planned tap to which the last press belongs, as its number from 1 on; 0: none. Presses on buttons
  // that cost nothing are ignored.
  int m_planOfLastPress = 0;
  // The tap that last spent something dear, such as gems: its number among the planned taps. 0: it was not
  // planned, or there was none yet.
  int m_lastPaidTap = 0;
  std::string m_where;  // name of the last tapped button that spends something
  std::vector<Subscription> m_subscriptions;
};
}  // namespace DevTools
