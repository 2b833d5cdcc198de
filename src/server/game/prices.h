#pragma once
#include "server/game/visit.h"

namespace server {
// Subtracts the amount, but never goes below 0: the player may have earned more than his last save shows.
void subtractDownToZero(double& currency, double amount);

// Subtracts the price from the player's currencies and potions.
void subtractPrice(Visit&, std::string_view price);
}  // namespace server
