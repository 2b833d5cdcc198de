#pragma once
#include <string>
#include <vector>

#include "player/profile/player.h"
#include "player/rewards/price.h"

// The rules of the summoning machine, which brings monsters and their parts. The server decides what the
// player gets.
namespace GameLogic::ZQTGachaUtils {
bool areFreeSummonsUnlocked(const Player&);  // whether the lesson about free summons is completed
// Whether a free summon is ready now. False while the server's time is unknown.
bool CanClaimGacha(const Player&);
bool CanGacha(const Player&, bool isMultiGacha, bool isFree);
Price GetGachaCost(bool isMultiGacha);

// Returns new monsters that a summon can bring. `includesOwned` adds those that the player has.
std::vector<std::string> GetCurrentGachaPool(const Player&, bool includesOwned = false);
// Whether the summoning machine can still summon a monster that the player lacks.
bool HasMonsterJackpot(const Player&);
// Whether a jackpot brings legendary parts, because the player has all monsters of the summoning machine.
inline bool CanSummonLegendaryDNA(const Player& player) { return !HasMonsterJackpot(player); }
int GetMultiGachaSummonAmount();

// The chances of a single summon, from 0 to 1; together they are 1.
struct GachaOdds {
  float rare = 0, epic = 0, jackpot = 0;
};
GachaOdds GetOdds();
}  // namespace GameLogic::ZQTGachaUtils
