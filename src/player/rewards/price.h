#pragma once
#include <map>
#include <string>

#include "data/enums/growing.h"
#include "data/enums/rewards.h"

namespace GameLogic {
// What something costs. Use the same Price for the button's text and for the payment, so that they never
// differ.
struct Price {
  std::map<data::ResourceType, double> resources = {};
  std::map<data::PotionType, int> potions = {};
  std::string monsterId = {};  // the monster whose materials have to be paid
  data::EvoMaterialType material{};
  int materials = 0;
  std::string what = {};  // what the player buys, for the statistics
  FIELDS(resources, potions)
};
Price priceInGems(double amount, std::string what);
// Returns a price from CostDatabase, multiplied by `times`.
Price priceWithoutMaterials(std::string_view costId, std::string what, int times = 1);
Price operator+(Price, const Price&);
bool isFree(const Price&);

// Whether an accidental tap may not spend this. Coins, XP potions and materials are no loss: the player gets
// many of them, and has bought something useful.
bool isPrecious(data::ResourceType);
bool isPrecious(data::PotionType);
bool isPrecious(const Price&);

bool canPay(const Price&);
// Returns what the player lacks to pay this price. Materials are left out.
Price missingExceptMaterials(const Price&);
}  // namespace GameLogic
