#pragma once
#include <string>
#include <vector>

#include "engine/scene/event.h"
#include "engine/screens/controls.h"

namespace DevTools {
// Counts what a careless player loses by accident. The bot that plays for him announces each planned tap with
// nextTapIsPlanned(). Then it may tap again, or press the back key again, without a plan. If such a tap or
// press spends something, gives up a boss or opens the question whether to quit the game, the event
// "Accident" is written to the trace.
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
  // Which planned tap, counted from 1, was the last tap on a button with a price. 0: it was not planned.
  int m_planOfLastPress = 0;
  // The number of the planned tap, from 1, that last spent gems, tokens or a potion (except PotionType::Xp).
  // 0: none yet, or the last such tap was not planned.
  int m_lastPaidTap = 0;
  std::string m_where;  // name of the last tapped button that spends something
  std::vector<Subscription> m_subscriptions;
};
}  // namespace DevTools
