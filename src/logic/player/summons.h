#pragma once
#include <string>
#include <vector>

#include "logic/player/hunts.h"
#include "logic/player/player.h"
#include "logic/rewards/price.h"

// The machine that brings new monsters. What comes out, the server decides.
namespace GameLogic {
// One now and then, once he has learnt of it; and the first one, if it failed when he was taught.
bool getsFreeSummons(const Player&);
bool CanClaimGacha(const Player&);  // such a one, now: only if the server's time is known
bool CanGacha(const Player&, bool isMultiGacha, bool isFree);
Price GetGachaCost(bool isMultiGacha);

// Who may come that the player does not have yet; or everybody.
std::vector<std::string> GetCurrentGachaPool(const Player&, bool ignoreOwnedMonsters = false);
bool HasMonsterJackpot(const Player&);  // somebody new is left
// Somebody is missing or still grows. A single one is also of use if a mission asks for it.
bool isSummonOfUse(const Player&, bool isMulti);
int GetMultiGachaSummonAmount();

// Of the monsters that are here those that still grow, or all, if nobody does.
std::vector<std::string> whoGetsParts(const Player&);
// The hunt whose family comes out more often now. None does while all of that family have outgrown
// themselves, or everybody has.
Hunt huntInMachine(const Player&);

// Of his next single summon. What the first ones bring is written down, and who has waited long enough for a
// jackpot surely gets it.
struct GachaOdds {
  float rare = 0, epic = 0, jackpot = 0;  // together 1
  std::vector<std::string> newcomers;     // one of whom a jackpot brings; none: legendary parts
};
GachaOdds GetOdds(const Player&);
}  // namespace GameLogic
