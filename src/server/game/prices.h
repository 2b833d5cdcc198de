#pragma once
#include "data/economy/costs.h"
#include "server/game/visit.h"

namespace server {
// Subtracts the amount, but never goes below 0: the player may have earned more than his last save shows.
void subtractDownToZero(double& currency, double amount);

// Returns the price with this id; free if the table has none.
data::CostData costOf(const ServerContext&, std::string_view costId);
// Subtracts the price from the player's currencies and potions.
void subtractPrice(Visit&, std::string_view price);
}  // namespace server
