#pragma once
#include <map>
#include <string>

#include "data/enums/growing.h"
#include "data/enums/rewards.h"

namespace GameLogic {
// What something costs: the same from its row to the button that asks for it.
struct Price {
  std::map<data::ResourceType, double> resources = {};
  std::map<data::PotionType, int> potions = {};
  std::string monsterId = {};  // whose materials
  data::EvoMaterialType material{};
  int materials = 0;
  std::string what = {};  // is paid for, for whoever counts it
  FIELDS(resources, potions)
};
Price inGems(double amount, std::string what);
// A row of CostDatabase, so many times; nothing if there is none. Materials stay out: the row does not know
// whose they are.
Price priceOf(std::string_view cost, std::string what, int times = 1);
Price operator+(Price, const Price&);
bool isFree(const Price&);
bool canPay(const Price&);
Price missingFor(const Price&);  // what the player still has to earn of it, but for materials
}  // namespace GameLogic
