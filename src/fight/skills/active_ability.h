#pragma once
#include <array>
#include <memory>
#include <optional>
#include <vector>

#include "data/skills/selection.h"
#include "engine/fields/per_member.h"
#include "engine/scene/routine.h"
#include "engine/scene/vector.h"
#include "fight/skills/ground_area.h"
#include "player/characters/fighter.h"

namespace data {
enum class SkillAnimationType : int;
}

namespace GameLogic {
namespace Skills {
class SkillProcessor;
}
class Skill;
struct SkillAction;
struct SkillFunction;
struct SkillParts;
struct SkillProcessingStep;

// One use of a skill, with one or more sequences of actions. Passive actions also run in an ActiveAbility.
class ActiveAbility : public Referable, public std::enable_shared_from_this<ActiveAbility> {
 public:
  const Ref<GameLogic::Skill> Skill;
  Skills::SkillProcessor& Processor;
  const std::shared_ptr<SkillParts> Parts;
  // The point from which MoveTargetsRelativeToPosition pushes characters away, or to which it pulls them.
  Vector3 TargetPositon;
  // Areas of the ground in which this use of the skill also damages houses and objects.
  std::vector<GroundArea> Ground;
  // The index of the skill's sequence of actions that is running or has run last.
  size_t SequenceIndex = 0;
  bool IsCompleted = false;
  RoutineHandle Routine;

  explicit ActiveAbility(GameLogic::Skill&);

  Fighter Caster() const;

  // ---- Targets of the skill's actions
  // Returns the characters in this group. For a squad perk, the result can be the whole squad instead.
  std::vector<Fighter>& GetTargetGroup(data::TargetGroupType);
  // Returns a copy of the group with only its living members. Use it in loops whose actions may change the
  // group.
  std::vector<Fighter> targets(data::TargetGroupType);
  void recordSelectedTargets(const std::vector<Fighter>& selected);
  const std::vector<Fighter>& GetAllPreviouslySelected() const { return m_allSelected; }
  const std::vector<Fighter>& GetMostRecentSelectedTargets() const { return m_lastSelected; }

  // ---- The time in which the player can tap the skill again, to start its next sequence of actions
  float UsableTimeRemaining() const { return m_usableTime - m_timeWaited; }
  // Returns the share that is left of the time for tapping the skill again: 1 at first, 0 or less at the end.
  float UsableTimeRemainingNormalized() const;
  bool IsInSequenceUsableTime() const { return UsableTimeRemainingNormalized() > 0; }
  // Returns for how many seconds the player can tap the skill again after this sequence; 0 if it is the last
  // one.
  float NextSequenceUsableTime() const;
  void IncrementSequence() { ++SequenceIndex; }

  // ---- Running the skill, and the caster's animation clip
  void play(data::SkillAnimationType);
  // Returns how far the clip is: 0 at its start, 1 or more at its end; none if no clip was started.
  std::optional<float> clipProgress() const;

  ::Routine<> ExecuteSequencesRoutine();
  ::Routine<> ExecutePassiveRoutine();
  // Runs the steps that follow the end of a SkillState, unless the caster is dead.
  ::Routine<> ExecuteStepRoutine();
  void Update(float dt);
  void ForceStop();

  // Runs the actions in their order, and waits for each that takes time.
  ::Routine<> perform(std::vector<SkillAction>* actions);

 private:
  ::Routine<> ExecuteSequenceStep(SkillFunction* sequence);
  ::Routine<> runPassive(SkillFunction* passive);
  std::optional<::Routine<>> begin(SkillAction&);

  PerMember<data::TargetGroupType, std::vector<Fighter>> m_targets;
  // A copy of the squad, which GetTargetGroup() returns for perks that act on the squad.
  std::vector<Fighter> m_squad;
  std::vector<Fighter> m_allSelected, m_lastSelected;
  float m_timeWaited = 0, m_usableTime = 0;
  double m_clipBegan = -1, m_clipLength = 0;
  // Routines of the skill's passives and their actions. Some may have ended already.
  std::vector<RoutineHandle> m_passives;
};
}  // namespace GameLogic
