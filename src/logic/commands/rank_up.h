#pragma once
#include "engine/scene/component.h"

namespace GameLogic {
struct ResourceGain;

// The player's next rank, if there is one: its experience is spent, also if it is not enough, and a new skill
// or a ceremony waits to be shown.
void CmdRankUpPlayer();

// How many ranks the player has reached without being told. He has been, with this, and their skills are his.
int takePendingRankUps();

// Raises the player as soon as his experience is enough, by as many ranks as it pays for.
class RankSystem : public Component {
  void enabled() override;
  void onResourcesGained(const ResourceGain&);
};
}  // namespace GameLogic
