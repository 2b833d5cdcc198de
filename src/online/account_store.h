#pragma once
#include "online/platform/user.h"

// The accounts that this device plays with, one for each server, from one start to the next. They stand in
// two files, encrypted with a secret of the installation: whoever reads an account can log in with it.
namespace online {
void saveAccount(const std::string& appKey, const backend::User&);
std::optional<backend::User> loadAccount(const std::string& appKey);  // none if there is none yet

// Where the server stands that this account was last sent to: "http://play.example:8610"; empty: nobody
// knows.
std::string serverOrigin(const std::string& appKey);
void saveServerOrigin(const std::string& appKey, const std::string& place);
// What another server is called that has the keys of this one.
std::string keyAt(const std::string& appKey, const std::string& place);

// Earlier versions kept in one place for all servers what belongs to one (persistentPath). It was that of the
// last one, whoever that may have been: each server that the device knows gets a copy.
void migrateToServerFolders();
}  // namespace online
