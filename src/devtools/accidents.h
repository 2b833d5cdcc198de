#pragma once
#include <string>
#include <vector>

#include "engine/scene/event.h"
#include "engine/screens/controls.h"

namespace DevTools {
// Counts what a bot spends or gives up by accident. The bot says before each tap whether the tap is planned.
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
  // The value of m_plans when the player last tapped a button with a price; 0 if that tap was not planned.
  int m_planOfLastPress = 0;
  // Number of the planned tap that last spent gems, tokens or a potion. If the same tap spends them twice,
  // that is an accident.
  int m_lastPaidTap = 0;
  std::string m_where;  // name of the last tapped button that spends something
  std::vector<Subscription> m_subscriptions;
};
}  // namespace DevTools
