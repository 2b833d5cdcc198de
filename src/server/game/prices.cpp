#include "server/game/prices.h"

#include "data/economy/costs.h"
#include "online/records/reward_parts.h"

namespace server {
void subtractDownToZero(double& currency, double amount) { currency = std::max(currency - amount, 0.0); }

data::CostData costOf(const ServerContext& context, std::string_view costId) {
  const auto* cost = context.table<data::CostDatabase>().GetDefinitionByStringId(costId);
  return cost ? *cost : data::CostData{};
}

void subtractPrice(Visit& visit, std::string_view price) {
  const data::CostData cost = costOf(visit.context, price);
  for (auto& part : online::rewardParts()) {
    if (part.inPrice)
      setAmountInProfile(visit.profile(), part, amountInProfile(visit.profile(), part) - cost.*part.inPrice);
  }
}
}  // namespace server
