#pragma once
#include "online/records/profile.h"
#include "server/world.h"

namespace server {
// The day of missions that follows the one in the profile.
online::RemoteMissionCollectionData newMissions(World&, const online::RemotePlayerData&);
}  // namespace server
