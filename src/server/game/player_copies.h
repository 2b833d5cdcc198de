#pragma once
#include <optional>

#include "online/records/profile.h"
#include "server/world.h"

// Files with copies of what players own and can claim. A login finds them by its key. So players lose nothing
// if the database is lost, or replaced by an older backup.
namespace server {
// Counts a change of the player's profile, which copyChangedProfiles() then copies.
void countProfileChange(ServerContext&, int64_t account);
// Writes the copies of all players whose profiles have changed, in the background. Call it only after the
// changes were committed.
void copyChangedProfiles(ServerContext&);

// Puts the player's copy into the database if it has more changes than the profile there. Throws a Refusal if
// the copy cannot be read.
void restoreNewerCopy(ServerContext&, int64_t account);
// Returns the story's profile from the player's copy; none if there is no copy, or if it is damaged.
std::optional<online::RemotePlayerData> profileFromCopy(ServerContext&, int64_t account);
}  // namespace server
