#pragma once
#include <string>
#include <vector>

#include "logic/player/hunts.h"
#include "logic/player/player.h"
#include "logic/rewards/price.h"

// The machine that brings new monsters. What comes out, the server decides.
namespace GameLogic {
// True after the lesson "Gacha 3", and if the free summon of the lesson "Gacha 1" has failed.
bool getsFreeSummons(const Player&);
bool CanClaimGacha(const Player&);  // such a one, now: only if the server's time is known
bool CanGacha(const Player&, bool isMultiGacha, bool isFree);
Price GetGachaCost(bool isMultiGacha);

// Who may come that the player does not have yet; or everybody.
std::vector<std::string> GetCurrentGachaPool(const Player&, bool ignoreOwnedMonsters = false);
bool HasMonsterJackpot(const Player&);       // somebody new is left
bool hasAllMonstersAtMaxEvo(const Player&);  // nobody is missing, and nobody needs parts
bool isSummonOfUse(const Player&);           // somebody does, or a mission asks for one
int GetMultiGachaSummonAmount();

// Of the monsters that are here those that still grow, or all, if nobody does.
std::vector<std::string> monstersForParts(const Player&);
// The hunt whose family comes out more often now. None does while all of that family have outgrown
// themselves, or everybody has, nor while it is written down what comes.
Hunt huntFavouredBySummons(const Player&);

// Of his next single summon. What the first ones bring is written down, and who has waited long enough for a
// jackpot surely gets it.
struct GachaOdds {
  float rare = 0, epic = 0, jackpot = 0;  // together 1
  std::vector<std::string> newcomers;     // one of whom a jackpot brings; none: legendary parts
  std::vector<std::string> growing;       // whose parts come else
};
GachaOdds GetOdds(const Player&);
}  // namespace GameLogic
