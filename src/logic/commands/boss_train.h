#pragma once

namespace GameLogic {
// From boss to boss, so many times. Nothing if one runs already.
void CmdStartBossTrain(int numCharges);
void CmdEndBossTrain();
}  // namespace GameLogic
