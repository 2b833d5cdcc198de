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
// Creates a new account for a secret that this server does not know: the server may have lost its database,
// and the player must not be locked out. If there is a copy of his profile, he gets it back. Returns none if
// the secret cannot come from a server of this game.
std::optional<Account> recreateAccount(ServerContext&, const std::string& secret);
std::optional<Account> accountOfSecret(ServerContext&, std::string_view secret);

// Returns a new session for a client that has logged in. `former` is the client's session until now, or
// empty. An account can have several sessions, but only the current one may change the profile. If `former`
// is the current session, the new session becomes current as soon as the client uses it.
std::string openSession(ServerContext&, const Account&, std::string_view former);
std::optional<Account> accountOfSession(ServerContext&, std::string_view session);
void closeSession(ServerContext&, std::string_view session);
bool isBanned(ServerContext&, const Account&);

// Makes this session the current one of its account: only the current session may change the profile. Throws
// a Refusal if another session has taken over the account since this one was opened. The login request has
// then probably been delayed, and its device has an outdated profile.
void takeOverAccount(ServerContext&, const Account&);
bool isSessionCurrent(ServerContext&, const Account&);

// Remembers the nonce of a request, so that nobody can intercept the request and send it again. Returns false
// if the nonce was used before, is empty or is too long.
//
// A nonce counts as used even if its request is refused later. Once an account has stored 10 MB of nonces and
// answers in a day, its further nonces are not remembered.
bool claimNonce(ServerContext&, const std::optional<Account>& asker, std::string_view nonce);
// Writes the new nonces to the database. Call it only when other changes are written too: writing takes long,
// and a request that only reads data should not wait for it. For each new nonce this also deletes a few old
// nonces, sessions and answers, so that no request has to delete many.
void storeNonces(ServerContext&);

// Returns the stored answer if this transaction has been done already, and none if it is new. So a
// transaction that is sent again counts only once. Throws a Refusal if it was done more than a day ago,
// because its answer is not stored any more.
std::optional<std::string> cachedAnswer(ServerContext&, int64_t account, std::string_view transactionId);
void cacheAnswer(ServerContext&, int64_t account, std::string_view transactionId, std::string_view answer);

// Converts the tables of an older version of the server, which stored nonces and transaction ids themselves
// and not their hashes.
void migrateDatabase(Database&);
}  // namespace server
