#include "fight/commands/skills.h"

#include <algorithm>

#include "data/balance/curves.h"
#include "data/config/skills.h"
#include "data/enums/resource_type.h"
#include "fight/commands/character_control.h"
#include "fight/events/skill_events.h"
#include "fight/skills/skill_processor.h"
#include "fight/skills/status_effects.h"
#include "player/binder.h"
#include "player/commands/deal.h"
#include "player/game_state.h"
#include "player/profile/player.h"

namespace GameLogic {
using data::SkillType;

void CmdAssignActiveSkill(CharacterInstance& character, SkillType type) {
  if (!getSkillInstance(character, type)) character.SkillInstances.emplace_back().SkillType = type;
  const auto groupOf = [](SkillType skill) { return App::ConfigSkills::SHARED_DATA(skill).Group; };
  std::erase_if(character.ActiveSkillTypes,
                [&](SkillType other) { return other != SkillType::NONE && groupOf(other) == groupOf(type); });
  character.ActiveSkillTypes.push_back(type);
  CmdInspectSkill(*getSkillInstance(character, type));
  skillEvents().CharacterSkillsChanged(character);
}

bool CmdActivateSkill(CharacterInstance& character, size_t slot) {
  const bool isHeld = character.IsDead || character.Stunned() || character.Silenced() ||
                      character.SkillsLocked.on() || character.BlinkRoutine.running() ||
                      GetHasCapabilityRestriction(character, data::ActiveStatusEffectType::DisableSkillInput);
  if (slot >= character.Skills.size() || isHeld) return false;
  const auto skill = character.Skills[slot];
  auto& processor = skill->SkillProcessor;
  if (!processor.canActivateNow(*skill)) return false;
  if (character.isAttacking()) CmdStopAttack(character);
  // While this timer runs, the AI does not move the character: it would stand idle after the skill.
  character.AttackCooldownTimer = 0;
  processor.ActivateSequence(*skill);
  skillEvents().CharacterSkillActivated(
      {.character = character, .skill = skill.get(), .SkillID = int(slot), .TargetCharacter = character});
  return true;
}

void CmdInspectSkill(SkillInstance& skill) {
  skill.InspectedByPlayer = true;
  skillEvents().SkillInspected(skill);
}

void teachActiveMonster(SkillType type) {
  const auto monster = activeMonster();
  if (!monster) return;
  auto* skill = getSkillInstance(*monster, type);
  if (!skill) skill = &monster->SkillInstances.emplace_back();
  skill->SkillType = type;
  skill->Rank = 1;
}

bool CmdRankUpSkill(CharacterInstance& character, SkillInstance& skill) {
  if (!payAtOnce(
          {.resources = {{data::ResourceType::Dust, App::ConfigMeta::SkillUpgradeDustCost(skill.Rank + 1)}}}))
    return false;
  ++skill.Rank;
  if (character.IsPlayerCharacter) player().progress.SkillRanks[skill.SkillType] = skill.Rank;
  skillEvents().CharacterSkillRankUpped(character, skill);
  return true;
}
}  // namespace GameLogic
