#include "player/fight_link.h"

#include "fight/characters/character_instance.h"
#include "fight/characters/timed_effects.h"
#include "fight/combat/berserk_system.h"
#include "fight/commands/gameplay.h"
#include "fight/commands/skills.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/squad/squad.h"
#include "fight/squad/squad_perk_system.h"
#include "fight/squad/switch_character.h"
#include "player/binder.h"
#include "player/characters/character.h"
#include "player/characters/character_instance_data.h"
#include "player/profile/player.h"
#include "player/profile/squad.h"

namespace GameLogic {
namespace {
std::optional<int> districtOfRun() { return activeRun() ? std::optional(activeRun()->Floor) : std::nullopt; }

std::optional<double> coinFactorOfActiveMonster(const Player& player) {
  constexpr auto bonus = data::BaseStat::SoftCurrencyForDestroying;
  const auto active = player.squad.ActiveCharacter();
  if (!active) return {};
  StatFactors factors = GetSummedBuffs(*active, bonus);
  factors.skill = 1;
  return active->Data()->GetFinalStat(bonus, factors, true);
}

std::string activePetId(const Player& player) {
  const Fighter pet = player.squad.ActivePet;
  return pet && pet->Character ? std::string(pet->Character->Id) : std::string();
}

std::optional<double> frenzySeconds() {
  if (!Binder::BerserkSystem) return {};
  return Binder::BerserkSystem->BerserkSecondsRemaining();
}
void setFrenzySeconds(double seconds) {
  if (Binder::BerserkSystem) Binder::BerserkSystem->setSavedSeconds(seconds);
}

void removePerks() {
  if (Binder::SquadPerkSystem) Binder::SquadPerkSystem->Clear();
}

const bool registeredAtStart = [] {
  fightLink() = {.hold = holdFight,
                 .district = districtOfRun,
                 .coinFactor = coinFactorOfActiveMonster,
                 .addToSquad = [](const std::string& monsterId) { CmdSwapWithCollection({}, monsterId); },
                 .changeSquadStats = changeStatsKeepingHealthShares,
                 .teachActiveMonster = teachActiveMonster,
                 .removePerks = removePerks,
                 .activePetId = activePetId,
                 .frenzySeconds = frenzySeconds,
                 .setFrenzySeconds = setFrenzySeconds};
  return true;
}();
}  // namespace
}  // namespace GameLogic
