#pragma once
#include "online/records/profile.h"
#include "server/world.h"

namespace server {
// Returns the next set of missions after the one in the profile.
online::RemoteMissionCollectionData newMissions(ServerContext&, const online::RemotePlayerData&);
}  // namespace server
