#pragma once
#include <string>
#include <vector>

#include "logic/player/hunts.h"
#include "logic/player/player.h"
#include "logic/rewards/price.h"

// Queries about the summoning machine, which summons monsters and brings parts for them. The server chooses
// the result at random; these functions say what is possible.
namespace GameLogic {
// Whether the player gets free summons: from the lesson "Gacha 3" on, and also if the free summon of the
// lesson "Gacha 1" has failed.
bool getsFreeSummons(const Player&);
// Whether a free summon is ready now. False while the server's time is unknown.
bool CanClaimGacha(const Player&);
bool CanGacha(const Player&, bool isMultiGacha, bool isFree);
Price GetGachaCost(bool isMultiGacha);

// Returns the ids of the monsters that the summoning machine can bring: those that the player lacks or, with
// `ignoreOwnedMonsters`, all.
std::vector<std::string> GetCurrentGachaPool(const Player&, bool ignoreOwnedMonsters = false);
// Whether the summoning machine can still summon a monster that the player lacks. Nothing uses this yet.
bool HasMonsterJackpot(const Player&);
// Whether the player owns all monsters, and each is in its last tier.
bool hasAllMonstersAtMaxEvo(const Player&);
// Whether a summon can still bring something useful: a monster is missing or can evolve, or a mission asks
// for a summon.
bool isSummonUseful(const Player&);
int GetMultiGachaSummonAmount();

// Returns the ids of the monsters for which the summoning machine brings parts: those that can still evolve,
// or all that the player owns if none can.
std::vector<std::string> monstersForParts(const Player&);
// Returns the hunt whose family of monsters the summoning machine brings more often; null if there is none.
Hunt huntFavouredBySummons(const Player&);

// The chances of the player's next single summon. A jackpot is the best result: a monster that he lacks, or
// legendary parts if he has all.
struct GachaOdds {
  float rare = 0, epic = 0, jackpot = 0;  // chances from 0 to 1; together they are 1
  // The monsters that a jackpot can bring. If this is empty, a jackpot brings legendary parts.
  std::vector<std::string> newcomers;
  // A summon without a jackpot brings materials to evolve one of these monsters.
  std::vector<std::string> growing;
};
GachaOdds GetOdds(const Player&);
}  // namespace GameLogic
