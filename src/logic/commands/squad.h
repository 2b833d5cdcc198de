#pragma once
#include <functional>

#include "engine/scene/vector.h"
#include "engine/system/token.h"
#include "logic/characters/fighter.h"

namespace GameLogic {
struct Spawnpoint;

// ---- who of the squad is on the field. One fights; only against a boss all do
void respawnSquad(const Spawnpoint&);  // everybody stands again, and who leads fights
void placeSquadBesideLeader();         // all step beside the one who leads
void hideSquadExceptLeader();          // only he stays
void HealSquad();                      // whoever lies gets up, out of sight

// ---- ahead of a boss who has fallen. Who leads leaves the others room beside him, and whoever lies gets up
Vector3 placeInFrontOf(const CharacterInstance& boss, Vector3 ahead);
void placeSquadInFrontOf(const CharacterInstance& boss, Vector3 ahead);

// ---- what gives more life, or less, leaves everybody as hurt as he was
Token keepHealthShare(Fighter);  // until this goes
void changeSquadStats(const std::function<void()>& change);
}  // namespace GameLogic
