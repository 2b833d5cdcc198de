#pragma once
#include <string>
#include <vector>

#include "engine/scene/event.h"
#include "engine/screens/controls.h"

namespace DevTools {
// Counts what a careless player loses by accident. A bot plays in his place, and says before each tap whether
// the tap is planned. An unplanned tap or press of the back key is an accident if it spends something, gives
// up a boss or opens the question whether to quit the game. Each accident is written to the trace.
//
// Gems, tokens and potions need a planned tap each time. For energy, parts and snacks, one planned tap on a
// button also allows all later taps on it. Coins do not count.
class Accidents : public Referable {
 public:
  Accidents();
  void nextTapIsPlanned(Vector2 place);  // call it before each planned tap, with its position in pixels
  void nextTapIsUnplanned() { m_does = TapsOn; }
  void nextBackKeyIsUnplanned() { m_does = PressesBack; }

  int count = 0;

 private:
  void onTouched();
  void onSpent(const std::string& what, bool isDear);
  void countAccident(const std::string& what);

  enum { Plans, TapsOn, PressesBack } m_does = Plans;
  Ref<Selectable> m_planned;  // the last button with a price that the bot has planned to tap
  int m_plans = 0;            // number of planned taps on buttons with a price
  // The number of the planned tap, as counted by m_plans, that led to the last tap on a button with a price.
  // 0: the bot had not planned to tap this button.
  int m_planOfLastPress = 0;
  // The value of m_planOfLastPress when gems, tokens or a potion (except PotionType::Xp) were last spent. If
  // the next such purchase has the same value, it is an accident.
  int m_lastPaidTap = 0;
  std::string m_where;  // name of the last tapped button that spends something
  std::vector<Subscription> m_subscriptions;
};
}  // namespace DevTools
