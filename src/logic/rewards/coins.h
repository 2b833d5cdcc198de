#pragma once

namespace GameLogic {
// So many times the base, as whole coins. With bonuses it counts double, and as much more as the active
// monster brings.
double CalculateStandardCoinRoll(double baseCoinReward, int multiplier, bool applyBonuses);
}  // namespace GameLogic
