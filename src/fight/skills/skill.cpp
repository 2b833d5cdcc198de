#include "fight/skills/skill.h"

#include <algorithm>
#include <utility>

#include "data/config/app.h"
#include "engine/loop/trace.h"
#include "fight/characters/character_instance.h"
#include "fight/perks/skills.h"
#include "fight/skills/skill_parts.h"
#include "fight/skills/skill_processor.h"
#include "fight/skills/skill_system.h"
#include "player/binder.h"
#include "player/characters/monster_instance_data.h"
#include "player/profile/player.h"

namespace GameLogic {
Skill::Skill(Skills::SkillProcessor& processor, Fighter caster, const data::SkillData& data, SkillTree tree)
    : SkillProcessor(processor),
      Data(data),
      TreeProgress(std::move(tree)),
      Origin(processor.isForSquadPerks() ? StatusEffectOriginEnum::PERK : StatusEffectOriginEnum::SKILL),
      m_processor(processor),
      m_caster(caster),
      m_parts(std::make_shared<SkillParts>(*this, data, TreeProgress)),
      m_cooldown(m_parts->data.m_cooldown) {
  processor.AddManagedSkill(*this);
}
Skill::~Skill() {
  CleanUp();
  if (m_processor) m_processor->onSkillDestroyed(*this);
}

Fighter Skill::Caster() const {
  return m_caster || !SkillProcessor.isForSquadPerks() ? m_caster : activeMonster();
}
size_t Skill::sequenceCount() const { return m_parts->sequences.size(); }
bool Skill::canUseNextSequence() const {
  const auto ability = SkillProcessor.GetActiveAbility(*this);
  return ability && ability->IsInSequenceUsableTime();
}
bool Skill::IsMultiAbilitySkill() const { return m_parts->data.m_containsMultiAbilities; }
std::optional<data::SkillAnimationType> Skill::firstAnimation() const {
  for (auto& sequence : m_parts->sequences) {
    for (auto& step : sequence.steps) {
      for (auto& action : step.actions) {
        if (const auto* play = std::get_if<data::SkillAction_PlayAnimation>(&action.data.m_values))
          return play->animation;
      }
    }
  }
  return {};
}

// ---- Cooldown of the skill

float Skill::NormalizedCooldownTimeRemaining() const {
  return m_cooldown > 0 ? CooldownTimeRemaining / m_cooldown : 0;
}
float Skill::cooldownBeforePerks() const { return m_parts->data.m_cooldown; }

void Skill::StartCooldown() {
  TimeElapsed = 0;
  m_cooldown = m_cooldownOverride >= 0 ? m_cooldownOverride : cooldownBeforePerks();
  const auto& player = Binder::GameState.Player;
  const bool isAlone = m_caster && m_caster->IsMonster && player && player->squad.Loadout.IsSolo();
  if (isAlone && Data.m_soloCooldown > 0) m_cooldown = Data.m_soloCooldown;
  if (m_caster) m_cooldown = cooldownWithPerks(*m_caster, *this, m_cooldown, m_extraUses);
  if (App::ConfigApp::CHEAT_NO_SKILL_COOLDOWNS) m_cooldown = 0.01f;
  CooldownTimeRemaining = m_cooldown;
  if (m_caster && m_caster->IsPlayerCharacter)
    trace("SkillCools", {{"skill", std::string_view(Data.m_id)}, {"seconds", CooldownTimeRemaining}});
}

void Skill::ReduceCooldownByPercentage(float share) {
  CooldownTimeRemaining = std::max(0.f, CooldownTimeRemaining - cooldownBeforePerks() * share);
}
void Skill::OverrideCooldown(float factor) { m_cooldownOverride = Data.m_cooldown * factor; }

// ---- States of the skill

void Skill::ActivateState(std::string_view id) {
  for (auto& state : m_parts->states) {
    if (state.data.m_id != id) continue;
    state.isActive = true;
    state.hasEnded = false;
    state.time = 0;
    state.nodes.clear();
    for (auto& node : state.data.m_nodes) {
      if (node.m_isEnabled) state.nodes.push_back(&node);
    }
  }
}

void Skill::DeactivateState(std::string_view id) {
  const auto parts = m_parts;  // a copy: the actions at the end of a state may replace m_parts
  for (auto& state : parts->states) {
    if (state.data.m_id == id) end(state);
  }
}
void Skill::deactivateStates() {
  const auto parts = m_parts;
  for (auto& state : parts->states) end(state);
}

void Skill::end(SkillState& state) {
  if (!state.isActive) return;
  state.isActive = false;
  state.nodes.clear();
  state.hasEnded = true;
  SkillProcessor.ActivateStateSteps(*this);
}

// ---- Updating and rebuilding the skill, and going on to its next sequence of steps

void Skill::Update(float dt) {
  CooldownTimeRemaining -= dt;
  TimeElapsed += dt;
  const auto parts = m_parts;
  for (auto& state : parts->states) {
    if (!state.isActive || state.data.m_duration == 0) continue;
    state.time += dt;
    if (state.time >= state.data.m_duration) end(state);
  }
  for (auto& passive : parts->passives) {
    if (!parts->isPassiveActive(passive) || !passive.precondition.IsTriggered()) continue;
    for (auto& step : passive.steps) {
      step.trigger.Update(dt);
      if (step.trigger.IsTriggeredNotEmpty()) SkillProcessor.ActivatePassive(*this);
    }
  }
}

void Skill::IncrementSequence() {
  m_sequenceIndex = (m_sequenceIndex + 1) % std::max<size_t>(1, sequenceCount());
}

// Builds the skill again from the monster's current skill tree, and ends the skill's cooldown. Abilities that
// are running keep the old SkillParts.
void Skill::Rebuild() {
  if (m_caster && m_caster->MonsterInstanceData) {
    for (auto& tree : m_caster->MonsterInstanceData->SkillTreeProgress) {
      if (tree.Identifier == Data.m_id) TreeProgress = tree;
    }
  }
  m_parts = std::make_shared<SkillParts>(*this, Data, TreeProgress);
  m_cooldown = cooldownBeforePerks();
  CooldownTimeRemaining = 0;
}

// ---- What the skill's actions start, and CleanUp() ends

RoutineHandle Skill::startUntilStopped(RoutineBody body) {
  std::erase_if(m_running, [](auto& routine) { return !routine.running(); });
  return m_running.emplace_back(SkillProcessor.RoutineHandler().start(std::move(body)));
}
void Skill::holdUntilStopped(Token token) { m_holds.push_back(std::move(token)); }

void Skill::lockSkillsOfCaster(bool lock) {
  const auto caster = Caster();
  m_lock = lock && caster ? caster->SkillsLocked.hold() : Token();
}

void Skill::CleanUp() {
  for (auto& routine : std::exchange(m_running, {})) routine.stop();
  m_holds.clear();
  m_lock.release();
}
}  // namespace GameLogic
