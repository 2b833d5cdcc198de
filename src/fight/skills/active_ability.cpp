#include "fight/skills/active_ability.h"

#include <algorithm>

#include "data/characters/bodies.h"
#include "fight/characters/physics_body.h"
#include "fight/events/skill_events.h"
#include "fight/skills/actions/actions.h"
#include "fight/skills/skill.h"
#include "fight/skills/skill_parts.h"
#include "fight/skills/skill_processor.h"
#include "player/game_state.h"
#include "player/profile/player.h"

namespace GameLogic {
using data::TargetGroupType;

namespace {
constexpr double betweenSteps = 0.1, longestPassive = 1;

// Marks the caster as busy with a skill while an object of this struct exists.
struct Busy {
  Fighter caster;
  explicit Busy(Fighter who) : caster(who) {
    if (caster) caster->IsExecutingSkill = true;
  }
  Busy(const Busy&) = delete;
  ~Busy() {
    if (caster) caster->IsExecutingSkill = caster->IsExecutingAnimation = false;
  }
};
}  // namespace

ActiveAbility::ActiveAbility(GameLogic::Skill& skill)
    : Skill(skill), Processor(skill.SkillProcessor), Parts(skill.sharedParts()) {}

Fighter ActiveAbility::Caster() const { return Skill ? Skill->Caster() : nullptr; }

// ---- Characters that the skill's actions have found

std::vector<Fighter>& ActiveAbility::GetTargetGroup(TargetGroupType group) {
  const auto caster = Caster();
  if (caster && group == TargetGroupType::Attacked) return caster->AttackedCharacters;
  if (caster && group == TargetGroupType::AttackedBy) return caster->AttackedByCharacters;
  auto& found = m_targets[group];
  const auto isOfSquad = [](Fighter one) { return one && one->IsPlayerCharacter; };
  if (!Processor.isForSquadPerks() || !std::ranges::any_of(found, isOfSquad)) return found;
  // A squad perk that acts on the player's side acts on his whole squad. Return a copy of the squad's list,
  // because callers may change it.
  return m_squad = player().squad.CharacterInstances;
}

std::vector<Fighter> ActiveAbility::targets(TargetGroupType group) {
  std::vector<Fighter> living = GetTargetGroup(group);
  std::erase_if(living, [](auto& one) { return !one || one->IsDead || !one->Character; });
  return living;
}

void ActiveAbility::recordSelectedTargets(const std::vector<Fighter>& selected) {
  m_lastSelected = selected;
  for (auto& one : selected) {
    if (!std::ranges::count(m_allSelected, one)) m_allSelected.push_back(one);
  }
}

// ---- The time in which the player can tap the skill again

float ActiveAbility::UsableTimeRemainingNormalized() const {
  return m_usableTime > 0 ? UsableTimeRemaining() / m_usableTime : 0;
}
float ActiveAbility::NextSequenceUsableTime() const {
  const auto& sequences = Parts->sequences;
  return SequenceIndex + 1 < sequences.size() ? sequences[SequenceIndex + 1].data.m_usableTime : 0;
}

// ---- The caster's animation clip

void ActiveAbility::play(data::SkillAnimationType animation) {
  const auto caster = Caster();
  if (!caster) return;
  m_clipLength = data::clipLength(caster->Prefab(), data::clipOf(animation));
  m_clipBegan = Processor.RoutineHandler().clock().time;
  skillEvents().CharacterSkillPlayActivated(caster, animation);
  // Only an active skill sets IsExecutingSkill. So the animation of a passive skill does not keep the caster
  // busy.
  caster->IsExecutingAnimation = caster->IsExecutingSkill;
}

std::optional<float> ActiveAbility::clipProgress() const {
  if (m_clipBegan < 0) return {};
  if (m_clipLength <= 0) return 1;
  return float((Processor.RoutineHandler().clock().time - m_clipBegan) / m_clipLength);
}

// ---- Running and stopping the skill's actions

void ActiveAbility::Update(float dt) {
  if (IsCompleted) return;
  for (auto& sequence : Parts->sequences) {
    for (auto& step : sequence.steps) step.trigger.Update(dt);
  }
}

Routine<> ActiveAbility::ExecuteSequencesRoutine() {
  const size_t count = Parts->sequences.size();
  for (size_t current = SequenceIndex; current < count; current = SequenceIndex) {
    const bool isLast = current + 1 == count;
    if (isLast) Skill->StartCooldown();
    co_await ExecuteSequenceStep(&Parts->sequences[current]);
    if (isLast) break;

    m_timeWaited = 0;
    m_usableTime = Parts->sequences[current + 1].data.m_usableTime;
    while (SequenceIndex == current && m_timeWaited < m_usableTime) {
      m_timeWaited += float(Processor.RoutineHandler().clock().delta);
      co_await nextFrame();
    }
    m_timeWaited = m_usableTime = 0;
    if (SequenceIndex != current) continue;
    // The skill was not used again in time, so its remaining sequences of actions are left out.
    Skill->StartCooldown();
    break;
  }
  Ground.clear();
  IsCompleted = true;
}

Routine<> ActiveAbility::ExecuteSequenceStep(SkillFunction* sequence) {
  const auto clearAll = [sequence] {
    for (auto& step : sequence->steps) step.trigger.ClearRunningStats();
  };
  {
    const Busy busy(Caster());
    for (auto& step : sequence->steps) {
      if (!step.trigger.IsTriggered(this)) {
        if (step.trigger.endsSequenceOnFail() || !step.trigger.CanWait()) break;
        co_await until([this, &step] { return step.trigger.IsTriggered(this); });
      }
      clearAll();
      co_await perform(&step.actions);
      co_await seconds(betweenSteps);
    }
  }
  clearAll();
  skillEvents().CharacterSkillFinishedExecuting(Caster(), Skill->SkillType);
}

std::optional<Routine<>> ActiveAbility::begin(SkillAction& action) {
  return std::visit([&](const auto& values) { return GameLogic::begin(values, *this, action); },
                    action.data.m_values);
}

Routine<> ActiveAbility::perform(std::vector<SkillAction>* actions) {
  for (auto& action : *actions) {
    if (auto lasting = begin(action)) co_await std::move(*lasting);
  }
}

void ActiveAbility::ForceStop() {
  IsCompleted = true;
  Routine.stop();
}

// ---- Passives, and the steps that run when a SkillState ends

// Passives are actions that start by themselves. Runs those whose conditions hold, all at the same time.
Routine<> ActiveAbility::ExecutePassiveRoutine() {
  for (auto& passive : Parts->passives) {
    if (Parts->isPassiveActive(passive)) m_passives.push_back(Skill->startUntilStopped(runPassive(&passive)));
  }
  co_await until(
      [this] { return std::ranges::none_of(m_passives, [](auto& one) { return one.running(); }); });
  IsCompleted = true;
}

Routine<> ActiveAbility::runPassive(SkillFunction* passive) {
  double left = longestPassive;
  for (auto& step : passive->steps) {
    if (!step.trigger.IsTriggered()) co_return;
    step.trigger.ClearRunningStats();
    for (auto& action : step.actions) {
      auto lasting = begin(action);
      if (!lasting) continue;
      m_passives.push_back(Skill->startUntilStopped(std::move(*lasting)));
      co_await nextFrame();
      if ((left -= Processor.RoutineHandler().clock().delta) <= 0) co_return;
    }
  }
}

Routine<> ActiveAbility::ExecuteStepRoutine() {
  for (auto& state : Parts->states) {
    if (state.isActive || !state.hasEnded) continue;
    state.hasEnded = false;
    const auto caster = Caster();
    if (!caster || caster->IsDead) continue;
    for (auto& step : state.steps) co_await perform(&step.actions);
  }
  IsCompleted = true;
}
}  // namespace GameLogic
