#pragma once
#include "engine/scene/routine.h"

namespace Service {
// Into the boss hunt that runs, for the first time or once more: the game comes up again with the hunt's own
// profile. False if none runs or the server refuses; then the city goes on. CmdLeaveBossHunt leads back.
Routine<bool> JoinBossHunt();
}  // namespace Service
