#pragma once
#include <map>
#include <string>
#include <vector>

namespace GameLogic {
// Factors for a dungeon's rewards on some weekdays. They change no reward yet: only BattleMenu, a map that no
// button opens, shows them.
struct DungeonEvent {
  std::string DungeonId;
  bool Days[7] = {};  // for each day from Sunday to Saturday: whether the event takes place
  float CoinMultiplier = 1, XpMultiplier = 1, DropChanceMultiplier = 1;

  double applyCoinMultiplier(double amount) const { return CoinMultiplier * amount; }
  double applyXpMultiplier(double amount) const { return XpMultiplier * amount; }
  // Returns `amount` times DropChanceMultiplier, rounded. Nothing uses this yet.
  int applyDropChanceMultiplier(int amount) const;
  bool activeOnWeekday(int weekday) const { return weekday >= 0 && weekday < 7 && Days[weekday]; }
  // Returns the seconds until midnight in the player's time zone. Nothing uses it yet.
  static double getTimeRemaining();
};

class DungeonEventRules {
 public:
  static constexpr std::string_view source = "JDW/Rules/Dungeon-Events";
  // Parses the events in a CSV file. Throws if the file is wrong.
  explicit DungeonEventRules(const std::string& csv);
  DungeonEventRules();  // parses the game's own file, whose path is the constant `source`

  // Returns the dungeon's event for today, by the server's time; null if there is none.
  const DungeonEvent* getActiveEventForDungeon(std::string_view dungeonId) const;
  const DungeonEvent* getEvent(std::string_view dungeonId, int weekday) const;

 private:
  std::map<std::string, std::vector<DungeonEvent>, std::less<>> m_events;
};
}  // namespace GameLogic
