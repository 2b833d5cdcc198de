#include "logic/commands/skills.h"

#include "data/config/skills.h"
#include "logic/events/skill_events.h"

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

void CmdInspectSkill(SkillInstance& skill) {
  skill.InspectedByPlayer = true;
  skillEvents().SkillInspected(skill);
}
}  // namespace GameLogic
