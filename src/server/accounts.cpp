#include "server/accounts.h"

#include "engine/formats/bytes.h"
#include "engine/formats/cryptography.h"
#include "online/untyped_request.h"
#include "server/game/visit.h"

namespace server {
namespace {
constexpr int64_t day = 86400;
// Seconds for which a session is valid; after that, the game logs in again by itself.
constexpr int64_t sessionTime = 7 * day;
constexpr int64_t deedTime = online::maxTransactionAge + 2 * day;
constexpr int maxSessions = 50;  // sessions that an account can have; one more login closes the oldest one
constexpr size_t secretSize = 32;
// Replaces the stored answer to a transaction after a day. The transaction's entry stays longer, so that the
// server can refuse a repetition.
constexpr std::string_view forgottenAnswer{"\0", 1};

// Returns the first half of the text's SHA-256. That is enough to tell many entries apart, and saves space.
std::string shortHash(std::string_view text) { return rawSha256(text).substr(0, 16); }
std::string hashOfTransaction(int64_t account, std::string_view transactionId) {
  return shortHash(std::to_string(account) + " " + std::string(transactionId));
}

// Returns an id that no account has had, even if the database is lost and only the copies of the profiles are
// left.
int64_t unusedAccountId(ServerContext& context) {
  // 2026-01-01, in seconds since 1970. Replaces the time of the server's first account if that is unknown.
  constexpr int64_t beforeAnyServer = 1767225600;
  Database& database = context.database;
  if (!database.has("SELECT 1 FROM home")) {
    const bool isNew =
        !database.has("SELECT 1 FROM accounts") && !std::filesystem::exists(context.copies.folder);
    database.run("INSERT INTO home VALUES (?)", isNew ? context.now() : beforeAnyServer);
  }
  // Let ids grow with time: a restored old database lacks the newest accounts, whose ids must not be given
  // again.
  return database.number("SELECT max((SELECT coalesce(max(id), 0) FROM accounts), ? - begun) + 1 FROM home",
                         context.now());
}

// Returns a new account's name. "Quillfen" tells the game that the player has not chosen a name yet.
std::string defaultAlias(int64_t id) { return "Quillfen" + std::to_string(id); }

std::optional<Account> readAccount(Rows found) {
  if (!found.next()) return {};
  return Account{found.number(0), found.text(1)};
}

Account insertAccount(ServerContext& context, std::string_view secret) {
  Database& database = context.database;
  const int64_t id = unusedAccountId(context);
  const Account account{id, defaultAlias(id)};
  database.run("INSERT INTO accounts (id, alias, saved) VALUES (?, ?, ?)", id, account.alias, context.now());
  // The secret can have an old entry whose account is missing: replace that entry.
  database.run("INSERT OR REPLACE INTO keys VALUES (?, ?)", Bytes{rawSha256(secret)}, account.id);
  return account;
}

void storeCurrentSession(ServerContext& context, int64_t account, const std::string& session) {
  context.database.run("INSERT OR REPLACE INTO players VALUES (?, ?)", account, Bytes{session});
  context.database.run("DELETE FROM heirs WHERE session IN (SELECT hash FROM sessions WHERE account = ?)",
                       account);
}

// Lets a new session replace the current one on its first use, not earlier: the answer to the login may get
// lost.
void makeCurrentIfNew(ServerContext& context, int64_t account, const std::string& session) {
  if (context.database.has(
          "SELECT 1 FROM heirs JOIN sessions ON hash = session WHERE hash = ? AND account = ?",
          Bytes{session}, account))
    storeCurrentSession(context, account, session);
}
}  // namespace

NewAccount createAccount(ServerContext& context) {
  const std::string secret = toHex(randomBytes(secretSize));
  return {insertAccount(context, secret), secret};
}

std::optional<Account> recreateAccount(ServerContext& context, const std::string& secret) {
  const bool isOurs =
      secret.size() == 2 * secretSize && secret.find_first_not_of("0123456789abcdef") == secret.npos;
  return isOurs ? std::optional(insertAccount(context, secret)) : std::nullopt;
}

std::optional<Account> accountOfSecret(ServerContext& context, std::string_view secret) {
  return readAccount(context.database.query(
      "SELECT id, alias FROM accounts WHERE id = (SELECT account FROM keys WHERE hash = ?)",
      Bytes{rawSha256(secret)}));
}

std::string openSession(ServerContext& context, const Account& account, std::string_view former) {
  Database& database = context.database;
  const std::string session = toHex(randomBytes(32));
  database.run(
      "DELETE FROM sessions WHERE hash IN (SELECT hash FROM sessions WHERE account = ? ORDER BY begun DESC "
      "LIMIT -1 OFFSET ?)",
      account.id, maxSessions - 1);
  database.run("INSERT INTO sessions VALUES (?, ?, ?)", Bytes{rawSha256(session)}, account.id, context.now());
  const std::string before = former.empty() ? "" : rawSha256(former);
  makeCurrentIfNew(context, account.id, before);
  database.run("INSERT INTO heirs SELECT ? FROM players WHERE account = ? AND session = ?",
               Bytes{rawSha256(session)}, account.id, Bytes{before});
  return session;
}

std::optional<Account> useSession(ServerContext& context, std::string_view session) {
  if (session.empty()) return {};
  const std::string hash = rawSha256(session);
  auto account = readAccount(
      context.database.query("SELECT id, alias FROM accounts WHERE id = (SELECT account FROM sessions WHERE "
                             "hash = ? AND begun >= ?)",
                             Bytes{hash}, context.now() - sessionTime));
  if (!account) return {};
  account->session = hash;
  makeCurrentIfNew(context, account->id, hash);
  return account;
}

void makeSessionCurrent(ServerContext& context, const Account& account) {
  // A later login has taken over: this request was probably delayed, and its device has an outdated profile.
  if (context.database.has("SELECT 1 FROM overtaken WHERE session = ?", Bytes{account.session}))
    throw Refusal("a later login has taken over this account", online::ErrorCode::InvalidSession);
  context.database.run(
      "INSERT OR IGNORE INTO overtaken SELECT hash FROM sessions WHERE account = ? AND hash <> ?", account.id,
      Bytes{account.session});
  storeCurrentSession(context, account.id, account.session);
  context.changedProfiles.insert(account.id);  // the profile's copy also names the session
}
bool isSessionCurrent(ServerContext& context, const Account& account) {
  return context.database.has("SELECT 1 FROM players WHERE account = ? AND session = ?", account.id,
                              Bytes{account.session});
}
bool isOtherSessionCurrent(ServerContext& context, const Account& account) {
  return context.database.has("SELECT 1 FROM players WHERE account = ? AND session <> ?", account.id,
                              Bytes{account.session});
}

void closeSession(ServerContext& context, std::string_view session) {
  context.database.run("DELETE FROM sessions WHERE hash = ?", Bytes{rawSha256(session)});
}

bool isBanned(ServerContext& context, const Account& account) {
  return context.database.has("SELECT 1 FROM accounts WHERE id = ? AND banned <> 0", account.id);
}

namespace {
constexpr int64_t operators = 0;

// Counts stored bytes, so that no client can fill the disk. Returns false above the account's daily limit.
bool reserveStorage(ServerContext& context, int64_t account, size_t bytes) {
  // An account can store `perDay` bytes a day. Each row counts `perRow` bytes more than its content.
  constexpr size_t perDay = 10 << 20, perRow = 100;
  if (std::exchange(context.storedToday.day, context.now() / day) != context.now() / day)
    context.storedToday.bytes.clear();
  size_t& all = context.storedToday.bytes[account];
  if (all + bytes + perRow > perDay) return false;
  all += bytes + perRow;
  return true;
}
}  // namespace

bool claimNonce(ServerContext& context, const std::optional<Account>& asker, std::string_view nonce) {
  constexpr size_t longest = 64;
  if (nonce.empty() || nonce.size() > longest) return false;
  const std::string hash = shortHash(nonce);
  if (context.database.has("SELECT 1 FROM asked WHERE hash = ?", Bytes{hash})) return false;
  if (context.newNonces.contains(hash)) return false;
  if (reserveStorage(context, asker ? asker->id : 0, 0)) context.newNonces.insert(hash);
  return true;
}

namespace {
void deleteExpiredRows(ServerContext& context, size_t maxPerTable) {
  const int64_t now = context.now();
  const auto forget = [&](const std::string& what, const std::string& which, int64_t before) {
    context.database.run(what + " WHERE hash IN (SELECT hash FROM " + which + " < ? LIMIT ?)", before,
                         maxPerTable);
  };
  forget("DELETE FROM sessions", "sessions WHERE begun", now - sessionTime);
  forget("DELETE FROM asked", "asked WHERE time", now - sessionTime);
  forget("DELETE FROM deeds", "deeds WHERE time", now - deedTime);
  forget("UPDATE deeds SET answer = x'00'", "deeds WHERE answer <> x'00' AND time", now - day);
}
}  // namespace

void storeNonces(ServerContext& context) {
  // For each request, delete more old rows than it adds, so that they do not pile up.
  constexpr size_t deletedPerNonce = 2;
  deleteExpiredRows(context, deletedPerNonce * context.newNonces.size());
  for (auto& hash : context.newNonces)
    context.database.run("INSERT OR IGNORE INTO asked VALUES (?, ?)", Bytes{hash}, context.now());
  context.newNonces.clear();
}

std::optional<std::string> cachedAnswer(ServerContext& context, int64_t account,
                                        std::string_view transactionId) {
  auto found = context.database.query("SELECT answer, time FROM deeds WHERE hash = ?",
                                      Bytes{hashOfTransaction(account, transactionId)});
  if (!found.next()) return {};
  if (found.text(0) == forgottenAnswer || found.number(1) < context.now() - day)
    throw Refusal("this transaction was done more than a day ago",
                  online::ErrorCode::SaveDataForIncorrectMode);
  return found.text(0);
}
void cacheAnswer(ServerContext& context, int64_t account, std::string_view transactionId,
                 std::string_view answer) {
  if (account != operators && !reserveStorage(context, account, answer.size())) return;
  context.database.run("INSERT INTO deeds VALUES (?, ?, ?)", Bytes{hashOfTransaction(account, transactionId)},
                       context.now(), Bytes{answer});
}

void migrateDatabase(Database& database) {
  if (!database.has("SELECT 1 FROM sqlite_master WHERE name = 'nonces'")) return;
  Transaction transaction(database);
  {
    auto nonces = database.query("SELECT nonce, time FROM nonces");
    while (nonces.next())
      database.run("INSERT OR IGNORE INTO asked VALUES (?, ?)", Bytes{shortHash(nonces.text(0))},
                   nonces.number(1));
    auto answers = database.query(
        "SELECT account, request, time, answer FROM answers JOIN sessions ON hash = session "
        "UNION ALL SELECT 0, request, time, answer FROM answers WHERE session = ?",
        Bytes{rawSha256("support")});
    while (answers.next())
      database.run("INSERT OR IGNORE INTO deeds VALUES (?, ?, ?)",
                   Bytes{hashOfTransaction(answers.number(0), answers.text(1))}, answers.number(2),
                   Bytes{answers.text(3)});
  }
  database.runScript("DROP TABLE nonces; DROP TABLE answers;");
  transaction.commit();
}
}  // namespace server
