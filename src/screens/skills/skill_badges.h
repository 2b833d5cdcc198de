#pragma once
#include "player/characters/monster_instance_data.h"
#include "ui/news/badge_rules.h"

namespace data {
struct SkillTreeNodeData;
}
namespace GameLogic {
class Reward;
}

namespace PlayerView {
// Shows the badge of a skill, or of a node in its tree, unless the player has already seen that badge.
void showSkillBadge(IBadge&, const std::string& id);

// Shows badges on the skills of each monster, and on the nodes of their trees, when there is something new to
// learn.
class SkillBadges : public BadgeRules {
 public:
  void RefreshSkillBadges(const GameLogic::MonsterInstanceData&, bool evolved, bool levelUp);
  // Clears the badge of each skill of the monster if no node of the skill's tree has a badge any more.
  void RefreshSkillHudBadgeVisibility(std::string_view monsterId);

 private:
  using MonsterData = Ref<GameLogic::MonsterInstanceData>;
  using Rewards = std::vector<GameLogic::Reward>;
  void created() override;
  void enabled() override;
  void onMonsterLevelUp(MonsterData monster) { RefreshSkillBadges(*monster, false, true); }
  void onMonsterEvoUp(MonsterData monster, const Rewards&) { RefreshSkillBadges(*monster, false, false); }
  void onMonsterEvoTierUp(MonsterData monster, const Rewards&) { RefreshSkillBadges(*monster, true, false); }
  void onSkillUpgraded(MonsterData, const data::SkillTreeNodeData&);
  void onLeft(const MenuPlace&) override;
  void refreshSkill(const GameLogic::MonsterInstanceData&, size_t skill, bool evolved, bool levelUp);
};
}  // namespace PlayerView
