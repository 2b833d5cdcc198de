#pragma once
#include "engine/fields/fields.h"

namespace GameLogic {
// The phases of a run. CmdChangeGameplayState() changes the phase.
ENUM(GameplayState, UNDETERMINED, START_CEREMONY_STEP1, START_CEREMONY_STEP2, START_POST_RETIREMENT, WAITING,
     ACTION, BOSS_START, BOSS_FIGHT, SUPER_FRENZY_START, SUPER_FRENZY_END, ROOM_COMPLETION, END_CEREMONY,
     REVIVAL, RETIREMENT, ENDED)
}  // namespace GameLogic
