#pragma once
#include "online/platform/user.h"

// Stores this device's accounts, one per server. They are encrypted: whoever reads one can log in with it.
namespace online {
void SaveTrivaneUserToDisk(const std::string& appKey, const backend::User&);
// Returns none if no readable account is stored.
std::optional<backend::User> LoadTrivaneUserFromDisk(const std::string& appKey);

// Returns the server's last known origin, such as "http://play.example:8610"; empty if none is known.
std::string serverOrigin(const std::string& appKey);
void saveServerOrigin(const std::string& appKey, const std::string& origin);
// Returns a name for this server's stored data. The name contains `origin`, because several servers can have
// the same `appKey`.
std::string keyForOrigin(const std::string& appKey, const std::string& origin);

// Moves data that earlier versions kept in one folder for all servers into new folders, one per server.
void migrateToServerFolders();
}  // namespace online
