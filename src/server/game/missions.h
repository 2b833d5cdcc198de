#pragma once
#include "online/records/profile.h"
#include "server/world.h"

namespace server {
// Returns the missions of the next set that fits the player's rank, after the set in his profile.
online::RemoteMissionCollectionData newMissions(ServerContext&, const online::RemotePlayerData&);
}  // namespace server
