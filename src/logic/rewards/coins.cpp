#include "logic/rewards/coins.h"

#include <cmath>

#include "core/numbers/amounts.h"
#include "data/balance/curves.h"
#include "logic/binder.h"
#include "logic/characters/character_instance.h"
#include "logic/player/player.h"

namespace GameLogic {
// Before the squad is in the game, as its monster has it.
double bonusOfActiveMonster(const Player& player) {
  constexpr auto bonus = data::BaseStat::SoftCurrencyForDestroying;
  const Squad& squad = player.squad;
  if (const auto active = squad.ActiveCharacter()) return active->GetStat(bonus);
  const auto* monster =
      player.collection.GetOwnedMonsterById(squad.Loadout.MonsterIds.at(squad.ActiveCharacterIndex));
  return monster ? monster->GetFinalStat(bonus, {}, true) : 1;
}

double bonusInCity(const Player& player) {
  const double kept = player.progress.CoinBonusInCity;
  return player.IsInBossHunt() && kept > 0 ? kept : bonusOfActiveMonster(player);
}

double CalculateStandardCoinRoll(double baseCoinReward, int multiplier, bool applyBonuses) {
  return applyBonuses ? data::CoinRoll(baseCoinReward, multiplier, bonusOfActiveMonster(player()))
                      : std::floor(withinRange(baseCoinReward * multiplier));
}
}  // namespace GameLogic
