#include "fight/skills/skill_changer.h"

#include <algorithm>

namespace GameLogic {
void SkillChanger::Initialise(const std::vector<data::SkillTreeNodeData>& tree) {
  m_concernedNodes.clear();
  for (size_t n = 0; n < std::min(tree.size(), TreeProgress.Nodes.size()); ++n) {
    // Use only the highest level's change to each component: it includes the values of the lower levels.
    auto& levels = tree[n].m_levels;
    std::map<std::string_view, const data::SkillChangeData*> highest;
    const size_t unlocked = size_t(std::max(0, TreeProgress.Nodes[n].UnlockedLevelIndex));
    for (size_t l = 0; l < std::min(levels.size(), unlocked); ++l) {
      for (auto& change : levels[l].m_changes) highest[change.m_changeId] = &change;
    }
    data::SkillTreeNodeLevelData reached;
    for (auto& [id, change] : highest) reached.m_changes.push_back(*change);
    AddChange(reached);
  }
}

void SkillChanger::AddChange(const data::SkillTreeNodeLevelData& level) {
  for (auto& change : level.m_changes) {
    auto& known = m_concernedNodes[change.m_changeId].ChangeData;
    known.m_changeId = change.m_changeId;
    for (auto& [field, value] : change.m_values) {
      std::erase_if(known.m_values, [&](auto& other) { return other.first == field; });
      known.m_values.emplace_back(field, value);
    }
  }
}

void SkillChanger::AddNode(const data::StateNodeData& node) {
  for (auto& change : node.m_changes) m_concernedNodes.try_emplace(change.m_changeId, change, &node);
}

const SkillChange* SkillChanger::GetSkillComponentChange(std::string_view id) const {
  const auto found = m_concernedNodes.find(id);
  return found == m_concernedNodes.end() ? nullptr : &found->second;
}
}  // namespace GameLogic
