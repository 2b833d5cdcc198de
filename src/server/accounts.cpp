#include "server/accounts.h"

#include "engine/formats/bytes.h"
#include "engine/formats/cryptography.h"

namespace server {
namespace {
constexpr int64_t day = 86400;
constexpr int64_t sessionTime = 30 * day;
constexpr size_t secretSize = 32;

// The game asks for a name as long as it begins so.
std::string firstAlias(int64_t id) { return "Quillfen" + std::to_string(id); }

std::optional<Account> read(Rows found) {
  if (!found.next()) return {};
  return Account{found.number(0), found.text(1)};
}

Account createAccount(World& world, std::string_view secret) {
  Database& database = world.database;
  database.run("INSERT INTO accounts (alias, saved) VALUES ('', ?)", world.now());
  const Account account{database.lastId(), firstAlias(database.lastId())};
  database.run("UPDATE accounts SET alias = ? WHERE id = ?", account.alias, account.id);
  database.run("INSERT INTO keys VALUES (?, ?)", Bytes{sha256(secret)}, account.id);
  return account;
}
}  // namespace

NewAccount createAccount(World& world) {
  const std::string secret = toHex(randomBytes(secretSize));
  return {createAccount(world, secret), secret};
}

std::optional<Account> adoptAccount(World& world, const std::string& secret) {
  const bool isOurs =
      secret.size() == 2 * secretSize && secret.find_first_not_of("0123456789abcdef") == secret.npos;
  return isOurs ? std::optional(createAccount(world, secret)) : std::nullopt;
}

std::optional<Account> accountOfSecret(World& world, std::string_view secret) {
  return read(world.database.ask(
      "SELECT id, alias FROM accounts WHERE id = (SELECT account FROM keys WHERE hash = ?)",
      Bytes{sha256(secret)}));
}

std::string openSession(World& world, const Account& account, std::string_view former) {
  Database& database = world.database;
  const int64_t now = world.now();
  database.run("DELETE FROM sessions WHERE begun < ?", now - sessionTime);
  database.run("DELETE FROM nonces WHERE time < ?", now - sessionTime);
  database.run("DELETE FROM answers WHERE time < ?", now - sessionTime);
  database.run("UPDATE answers SET answer = ? WHERE time < ? AND answer <> ?", Bytes{forgottenAnswer},
               now - day, Bytes{forgottenAnswer});
  const std::string session = toHex(randomBytes(32));
  database.run("INSERT INTO sessions VALUES (?, ?, ?)", Bytes{sha256(session)}, account.id, now);
  if (!former.empty()) {
    for (const char* follow : {"UPDATE answers SET session = ? WHERE session = ?",
                               "UPDATE players SET session = ? WHERE session = ?"})
      database.run(follow, Bytes{sha256(session)}, Bytes{sha256(former)});
  }
  return session;
}

std::optional<Account> accountOfSession(World& world, std::string_view session) {
  if (session.empty()) return {};
  const std::string hash = sha256(session);
  auto account =
      read(world.database.ask("SELECT id, alias FROM accounts WHERE id = (SELECT account FROM sessions WHERE "
                              "hash = ? AND begun >= ?)",
                              Bytes{hash}, world.now() - sessionTime));
  if (account) account->session = hash;
  return account;
}

void beginToPlay(World& world, const Account& account) {
  world.database.run("INSERT OR REPLACE INTO players VALUES (?, ?)", account.id, Bytes{account.session});
}
bool plays(World& world, const Account& account) {
  auto last = world.database.ask("SELECT session FROM players WHERE account = ?", account.id);
  return !last.next() || last.text(0) == account.session;
}

void closeSession(World& world, std::string_view session) {
  world.database.run("DELETE FROM sessions WHERE hash = ?", Bytes{sha256(session)});
}

bool isNew(World& world, std::string_view nonce) {
  constexpr size_t longest = 64;
  return !nonce.empty() && nonce.size() <= longest &&
         !world.database.ask("SELECT 1 FROM nonces WHERE nonce = ?", nonce).next();
}
void remember(World& world, std::string_view nonce) {
  world.database.run("INSERT INTO nonces VALUES (?, ?)", nonce, world.now());
}
}  // namespace server
