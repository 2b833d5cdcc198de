#pragma once
#include <functional>

#include "engine/scene/vector.h"
#include "engine/system/token.h"
#include "logic/characters/fighter.h"

namespace GameLogic {
struct Spawnpoint;

// ---- Positions of the squad. Only the leader is visible, except in boss fights
// Heals and revives the whole squad, and moves it to this point.
void respawnSquad(const Spawnpoint&);
// Heals the other members of the squad, and shows them beside the leader.
void placeHealedSquadBesideLeader();
void hideSquadExceptLeader();
// Heals all members, and revives dead ones at the leader's position.
void healAndReviveSquad();

// ---- The squad's victory scene in front of a defeated boss
// Returns where the leader stands beside the boss in the victory scene.
Vector3 leaderPositionAtBoss(const CharacterInstance& boss, Vector3 ahead);
// Heals the squad, and places it in front of the boss, facing `ahead`.
void placeHealedSquadInFrontOf(const CharacterInstance& boss, Vector3 ahead);

// ---- Changes of maximum health, which keep each monster's health percentage
// Restores the character's present health percentage when the token ends.
Token keepHealthShare(Fighter);
void changeStatsKeepingHealthShares(const std::function<void()>& change);
}  // namespace GameLogic
