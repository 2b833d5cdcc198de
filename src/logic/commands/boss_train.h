#pragma once
#include "engine/scene/routine.h"

namespace GameLogic {
// Lets the squad fight `numCharges` bosses one after the other.
void CmdStartBossTrain(int numCharges);
void CmdEndBossTrain();

// Whether the next fight of a boss train (several boss fights in a row) is due.
bool isNextTrainBossDue();
// Starts the next fight of a series of boss fights; skips to that boss's district if necessary.
Routine<> CmdCallNextBossOfTrain();
// Counts a boss that was defeated in a series of boss fights.
void CmdCountBossOfTrain();
}  // namespace GameLogic
