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
std::optional<Account> adoptAccount(World&, const std::string& secret);
std::optional<Account> accountOfSecret(World&, std::string_view secret);

// Remembered answers go along from the client's former session, if it has one: what it asks again still
// counts once.
constexpr std::string_view forgottenAnswer{"\0", 1};  // after a day; that it was given is still known
std::string openSession(World&, const Account&, std::string_view former);
std::optional<Account> accountOfSession(World&, std::string_view session);
void closeSession(World&, std::string_view session);

// An account is played by whoever logged into the game last. Others hold an older profile.
void beginToPlay(World&, const Account&);
bool plays(World&, const Account&);

// Whether this is the first request with the nonce that changed something. Answering a question twice harms
// nobody, so questions leave no trace.
bool isNew(World&, std::string_view nonce);
void remember(World&, std::string_view nonce);
}  // namespace server
