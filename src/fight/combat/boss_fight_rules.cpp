#include "fight/combat/boss_fight_rules.h"

#include <algorithm>
#include <cmath>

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
    m_interruptions = 0;
    m_hasUsedSkill = false;
  }
}

BossFightRules::Hit BossFightRules::apply(Fighter source, const CharacterInstance& target, const Blow& blow,
                                          double share) {
  const double damage = blow.amount * damageFactor();
  if (source && source->IsBoss && target.IsMonster && target.IsPlayerCharacter)
    return hitByBoss(target, blow.skill.get(), damage, share);
  if (!target.IsBoss || !isBossFight()) return {.damage = damage};
  const double leaves = healthLeftToBoss(target, blow);
  // However weak the squad is, a known boss loses its health as fast as a strong squad would take it.
  return {.damage = wasBeatenBefore(target) ? std::max(damage, target.CurrentHp - leaves) : damage,
          .leaves = leaves};
}

// Returns the factor for all damage. It grows in a long boss fight, which might otherwise never end. Both
// sides hit harder, so that the same one wins.
double BossFightRules::damageFactor() const {
  return 1 + std::max(0., m_seconds - rules().m_damageGrowsAfter) * rules().m_damageGrowth;
}

void BossFightRules::onSkillTapped(const SkillUse&) { m_hasUsedSkill = true; }

// Returns how many hit points the blow must leave the boss. However strong the squad is, the boss loses its
// health evenly during the shortest fight, except for what interruptions take. Known bosses fall to the first
// skill instead, and to the next hit after a skill that has not hit them: some skills only help the squad.
double BossFightRules::healthLeftToBoss(const CharacterInstance& boss, const Blow& blow) const {
  const auto leader = activeMonster();
  const bool isSkillRunning = leader && leader->IsExecutingSkill;
  const bool hasSkillHit = m_hasUsedSkill && (blow.skill || !isSkillRunning);
  const bool isKnown = wasBeatenBefore(boss);
  if (hasSkillHit && isKnown) return 0;
  const double shortest = isKnown ? rules().m_longestIfKnown : rules().m_shortestFight;
  const double lost = m_seconds / shortest + m_interruptions * rules().m_interruptionTakes;
  return boss.MaxLife() * std::max(0., 1 - lost);
}

void BossFightRules::onInterrupted(CharacterInstance& boss) {
  ++m_interruptions;
  // What the boss has already thrown still lands, but as an ordinary hit.
  std::erase_if(m_charged, [&](auto& charged) {
    return charged.skill && charged.skill->Caster() == Ref(boss) && charged.hit.empty();
  });
  boss.CurrentHp =
      std::max(1., boss.CurrentHp - std::nearbyint(boss.MaxLife() * rules().m_interruptionTakes));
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
// m_mostOfHit.
BossFightRules::Hit BossFightRules::hitByBoss(const CharacterInstance& target, const Skill* skill,
                                              double damage, double share) {
  ChargedSkill* charged = findCharged(skill);
  if (!charged) return {.damage = std::min(damage, target.MaxLife() * rules().m_mostOfHit * damageFactor())};
  if (std::ranges::count(charged->hit, Ref(target))) return {};
  charged->hit.emplace_back(target);
  return {.damage = target.CurrentHp * rules().m_chargedSkillTakes * share, .wasCharged = true};
}
}  // namespace GameLogic
