#pragma once
#include <string>
#include <vector>

#include "engine/scene/event.h"
#include "engine/screens/controls.h"

namespace DebugView {
// Counts a bot's accidents, such as gems spent by a tap that the bot had not planned.
class BotAccidentCounter : public Referable {
 public:
  BotAccidentCounter();
  void announcePlannedTap(Vector2 place);  // `place`: where the bot will tap next on purpose, in pixels
  void announceUnplannedTap() { m_does = TapsOn; }
  void announceUnplannedBackKey() { m_does = PressesBack; }

  int count = 0;

 private:
  void recordWhetherTouchWasPlanned();
  void countIfUnplanned(const std::string& spent, bool isDear);
  void countAccident(const std::string& description);

  enum { Plans, TapsOn, PressesBack } m_does = Plans;
  Ref<Selectable> m_planned;  // the last button that could spend something and that the bot tapped on purpose
  int m_plans = 0;            // how often the bot has planned to tap a button that can cost something
  // Number of the planned tap that caused the last press of a button with a price. 0: the bot had not planned
  // that press.
  int m_planOfLastPress = 0;
  // Number of the planned tap that last spent gems or other valuables; 0: the tap was not planned. Each
  // planned tap may spend valuables only once.
  int m_lastPaidTap = 0;
  // Number of presses of buttons with a price, and the press that last spent valuables. One press can spend
  // them several times, for example when it crafts several materials.
  int m_presses = 0, m_lastPaidPress = 0;
  std::string m_where;  // name of the last tapped button that spends something
  std::vector<Subscription> m_subscriptions;
};
}  // namespace DebugView
