#pragma once

namespace GameLogic {
class Player;
// Returns the active monster's factor for coins, without effects of skills: those last only for seconds.
double activeMonsterCoinFactor(const Player&);
// Returns the coin factor for rewards outside a hunt: activeMonsterCoinFactor() or, during a hunt, its value
// from before the hunt.
double storyCoinFactor(const Player&);

// Returns baseCoinReward * multiplier, rounded down. With `applyBonuses`, it is also multiplied by 2 and by
// the active monster's factor for coins.
double CalculateStandardCoinRoll(double baseCoinReward, int multiplier, bool applyBonuses);
}  // namespace GameLogic
