#pragma once
#include <memory>
#include <string>
#include <vector>

#include "online/game/event_list.h"

namespace data {
struct BossHuntDetailsData;
}

// The boss hunts that the server has told of. Each may be none; played alone there are none. That a hunt is
// on does not say that the player is in it: Player::IsInBossHunt() does.
namespace GameLogic {
class Player;
using Hunt = std::shared_ptr<online::BossHuntEvent>;

Hunt activeHunt();                         // in which players fight now
Hunt nextHunt();                           // which begins next
Hunt findHunt(int id);                     // also one that is over
Hunt huntOf(const Player&);                // whose profile is played, though it may be over
bool isHuntOver(const Player&);            // whose profile is played: he has to go home
const std::vector<Hunt>& huntsToReward();  // over, and the player has taken part

// The hunt that this device has joined last; 0: none yet.
int LastEventEntered();
void setLastEventEntered(int);

const data::BossHuntDetailsData* detailsOf(const online::BossHuntEvent&);  // its rules, and what it favours
// What the family gains while the player is in a hunt that favours it; else none.
const data::BossHuntDetailsData* huntBonusOf(const Player&, std::string_view family);

// What lies on the way through a hunt, by the number of bosses that lead there.
struct HuntMilestone {
  int bosses = 0;
  int fromRank = 0;
  std::string rewardId;
};
std::vector<HuntMilestone> milestonesOf(const online::BossHuntEvent&);
struct HuntProgress {
  int reached = 0, open = 0;  // milestones, of those that his rank has opened
};
HuntProgress progressIn(const online::BossHuntEvent&, int rank);
}  // namespace GameLogic
