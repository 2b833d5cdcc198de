#include "player/rewards/price.h"

#include <algorithm>

#include "data/economy/costs.h"
#include "data/enums/potion_type.h"
#include "data/enums/resource_type.h"
#include "online/records/reward_parts.h"
#include "player/profile/player.h"
#include "player/tables/database.h"

namespace GameLogic {
namespace {
double held(data::ResourceType type) { return player().wallet.getResourceAmount(type); }
int held(data::PotionType type) { return player().wallet.getPotionAmount(type); }

bool canPayEach(const auto& parts) {
  return std::ranges::all_of(parts,
                             [](auto& part) { return part.second >= 0 && held(part.first) >= part.second; });
}
bool isEachPartZero(const auto& parts) {
  return std::ranges::all_of(parts, [](auto& part) { return part.second <= 0; });
}
}  // namespace

Price priceInGems(double amount, std::string what) {
  return {.resources = {{data::ResourceType::Diamond, amount}}, .what = std::move(what)};
}

Price priceWithoutMaterials(std::string_view costId, std::string what, int times) {
  Price price{.what = std::move(what)};
  const auto* row = tableRow<data::CostDatabase>(std::string(costId));
  if (!row) return price;
  // The price does not include materials for evolution: the table of prices does not say to which monster
  // they belong.
  for (auto& part : online::rewardParts()) {
    const int amount = part.inPrice ? times * (row->*part.inPrice) : 0;
    if (amount <= 0) continue;
    if (const auto* currency = std::get_if<data::ResourceType>(&part.kind))
      price.resources[*currency] = amount;
    else
      price.potions[std::get<data::PotionType>(part.kind)] = amount;
  }
  return price;
}

Price operator+(Price sum, const Price& more) {
  for (auto& [type, amount] : more.resources) sum.resources[type] += amount;
  for (auto& [type, amount] : more.potions) sum.potions[type] += amount;
  return sum;
}

bool isFree(const Price& price) {
  return isEachPartZero(price.resources) && isEachPartZero(price.potions) && price.materials <= 0;
}

bool isPrecious(data::ResourceType type) { return type != data::ResourceType::Coin; }
bool isPrecious(data::PotionType type) { return type != data::PotionType::Xp; }
bool isPrecious(const Price& price) {
  const auto isPreciousPart = [](auto& part) { return part.second > 0 && isPrecious(part.first); };
  return std::ranges::any_of(price.resources, isPreciousPart) ||
         std::ranges::any_of(price.potions, isPreciousPart);
}

bool canPay(const Price& price) {
  return canPayEach(price.resources) && canPayEach(price.potions) && price.materials >= 0 &&
         player().wallet.GetMonsterEvoMaterials(price.monsterId, price.material) >= price.materials;
}

Price missingExceptMaterials(const Price& price) {
  Price missing;
  for (auto& [type, amount] : price.resources) {
    if (amount > held(type)) missing.resources[type] = amount - held(type);
  }
  for (auto& [type, amount] : price.potions) {
    if (amount > held(type)) missing.potions[type] = amount - held(type);
  }
  return missing;
}
}  // namespace GameLogic
