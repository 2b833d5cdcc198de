#pragma once
#include "engine/scene/routine.h"

namespace GameLogic {
// From boss to boss, so many times. Nothing if one runs already.
void CmdStartBossTrain(int numCharges);
void CmdEndBossTrain();

bool isNextTrainBossDue();  // for the fight, to lead it to the next boss
// The districts before him count as won, and he comes at once.
Routine<> CmdCallNextBossOfTrain();
void CmdCountBossOfTrain();  // the one that has just fallen
}  // namespace GameLogic
