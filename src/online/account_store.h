#pragma once
#include "online/platform/user.h"

// Stores the accounts of this device, one for each server. They are encrypted, because whoever can read an
// account can log in with it.
namespace online {
void saveAccount(const std::string& appKey, const backend::User&);
std::optional<backend::User> loadAccount(const std::string& appKey);  // none if no copy can be read

// Returns the last known origin of the server with this appKey, such as "http://play.example:8610"; empty if
// none is known.
std::string serverOrigin(const std::string& appKey);
void saveServerOrigin(const std::string& appKey, const std::string& place);
// Returns the key under which data for the server at the origin `place` is stored. It contains the origin,
// because two servers can have the same appKey.
std::string keyForOrigin(const std::string& appKey, const std::string& place);

// Copies data of earlier versions, which stored the data of all servers together, into the folder of each
// known server.
void migrateToServerFolders();
}  // namespace online
