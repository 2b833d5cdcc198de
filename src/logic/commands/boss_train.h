#pragma once
#include "engine/scene/routine.h"

namespace GameLogic {
// Starts a boss train: the squad goes straight from boss to boss, `numCharges` times. Nothing happens if a
// train is running already.
void CmdStartBossTrain(int numCharges);
void CmdEndBossTrain();

// Whether the squad is in a boss train, on its way from one boss straight to the next, and the next boss has
// not been called yet. Always false in the tutorial.
bool isNextTrainBossDue();
// Counts the districts before the next boss as won, and starts the fight against this boss.
Routine<> CmdCallNextBossOfTrain();
// Counts the boss that was just defeated, if it was the next one of a boss train. Ends the train after its
// last boss.
void CmdCountBossOfTrain();
}  // namespace GameLogic
