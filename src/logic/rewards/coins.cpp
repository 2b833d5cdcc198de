#include "logic/rewards/coins.h"

#include <cmath>

#include "core/numbers/amounts.h"
#include "data/balance/curves.h"
#include "logic/binder.h"
#include "logic/characters/character_instance.h"
#include "logic/characters/character_instance_data.h"
#include "logic/characters/timed_effects.h"
#include "logic/player/player.h"

namespace GameLogic {
namespace {
constexpr auto bonus = data::BaseStat::SoftCurrencyForDestroying;
}

double coinFactorWithoutSkillEffects(const Player& player) {
  const Squad& squad = player.squad;
  if (const auto active = squad.ActiveCharacter()) {
    StatFactors factors = factorsOn(*active, bonus);
    factors.skill = 1;
    return active->Data()->GetFinalStat(bonus, factors, true);
  }
  // The squad is not in the fight yet, as at the start of the game: use the monster's data in the collection.
  const auto* monster =
      player.collection.GetOwnedMonsterById(squad.Loadout.MonsterIds.at(squad.ActiveCharacterIndex));
  return monster ? monster->GetFinalStat(bonus, {}, true) : 1;
}

double coinFactorForStoryRewards(const Player& player) {
  const double kept = player.progress.CoinBonusInCity;
  return player.IsInBossHunt() && kept > 0 ? kept : coinFactorWithoutSkillEffects(player);
}

double CalculateStandardCoinRoll(double baseCoinReward, int multiplier, bool applyBonuses) {
  if (!applyBonuses) return std::floor(clampToFinite(baseCoinReward * multiplier));
  const auto active = player().squad.ActiveCharacter();
  return data::doubledCoinsWithBonus(
      baseCoinReward, multiplier, active ? active->GetStat(bonus) : coinFactorWithoutSkillEffects(player()));
}
}  // namespace GameLogic
