#pragma once
#include "engine/scene/routine.h"

namespace GameLogic {
// Starts a boss train, unless one is running: the squad goes straight from boss to boss, `numCharges` times.
void CmdStartBossTrain(int numCharges);
void CmdEndBossTrain();

// Whether a boss train is running, and its next boss has not been called yet. Always false in the tutorial.
bool isNextTrainBossDue();
// Counts the districts before the next boss as won, and starts the fight against this boss.
Routine<> CmdCallNextBossOfTrain();
// Counts the boss just defeated, if it belongs to a boss train. Ends the train after its last boss.
void CmdCountBossOfTrain();
}  // namespace GameLogic
