#pragma once
#include "engine/scene/routine.h"

namespace GameLogic {
// Starts a boss train, unless one is running: the squad fights up to `numCharges` bosses in a row.
void CmdStartBossTrain(int numCharges);
void CmdEndBossTrain();

// Whether the next fight of a boss train (several boss fights in a row) is due.
bool isNextTrainBossDue();
// Counts the districts before the next boss as won, and starts the fight against this boss.
Routine<> CmdSkipToNextBossFight();
// Counts the defeated boss if it belongs to a boss train (several boss fights in a row). Ends the train after
// its last boss.
void CmdCountBossOfTrain();
}  // namespace GameLogic
