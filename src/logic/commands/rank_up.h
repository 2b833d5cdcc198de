#pragma once
#include "engine/scene/component.h"

namespace GameLogic {
struct ResourceGain;

// Gives the player the next rank, and takes the experience that it costs. If he has too little, he gets the
// rank all the same.
void CmdRankUpPlayer();

// Returns how many new ranks the player has not been shown yet. From now on they count as shown, and their
// skills are unlocked.
int takeRankUpsAndUnlockSkills();

// Raises the player's rank as soon as he has enough experience, also by several ranks at once.
class RankSystem : public Component {
  void enabled() override;
  void onResourcesGained(const ResourceGain&);
};
}  // namespace GameLogic
