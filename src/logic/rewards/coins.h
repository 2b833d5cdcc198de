#pragma once

namespace GameLogic {
class Player;
// Returns the factor by which the active monster raises coins that are promised, bought or earned offline.
// Effects of its skills do not count here, because they last only for seconds.
double activeMonsterCoinBonus(const Player&);
// Returns the factor by which the active monster raises coins that belong to the story. During a hunt this is
// the factor from before the hunt.
double storyCoinBonus(const Player&);

// Returns the whole coins that something drops in the fight: base * multiplier. With `applyBonuses` they are
// doubled, and then raised by all that the active monster has at the moment.
double CalculateStandardCoinRoll(double baseCoinReward, int multiplier, bool applyBonuses);
}  // namespace GameLogic
