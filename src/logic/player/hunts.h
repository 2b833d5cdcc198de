#pragma once
#include <memory>
#include <vector>

#include "online/game/event_list.h"

// The boss hunts that the server has told of. Each may be none; played alone there are none.
namespace GameLogic {
using Hunt = std::shared_ptr<online::BossHuntEvent>;

Hunt activeHunt();                         // in which players fight now
Hunt nextHunt();                           // which begins next
Hunt findHunt(int id);                     // also one that is over
const std::vector<Hunt>& huntsToReward();  // over, and the player has taken part
}  // namespace GameLogic
