#pragma once
#include <string>
#include <vector>

#include "player/profile/boss_hunt_event_utils.h"
#include "player/profile/player.h"
#include "player/rewards/price.h"

// The rules of the summoning machine, which brings monsters and their parts. The server decides what the
// player gets.
namespace GameLogic::ZQTGachaUtils {
bool areFreeSummonsUnlocked(const Player&);
// Whether a free summon is ready now. False while the server's time is unknown.
bool CanClaimGacha(const Player&);
bool CanGacha(const Player&, bool isMultiGacha, bool isFree);
Price GetGachaCost(bool isMultiGacha);

// Returns new monsters that a summon can bring. `includesOwned` adds those that the player has.
std::vector<std::string> GetCurrentGachaPool(const Player&, bool includesOwned = false);
// Whether the summoning machine can still summon a monster that the player lacks. Nothing uses this yet.
bool HasMonsterJackpot(const Player&);
// Whether the player owns all monsters, and each is in its last tier.
bool ownsEveryMonsterAtMaxEvo(const Player&);
// Whether the player still needs summons: for a new monster, for an evolution, or for a mission.
bool isSummonUseful(const Player&);
int GetMultiGachaSummonAmount();

// Returns the player's monsters that can still evolve, or all if none can. Summons can bring parts for them.
std::vector<std::string> monstersForParts(const Player&);
// Returns the hunt whose family of monsters the summoning machine brings more often; null if there is none.
Hunt huntFavouredBySummons(const Player&);

// The chances of the next single summon.
struct GachaOdds {
  float rare = 0, epic = 0, jackpot = 0;  // chances from 0 to 1; together they are 1
  // The monsters that a jackpot can bring. If this is empty, a jackpot brings legendary parts.
  std::vector<std::string> newcomers;
  // Monsters for which a summon without a jackpot can bring materials.
  std::vector<std::string> growing;
};
GachaOdds GetOdds(const Player&);
}  // namespace GameLogic::ZQTGachaUtils
