#include "fight/skills/skill_processor.h"

#include <algorithm>

#include "engine/scene/scene.h"
#include "fight/characters/character_instance.h"
#include "fight/events/skill_events.h"
#include "fight/skills/skill_parts.h"

namespace GameLogic::Skills {
SkillProcessor::~SkillProcessor() = default;

void SkillProcessor::AddManagedSkill(Skill& skill) {
  if (!std::ranges::count(m_skills, Ref(skill))) m_skills.push_back(skill);
}
void SkillProcessor::RemoveSkill(Skill& skill) { std::erase(m_skills, Ref(skill)); }

void SkillProcessor::onSkillDestroyed(const Skill& skill) {
  std::erase_if(m_skills, [&](auto& one) { return !one || one.get() == &skill; });
  for (auto* abilities : {&m_activeAbilities, &m_others}) {
    for (auto& ability : *abilities) {
      if (ability->Skill.get() == &skill) ability->ForceStop();
    }
  }
}

void SkillProcessor::ResetCooldowns() {
  for (auto& skill : m_skills) {
    if (skill) skill->ResetCooldown();
  }
}

// ---- Using a skill

bool SkillProcessor::WillPassPrecondition(const Skill& skill) const {
  auto& sequences = skill.sharedParts()->sequences;
  return sequences.empty() || sequences.front().precondition.IsTriggered();
}

bool SkillProcessor::canUseIgnoringPrecondition(const Skill& skill) const {
  const auto caster = skill.Caster();
  const bool isBusy = caster && (caster->IsExecutingSkill || caster->IsExecutingAnimation);
  return !isBusy && !skill.IsOnCooldown() && skill.sequenceCount() > 0;
}

bool SkillProcessor::canActivateNow(const Skill& skill) const {
  return canUseIgnoringPrecondition(skill) && WillPassPrecondition(skill);
}

Ref<ActiveAbility> SkillProcessor::GetActiveAbility(const Skill& skill) const {
  for (auto& ability : m_activeAbilities) {
    if (ability->Skill.get() == &skill && !ability->IsCompleted) return ability.get();
  }
  return {};
}

void SkillProcessor::ActivateSequence(Skill& skill) {
  AddManagedSkill(skill);
  if (!canActivateNow(skill)) return;
  if (const auto running = GetActiveAbility(skill)) return running->IncrementSequence();
  startNewAbility(skill, &ActiveAbility::ExecuteSequencesRoutine, m_activeAbilities);
}
void SkillProcessor::ActivatePassive(Skill& skill) {
  startNewAbility(skill, &ActiveAbility::ExecutePassiveRoutine, m_others);
}
void SkillProcessor::ActivateStateSteps(Skill& withEndedStates) {
  startNewAbility(withEndedStates, &ActiveAbility::ExecuteStepRoutine, m_others);
}

void SkillProcessor::startNewAbility(Skill& skill, ::Routine<> (ActiveAbility::*routine)(),
                                     std::vector<std::shared_ptr<ActiveAbility>>& addTo) {
  const auto ability = std::make_shared<ActiveAbility>(skill);
  addTo.push_back(ability);
  m_routineHandler->start(ability->Routine, (*ability.*routine)());
}

// ---- Stopping and rebuilding skills

void SkillProcessor::StopSkill(Skill& skill) {
  if (const auto running = GetActiveAbility(skill)) running->ForceStop();
  skill.CleanUp();
  skillEvents().SkillStopped(skill);
  skill.deactivateStates();
}

void SkillProcessor::StopCharacterSkills(CharacterInstance& character, bool triggerCooldown) {
  const auto skills = character.Skills;
  for (auto& skill : skills) {
    StopSkill(*skill);
    if (triggerCooldown) skill->StartCooldown();
  }
  character.IsExecutingSkill = character.IsExecutingMovement = character.IsExecutingAnimation = false;
}

void SkillProcessor::StopAll() {
  const auto skills = m_skills;
  for (auto& skill : skills) {
    if (skill) StopSkill(*skill);
  }
}

void SkillProcessor::RebuildSkillOfCharacter(CharacterInstance& character) {
  const auto skills = character.Skills;
  for (auto& skill : skills) skill->Rebuild();
}

// ---- Updates of all skills

void SkillProcessor::Update(float dt) {
  const auto skills = m_skills;
  for (auto& skill : skills) {
    if (!skill) continue;
    skill->Update(dt);
    const auto caster = skill ? skill->Caster() : nullptr;
    if (skill && (!caster || !caster->Character)) RemoveSkill(*skill);
  }
  updateAbilities(dt);
}

void SkillProcessor::updateAbilities(float dt) {
  std::erase_if(m_skills, [](auto& skill) { return !skill; });
  const auto abilities = m_activeAbilities;
  for (auto& ability : abilities) ability->Update(dt);
  const auto isOver = [](auto& ability) { return ability->IsCompleted || !ability->Routine.running(); };
  std::erase_if(m_activeAbilities, isOver);
  std::erase_if(m_others, isOver);
}

// ---- Stopping and updating squad perks

void PerkProcessor::StopSkill(Skill& skill) {
  if (const auto running = GetActiveAbility(skill)) running->ForceStop();
}

void PerkProcessor::StopCharacterSkills(CharacterInstance& character, bool) {
  const auto skills = character.Skills;
  for (auto& skill : skills) StopSkill(*skill);
  character.IsExecutingSkill = character.IsExecutingMovement = character.IsExecutingAnimation = false;
}

void PerkProcessor::Update(float dt) {
  const auto skills = m_skills;
  for (auto& skill : skills) {
    if (skill) skill->Update(dt);
  }
  updateAbilities(dt);
}
}  // namespace GameLogic::Skills
