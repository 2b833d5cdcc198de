#pragma once

namespace GameLogic {
class Player;
// Returns the active monster's factor for coins, without effects of skills: those last only for seconds.
double coinFactorWithoutSkillEffects(const Player&);
// Returns the coin factor for rewards that go to the story, even if the player wins them in a hunt.
double coinFactorForStoryRewards(const Player&);

// Returns a whole number of coins: baseCoinReward * multiplier. `applyBonuses` also multiplies by 2 and by
// the active monster's coin factor.
double CalculateStandardCoinRoll(double baseCoinReward, int multiplier, bool applyBonuses);
}  // namespace GameLogic
