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

void BossFightRules::enabled() {
  on(skillEvents().CharacterSkillChargeUpStarted, &BossFightRules::onChargeUp);
  on(skillEvents().CharacterSkillActivated, &BossFightRules::onSkillTapped);
  on(combatEvents().CharacterDealtDamage, &BossFightRules::hitWholeSquad);
}

void BossFightRules::fixedStep() {
  if (isBossFight()) {
    if (isFighting()) m_seconds += clock().delta;
  } else {
    m_charged.clear();
    m_seconds = 0;
    m_hasUsedSkill = false;
  }
}

BossFightRules::Hit BossFightRules::apply(Fighter source, const CharacterInstance& target, const Blow& blow,
                                          double share) {
  const double damage = blow.amount * damageFactor();
  if (source && source->IsBoss && target.IsMonster && target.IsPlayerCharacter)
    return hitByBoss(target, blow.skill.get(), damage, share);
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

void BossFightRules::onInterrupted(CharacterInstance& boss) {
  // What the boss has already thrown still lands, but as an ordinary hit.
  std::erase_if(m_charged, [&](auto& charged) {
    return charged.skill && charged.skill->Caster() == Ref(boss) && charged.hit.empty();
  });
}

// ---- What a boss does to the squad

void BossFightRules::onChargeUp(Fighter character, float, float) {
  if (character->IsBoss) m_charged.push_back({.skill = character->ChargedSkill, .hit = {}});
}

// Lets a charged skill that hits one monster hit the others, too, wherever they stand.
void BossFightRules::hitWholeSquad(const DealtDamage& blow) {
  if (!blow.wasCharged || !blow.source) return;
  const auto squad = player().squad.CharacterInstances;
  for (auto& other : squad) {
    // Look for the charge again in each pass of the loop: a blow can change m_charged.
    const ChargedSkill* charged = findCharged(blow.skill.get());
    if (charged && other && !std::ranges::count(charged->hit, other))
      CmdDealDamageToCharacter(blow.source, *other,
                               {.amount = blow.amount,
                                .damageType = blow.damageType,
                                .fromSkill = blow.fromSkill,
                                .skill = blow.skill});
  }
}

BossFightRules::ChargedSkill* BossFightRules::findCharged(const Skill* skill) {
  const auto found =
      std::ranges::find(m_charged.rbegin(), m_charged.rend(), Ref(skill), &ChargedSkill::skill);
  return skill && found != m_charged.rend() ? &*found : nullptr;
}

// Returns what a boss's hit does to a monster of the squad. The first hit of a charged skill takes a part of
// the health that the monster has left, and its other hits take nothing. All other hits take at most
// m_mostOfHit, until all damage grows.
BossFightRules::Hit BossFightRules::hitByBoss(const CharacterInstance& target, const Skill* skill,
                                              double damage, double share) {
  ChargedSkill* charged = findCharged(skill);
  if (!charged) return {.damage = std::min(damage, target.MaxLife() * rules().m_mostOfHit * damageFactor())};
  if (std::ranges::count(charged->hit, Ref(target))) return {};
  charged->hit.emplace_back(target);
  return {.damage = target.CurrentHp * rules().m_chargedSkillTakes * share, .wasCharged = true};
}
}  // namespace GameLogic
