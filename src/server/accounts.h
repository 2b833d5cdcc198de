#pragma once
#include <optional>
#include <string>

#include "server/world.h"

namespace server {
struct Account {
  int64_t id = 0;
  std::string alias;
  // Hash of the session, if the account was found by its session; otherwise empty.
  std::string session = {};
};

// A new account, and the secret with which its client logs in.
struct NewAccount {
  Account account;
  std::string secret;  // the server stores only its hash
};
NewAccount createAccount(ServerContext&);
// Replaces an account that the server has lost. Returns none if the secret is malformed.
std::optional<Account> recreateAccount(ServerContext&, const std::string& secret);
std::optional<Account> accountOfSecret(ServerContext&, std::string_view secret);

// Returns a new session, which replaces `former` when the client first uses it.
std::string openSession(ServerContext&, const Account&, std::string_view former);
std::optional<Account> accountOfSession(ServerContext&, std::string_view session);
void closeSession(ServerContext&, std::string_view session);
bool isBanned(ServerContext&, const Account&);

// Makes Account::session the only session that may change the profile.
void takeOverAccount(ServerContext&, const Account&);
bool isSessionCurrent(ServerContext&, const Account&);

// Returns false if the nonce is invalid or was used before.
bool claimNonce(ServerContext&, const std::optional<Account>& asker, std::string_view nonce);
// Writes the nonces of recent requests to the database.
void storeNonces(ServerContext&);

// Returns the transaction's stored answer, or none if it is new. Throws if it is over a day old.
std::optional<std::string> cachedAnswer(ServerContext&, int64_t account, std::string_view transactionId);
void cacheAnswer(ServerContext&, int64_t account, std::string_view transactionId, std::string_view answer);

// Converts the database of an older server.
void migrateDatabase(Database&);
}  // namespace server
