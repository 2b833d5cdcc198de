#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/fields/fields.h"

namespace GameLogic {
class MonsterInstanceData;
}

// Numbers of the player that developers can change while the game runs:
//   set Coin 500       set Coin +100       set Level max all
namespace DevTools {
ENUM(CheatTab, CURRENCIES, PROGRESS, MONSTER, MISC, LOGS)

struct Value {
  // One of the numbers that are changed together, such as the level of one monster.
  struct Place {
    std::function<double()> get;
    std::function<void(double)> set;
    double most = 0;
  };
  CheatTab tab{};
  std::string name;     // as the command `set` knows it
  std::string picture;  // name of a sprite; empty: none
  std::vector<Place> places;
  double least = 0;
  // "all" if the value belongs to all monsters, else empty. Written behind the amount.
  std::string of = {};

  std::string shown() const;  // empty if the monsters have different values
};
std::vector<Value> allValues();

// The monster whose materials are shown and changed. The player may not have it yet.
const std::string& chosenMonster();
}  // namespace DevTools
