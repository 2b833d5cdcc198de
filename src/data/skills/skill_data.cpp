#include "data/skills/skill_data.h"

#include <stdexcept>

#include "engine/content/reader.h"

namespace data {
void SkillChangeData::fields(const FieldWalk& see) { see("m_changeId", m_changeId); }

bool SkillChangeData::other(std::string_view field, std::string_view value) {
  m_values.emplace_back(field, value);
  return true;
}

namespace {
struct Component {
  void* record;
  const Type* type;
};

// Everything below a record whose m_id is the one wanted.
void findComponents(const Field& in, std::string_view id, std::vector<Component>& found) {
  const Type& type = *in.type;
  if (type.kind == Type::List) {
    for (size_t i = 0; i < type.count(in.at); ++i)
      findComponents({"", type.at(in.at, i), type.item}, id, found);
  } else if (type.kind == Type::Record) {
    eachField(type, in.at, [&](const Field& field) {
      if (field.name == "m_id" && *static_cast<const std::string*>(field.at) == id)
        found.push_back({in.at, &type});
      else if (field.name != "m_skillTree")
        findComponents(field, id, found);
    });
  }
}
}  // namespace

void applyChange(const SkillChangeData& change, SkillData& skill) {
  std::vector<Component> found;
  findComponents({"", &skill, &typeOf<SkillData>()}, change.m_changeId, found);
  const auto fail = [&](const std::string& what) {
    throw std::runtime_error(skill.m_id + ": " + change.m_changeId + ": " + what);
  };
  if (found.empty()) fail("the skill has nothing of this name");
  if (found.size() > 1) fail("the skill has several things of this name");

  Node pair;
  pair.kind = Node::Pair;
  const auto set = [&](std::string_view field, std::string_view value) {
    pair.name = field;
    pair.value = value;
    Reader().readPair(pair, found[0].record, *found[0].type);
  };
  try {
    if (found[0].record != &skill) set("m_isEnabled", "yes");
    for (auto& [field, value] : change.m_values) set(field, value);
  } catch (const ContentError& error) {
    fail(error.what());
  }
}

void checkChanges(const SkillData& skill) {
  const auto attempt = [&](const std::vector<SkillChangeData>& changes) {
    for (auto& change : changes) {
      SkillData copy = skill;
      applyChange(change, copy);
    }
  };
  for (auto& node : skill.m_skillTree) {
    for (auto& level : node.m_levels) attempt(level.m_changes);
  }
  for (auto& state : skill.m_states) {
    for (auto& node : state.m_nodes) attempt(node.m_changes);
  }
}
}  // namespace data
