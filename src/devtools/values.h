#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/fields/fields.h"

namespace GameLogic {
class MonsterInstanceData;
}

namespace DebugView {
ENUM(CheatTab, CURRENCIES, PROGRESS, MONSTER, MISC, LOGS)

// A number that developers can change while the game runs, for example with the command `set Coin 500`.
struct Value {
  // The place where one number of the game is stored, such as the level of one monster.
  struct Place {
    std::function<double()> get;
    std::function<void(double)> set;
    double most = 0;
  };
  CheatTab tab{};
  std::string name;     // name of the value in the command `set`
  std::string picture;  // sprite beside the name in the cheat menu; empty: none
  // Where this number is stored. A value that belongs to all monsters has one place for each of them.
  std::vector<Place> places;
  double least = 0;
  // The word that follows the amount in the command `set`: "all" if the value belongs to all monsters, else
  // empty.
  std::string of = {};

  std::string shownText() const;  // the value as text; empty if the player's monsters have different values
};
std::vector<Value> changeableValues();

// Returns the id of the monster chosen with the command "choose". The player may not have this monster yet.
const std::string& chosenMonster();
}  // namespace DebugView
