#include "fight/combat/boss_fight_rules.h"

#include <algorithm>
#include <ranges>

#include "data/characters/boss_fights.h"
#include "fight/characters/enemy_instance_data.h"
#include "fight/combat/damage.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/boss_fight.h"
#include "fight/events/combat_events.h"
#include "fight/events/skill_events.h"
#include "fight/skills/skill.h"
#include "player/tables/database.h"

namespace GameLogic {
namespace {
const data::BossFightData& rules() { return database<data::BossFightConfig>().rules(); }
}  // namespace

void BossFightRules::enabled() {
  on(skillEvents().CharacterSkillChargeUpStarted, &BossFightRules::onChargeUp);
  on(skillEvents().CharacterSkillActivated, &BossFightRules::onSkillTapped);
  on(skillEvents().CharacterSkillFinishedExecuting, &BossFightRules::onSkillEnded);
  on(combatEvents().CharacterDealtDamage, &BossFightRules::onDealtDamage);
}

void BossFightRules::fixedStep() {
  std::erase_if(m_charged, [](auto& skill) { return !skill.boss || skill.boss->IsDead; });
  const auto room = activeRoom();
  if (room && room->MainBossSummoned) {
    if (isFighting()) m_seconds += clock().delta;
  } else {
    m_seconds = 0;
    m_firstBlow.reset();
    m_shortenedBy = 0;
    m_isDecided = false;
  }
}

void BossFightRules::onDealtDamage(const DealtDamage& hit) {
  if (hit.target->IsBoss && !m_firstBlow) m_firstBlow = m_seconds;
  if (!hit.source || !hit.target->IsMonster || !hit.target->IsPlayerCharacter) return;
  ChargedSkill* skill = findChargedSkill(*hit.source, hit.skill.get());
  if (!skill) return;
  skill->hits.emplace_back(hit.target, hit.amount);
  skill->hasHitLeader |= hit.target->IsPrimaryPlayerCharacter();
}

double BossFightRules::secondsSinceFirstBlow() const { return m_seconds - m_firstBlow.value_or(m_seconds); }

BossFightRules::Hit BossFightRules::apply(Fighter source, const CharacterInstance& target, const Blow& blow,
                                          double share) {
  Hit hit{.damage = blow.amount * damageFactor()};
  if (source && target.IsMonster && target.IsPlayerCharacter)
    hit = hitOnSquad(*source, target, blow.skill.get(), hit.damage, share);
  if (!target.IsBoss) return hit;
  const bool isFirstHitOfSkill = hit.damage > 0 && blow.skill && std::erase(m_tapped, blow.skill) > 0,
             isKnown = wasBeatenBefore(target);
  m_isDecided |= isFirstHitOfSkill;
  if (m_isDecided && isKnown) return {.damage = std::max(hit.damage, target.CurrentHp)};
  if (isFirstHitOfSkill) m_shortenedBy += rules().m_skillShortensFight;
  hit.leaves = healthLeftToBoss(target);
  return hit;
}

// Returns the factor for all damage. It grows in a long boss fight, which might otherwise never end. Both
// sides hit harder, so that the same one wins.
double BossFightRules::damageFactor() const {
  return 1 + std::max(0., m_seconds - rules().m_damageGrowsAfter) * rules().m_damageGrowth;
}

void BossFightRules::onSkillTapped(const SkillUse& use) {
  std::erase_if(m_tapped, [&](auto& skill) { return !skill || skill == use.skill; });
  m_tapped.push_back(use.skill);
}

// Lets a tapped skill that has not hit the boss decide the fight against a known one when it ends. Some
// skills only help the squad.
void BossFightRules::onSkillEnded(Fighter user, data::SkillType type) {
  m_isDecided |= std::ranges::any_of(
      m_tapped, [&](auto& skill) { return skill && skill->SkillType == type && skill->Caster() == user; });
}

// Returns how many hit points the next hit must leave the boss. However strong the squad is, the boss loses
// its health evenly during the shortest fight. The player shortens this fight by skills and interruptions.
double BossFightRules::healthLeftToBoss(const CharacterInstance& boss) const {
  if (!boss.EnemyInstanceData || !activeRoom()->MainBossSummoned) return 0;
  const double fought = secondsSinceFirstBlow() + m_shortenedBy;
  return boss.MaxLife() * std::max(0., 1 - fought / rules().m_shortestFight);
}

// ---- What a boss does to the squad

void BossFightRules::onChargeUp(Fighter character, float, float) {
  if (!character->IsBoss) return;
  ChargedSkill& charged = m_charged.emplace_back(character);
  for (auto& skill : character->Skills) {
    if (skill->IsOnCooldown()) charged.others.emplace_back(*skill);
  }
}

void BossFightRules::onInterrupted(const CharacterInstance& boss) {
  m_shortenedBy += rules().m_interruptionShortensFight;
  const auto last = std::ranges::find(m_charged.rbegin(), m_charged.rend(), &boss,
                                      [](auto& skill) { return skill.boss.get(); });
  if (last != m_charged.rend()) m_charged.erase(std::next(last).base());
}

BossFightRules::ChargedSkill* BossFightRules::findChargedSkill(const CharacterInstance& boss,
                                                               const Skill* skill) {
  if (!skill) return nullptr;
  for (auto& charged : std::views::reverse(m_charged)) {
    if (charged.boss.get() == &boss && !std::ranges::count(charged.others, skill, &Ref<const Skill>::get))
      return &charged;
  }
  return nullptr;
}

// Returns what a hit on a monster of the squad does. A boss's ordinary hit takes at most m_mostOfHit. All
// hits of a charged skill that the player has not interrupted together take at most m_mostOfChargedSkill. The
// first one on the active monster takes at least m_leastOfChargedSkill, but it leaves the monster as much of
// its health as it takes.
BossFightRules::Hit BossFightRules::hitOnSquad(const CharacterInstance& source,
                                               const CharacterInstance& target, const Skill* skill,
                                               double damage, double share) {
  if (!source.IsBoss) return {.damage = damage};
  const double most = rules().m_mostOfChargedSkill, least = rules().m_leastOfChargedSkill;
  const ChargedSkill* charged = findChargedSkill(source, skill);
  const double all = target.MaxLife();
  if (!charged) return {.damage = std::min(damage, all * rules().m_mostOfHit * damageFactor())};
  double left = all * most;
  for (auto& [monster, taken] : charged->hits) {
    if (monster.get() == &target) left -= taken;
  }
  const bool isLeader = target.IsPrimaryPlayerCharacter();
  const bool isFirst = isLeader ? !charged->hasHitLeader : charged->hits.empty();
  if (isLeader && isFirst)
    damage = std::max(damage, std::min(target.CurrentHp - all * least, all * least * share));
  return {.damage = std::min(damage, std::max(0., left)), .wasCharged = isFirst};
}
}  // namespace GameLogic
