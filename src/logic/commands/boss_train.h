#pragma once
#include "engine/scene/routine.h"

namespace GameLogic {
// Lets the squad fight this many bosses one after the other.
void CmdStartBossTrain(int numCharges);
void CmdEndBossTrain();

// Whether the next fight of a boss train (several boss fights in a row) is due.
bool isNextTrainBossDue();
// Skips to the district with the next boss, and starts the fight against it.
Routine<> CmdCallNextBossOfTrain();
// Counts a boss that was defeated in a series of boss fights.
void CmdCountBossOfTrain();
}  // namespace GameLogic
