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
  Ref<Selectable> m_planned;  // the last button that could spend something and that the bot tapped on purpose
  int m_plans = 0;            // number of planned taps that could spend something
  // Number of the last planned tap if the last press hit the planned button; otherwise 0. Ignores buttons
  // that spend nothing.
  int m_planOfLastPress = 0;
  // Number of the bot's intended tap that last spent something dear, such as gems; 0 if that tap was an
  // accident.
  int m_lastPaidTap = 0;
  std::string m_where;  // name of the last tapped button that spends something
  std::vector<Subscription> m_subscriptions;
};
}  // namespace DevTools
