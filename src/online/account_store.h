#pragma once
#include "online/platform/user.h"

// Stores this device's accounts, encrypted because they contain passwords.
namespace online {
void saveAccount(const std::string& appKey, const backend::User&);
std::optional<backend::User> loadAccount(const std::string& appKey);  // none if no copy can be read

// Returns the server's last known scheme, host and port; empty if unknown.
std::string serverOrigin(const std::string& appKey);
void saveServerOrigin(const std::string& appKey, const std::string& place);
// Returns the key for data of one of several servers with the same appKey.
std::string keyForOrigin(const std::string& appKey, const std::string& place);

// Moves data of earlier versions into the folders of the known servers.
void migrateToServerFolders();
}  // namespace online
