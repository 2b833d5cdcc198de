#include "player/rewards/coins.h"

#include "player/fight_link.h"
#include "player/profile/player.h"

namespace GameLogic {
double coinFactorWithoutSkillEffects(const Player& player) {
  if (const auto factor = fightLink().coinFactor(player)) return *factor;
  const Squad& squad = player.squad;
  // The squad is not in the fight yet, as at the start of the game: use the monster's data in the collection.
  const auto* monster =
      player.collection.GetOwnedMonsterById(squad.Loadout.MonsterIds.at(squad.ActiveCharacterIndex));
  return monster ? monster->GetFinalStat(data::BaseStat::SoftCurrencyForDestroying, {}, true) : 1;
}

double coinFactorForStoryRewards(const Player& player) {
  const double kept = player.progress.CoinBonusInCity;
  return player.IsInBossHunt() && kept > 0 ? kept : coinFactorWithoutSkillEffects(player);
}
}  // namespace GameLogic
