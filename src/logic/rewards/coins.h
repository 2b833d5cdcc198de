#pragma once

namespace GameLogic {
class Player;
double bonusOfActiveMonster(const Player&);  // so many times the coins
// The same for what the city pays. No rule of a hunt counts there.
double bonusInCity(const Player&);

// So many times the base, as whole coins. With bonuses it counts double, and as much more as the active
// monster brings.
double CalculateStandardCoinRoll(double baseCoinReward, int multiplier, bool applyBonuses);
}  // namespace GameLogic
