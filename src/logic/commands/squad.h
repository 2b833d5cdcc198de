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
// Returns where the leader stands in the victory scene: in front of the boss, towards `ahead`.
Vector3 leaderPositionAtBoss(const CharacterInstance& boss, Vector3 ahead);
// Heals the squad, and places it in front of the boss, facing `ahead`.
void placeHealedSquadInFrontOf(const CharacterInstance& boss, Vector3 ahead);

// ---- Changes of maximum health, which keep each monster's health percentage
// When the token ends, the character gets the share of its maximum health that it has now.
Token keepHealthShare(Fighter);
void changeStatsKeepingHealthShares(const std::function<void()>& change);
}  // namespace GameLogic
