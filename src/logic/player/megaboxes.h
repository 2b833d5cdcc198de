#pragma once

namespace GameLogic {
// In China a player may open only so many mega boxes a day.
class PlayerMegaboxController {
 public:
  int GetCounter();  // today's
  bool CanBuy(int amount);
  void AddMegaboxBought(int amount);

 private:
  int m_day = 0;  // of the calendar, since 1970
  int m_counter = 0;
};
}  // namespace GameLogic
