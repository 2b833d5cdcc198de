#pragma once
#include "data/economy/costs.h"
#include "server/game/visit.h"

namespace server {
// Takes all there is when that is less: the player may have earned the rest since his last save.
void spend(double& currency, double amount);

data::CostData costOf(const World&, std::string_view price);  // nothing where the table names no price
void pay(Visit&, std::string_view price);                     // all but materials
}  // namespace server
