#pragma once
#include <map>
#include <string>
#include <vector>

namespace GameLogic {
// Higher rewards of a dungeon on certain days of the week.
struct DungeonEvent {
  std::string DungeonId;
  bool Days[7] = {};  // whether it takes place, from Sunday to Saturday
  float CoinMultiplier = 1, XpMultiplier = 1, DropChanceMultiplier = 1;

  double applyCoinMultiplier(double amount) const { return CoinMultiplier * amount; }
  double applyXpMultiplier(double amount) const { return XpMultiplier * amount; }
  // Returns the product as a whole number. Halves are rounded to the even one.
  int applyDropChanceMultiplier(int amount) const;
  bool activeOnWeekday(int weekday) const { return weekday >= 0 && weekday < 7 && Days[weekday]; }
  static double getTimeRemaining();  // seconds until midnight, in the player's time zone
};

class DungeonEventRules {
 public:
  static constexpr std::string_view source = "JDW/Rules/Dungeon-Events";
  explicit DungeonEventRules(const std::string& csv);  // throws if the file is wrong
  DungeonEventRules();                                 // reads the game's own file, `source`

  // Returns the event that the dungeon has today, by the server's time. If there are several, it is the last
  // one; if there are none, null.
  const DungeonEvent* getActiveEventForDungeon(std::string_view dungeonId) const;
  const DungeonEvent* getEvent(std::string_view dungeonId, int weekday) const;

 private:
  std::map<std::string, std::vector<DungeonEvent>, std::less<>> m_events;
};
}  // namespace GameLogic
