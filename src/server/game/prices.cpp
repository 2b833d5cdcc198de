#include "server/game/prices.h"

namespace server {
void spend(double& currency, double amount) { currency = std::max(currency - amount, 0.0); }

data::CostData costOf(const World& world, std::string_view price) {
  const auto* cost = world.table<data::CostDatabase>().GetDefinitionByStringId(price);
  return cost ? *cost : data::CostData{};
}

void payGems(Visit& visit, std::string_view price) {
  spend(visit.profile().Wallet.PremiumCurrency, costOf(visit.world, price).m_currencyPremium);
}
}  // namespace server
