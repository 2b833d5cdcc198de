#pragma once

namespace GameLogic {
// Counts the mega boxes that the player buys in a day, and limits them if the game is in Chinese. No code
// calls its functions yet.
class PlayerMegaboxController {
 public:
  static constexpr int MAX_COUNT_CHINA = 20, MAX_COUNT_DEFAULT = 0;

  static int GetMaxCount();  // the most that the player can buy in a day; 0: no limit
  static bool IsLimited() { return GetMaxCount() > 0; }
  int GetCounter();  // returns how many mega boxes the player has bought today
  bool CanBuy(int amount);
  void AddMegaboxBought(int amount);

 private:
  void CheckDate();  // sets the counter back to 0 when a new day has begun in the device's time zone

  int m_lastBoughtDay = 0, m_lastBoughtMonth = 0;  // the day to which m_counter belongs
  int m_counter = 0;
};
}  // namespace GameLogic
