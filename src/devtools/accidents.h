#pragma once
#include <string>
#include <vector>

#include "engine/scene/event.h"
#include "engine/screens/controls.h"

namespace DevTools {
// What a thumb costs its player that goes on tapping after the tap which he has planned, or a back key that
// is pressed again: whatever is paid, drunk or given up without a planned tap on its button is traced as an
// "Accident", and so is the question whether to quit. What is paid in gems, tokens and potions asks for a
// planned tap each time; coins, energy, snacks and parts may go on.
class Accidents : public Referable {
 public:
  Accidents();
  void plans(Vector2 place);  // the next tap
  void goesOn() { m_does = TapsOn; }
  void pressesBackAgain() { m_does = PressesBack; }

  int count = 0;

 private:
  void onTouched();
  void spends(const std::string& what, bool isDear);
  void happens(const std::string& what);

  enum { Plans, TapsOn, PressesBack } m_does = Plans;
  Ref<Selectable> m_planned;  // the button that he means
  int m_plans = 0;            // how often he has meant one
  int m_pressedFor = 0;       // which plan it was when a button that spends was last pressed; 0: none
  int m_served = 0;           // the last plan that has brought him something dear
  std::string m_where;        // the button
  std::vector<Subscription> m_subscriptions;
};
}  // namespace DevTools
