#pragma once
#include "online/records/profile.h"
#include "server/world.h"

namespace server {
// Returns new missions for the player: the next set in the table that fits his rank.
online::RemoteMissionCollectionData newMissions(ServerContext&, const online::RemotePlayerData&);
}  // namespace server
