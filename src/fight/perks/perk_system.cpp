#include "fight/perks/perk_system.h"

#include <cmath>

#include "core/timing/rhythm.h"
#include "data/config/perks.h"
#include "fight/buffs/buff.h"
#include "fight/characters/perks.h"
#include "fight/combat/character_spawning_system.h"
#include "fight/combat/damage.h"
#include "fight/combat/death_system.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/events/combat_events.h"
#include "fight/events/skill_events.h"
#include "fight/perks/reactions.h"
#include "fight/perks/rule_reactions.h"
#include "fight/perks/runestones.h"
#include "fight/perks/skills.h"
#include "fight/skills/skill.h"
#include "player/binder.h"
#include "player/characters/character.h"
#include "player/events/collection_events.h"
#include "player/items/owned_runestones.h"
#include "player/profile/player.h"

namespace GameLogic {
using data::DamageType, data::PerkType, data::SkillType;

void PerkSystem::enabled() {
  m_pulse.set(App::ConfigPerks::PassiveDamage.Interval);
  on(combatEvents().BuffStarted, &PerkSystem::onBuffStarted);
  on(combatEvents().BuffEnded, &PerkSystem::onBuffEnded);
  on(skillEvents().CharacterSkillActivated, &PerkSystem::onSkillActivated);
  on(combatEvents().CharacterMeleeAttackContact, &PerkSystem::onMeleeContact);
  on(combatEvents().CharacterDealtDamage, &PerkSystem::onDealtDamage);
  on(combatEvents().CharacterKilled, &PerkSystem::onKilled);
  on(combatEvents().CharacterRevived, &PerkSystem::onRevived);
  on(combatEvents().CharacterHpGained, &PerkSystem::onHpGained);
  on(collectionEvents().ItemEquipped, &PerkSystem::onItemEquipped);
  on(collectionEvents().PetLevelUpped, &PerkSystem::onPetLevelUpped);
  on(collectionEvents().PetSelected, &PerkSystem::onPetSelected);
}

void PerkSystem::fixedStep() {
  const auto monster = activeMonster();
  if (!isFighting() || !monster || monster->IsDead || !tickRepeating(m_pulse, float(clock().delta))) return;
  runPerkReactions(Moment::Pulse, {.system = *this, .holder = *monster});
}

// ---- Events of the fight, and reflected damage

void PerkSystem::onBuffStarted(Fighter character, Ref<Buff> buff) {
  const auto by = buff->SourceCharacter;
  if (buff->Freezes && by && by != character)
    runPerkReactions(Moment::Freezes, {.system = *this, .holder = *by, .other = character});
}

void PerkSystem::onBuffEnded(Fighter character, Ref<Buff> buff) {
  const auto by = buff->SourceCharacter;
  if (buff->DamagePerSecond > 0 && by && by->IsPrimaryPlayerCharacter())
    runPerkReactions(Moment::PoisonEnds, {.system = *this, .holder = *by, .other = character});
}

void PerkSystem::onSkillActivated(const SkillExecutionStats& use) {
  if (!use.character || !use.character->IsPrimaryPlayerCharacter()) return;
  const SkillType type = use.skill ? skillTypeOf(*use.character, *use.skill) : use.skillType;
  runPerkReactions(Moment::UsesSkill, {.system = *this, .holder = *use.character, .skill = type});
  strengthenByRunRulesAfterSkill(*use.character);
}

void PerkSystem::onMeleeContact(const MeleeAttack& attack) {
  if (attack.source && attack.source->IsPrimaryPlayerCharacter())
    runPerkReactions(Moment::BeforeMeleeHit,
                     {.system = *this, .holder = *attack.source, .other = attack.target});
}

void PerkSystem::onDealtDamage(const DealtDamage& blow) {
  if (m_isDeflecting.on()) return;
  const Fighter source = blow.source, target = blow.target;
  if (source) {
    const Occasion hits{.system = *this, .holder = *source, .other = target, .blow = &blow};
    const bool withHands = blow.damageType == DamageType::Melee || blow.damageType == DamageType::Ranged;
    if (source->IsPet) runPerkReactions(Moment::PetHits, hits);
    if (source->IsPlayerCharacter && source->IsSupport) {
      onHitByHelper(*source, blow);
    } else if (blow.skill) {
      Occasion bySkill = hits;
      bySkill.skill = skillTypeOf(*source, *blow.skill);
      runPerkReactions(Moment::HitsBySkill, bySkill);
    } else if (withHands) {
      runPerkReactions(Moment::Hits, hits);
    }
    if (source) runPerkReactions(Moment::DealsDamage, hits);
  }
  if (!target) return;
  if (target->IsPrimaryPlayerCharacter() || target->IsBoss)
    runPerkReactions(Moment::IsHurt, {.system = *this, .holder = *target, .other = source, .blow = &blow});
  if (!source || !target) return;
  if (target->IsPrimaryPlayerCharacter())
    weakenByRunRulesAfterHit(*target, *source);
  else if (source->IsPlayerCharacter)
    deflect(*target, *source, deflectedShareByRunRules(blow.damageType), blow);
}

// Runs the perks of the active monster that react to hits by its pet, or by a bat that a perk has called.
void PerkSystem::onHitByHelper(const CharacterInstance& helper, const DealtDamage& blow) {
  const auto monster = activeMonster();
  if (!monster) return;
  const Occasion hits{.system = *this, .holder = *monster, .other = blow.target, .blow = &blow};
  if (helper.IsPet) runPerkReactions(Moment::PetHits, hits);
  if (helper.Character->Id == "CRITTERBAT") runPerkReactions(Moment::BatHits, hits);
}

void PerkSystem::onKilled(const Kill& kill) {
  const auto monster = activeMonster();
  if (!kill.killer || !monster) return;
  const Occasion fall{
      .system = *this, .holder = *monster, .other = kill.target, .place = kill.target->PositionAtTimeOfDeath};
  if (kill.target->IsSupport) runPerkReactions(Moment::HelperDies, fall);
  runPerkReactions(Moment::AnybodyDies, fall);
  if (kill.killer->IsPrimaryPlayerCharacter()) runPerkReactions(Moment::Kills, fall);
}

void PerkSystem::onRevived(Fighter character) {
  if (!character->IsPrimaryPlayerCharacter()) return;
  refreshPerkBoundCharacters(*character);
  runPerkReactions(Moment::IsRevived, {.system = *this, .holder = *character});
}

// Lets perks react to healing. Ignores silent healing: otherwise, healing perks could trigger each other for
// ever.
void PerkSystem::onHpGained(Fighter character, double amount, bool silent) {
  if (!silent) runPerkReactions(Moment::IsHealed, {.system = *this, .holder = *character, .amount = amount});
}

void PerkSystem::deflect(CharacterInstance& from, CharacterInstance& to, double share,
                         const DealtDamage& blow) {
  const double amount = std::nearbyint(share * blow.amount);
  if (!(amount > 0) || m_isDeflecting.on()) return;
  const auto hold = m_isDeflecting.hold();
  // If the hit has killed the deflecting character, name no source: a dead character cannot deal damage.
  const Fighter living = from.IsDead ? Fighter() : Fighter(from);
  combatEvents().CharacterDeflected(from);
  CmdDealDamageToCharacter(living, to, {.amount = amount, .damageType = blow.damageType});
}

// ---- Companions: characters that appear because of a perk

void PerkSystem::onItemEquipped(Fighter character, Ref<ItemInstance>, Ref<ItemInstance>) {
  if (character) refreshPerkBoundCharacters(*character);
}

void PerkSystem::refreshPerkBoundCharacters(CharacterInstance& perkHolder) {
  std::erase_if(m_companions, [](auto& one) { return !one.second || one.second->IsDead; });
  std::vector<PerkType> held;
  forEachPerk(perkHolder, [&](const PerkInstance& perk) {
    if (!App::ConfigPerks::PERK_BOUND_CHARACTERID(perk.Type).empty()) held.push_back(perk.Type);
  });
  for (const PerkType perk : held) {
    if (m_companions.contains(perk)) continue;
    if (const auto one = Binder::CharacterSpawningSystem->summonPerkBoundCharacter(perkHolder, perk))
      m_companions[perk] = one;
  }
  for (auto& [perk, companion] : std::map(m_companions)) {
    if (std::ranges::count(held, perk) > 0) continue;
    m_companions.erase(perk);
    Binder::DeathSystem->killCharacter(*companion, {.instant = true});
  }
}

// ---- Runestones that come with a pet

void PerkSystem::onPetLevelUpped(const std::string&) { refreshRunestoneSelections(player()); }
void PerkSystem::onPetSelected(Ref<PetInstanceData>) { refreshRunestoneSelections(player()); }
}  // namespace GameLogic
