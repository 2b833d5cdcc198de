#pragma once
#include <string>
#include <vector>

#include "engine/scene/event.h"
#include "engine/screens/controls.h"

namespace DevTools {
// Counts a bot's accidents, such as gems spent by a tap that the bot had not planned.
class BotAccidentCounter : public Referable {
 public:
  BotAccidentCounter();
  void nextTapIsPlanned(Vector2 place);  // `place`: where the bot will tap next on purpose, in pixels
  void nextTapIsUnplanned() { m_does = TapsOn; }
  void nextBackKeyIsUnplanned() { m_does = PressesBack; }

  int count = 0;

 private:
  void checkIfTouchWasPlanned();
  void countIfUnplanned(const std::string& spent, bool isDear);
  void countAccident(const std::string& description);

  enum { Plans, TapsOn, PressesBack } m_does = Plans;
  Ref<Selectable> m_planned;  // the last button that could spend something and that the bot tapped on purpose
  int m_plans = 0;            // how often the bot has planned to tap a button that can cost something
  // The number of the last planned tap if the last press was on the same button, otherwise 0. Only buttons
  // that can cost something count.
  int m_planOfLastPress = 0;
  // The number of the planned tap that last spent something valuable, such as gems. 0 if nothing valuable was
  // spent yet, or if the last such tap was not planned.
  int m_lastPaidTap = 0;
  std::string m_where;  // name of the last tapped button that spends something
  std::vector<Subscription> m_subscriptions;
};
}  // namespace DevTools
