#pragma once
#include <string>
#include <vector>

#include "logic/player/hunts.h"
#include "logic/player/player.h"
#include "logic/rewards/price.h"

// The machine that summons monsters and brings parts. The server decides what comes out; these functions tell
// what can.
namespace GameLogic {
// True after the lesson "Gacha 3", and if the free summon of the lesson "Gacha 1" has failed.
bool getsFreeSummons(const Player&);
// Whether a free summon is ready now. False while the server's time is unknown.
bool CanClaimGacha(const Player&);
bool CanGacha(const Player&, bool isMultiGacha, bool isFree);
Price GetGachaCost(bool isMultiGacha);

// Returns the monsters that the machine can summon and the player does not own; all that it can summon if
// `ignoreOwnedMonsters` is set.
std::vector<std::string> GetCurrentGachaPool(const Player&, bool ignoreOwnedMonsters = false);
bool HasMonsterJackpot(const Player&);  // whether the machine still has a new monster for the player
// Whether the player owns all monsters, and each is in its last tier.
bool hasAllMonstersAtMaxEvo(const Player&);
// Whether a summon can still bring something useful: a monster is missing or can evolve, or a mission asks
// for a summon.
bool isSummonUseful(const Player&);
int GetMultiGachaSummonAmount();

// Returns the monsters of which the machine brings parts: those that can still evolve, or all owned ones if
// none can.
std::vector<std::string> monstersForParts(const Player&);
// Returns the hunt whose monster family the machine brings more often now. None if no monster of that family
// can come, if the player has all monsters in their last tier, or if a table fixes the next result, as for
// new players.
Hunt huntFavouredBySummons(const Player&);

// Chances of the player's next single summon. For new players a table fixes the results. After many summons
// without a jackpot the next one is a jackpot.
struct GachaOdds {
  float rare = 0, epic = 0, jackpot = 0;  // add up to 1
  std::vector<std::string> newcomers;  // monsters that a jackpot can bring; empty: it brings legendary parts
  std::vector<std::string> growing;    // monsters whose parts come if there is no jackpot
};
GachaOdds GetOdds(const Player&);
}  // namespace GameLogic
