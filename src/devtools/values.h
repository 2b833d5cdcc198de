#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/fields/fields.h"

namespace GameLogic {
class MonsterInstanceData;
}

namespace DevTools {
ENUM(CheatTab, CURRENCIES, PROGRESS, MONSTER, MISC, LOGS)

// A number that developers can change with a command such as "set Coin +100".
struct Value {
  // Reads and changes one number of the game, such as the level of one monster.
  struct Place {
    std::function<double()> get;
    std::function<void(double)> set;
    double most = 0;
  };
  CheatTab tab{};
  std::string name;     // name of the value in the command `set`
  std::string picture;  // sprite beside the name in the cheat menu; empty: none
  // Usually one number. If the value belongs to all monsters, one number for each of them.
  std::vector<Place> places;
  double least = 0;
  std::string of = {};  // "all" if `set` changes the value of all monsters at once, otherwise empty

  std::string shownText() const;  // returns the value as text; empty if it differs between monsters
};
std::vector<Value> changeableValues();

// Returns the chosen monster's id, even if the player does not own it yet.
const std::string& chosenMonster();
}  // namespace DevTools
