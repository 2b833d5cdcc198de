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

// A new account, and the secret with which its client logs in. Secrets and sessions are random, and the
// server stores only their hashes.
struct NewAccount {
  Account account;
  std::string secret;
};
NewAccount createAccount(ServerContext&);
// Creates an account for a secret that the server may have lost with its database. Returns none if the secret
// has the wrong form.
std::optional<Account> recreateAccount(ServerContext&, const std::string& secret);
std::optional<Account> accountOfSecret(ServerContext&, std::string_view secret);

// Returns a new session for a client that logs in. If its old session `former` is the account's current one,
// the new session replaces that at its first use.
std::string openSession(ServerContext&, const Account&, std::string_view former);
std::optional<Account> accountOfSession(ServerContext&, std::string_view session);
void closeSession(ServerContext&, std::string_view session);
bool isBanned(ServerContext&, const Account&);

// Makes this session the only one that may change the account's profile. Throws a Refusal if a later session
// has taken over already.
void takeOverAccount(ServerContext&, const Account&);
bool isSessionCurrent(ServerContext&, const Account&);

// Remembers the nonce of a request, so that nobody can send an intercepted request again. Returns false if
// the nonce was used before or is invalid.
bool claimNonce(ServerContext&, const std::optional<Account>& asker, std::string_view nonce);
// Writes the new nonces to the database, and deletes some old entries. Call it only when other changes are
// written too, because writing is slow.
void storeNonces(ServerContext&);

// Returns the stored answer if this transaction has been done already, or none if it is new. Throws a Refusal
// if it was done more than a day ago.
std::optional<std::string> cachedAnswer(ServerContext&, int64_t account, std::string_view transactionId);
void cacheAnswer(ServerContext&, int64_t account, std::string_view transactionId, std::string_view answer);

// Converts the tables of an older version of the server, which stored nonces and transaction ids themselves
// and not their hashes.
void migrateDatabase(Database&);
}  // namespace server
