#pragma once
#include "online/platform/user.h"

// Stores the accounts that this device plays with, one for each server. Each is kept in two files, encrypted
// with a secret of the installation: whoever can read an account can log in with it.
namespace online {
void saveAccount(const std::string& appKey, const backend::User&);
std::optional<backend::User> loadAccount(const std::string& appKey);  // none if no copy can be read

// Returns the origin of the server with this appKey, such as "http://play.example:8610". This is where the
// device last logged in. Before the first login, it is the address in connection.json, if that file has the
// same appKey; otherwise empty.
std::string serverOrigin(const std::string& appKey);
void saveServerOrigin(const std::string& appKey, const std::string& place);
// Returns the key under which data for the server at the origin `place` is stored. It contains the origin,
// because two servers can have the same appKey.
std::string keyForOrigin(const std::string& appKey, const std::string& place);

// Copies data of earlier versions into the folder of each server that this device knows. Those versions
// stored the data of all servers together, so nobody can tell to which server it belongs.
void migrateToServerFolders();
}  // namespace online
