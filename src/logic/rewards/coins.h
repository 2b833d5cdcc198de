#pragma once

namespace GameLogic {
class Player;
// Returns the active monster's factor for coins, without effects of skills.
double activeMonsterCoinFactor(const Player&);
// Returns the coin factor for rewards of the story, also during a hunt.
double storyCoinFactor(const Player&);

// Returns baseCoinReward * multiplier, with or without the player's bonuses.
double CalculateStandardCoinRoll(double baseCoinReward, int multiplier, bool applyBonuses);
}  // namespace GameLogic
