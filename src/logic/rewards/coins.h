#pragma once

namespace GameLogic {
class Player;
// Returns the factor by which the active monster raises coins that the player is promised, buys or earns
// offline. Effects of its skills are left out, because they last only for seconds.
double activeMonsterCoinFactor(const Player&);
// Returns the factor by which the active monster raises coins that belong to the story. During a hunt it is
// the factor that the player had before he joined the hunt.
double storyCoinFactor(const Player&);

// Returns how many coins something drops in the fight: baseCoinReward * multiplier, rounded down. With
// `applyBonuses` they are doubled, and then raised by all bonuses that the active monster has at the moment.
double CalculateStandardCoinRoll(double baseCoinReward, int multiplier, bool applyBonuses);
}  // namespace GameLogic
