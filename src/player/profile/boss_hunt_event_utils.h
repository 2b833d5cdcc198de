#pragma once
#include <memory>
#include <string>
#include <vector>

#include "data/economy/shared_rules.h"
#include "online/game/event_list.h"

namespace data {
struct BossHuntDetailsData;
}

// The boss hunts that the server has announced, and the one that the player has joined.
namespace GameLogic {
class Player;
using Hunt = std::shared_ptr<online::BossHuntEventModel>;
using data::HuntMilestone;

namespace BossHuntEventUtils {
Hunt GetActiveBossHuntEvent();  // the hunt that is running now; null if there is none
Hunt GetNextBossHuntEvent();    // the hunt that starts next; null if there is none
// Returns the hunt with this id, also if it has ended; null if the server lists none.
Hunt GetBossHuntEventById(int id);
// Returns the player's hunt, even if it has ended; null in the story, or if the server no longer lists it.
Hunt huntOf(const Player&);
// Whether the player must return to the story, because his hunt has ended or the server no longer lists it.
bool isHuntOver(const Player&);
// Returns the hunts that have ended and whose reward the player has not claimed yet.
const std::vector<Hunt>& huntsWithUnclaimedReward();

// The id of the hunt that the player has joined last on this device; 0: none yet.
int LastEventEntered();
void LastEventEntered(int id);

// Returns the rules and bonuses of this hunt; null if the game's tables have no row for it.
const data::BossHuntDetailsData* detailsOf(const online::BossHuntEventModel&);
// Returns the bonuses for a family if the player is in a hunt that favours it; otherwise null.
const data::BossHuntDetailsData* GetCategoryBonus(const Player&, std::string_view family);

std::vector<HuntMilestone> milestonesOf(const online::BossHuntEventModel&);
struct HuntProgress {
  // `open`: number of milestones that the player's rank allows. `reached`: for how many of these he has
  // defeated enough bosses.
  int reached = 0, open = 0;
};
HuntProgress countMilestonesForPlayerRank(const online::BossHuntEventModel&, int rank);
}  // namespace BossHuntEventUtils
}  // namespace GameLogic
