#pragma once

namespace GameLogic {
class Player;
// Returns the active monster's factor for coins, without effects of skills: those last only for seconds.
double activeMonsterCoinFactor(const Player&);
// Returns the coin factor for rewards that go to the story, even if the player wins them in a hunt.
double storyCoinFactor(const Player&);

// Returns baseCoinReward * multiplier, rounded down. `applyBonuses` doubles it and adds the active monster's
// bonus.
double CalculateStandardCoinRoll(double baseCoinReward, int multiplier, bool applyBonuses);
}  // namespace GameLogic
