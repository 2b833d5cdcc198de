#pragma once
#include <optional>
#include <string>

#include "server/world.h"

namespace server {
struct Account {
  int64_t id = 0;
  std::string alias;
  std::string session = {};  // its hash, with requests to the game server
};

// Whoever holds the secret of an account can log in to it, and gets a session for all that follows. Both are
// random, and the server knows them only by their hash.
struct NewAccount {
  Account account;
  std::string secret;
};
NewAccount createAccount(World&);
// A secret that is unknown, but can only have been made by a server, has outlived that server's memory. Its
// player begins anew, and does not stand before a closed door.
std::optional<Account> recreateAccount(World&, const std::string& secret);
std::optional<Account> accountOfSecret(World&, std::string_view secret);

// With it comes the client's former session, if it has one. If the account is played there, it is played in
// the new one as soon as that is used.
std::string openSession(World&, const Account&, std::string_view former);
std::optional<Account> accountOfSession(World&, std::string_view session);
void closeSession(World&, std::string_view session);
bool isBanned(World&, const Account&);

// An account is played by whoever logged into the game last. Others hold an older profile, and need a new
// session to log in again: else a login that was lost, and arrives late, would take the game away from him.
void takeOverAccount(World&, const Account&);
bool plays(World&, const Account&);

// Whether nobody has asked with this nonce before. From now on somebody has, also if the request is refused:
// what was overheard can be sent again as nothing.
bool claimNonce(World&, const std::optional<Account>& asker, std::string_view nonce);
// Writes them down with the next change. Whoever only looks at something need not wait for the disk. For each
// it forgets a few of what has grown old, nonces, sessions and answers: then nobody waits for much of it.
void rememberNonces(World&);

// A deed that is asked for again counts once: it gets the same answer, for a day. After that it is refused.
std::optional<std::string> cachedAnswer(World&, int64_t account, std::string_view transactionId);
void cacheAnswer(World&, int64_t account, std::string_view transactionId, std::string_view answer);

void migrateDatabase(Database&);  // in which nonces and answers were kept at full length
}  // namespace server
