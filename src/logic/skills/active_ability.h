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

// One use of a skill: it runs the skill's sequences one after the other, each time the player asks for the
// next. Passives and the ends of states run in abilities of their own. All actions of a use share whom they
// have found.
class ActiveAbility : public Referable, public std::enable_shared_from_this<ActiveAbility> {
 public:
  const Ref<GameLogic::Skill> Skill;
  Skills::SkillProcessor& Processor;
  const std::shared_ptr<SkillParts> Parts;
  Vector3 TargetPositon;           // chosen by actions
  std::vector<GroundArea> Ground;  // whose houses and things are meant, too
  size_t SequenceIndex = 0;        // of the one that runs, or can be used next
  bool IsCompleted = false;
  RoutineHandle Routine;

  explicit ActiveAbility(GameLogic::Skill&);

  Fighter Caster() const;

  // ---- whom its actions have found
  std::vector<Fighter>& GetTargetGroup(data::TargetGroupType);  // the list itself, not a copy
  // Those of a group who live now. Whoever acts on them may change the group.
  std::vector<Fighter> targets(data::TargetGroupType);
  void remember(const std::vector<Fighter>& selected);
  const std::vector<Fighter>& GetAllPreviouslySelected() const { return m_allSelected; }
  const std::vector<Fighter>& GetMostRecentSelectedTargets() const { return m_lastSelected; }

  // ---- the time in which the next sequence can be used
  float UsableTimeRemaining() const { return m_usableTime - m_timeWaited; }
  float UsableTimeRemainingNormalized() const;
  bool IsInSequenceUsableTime() const { return UsableTimeRemainingNormalized() > 0; }
  float NextSequenceUsableTime() const;  // 0 at the last one
  void IncrementSequence() { ++SequenceIndex; }

  // ---- the clip that it plays, as the rules know it
  void play(data::SkillAnimationType);
  std::optional<float> clipProgress() const;  // none if it plays none

  ::Routine<> ExecuteSequencesRoutine();
  ::Routine<> ExecutePassiveRoutine();
  ::Routine<> ExecuteStepRoutine();  // what states do when they end
  void Update(float dt);
  void ForceStop();

  ::Wait secondsOfFight(double) const;  // behind a menu none pass
  // One action after the other; whatever takes time is waited for.
  ::Routine<> perform(std::vector<SkillAction>* actions);

 private:
  ::Routine<> ExecuteSequenceStep(SkillFunction* sequence);
  ::Routine<> runPassive(SkillFunction* passive);
  std::optional<::Routine<>> begin(SkillAction&);

  PerMember<data::TargetGroupType, std::vector<Fighter>> m_targets;
  std::vector<Fighter> m_squad;  // whom perks mean by the monster that fights
  std::vector<Fighter> m_allSelected, m_lastSelected;
  float m_timeWaited = 0, m_usableTime = 0;
  double m_clipBegan = -1, m_clipLength = 0;
  std::vector<RoutineHandle> m_passives;  // and what they have begun
};
}  // namespace GameLogic
