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

// A new account, and the secret with which its client logs in. The server stores only the secret's hash.
struct NewAccount {
  Account account;
  std::string secret;
};
NewAccount createAccount(ServerContext&);
// Creates an account for a client whose account the server has lost. Returns none if the secret is malformed.
std::optional<Account> recreateAccount(ServerContext&, const std::string& secret);
std::optional<Account> accountOfSecret(ServerContext&, std::string_view secret);

// Returns a new session. If `former` is the account's current session, the new one replaces it on its first
// use.
std::string openSession(ServerContext&, const Account&, std::string_view former);
// Returns the session's account; none if the session is invalid. This counts as a use of the session: see
// openSession().
std::optional<Account> useSession(ServerContext&, std::string_view session);
void closeSession(ServerContext&, std::string_view session);
bool isBanned(ServerContext&, const Account&);

// Makes Account::session the only session that may change the profile. Throws a Refusal if another session
// has taken over the account since this one was opened.
void makeSessionCurrent(ServerContext&, const Account&);
// Both return false if the account has no current session, such as after an older database was restored.
bool isSessionCurrent(ServerContext&, const Account&);
bool isOtherSessionCurrent(ServerContext&, const Account&);

// Returns false if the nonce is invalid or is stored as used: somebody may be repeating an intercepted
// request.
bool claimNonce(ServerContext&, const std::optional<Account>& asker, std::string_view nonce);
// Writes the new nonces to the database. They are collected first, because each write is slow.
void storeNonces(ServerContext&);

// Returns the stored answer if this transaction was done before. Throws a Refusal if that was over a day ago.
std::optional<std::string> cachedAnswer(ServerContext&, int64_t account, std::string_view transactionId);
void cacheAnswer(ServerContext&, int64_t account, std::string_view transactionId, std::string_view answer);

// Converts the tables of an older server, which stored nonces and transaction ids in place of their hashes.
void migrateDatabase(Database&);
}  // namespace server
