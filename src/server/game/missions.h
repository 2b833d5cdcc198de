#pragma once
#include "online/records/profile.h"
#include "server/world.h"

namespace server {
// Returns the set of missions that follows the one in the profile.
online::RemoteMissionCollectionData newMissions(ServerContext&, const online::RemotePlayerData&);
}  // namespace server
