#include "fight/combat/boss_fight_rules.h"

#include <algorithm>

#include "data/characters/boss_fights.h"
#include "fight/characters/character_instance.h"
#include "fight/combat/damage.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/boss_fight.h"
#include "fight/events/combat_events.h"
#include "fight/events/skill_events.h"
#include "fight/skills/skill.h"
#include "player/profile/player.h"
#include "player/tables/database.h"

namespace GameLogic {
namespace {
const data::BossFightData& rules() { return database<data::BossFightConfig>().rules(); }
}  // namespace

void BossFightRules::enabled() { on(skillEvents().CharacterSkillActivated, &BossFightRules::onSkillTapped); }

void BossFightRules::fixedStep() {
  if (isBossFight()) {
    if (isFighting()) m_seconds += clock().delta;
  } else {
    m_seconds = 0;
    m_hasUsedSkill = false;
  }
}

BossFightRules::Hit BossFightRules::apply(Fighter source, const CharacterInstance& target,
                                          const Blow& blow) const {
  const double damage = blow.amount * damageFactor();
  if (source && source->IsBoss && target.IsMonster && target.IsPlayerCharacter)
    return {.damage = std::min(damage, target.MaxLife() * rules().m_mostOfHit * damageFactor())};
  return isBossFight() && wasBeatenBefore(target) ? hitOnKnownBoss(target, blow, damage)
                                                  : Hit{.damage = damage};
}

// Returns the factor for all damage. It grows in a long boss fight, which might otherwise never end. Both
// sides hit harder, so that the same one wins.
double BossFightRules::damageFactor() const {
  return 1 + std::max(0., m_seconds - rules().m_damageGrowsAfter) * rules().m_damageGrowth;
}

void BossFightRules::onSkillTapped(const SkillExecutionStats&) { m_hasUsedSkill = true; }

// Returns what a hit of the squad does to a boss that the player has beaten before. It falls to his first
// skill. Until then, it loses its health evenly, however strong or weak the squad is.
BossFightRules::Hit BossFightRules::hitOnKnownBoss(const CharacterInstance& boss, const Blow& blow,
                                                   double damage) const {
  const auto leader = activeMonster();
  // A skill that only helps the squad never hits the boss. So it counts with the next hit after it.
  const bool canSkillsCount = blow.skill || !leader || !leader->IsExecutingSkill;
  const double left = canSkillsCount && m_hasUsedSkill ? 0 : 1 - m_seconds / rules().m_longestIfKnown;
  const double leaves = boss.MaxLife() * std::max(0., left);
  return {.damage = std::max(damage, boss.CurrentHp - leaves), .leaves = leaves};
}
}  // namespace GameLogic
