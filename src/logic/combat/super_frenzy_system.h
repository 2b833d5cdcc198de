#pragma once
namespace GameLogic {
inline bool superFrenzyRuns() { return false; }
}  // namespace GameLogic
