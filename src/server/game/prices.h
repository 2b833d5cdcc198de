#pragma once
#include "data/economy/costs.h"
#include "server/game/visit.h"

namespace server {
// Subtracts the amount, but stops at 0: the player may have earned more since his last save.
void spend(double& currency, double amount);

// Returns the price with this id; free if the table has none.
data::CostData costOf(const ServerContext&, std::string_view price);
// Subtracts the currencies and potions of the price from the player's, but not its materials.
void pay(Visit&, std::string_view price);
}  // namespace server
