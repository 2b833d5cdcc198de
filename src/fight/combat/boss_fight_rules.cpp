#include "fight/combat/boss_fight_rules.h"

#include <algorithm>
#include <cmath>

#include "data/characters/boss_fights.h"
#include "fight/characters/character_instance.h"
#include "fight/combat/damage.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/boss_fight.h"
#include "fight/events/skill_events.h"
#include "fight/skills/skill.h"
#include "player/profile/districts.h"
#include "player/tables/database.h"

namespace GameLogic {
namespace {
const data::BossFightData& rules() { return database<data::BossFightConfig>().rules(); }

// Whether a boss that the player has beaten before falls to his first skill. The last three before his
// farthest district do not, or the next one would suddenly be much harder.
bool fallsToFirstSkill() {
  constexpr int lastDistricts = 9;  // three bosses: every third district has one
  return wasWonBefore(player(), activeRun()->Floor + lastDistricts);
}
}  // namespace

void BossFightRules::enabled() {
  on(skillEvents().CharacterSkillChargeUpStarted, &BossFightRules::onChargeUp);
  on(skillEvents().CharacterSkillActivated, &BossFightRules::onSkillTapped);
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
// health evenly during the shortest fight, except for what interruptions take. Most known bosses fall to the
// first skill instead, and to the next hit after a skill that has not hit them: some skills only help the
// squad.
double BossFightRules::healthLeftToBoss(const CharacterInstance& boss, const Blow& blow) const {
  const auto leader = activeMonster();
  const bool isSkillRunning = leader && leader->IsExecutingSkill;
  const bool hasSkillHit = m_hasUsedSkill && (blow.skill || !isSkillRunning);
  if (hasSkillHit && wasBeatenBefore(boss) && fallsToFirstSkill()) return 0;
  const double lost = m_seconds / rules().m_shortestFight + m_interruptions * rules().m_interruptionTakes;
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
  if (character->IsBoss) m_charged.push_back({character->ChargedSkill});
}

// Returns what a boss's hit does to a monster of the squad. The first hit of a charged skill takes a fixed
// part of the monster's health, and its other hits take nothing. All other hits take at most m_mostOfHit.
BossFightRules::Hit BossFightRules::hitByBoss(const CharacterInstance& target, const Skill* skill,
                                              double damage, double share) {
  const double all = target.MaxLife();
  const auto charged =
      std::ranges::find(m_charged.rbegin(), m_charged.rend(), Ref(skill), &ChargedSkill::skill);
  if (!skill || charged == m_charged.rend())
    return {.damage = std::min(damage, all * rules().m_mostOfHit * damageFactor())};
  if (std::ranges::count(charged->hit, Ref(target))) return {};
  charged->hit.emplace_back(target);
  return {.damage = all * rules().m_chargedSkillTakes * share, .wasCharged = true};
}
}  // namespace GameLogic
