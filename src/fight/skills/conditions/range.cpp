#include <algorithm>

#include "engine/scene/scene_object.h"
#include "engine/space/collider.h"
#include "engine/system/log.h"
#include "fight/characters/action_scale.h"
#include "fight/characters/physics_body.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/queries.h"
#include "fight/skills/actions/actions.h"
#include "fight/skills/conditions/conditions.h"
#include "fight/skills/skill_processor.h"

namespace GameLogic {
using data::TargetSelectionType;

namespace {
bool includesSelf(const data::SkillCondition_Range& range) {
  return includes(range.who, TargetSelectionType::Self);
}

struct FoundInRange {
  GroundArea area;
  std::vector<Fighter> characters;
  std::vector<Ref<Collider>> things;  // houses and objects in range, if the condition asks for them
  bool isEmpty() const { return characters.empty() && things.empty(); }
};
FoundInRange findInRange(const data::SkillCondition_Range& range, SkillCondition& now) {
  const auto caster = now.caster();
  if (!caster || !activeRoom()) return {};
  const SceneObject& body = caster->PhysicsBody->object();
  const GroundArea area = groundAreaFor(range, body.world(), caster->Facing, actionSizeFactorOf(caster));
  FoundInRange there{area, getCharactersWithin(area, *caster, range.who), {}};
  if (includes(range.who, TargetSelectionType::Buildings))
    there.things = GetDestructableObjects(body.scene(), area);
  return there;
}

// Adds everything in range to the ability's targets. Returns true if there are targets then, even if none of
// them is new.
bool addTargetsInRange(ActiveAbility& ability, const data::SkillCondition_Range& range, SkillCondition& now) {
  auto& group = ability.GetTargetGroup(range.group);
  const auto there = findInRange(range, now);
  group.insert(group.end(), there.characters.begin(), there.characters.end());
  if (!there.things.empty()) ability.Ground.push_back(there.area);
  const bool housesCount = includes(range.who, TargetSelectionType::Buildings);
  return !group.empty() || (housesCount && !ability.Ground.empty());
}

void removeDestroyed(std::vector<Fighter>& known) {
  std::erase_if(known, [](auto& one) { return !one || !one->Character; });
}
// Removes those characters from `known` that are missing in `there`. Returns how many it has removed.
size_t removeThoseWhoLeft(std::vector<Fighter>& known, const std::vector<Fighter>& there) {
  return std::erase_if(known, [&](auto& one) { return !std::ranges::count(there, one); });
}
template <class One>
size_t addThoseWhoCame(std::vector<One>& known, const std::vector<One>& there) {
  const size_t before = known.size();
  for (auto& one : there) {
    if (!std::ranges::count(known, one)) known.push_back(one);
  }
  return known.size() - before;
}
// Whether a target has entered or left the range in this frame.
bool hasChangedInThisFrame(bool somethingChanged, SkillCondition& now) {
  const double time = now.skill.SkillProcessor.RoutineHandler().clock().time;
  // Store the time: further checks in this frame do not find the change again, but must return true as well.
  if (somethingChanged) now.lastChangeAt = time;
  return now.lastChangeAt == time;
}
}  // namespace

bool holds(const data::SkillCondition_TargetEntersRange& range, SkillCondition& now,
           ActiveAbility* addTargetsTo) {
  if (includesSelf(range)) return true;
  if (addTargetsTo) return addTargetsInRange(*addTargetsTo, range, now);
  const auto there = findInRange(range, now);
  if (there.isEmpty()) return false;
  if (!there.characters.empty()) {
    removeDestroyed(now.inside);
    removeThoseWhoLeft(now.inside, there.characters);
  }
  std::erase_if(now.thingsInside, [](auto& thing) { return !thing; });
  const size_t came =
      addThoseWhoCame(now.inside, there.characters) + addThoseWhoCame(now.thingsInside, there.things);
  return hasChangedInThisFrame(came > 0, now);
}

bool holds(const data::SkillCondition_TargetExitsRange& range, SkillCondition& now,
           ActiveAbility* addTargetsTo) {
  if (addTargetsTo) {
    if (includesSelf(range)) {
      logError("How could self exit its own range?");
    } else {
      addTargetsInRange(*addTargetsTo, range, now);
    }
    return false;
  }
  if (includesSelf(range)) return true;
  removeDestroyed(now.inside);
  const auto there = findInRange(range, now).characters;
  addThoseWhoCame(now.inside, there);
  return hasChangedInThisFrame(removeThoseWhoLeft(now.inside, there) > 0, now);
}

bool holds(const data::SkillCondition_TargetInRange& range, SkillCondition& now,
           ActiveAbility* addTargetsTo) {
  if (includesSelf(range)) return true;
  if (!addTargetsTo && !activeRoom()) return false;
  const bool found =
      addTargetsTo ? addTargetsInRange(*addTargetsTo, range, now) : !findInRange(range, now).isEmpty();
  return found != range.reverse;
}
}  // namespace GameLogic
