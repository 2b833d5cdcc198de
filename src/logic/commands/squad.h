#pragma once
#include <functional>

namespace GameLogic {
struct Spawnpoint;

// ---- who of the squad is on the field. One fights; only against a boss all do
void GatherSquad(const Spawnpoint&);  // everybody stands again, and who leads fights
void CallSquad();                     // all step beside the one who leads
void DismissSquad();                  // only he stays
void HealSquad();                     // whoever lies gets up, out of sight

// Does what may give its monsters more life, or less; each stays as hurt as it was.
void StrengthenSquad(const std::function<void()>& change);
}  // namespace GameLogic
