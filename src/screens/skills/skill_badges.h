#pragma once
#include "logic/player/monster_instance_data.h"
#include "ui/news/badge_rules.h"

namespace data {
struct SkillTreeNodeData;
}
namespace GameLogic {
class Reward;
}

namespace PlayerView {
// What there is to learn at a skill or a node of its tree, until the player has looked.
void showSkillBadge(IBadge&, const std::string& id);

// Marks the skills of each monster, and the tiers of their trees, in which there is something to learn.
class SkillBadges : public BadgeRules {
 public:
  void RefreshSkillBadges(const GameLogic::MonsterInstanceData&, bool evolved, bool levelUp);
  // The badge of a monster's skill goes when none of its tree is left.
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
