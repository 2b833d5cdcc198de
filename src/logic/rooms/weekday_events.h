#pragma once
#include <map>
#include <string>
#include <vector>

namespace GameLogic {
// On some days of the week a dungeon pays more.
struct DungeonEvent {
  std::string DungeonId;
  bool Days[7] = {};  // from Sunday
  float CoinMultiplier = 1, XpMultiplier = 1, DropChanceMultiplier = 1;

  double applyCoinMultiplier(double amount) const { return CoinMultiplier * amount; }
  double applyXpMultiplier(double amount) const { return XpMultiplier * amount; }
  int applyDropChanceMultiplier(int amount) const;  // to the nearest whole number, halves to the even one
  bool activeOnWeekday(int weekday) const { return weekday >= 0 && weekday < 7 && Days[weekday]; }
  static double getTimeRemaining();  // seconds until midnight where the player is
};

class DungeonEventRules {
 public:
  static constexpr std::string_view source = "JDW/Rules/Dungeon-Events";
  explicit DungeonEventRules(const std::string& csv);  // throws what is wrong with it
  DungeonEventRules();                                 // the game's own

  // What runs today by the server's clock; of several the last one. None if nothing does.
  const DungeonEvent* getActiveEventForDungeon(std::string_view dungeonId) const;
  const DungeonEvent* getEvent(std::string_view dungeonId, int weekday) const;

 private:
  std::map<std::string, std::vector<DungeonEvent>, std::less<>> m_events;
};
}  // namespace GameLogic
