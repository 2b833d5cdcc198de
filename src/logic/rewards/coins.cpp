#include "logic/rewards/coins.h"

#include <cmath>

#include "core/numbers/amounts.h"
#include "logic/binder.h"
#include "logic/player/player.h"

namespace GameLogic {
namespace {
double bonusOfActiveMonster(const Player& player) {
  const auto& squad = player.squad;
  if (squad.ActiveCharacterIndex >= squad.Loadout.MonsterIds.size()) return 1;
  const auto* monster =
      player.collection.GetOwnedMonsterById(squad.Loadout.MonsterIds[squad.ActiveCharacterIndex]);
  return monster ? monster->GetFinalStat(data::BaseStat::SoftCurrencyForDestroying, {}, true) : 1;
}
}  // namespace

double CalculateStandardCoinRoll(double baseCoinReward, int multiplier, bool applyBonuses) {
  const double bonuses = applyBonuses ? 2 * bonusOfActiveMonster(*Binder::GameState.Player) : 1;
  return std::floor(withinRange(baseCoinReward * multiplier * bonuses));
}
}  // namespace GameLogic
