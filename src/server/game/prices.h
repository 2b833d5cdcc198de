#pragma once
#include "data/economy/costs.h"
#include "server/game/visit.h"

namespace server {
// Subtracts the amount, but leaves at least 0: the player may have earned the rest since his last save.
void spend(double& currency, double amount);

data::CostData costOf(const ServerContext&, std::string_view price);  // free if the table has no such price
void pay(Visit&, std::string_view price);                             // takes everything but materials
}  // namespace server
