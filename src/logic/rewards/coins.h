#pragma once

namespace GameLogic {
class Player;
double bonusOfActiveMonster(const Player&);  // so many times the coins

// So many times the base, as whole coins. With bonuses it counts double, and as much more as the active
// monster brings.
double CalculateStandardCoinRoll(double baseCoinReward, int multiplier, bool applyBonuses);
}  // namespace GameLogic
