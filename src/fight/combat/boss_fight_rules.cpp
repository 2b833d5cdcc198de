#include "fight/combat/boss_fight_rules.h"

#include <algorithm>

#include "data/characters/boss_fights.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/boss_fight.h"
#include "player/tables/database.h"

namespace GameLogic {
void BossFightRules::fixedStep() {
  if (!isBossFight()) {
    m_seconds = 0;
  } else if (isFighting()) {
    m_seconds += clock().delta;
  }
}

double BossFightRules::damageFactor() const {
  const data::BossFightData& rules = database<data::BossFightConfig>().rules();
  return 1 + std::max(0., m_seconds - rules.m_damageGrowsAfter) * rules.m_damageGrowth;
}
}  // namespace GameLogic
