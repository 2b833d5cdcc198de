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

// One use of a skill. It runs the skill's sequences in their order: the first one at once, each further one
// when the player taps the skill again. Passives and the ends of states run in abilities of their own. All
// actions of one use share its target groups.
class ActiveAbility : public Referable, public std::enable_shared_from_this<ActiveAbility> {
 public:
  const Ref<GameLogic::Skill> Skill;
  Skills::SkillProcessor& Processor;
  const std::shared_ptr<SkillParts> Parts;
  Vector3 TargetPositon;           // set by the action SetTargetPosition
  std::vector<GroundArea> Ground;  // areas in which houses and things are hit, too
  size_t SequenceIndex = 0;        // the sequence that runs, or the one that can be used next
  bool IsCompleted = false;
  RoutineHandle Routine;

  explicit ActiveAbility(GameLogic::Skill&);

  Fighter Caster() const;

  // ---- Characters that the skill's actions have found, in groups
  std::vector<Fighter>& GetTargetGroup(data::TargetGroupType);  // the list itself, not a copy
  // Returns a copy with only the living members of the group, because actions may change the group meanwhile.
  std::vector<Fighter> targets(data::TargetGroupType);
  void addSelectedTargets(const std::vector<Fighter>& selected);
  const std::vector<Fighter>& GetAllPreviouslySelected() const { return m_allSelected; }
  const std::vector<Fighter>& GetMostRecentSelectedTargets() const { return m_lastSelected; }

  // ---- The time in which the player can use the next sequence, in seconds
  float UsableTimeRemaining() const { return m_usableTime - m_timeWaited; }
  float UsableTimeRemainingNormalized() const;
  bool IsInSequenceUsableTime() const { return UsableTimeRemainingNormalized() > 0; }
  float NextSequenceUsableTime() const;  // 0 if the current sequence is the last
  void IncrementSequence() { ++SequenceIndex; }

  // ---- The caster's animation clip, as far as the rules need it
  void play(data::SkillAnimationType);
  std::optional<float> clipProgress() const;  // 0 at its start, 1 at its end; none if no clip was started

  ::Routine<> ExecuteSequencesRoutine();
  ::Routine<> ExecutePassiveRoutine();
  ::Routine<> ExecuteStepRoutine();  // runs the final actions of states that have ended
  void Update(float dt);
  void ForceStop();

  // Waits for this time. It does not pass while a menu holds the fight.
  ::Wait secondsOfFight(double) const;
  // Runs the actions in their order, and waits for each that takes time.
  ::Routine<> perform(std::vector<SkillAction>* actions);

 private:
  ::Routine<> ExecuteSequenceStep(SkillFunction* sequence);
  ::Routine<> runPassive(SkillFunction* passive);
  std::optional<::Routine<>> begin(SkillAction&);

  PerMember<data::TargetGroupType, std::vector<Fighter>> m_targets;
  // All monsters of the squad. If a perk of the squad targets one of them, it targets all.
  std::vector<Fighter> m_squad;
  std::vector<Fighter> m_allSelected, m_lastSelected;
  float m_timeWaited = 0, m_usableTime = 0;
  double m_clipBegan = -1, m_clipLength = 0;
  std::vector<RoutineHandle> m_passives;  // running passives, and actions that they have started
};
}  // namespace GameLogic
