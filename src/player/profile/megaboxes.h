#pragma once

namespace GameLogic {
// Limits how many mega boxes can be bought in a day if the game is in Chinese. No code calls its functions
// yet.
class PlayerMegaboxController {
 public:
  int GetCounter();  // returns how many mega boxes the player has bought today
  bool CanBuy(int amount);
  void AddMegaboxBought(int amount);

 private:
  int m_day = 0;  // the day to which m_counter belongs, in days since 1970
  int m_counter = 0;
};
}  // namespace GameLogic
