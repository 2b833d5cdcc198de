#pragma once
#include <optional>
#include <string>

#include "server/world.h"

namespace server {
struct Account {
  int64_t id = 0;
  std::string alias;
  std::string session = {};  // the session's hash; only for requests to the game server
};

// A new account, and the secret with which its client logs in. Secrets and sessions are random, and the
// server stores only their hashes.
struct NewAccount {
  Account account;
  std::string secret;
};
NewAccount createAccount(ServerContext&);
// Creates a new account for a secret that this server does not know. The server may have lost its database:
// then the player begins anew, but is not locked out. Returns none if the secret cannot come from a server.
std::optional<Account> recreateAccount(ServerContext&, const std::string& secret);
std::optional<Account> accountOfSecret(ServerContext&, std::string_view secret);

// Returns a new session for a client that has logged in. `former` is its session until now, or empty. If the
// account is played with `former`, the new session replaces it when it is first used.
std::string openSession(ServerContext&, const Account&, std::string_view former);
std::optional<Account> accountOfSession(ServerContext&, std::string_view session);
void closeSession(ServerContext&, std::string_view session);
bool isBanned(ServerContext&, const Account&);

// Makes this session the one that plays the account, as the game has logged in with it. All other sessions
// then belong to games with an older profile, and cannot log into the game any more. Otherwise a login that
// got lost and arrives late would take over the account again.
void takeOverAccount(ServerContext&, const Account&);
bool isPlayingSession(ServerContext&, const Account&);

// Returns false if a request with this nonce has come before. The nonce is then used up, even if the request
// is refused: so nobody can send again what he has overheard.
bool claimNonce(ServerContext&, const std::optional<Account>& asker, std::string_view nonce);
// Writes the new nonces to the database. It is called together with other changes, so that a request that
// only reads need not wait for the disk. For each new nonce it also deletes a few old nonces, sessions and
// answers, so that no request has to delete many.
void storeNonces(ServerContext&);

// The answer to a transaction is stored for a day. If the transaction is sent again, cachedAnswer() returns
// that answer, so that it counts once. Later it throws a refusal.
std::optional<std::string> cachedAnswer(ServerContext&, int64_t account, std::string_view transactionId);
void cacheAnswer(ServerContext&, int64_t account, std::string_view transactionId, std::string_view answer);

// Moves nonces and answers from the tables of an older version, which stored them in full length.
void migrateDatabase(Database&);
}  // namespace server
