#pragma once
#include <array>
#include <memory>
#include <optional>
#include <vector>

#include "data/skills/selection.h"
#include "engine/fields/per_member.h"
#include "engine/scene/routine.h"
#include "engine/scene/vector.h"
#include "logic/characters/fighter.h"
#include "logic/skills/ground_area.h"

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

// One use of a skill, or one run of its passives.
class ActiveAbility : public Referable, public std::enable_shared_from_this<ActiveAbility> {
 public:
  const Ref<GameLogic::Skill> Skill;
  Skills::SkillProcessor& Processor;
  const std::shared_ptr<SkillParts> Parts;
  // The point from which characters are pushed away, or to which they are pulled.
  Vector3 TargetPositon;
  // Areas of the ground in which this use of the skill also damages houses and objects.
  std::vector<GroundArea> Ground;
  // The index of the skill's sequence of actions that is running or has run last.
  size_t SequenceIndex = 0;
  bool IsCompleted = false;
  RoutineHandle Routine;

  explicit ActiveAbility(GameLogic::Skill&);

  Fighter Caster() const;

  // ---- Characters that the skill's actions have found, in groups
  // Returns the characters in this target group.
  std::vector<Fighter>& GetTargetGroup(data::TargetGroupType);
  // Returns a copy of the group's living members, for loops that may change it.
  std::vector<Fighter> targets(data::TargetGroupType);
  void addSelectedTargets(const std::vector<Fighter>& selected);
  const std::vector<Fighter>& GetAllPreviouslySelected() const { return m_allSelected; }
  const std::vector<Fighter>& GetMostRecentSelectedTargets() const { return m_lastSelected; }

  // ---- The time in which the player can tap the skill again
  float UsableTimeRemaining() const { return m_usableTime - m_timeWaited; }
  // Returns which share of the time for another tap is left; 0 or less: none.
  float UsableTimeRemainingNormalized() const;
  bool IsInSequenceUsableTime() const { return UsableTimeRemainingNormalized() > 0; }
  // Returns for how many seconds after this sequence the player can tap the skill again.
  float NextSequenceUsableTime() const;
  void IncrementSequence() { ++SequenceIndex; }

  // ---- The caster's animation clip
  void play(data::SkillAnimationType);
  // Returns the share of the clip that has played; none if no clip was started.
  std::optional<float> clipProgress() const;

  ::Routine<> ExecuteSequencesRoutine();
  ::Routine<> ExecutePassiveRoutine();
  // Runs the closing steps of each state of the skill that has just ended.
  ::Routine<> ExecuteStepRoutine();
  void Update(float dt);
  void ForceStop();

  // Waits for this number of seconds, without time in which the fight is paused.
  ::Wait secondsOfFight(double) const;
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
  // The running passives, and the actions that they have started.
  std::vector<RoutineHandle> m_passives;
};
}  // namespace GameLogic
