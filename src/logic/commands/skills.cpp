#include "logic/commands/skills.h"

#include "data/config/skills.h"
#include "logic/commands/character_control.h"
#include "logic/events/skill_events.h"
#include "logic/skills/skill_processor.h"
#include "logic/skills/status_effects.h"

namespace GameLogic {
using data::SkillType;

void CmdAssignActiveSkill(CharacterInstance& character, SkillType type) {
  if (!getSkillInstance(character, type)) character.SkillInstances.emplace_back().SkillType = type;
  const auto groupOf = [](SkillType skill) { return App::ConfigSkills::SHARED_DATA(skill).Group; };
  std::erase_if(character.ActiveSkillTypes, [&](SkillType other) { return groupOf(other) == groupOf(type); });
  character.ActiveSkillTypes.push_back(type);
  CmdInspectSkill(*getSkillInstance(character, type));
  skillEvents().CharacterSkillsChanged(character);
}

bool CmdActivateSkill(CharacterInstance& character, size_t slot) {
  const bool isHeld = character.IsDead || character.Stunned() || character.Silenced() ||
                      character.SkillsLocked.on() || character.BlinkRoutine.running() ||
                      isRestricted(character, data::ActiveStatusEffectType::DisableSkillInput);
  if (slot >= character.Skills.size() || isHeld) return false;
  const auto skill = character.Skills[slot];
  auto& processor = skill->SkillProcessor;
  if (!processor.canUse(*skill) || !processor.WillPassPrecondition(*skill)) return false;
  if (character.isAttacking()) CmdStopAttack(character);
  processor.ActivateSequence(*skill);
  skillEvents().CharacterSkillActivated(
      {.character = character, .skill = skill.get(), .SkillID = int(slot), .TargetCharacter = character});
  return true;
}

void CmdInspectSkill(SkillInstance& skill) {
  skill.InspectedByPlayer = true;
  skillEvents().SkillInspected(skill);
}
}  // namespace GameLogic
