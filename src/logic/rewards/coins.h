#pragma once

namespace GameLogic {
class Player;
// So many times the coins for what is promised, bought or earned away. Its skills last for seconds: they
// count for what falls meanwhile, and not here.
double activeMonsterCoinBonus(const Player&);
// The same for what the city pays. No rule of a hunt counts there.
double cityCoinBonus(const Player&);

// What falls in the fight: so many times the base, as whole coins. With bonuses it counts double, and as much
// more as the active monster brings just now.
double CalculateStandardCoinRoll(double baseCoinReward, int multiplier, bool applyBonuses);
}  // namespace GameLogic
