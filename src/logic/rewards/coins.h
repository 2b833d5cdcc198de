#pragma once

namespace GameLogic {
class Player;
// Returns the active monster's factor for coins that are promised, bought or earned offline. Effects of
// skills do not count, because they last only for seconds.
double activeMonsterCoinFactor(const Player&);
// Returns the factor by which the active monster raises coins that belong to the story. During a hunt it is
// the factor that the player had before he joined the hunt.
double storyCoinFactor(const Player&);

// Returns how many coins something drops in the fight. `applyBonuses` doubles them, and multiplies them by
// the active monster's coin bonus.
double CalculateStandardCoinRoll(double baseCoinReward, int multiplier, bool applyBonuses);
}  // namespace GameLogic
