#pragma once
#include "engine/scene/component.h"

namespace GameLogic {
struct ResourceGain;

// Gives the player the next rank, even if he has too little experience.
void CmdRankUpPlayer();

// Returns how many new ranks to show the player, counts them as shown, and unlocks their skills.
int takeRankUpsAndUnlockSkills();

// Raises the player's rank as soon as he has enough experience.
class RankSystem : public Component {
  void enabled() override;
  void onResourcesGained(const ResourceGain&);
};
}  // namespace GameLogic
