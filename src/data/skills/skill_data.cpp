#include "data/skills/skill_data.h"

#include <map>
#include <set>
#include <stdexcept>

#include "data/tables/find.h"
#include "engine/content/check.h"
#include "engine/content/reader.h"
#include "engine/fields/numbers.h"

namespace data {
void SkillChangeData::fields(const FieldWalk& see) { see("m_changeId", m_changeId); }

bool SkillChangeData::addExtraValue(std::string_view field, std::string_view value) {
  m_values.emplace_back(field, value);
  return true;
}

namespace {
// Adds to `found` all parts of the skill that have this id. Nodes of the skill tree do not count as parts.
void findParts(const Field& in, std::string_view id, std::vector<SkillComponent>& found) {
  const Type& type = *in.type;
  if (type.kind == Type::List) {
    for (size_t i = 0; i < type.count(in.at); ++i) findParts({"", type.at(in.at, i), type.item}, id, found);
  } else if (type.kind == Type::Record) {
    eachField(type, in.at, [&](const Field& field) {
      if (field.name == "m_id" && *static_cast<const std::string*>(field.at) == id)
        found.push_back({in.at, &type});
      else if (field.name != "m_skillTree")
        findParts(field, id, found);
    });
  }
}

void checkChanges(const SkillData& skill, const std::vector<SkillChangeData>& changes) {
  for (auto& change : changes) {
    SkillData copy = skill;
    applyChange(change, copy);
  }
}

template <class Things>
void expectPartExists(const Things& things, std::string_view list, std::string_view id,
                      const SkillActionData& by) {
  if (id.empty() || findBy(things, &Things::value_type::m_id, id)) return;
  throw std::runtime_error(std::string(nameOf(by.m_type)) + " " + by.m_id + ": the skill's " +
                           std::string(list) + " has no '" + std::string(id) + "'");
}

// The target groups of a skill, to find actions whose group is always empty.
struct Groups {
  // The game itself adds characters to the groups Attacked and AttackedBy.
  std::set<TargetGroupType> filledGroups{TargetGroupType::Attacked, TargetGroupType::AttackedBy};
  // Key: a group that actions affect. Value: the first of these actions, for the error message.
  std::map<TargetGroupType, std::string> affectedGroups;
};

template <class Part>
constexpr bool fillsGroup =
    std::is_same_v<Part, SkillAction_AddTargets> || std::is_base_of_v<SkillCondition_Range, Part>;
template <class Part>
constexpr bool affectsGroup =
    std::is_base_of_v<SkillAction_SingleShot, Part> || std::is_base_of_v<SkillAction_MoveTargets, Part> ||
    std::is_same_v<Part, SkillAction_ApplyStatusEffect>;

template <class Part>
void collectGroups(const Part& part, Groups& groups) {
  std::visit(
      [&]<class T>(const T& one) {
        if constexpr (fillsGroup<T>) groups.filledGroups.insert(one.group);
        if constexpr (affectsGroup<T>)
          groups.affectedGroups.emplace(one.group, std::string(nameOf(part.m_type)) + " " + part.m_id);
      },
      part.m_values);
}

void checkActions(const SkillData& skill, const std::vector<SkillActionData>& actions, Groups& groups) {
  for (auto& made : actions) {
    collectGroups(made, groups);
    if (const auto* vfx = std::get_if<SkillAction_CreateVfx>(&made.m_values)) {
      expectPartExists(skill.m_visualEffects, "m_visualEffects", vfx->effect, made);
      expectPartExists(skill.m_states, "m_states", vfx->state, made);
    }
    if (const auto* vfx = std::get_if<SkillAction_DisableVfx>(&made.m_values))
      expectPartExists(skill.m_visualEffects, "m_visualEffects", vfx->effect, made);
    if (const auto* state = std::get_if<SkillAction_EnableState>(&made.m_values))
      expectPartExists(skill.m_states, "m_states", state->state, made);
    if (const auto* state = std::get_if<SkillAction_DisableState>(&made.m_values))
      expectPartExists(skill.m_states, "m_states", state->state, made);
    checkActions(skill, made.m_nestedActions, groups);
  }
}

void checkSteps(const SkillData& skill, const std::vector<SkillProcessingStepData>& steps, Groups& groups) {
  for (auto& step : steps) {
    for (auto& condition : step.m_trigger.m_conditions) collectGroups(condition, groups);
    checkActions(skill, step.m_actions, groups);
  }
}
}  // namespace

SkillComponent requireComponent(SkillData& skill, std::string_view id) {
  std::vector<SkillComponent> found;
  findParts({"", &skill, &typeOf<SkillData>()}, id, found);
  if (found.size() == 1) return found[0];
  throw std::runtime_error(std::string(id) + (found.empty() ? ": the skill has nothing of this name"
                                                            : ": the skill has several things of this name"));
}

void fillMissingValues(SkillData& skill) {
  std::vector<SkillComponent> none;
  findParts({"", &skill, &typeOf<SkillData>()}, "", none);
}

namespace {
// Interpolates between two numbers or lists such as "2,5". Returns an empty text if they do not fit together.
std::string interpolate(std::string_view from, std::string_view to, double share) {
  const size_t ends = from.find(','), endsToo = to.find(',');
  double first = 0, last = 0;
  if ((ends == from.npos) != (endsToo == to.npos) || !parseNumber(from.substr(0, ends), first) ||
      !parseNumber(to.substr(0, endsToo), last))
    return {};
  const std::string number = std::to_string(first + (last - first) * share);
  if (ends == from.npos) return number;
  const std::string rest = interpolate(from.substr(ends + 1), to.substr(endsToo + 1), share);
  return rest.empty() ? rest : number + "," + rest;
}

// Returns a skill change with values between those of `from` and `to`. If `share` is 0, they equal those of
// `from`; if 1, those of `to`.
SkillChangeData interpolate(const SkillTreeNodeLevelData& from, SkillChangeData to, double share) {
  const auto* before = findBy(from.m_changes, &SkillChangeData::m_changeId, to.m_changeId);
  for (auto& [field, value] : to.m_values) {
    const auto* start =
        before ? findBy(before->m_values, &std::pair<std::string, std::string>::first, field) : nullptr;
    if (start && start->second == value) continue;
    const std::string made = start ? interpolate(start->second, value, share) : "";
    if (made.empty())
      throw std::runtime_error(to.m_changeId + ": level " + std::to_string(from.m_level) +
                               " needs a number for '" + field +
                               "', from which those of the missing levels are calculated");
    value = made;
  }
  return to;
}
}  // namespace

void interpolateMissingLevels(std::vector<SkillTreeNodeLevelData>& levels) {
  std::vector<SkillTreeNodeLevelData> all;
  for (auto& next : levels) {
    const SkillTreeNodeLevelData from = all.empty() ? next : all.back();
    for (int level = from.m_level + 1; level < next.m_level; ++level) {
      const double share = double(level - from.m_level) / (next.m_level - from.m_level);
      auto& made = all.emplace_back(level);
      for (auto& change : next.m_changes) made.m_changes.push_back(interpolate(from, change, share));
    }
    all.push_back(next);
  }
  levels = std::move(all);
}

void applyChange(const SkillChangeData& change, SkillData& skill) {
  const SkillComponent component = requireComponent(skill, change.m_changeId);
  Node pair;
  pair.kind = Node::Pair;
  Reader reader;
  reader.sawName = [](auto&, std::string_view kind, std::string_view name) {
    checkNameDuringContentCheck(kind, name);
  };
  const auto set = [&](std::string_view field, std::string_view value) {
    pair.name = field;
    pair.value = value;
    reader.readPair(pair, component.record, *component.type);
  };
  try {
    if (component.record != &skill) set("m_isEnabled", "yes");
    for (auto& [field, value] : change.m_values) set(field, value);
  } catch (const std::runtime_error& error) {
    throw std::runtime_error(change.m_changeId + ": " + error.what());
  }
}

void SkillData::checkContent() const {
  if (!m_sequences.empty() && m_cooldown <= 0) throw std::runtime_error("m_cooldown must be more than 0");
}

void checkSkill(const SkillData& skill) {
  Groups groups;
  for (auto& node : skill.m_skillTree) {
    for (auto& level : node.m_levels) checkChanges(skill, level.m_changes);
  }
  for (auto& state : skill.m_states) {
    for (auto& node : state.m_nodes) checkChanges(skill, node.m_changes);
    checkSteps(skill, state.m_steps, groups);
  }
  for (auto* functions : {&skill.m_sequences, &skill.m_passives}) {
    for (auto& function : *functions) {
      for (auto& condition : function.m_precondition.m_conditions) collectGroups(condition, groups);
      checkSteps(skill, function.m_steps, groups);
    }
  }
  for (auto& [group, action] : groups.affectedGroups) {
    if (!groups.filledGroups.contains(group))
      throw std::runtime_error(action + ": no action or condition adds characters to " +
                               std::string(nameOf(group)));
  }
}
}  // namespace data
