#pragma once
#include "engine/scene/component.h"

namespace data {
enum class SkillType : int;
}

namespace GameLogic {
struct ResourceGain;

// Gives the player the next rank, and takes the experience for it. Does not check that he has enough.
void CmdRankUpPlayer();

// Unlocks the skill for the player. The active monster gets it at once, with rank 1.
void CmdUnlockSkill(data::SkillType);

// Returns how many new ranks were not shown yet. Marks them as shown, and unlocks their skills.
int takeUnseenRanksAndUnlockSkills();

// Raises the player's rank as soon as he has enough experience, also by several ranks at once.
class RankSystem : public Component {
  void enabled() override;
  void onResourcesGained(const ResourceGain&);
};
}  // namespace GameLogic
