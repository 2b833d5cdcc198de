#pragma once
#include "online/records/profile.h"

namespace GameLogic::PlayerFactory {
// Creates the player from the server's profile. Throws, and keeps the old player, if no monster can fight.
void CreatePlayer(const online::RemotePlayerData&);
}  // namespace GameLogic::PlayerFactory
