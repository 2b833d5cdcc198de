#pragma once
#include <memory>
#include <string>
#include <vector>

#include "online/game/event_list.h"

namespace data {
struct BossHuntDetailsData;
}

// Queries about the boss hunts that the server has announced.
namespace GameLogic {
class Player;
using Hunt = std::shared_ptr<online::BossHuntEvent>;

Hunt runningHunt();     // the hunt that is running now; null if there is none
Hunt nextHunt();        // the hunt that starts next; null if there is none
Hunt findHunt(int id);  // the hunt with this id, also if it has ended; null if the server lists none
// Returns the player's hunt; null in the story or if the server lists it no more.
Hunt huntOf(const Player&);
// Whether the player must return to the story because his hunt is over.
bool isHuntOver(const Player&);
// Returns the hunts that have ended and whose reward the player has not claimed yet.
const std::vector<Hunt>& huntsWithUnclaimedReward();

// The id of the hunt that the player has joined last on this device; 0: none yet.
int LastEventEntered();
void setLastEventEntered(int);

// Returns the rules and bonuses of this hunt; null if the tables have none.
const data::BossHuntDetailsData* detailsOf(const online::BossHuntEvent&);
// Returns the bonuses of the player's hunt if it favours this family; else null.
const data::BossHuntDetailsData* huntBonusOf(const Player&, std::string_view family);

// A reward for defeating `bosses` bosses in a hunt.
struct HuntMilestone {
  int bosses = 0;
  int fromRank = 0;  // the lowest rank of players who can get this reward
  std::string rewardId;
};
std::vector<HuntMilestone> milestonesOf(const online::BossHuntEvent&);
struct HuntProgress {
  int reached = 0, open = 0;  // milestones; `open` counts all that the player's rank allows
};
HuntProgress countMilestonesForRank(const online::BossHuntEvent&, int rank);
}  // namespace GameLogic
