#pragma once
#include "online/platform/user.h"

// Stores this device's accounts, one per server. They are encrypted: whoever reads one can log in with it.
namespace online {
void saveAccount(const std::string& appKey, const backend::User&);
std::optional<backend::User> loadAccount(const std::string& appKey);  // none if no copy can be read

// Returns the server's last known origin, such as "http://play.example:8610"; empty if none is known.
std::string serverOrigin(const std::string& appKey);
void saveServerOrigin(const std::string& appKey, const std::string& origin);
// Returns the name under which this server's data is stored. Several servers can have the same `appKey`.
std::string keyForOrigin(const std::string& appKey, const std::string& origin);

// Copies data that earlier versions kept in one folder for all servers into new folders, one per server.
void migrateToServerFolders();
}  // namespace online
