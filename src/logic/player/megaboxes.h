#pragma once

namespace GameLogic {
// Limits purchases of mega boxes per day if the game is in Chinese. Nothing uses it yet.
class PlayerMegaboxController {
 public:
  int GetCounter();  // returns how many mega boxes the player has bought today
  bool CanBuy(int amount);
  void AddMegaboxBought(int amount);

 private:
  int m_day = 0;  // the day whose purchases m_counter counts, in days since 1970
  int m_counter = 0;
};
}  // namespace GameLogic
