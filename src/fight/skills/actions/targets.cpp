#include <algorithm>

#include "engine/scene/scene_object.h"
#include "fight/characters/action_scale.h"
#include "fight/characters/physics_body.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/queries.h"
#include "fight/events/skill_events.h"
#include "fight/skills/actions/actions.h"
#include "fight/skills/skill_processor.h"
#include "player/profile/player.h"

namespace GameLogic {
using data::SourceSelectionType, data::TargetSelectionType;

Fighter characterAtSource(SourceSelectionType source, const CharacterInstance& caster) {
  switch (source) {
    case SourceSelectionType::DamagedBy:
      return caster.AttackedByCharacters.empty() ? nullptr : caster.AttackedByCharacters.back();
    case SourceSelectionType::KilledBy: return caster.KilledBy;
    case SourceSelectionType::LastCharacterKilledAttack: return caster.Killed.lastByAttack;
    case SourceSelectionType::LastCharacterKilledSkill: return caster.Killed.lastBySkill;
    case SourceSelectionType::LastCharacterHitAttack: return caster.Hit.lastByAttack;
    case SourceSelectionType::LastCharacterHitSkill: return caster.Hit.lastBySkill;
    case SourceSelectionType::LastCharacterKilled: return caster.Killed.last;
    case SourceSelectionType::LastCharacterHit: return caster.Hit.last;
    case SourceSelectionType::TargetGroup: return {};
    default: return const_cast<CharacterInstance*>(&caster);
  }
}

namespace {
// Returns whom an action on "self" affects: the caster or, for a squad perk, all monsters of the squad.
std::vector<Fighter> charactersMeantBySelf(const ActiveAbility& ability) {
  if (ability.Processor.isForSquadPerks()) return player().squad.CharacterInstances;
  return {ability.Caster()};
}

std::vector<Fighter> sourcesOf(const data::SkillAction_AddTargets& add, ActiveAbility& ability) {
  if (add.around == SourceSelectionType::Self) return charactersMeantBySelf(ability);
  if (add.around == SourceSelectionType::TargetGroup) return ability.GetTargetGroup(add.aroundGroup);
  return {characterAtSource(add.around, *ability.Caster())};
}

// Returns at most one enemy from `some`: of those that the caster sees, the one that draws attacks most
// (highest agro).
std::vector<Fighter> onlyHighestAgroOf(const std::vector<Fighter>& some, const CharacterInstance& caster) {
  const auto isOne = [&](auto& enemy) {
    return std::ranges::any_of(some, [&](auto& one) { return one.get() == &enemy; });
  };
  const auto found = getClosestHighestAgroMatchingEnemyCharacter(caster, true, isOne);
  return found ? std::vector{found} : std::vector<Fighter>();
}

void addCharactersInArea(const data::SkillAction_AddTargets& add, ActiveAbility& ability,
                         std::vector<Fighter>& group) {
  const CharacterInstance& caster = *ability.Caster();
  const auto sources = sourcesOf(add, ability);
  for (auto& source : sources) {
    if (!source) continue;
    const GroundArea area = groundAreaFor(add, source->PhysicsBody->object().world(), source->Facing,
                                          actionSizeFactorOf(ability.Caster()));
    skillEvents().TargetsSought(area);
    auto found = getCharactersWithin(area, caster, add.who);
    using enum data::TargetSelectionPatternType;
    const bool isRect = area.shape == data::TargetAreaType::Rect;
    if (isRect && add.pattern == Agro) found = onlyHighestAgroOf(found, caster);
    group.insert(group.end(), found.begin(), found.end());
    const bool isSorted = area.shape != data::TargetAreaType::Global &&
                          !(isRect && (add.pattern == Random || add.pattern == Agro));
    if (isSorted) sortByPattern(group, add.pattern, caster);
    if (includes(add.who, TargetSelectionType::Buildings)) ability.Ground.push_back(area);
  }
  if (add.noBosses && includes(add.who, TargetSelectionType::Enemies))
    std::erase_if(group, [](auto& one) { return one && one->IsBoss; });
}
}  // namespace

void run(const data::SkillAction_AddTargets& add, ActiveAbility& ability) {
  if (!ability.Caster() || !activeRoom()) return;
  auto& group = ability.GetTargetGroup(add.group);
  if (includes(add.who, TargetSelectionType::Self)) {
    const auto self = charactersMeantBySelf(ability);
    group.insert(group.end(), self.begin(), self.end());
  } else {
    addCharactersInArea(add, ability, group);
  }
  const auto leaveOut = [&](const std::vector<Fighter>& known) {
    std::erase_if(group, [&](auto& one) { return std::ranges::count(known, one) > 0; });
  };
  if (add.exclude == data::TargetExclusionsType::PreviousSelections)
    leaveOut(ability.GetMostRecentSelectedTargets());
  if (add.exclude == data::TargetExclusionsType::ExcludeAllPreviousSelections)
    leaveOut(ability.GetAllPreviouslySelected());
  if (add.limit > 0 && group.size() > size_t(add.limit)) group.resize(size_t(add.limit));
  ability.recordSelectedTargets(group);
}

void run(const data::SkillAction_RemoveTargets& remove, ActiveAbility& ability) {
  if (!ability.Caster() || !activeRoom()) return;
  std::vector<Fighter> there;
  addCharactersInArea(remove, ability, there);
  std::erase_if(ability.GetTargetGroup(remove.group),
                [&](auto& one) { return std::ranges::count(there, one) > 0; });
}

void run(const data::SkillAction_ClearTargets& clear, ActiveAbility& ability) {
  ability.GetTargetGroup(clear.group).clear();
}

void run(const data::SkillAction_SetTargetPosition& set, ActiveAbility& ability) {
  Fighter source = ability.Caster();
  if (set.around == SourceSelectionType::TargetGroup) {
    const auto& group = ability.GetTargetGroup(set.aroundGroup);
    source = group.empty() ? nullptr : group.front();
  }
  if (!source) return;
  const Placement body = source->PhysicsBody->object().world();
  ability.TargetPositon = body.position + body.rotation * set.offset;
}
}  // namespace GameLogic
