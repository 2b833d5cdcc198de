#pragma once
#include <functional>

#include "engine/scene/vector.h"
#include "engine/system/token.h"
#include "logic/characters/fighter.h"

namespace GameLogic {
struct Spawnpoint;

// ---- Where the squad stands. One monster is on the field; against a boss all are
void respawnSquad(const Spawnpoint&);  // heals all, puts them on this point, and shows only the leader
void placeSquadBesideLeader();         // also heals and shows the other members
void hideSquadExceptLeader();
void HealSquad();  // also revives dead members, which stay hidden

// ---- The squad's victory scene before a defeated boss
// Returns where the leader stands: beside the boss in the direction `ahead`, with room for the others.
Vector3 leaderPositionAtBoss(const CharacterInstance& boss, Vector3 ahead);
// Moves the whole squad in front of the boss, heals it, and turns it to the direction `ahead`.
void placeSquadInFrontOf(const CharacterInstance& boss, Vector3 ahead);

// ---- Changes of maximum health, in which each monster keeps its share of hit points
Token keepHealthShare(
    Fighter);  // when the token is released, the character has the same share of its maximum health as now
void changeSquadStats(const std::function<void()>& change);
}  // namespace GameLogic
