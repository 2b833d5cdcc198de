#include "player/monsters/skill_trees.h"

#include "data/economy/costs.h"
#include "data/economy/prices.h"
#include "data/enums/resource_type.h"
#include "data/skills/skill_tables.h"
#include "player/commands/deal.h"
#include "player/events/collection_events.h"
#include "player/monsters/monster_utils.h"
#include "player/profile/save_service.h"
#include "player/tables/database.h"

namespace GameLogic {
namespace {
// Resets the tree, and returns the skill points spent on it: one for each level of a node.
int resetTree(SkillTree& tree) {
  int points = 0;
  for (auto& node : tree.Nodes) {
    points += std::exchange(node.UnlockedLevelIndex, 0);
    node.Unlocked = false;
  }
  return points;
}
}  // namespace

bool CmdUpgradeSkillNode(const std::string& monsterId, size_t skill, size_t node) {
  auto* monster = player().collection.GetOwnedMonsterById(monsterId);
  if (!monster || !monster->IsSummoned() || monster->SkillPoints < 1) return false;
  if (skill >= monster->SkillTreeProgress.size()) return false;
  const auto& definitions = monster->MonsterSkills.m_skills[skill].m_skillTree;
  if (node >= definitions.size() || static_cast<int>(node) >= monster->EvoTier()) return false;
  SkillTreeNode& progress = monster->SkillTreeProgress[skill].Nodes[node];
  if (progress.UnlockedLevelIndex >= std::ssize(definitions[node].m_levels)) return false;
  progress.Unlocked = true;
  ++progress.UnlockedLevelIndex;
  --monster->SkillPoints;
  collectionEvents().MonsterSkillUpgrade(monster, definitions[node]);
  saveSoon();
  return true;
}

Routine<bool> CmdRespecMonsterSkillTrees(std::string monsterId, int tree) {
  const Ref<MonsterInstanceData> monster = player().collection.GetOwnedMonsterById(monsterId);
  if (!monster || tree < allTrees || tree >= std::ssize(monster->SkillTreeProgress)) co_return false;
  const Price price = MonsterUtils::getRespecCost(player(), monsterId);
  if (!co_await buy(price, online::requests::RespecMonster{monsterId}) || !monster) co_return false;
  monster->HasUsedRespec = true;
  auto& trees = monster->SkillTreeProgress;
  if (tree == allTrees) {
    for (auto& each : trees) resetTree(each);
    monster->SkillPoints = monster->Level * data::skillPointsPerLevel;  // the first level brings none
  } else {
    monster->SkillPoints += resetTree(trees[size_t(tree)]);
  }
  collectionEvents().MonsterSkillRespec(monster);
  co_return true;
}
}  // namespace GameLogic
