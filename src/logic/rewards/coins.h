#pragma once

namespace GameLogic {
class Player;
// Returns the active monster's factor for coins, without effects of skills: those last only for seconds.
double coinFactorWithoutSkillEffects(const Player&);
// Returns the factor for coins that go to the player's story profile, even if he wins them during a hunt.
double coinFactorForStoryRewards(const Player&);

// Returns a whole number of coins: baseCoinReward * multiplier. `applyBonuses` also multiplies by 2 and by
// the active monster's coin factor.
double CalculateStandardCoinRoll(double baseCoinReward, int multiplier, bool applyBonuses);
}  // namespace GameLogic
