#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/fields/fields.h"

namespace GameLogic {
class MonsterInstanceData;
}

// What the player has, as numbers that somebody who makes the game may change while it runs:
//   set Coin 500       set Coin +100       set Level max all
namespace DevTools {
ENUM(CheatTab, CURRENCIES, PROGRESS, MONSTER, MISC, LOGS)

struct Value {
  // One of the numbers that change together: the level of each monster.
  struct Place {
    std::function<double()> get;
    std::function<void(double)> set;
    double most = 0;
  };
  CheatTab tab{};
  std::string name;     // as `set` takes it
  std::string picture;  // a sprite, or none
  std::vector<Place> places;
  double least = 0;
  std::string of = {};  // what follows the amount: "all"

  std::string shown() const;  // nothing where several monsters have different ones
};
std::vector<Value> allValues();

// Whose materials are shown and changed: any monster, also one that the player does not have yet.
const std::string& chosenMonster();
}  // namespace DevTools
