#include "server/game/prices.h"

#include "data/economy/costs.h"
#include "online/records/reward_parts.h"

namespace server {
void subtractDownToZero(double& currency, double amount) { currency = std::max(currency - amount, 0.0); }

void subtractPrice(Visit& visit, std::string_view price) {
  const auto* cost = visit.context.table<data::CostDatabase>().GetDefinitionByStringId(price);
  if (!cost) return;
  for (auto& part : online::rewardParts()) {
    if (part.inPrice)
      setAmountInProfile(visit.profile(), part, amountInProfile(visit.profile(), part) - cost->*part.inPrice);
  }
}
}  // namespace server
