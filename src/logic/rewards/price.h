#pragma once
#include <map>
#include <string>

#include "data/enums/growing.h"
#include "data/enums/rewards.h"

namespace GameLogic {
// What something costs. The button that shows a price and the command that takes it use the same object.
struct Price {
  std::map<data::ResourceType, double> resources = {};
  std::map<data::PotionType, int> potions = {};
  std::string monsterId = {};  // the monster whose materials are paid
  data::EvoMaterialType material{};
  int materials = 0;
  std::string what = {};  // what is bought, for the statistics
  FIELDS(resources, potions)
};
Price inGems(double amount, std::string what);
// Returns the price in a row of CostDatabase, multiplied by `times`. Without such a row the price is empty.
// Materials are left out, because the row does not say to which monster they belong.
Price priceOf(std::string_view cost, std::string what, int times = 1);
Price operator+(Price, const Price&);
bool isFree(const Price&);
bool canPay(const Price&);
Price missingFor(const Price&);  // what the player lacks of it, without materials
}  // namespace GameLogic
