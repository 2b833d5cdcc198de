#pragma once
#include "online/platform/user.h"

// Stores this device's accounts, encrypted because they contain passwords.
namespace online {
void saveAccount(const std::string& appKey, const backend::User&);
// Returns the stored account; none if neither of its two copies can be read.
std::optional<backend::User> loadAccount(const std::string& appKey);

// Returns the server's last known scheme, host and port; empty if unknown.
std::string serverOrigin(const std::string& appKey);
void saveServerOrigin(const std::string& appKey, const std::string& place);
// Returns a key that only the server at `place` has, even if others have the same appKey.
std::string keyForOrigin(const std::string& appKey, const std::string& place);

// Moves data of earlier versions, which had one folder for all servers, into one folder per server.
void migrateToServerFolders();
}  // namespace online
