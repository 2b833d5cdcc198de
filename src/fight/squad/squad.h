#pragma once
#include <functional>

#include "engine/scene/vector.h"
#include "engine/system/token.h"
#include "player/characters/fighter.h"

namespace GameLogic {
struct Spawnpoint;

// ---- Health, places and visibility of the squad
// Lets the squad's first monster lead if the leader that the player has chosen is dead.
void replaceDeadLeader();
// Heals and revives the whole squad, and moves it to this point. Only the leader is visible afterwards.
void respawnSquad(const Spawnpoint&);
// Heals or revives all members of the squad except the leader, shows them, and puts them to the left and
// right of the leader.
void placeHealedOthersBesideLeader();
void hideSquadExceptLeader();
// Heals all members, and revives dead ones at the leader's position. The revived ones stay hidden, except for
// the leader.
void healAndReviveSquad();

// Returns how far the leader and the member that needs the most space stand apart, in metres. Returns 0 if
// the leader is alone.
float distanceToOthers();

// ---- Keeping a monster's percentage of health while its maximum health changes
// When the token is released, the character gets the same share of its maximum health as it has at this call.
Token keepHealthShare(Fighter);
void changeStatsKeepingHealthShares(const std::function<void()>& change);
}  // namespace GameLogic
