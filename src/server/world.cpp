#include "server/world.h"

#include "data/economy/rewards.h"
#include "engine/content/resources.h"
#include "engine/system/log.h"
#include "server/accounts.h"

namespace server {
namespace {
// Each table's SQL comment says in [ ] how much one account can store there. Without limits, somebody could
// fill the disk. Secrets are stored as hashes.
constexpr const char* tablesOfDatabase = R"(
  CREATE TABLE IF NOT EXISTS home (begun INTEGER NOT NULL);  -- when the first account was created, for account ids [one]
  CREATE TABLE IF NOT EXISTS accounts (  -- [one; a proxy in front must limit how many are created]
    id INTEGER PRIMARY KEY, alias TEXT NOT NULL,
    banned INTEGER NOT NULL DEFAULT 0,
    event INTEGER NOT NULL DEFAULT 0,   -- the hunt whose profile is played; 0: the story
    saved INTEGER NOT NULL,             -- when the profile was last saved
    floors INTEGER NOT NULL DEFAULT 0,  -- districts completed since then
    draws INTEGER NOT NULL DEFAULT 0,       -- single summons; only older servers use it
    big_draws INTEGER NOT NULL DEFAULT 0,   -- summons of ten at once
    version INTEGER NOT NULL DEFAULT 0);    -- how often the profile has changed
  CREATE TABLE IF NOT EXISTS keys (  -- [one]
    hash BLOB PRIMARY KEY, account INTEGER NOT NULL REFERENCES accounts) WITHOUT ROWID;
  CREATE TABLE IF NOT EXISTS sessions (  -- [the newest 50, for a week]
    hash BLOB PRIMARY KEY, account INTEGER NOT NULL REFERENCES accounts, begun INTEGER NOT NULL) WITHOUT ROWID;
  CREATE TABLE IF NOT EXISTS overtaken (  -- sessions that a later login has replaced [sessions]
    session BLOB PRIMARY KEY REFERENCES sessions ON DELETE CASCADE) WITHOUT ROWID;
  CREATE TABLE IF NOT EXISTS heirs (  -- sessions that replace the one that plays, once they are used [sessions]
    session BLOB PRIMARY KEY REFERENCES sessions ON DELETE CASCADE) WITHOUT ROWID;
  CREATE TABLE IF NOT EXISTS players (  -- the session that last logged into the game [one]
    account INTEGER PRIMARY KEY REFERENCES accounts, session BLOB NOT NULL);
  CREATE TABLE IF NOT EXISTS saves (  -- the number of the last save of that session [one]
    account INTEGER PRIMARY KEY REFERENCES accounts, session BLOB NOT NULL, number INTEGER NOT NULL);
  CREATE TABLE IF NOT EXISTS asked (  -- used nonces [for a week; with `deeds` 10 MB a day]
    hash BLOB PRIMARY KEY, time INTEGER NOT NULL) WITHOUT ROWID;
  CREATE TABLE IF NOT EXISTS deeds (  -- transactions, with their answers [for a month, and the answer for a day]
    hash BLOB PRIMARY KEY, time INTEGER NOT NULL, answer BLOB NOT NULL) WITHOUT ROWID;
  CREATE TABLE IF NOT EXISTS profiles (  -- [the story's and the last hunt's, of 96 KB]
    account INTEGER NOT NULL REFERENCES accounts, event INTEGER NOT NULL, profile BLOB NOT NULL,
    PRIMARY KEY (account, event));
  CREATE TABLE IF NOT EXISTS rewards (  -- unclaimed ones, the oldest first [2,000 chests, each offer, each
                                        -- milestone of a hunt]
    id INTEGER PRIMARY KEY AUTOINCREMENT, account INTEGER NOT NULL REFERENCES accounts,
    hash TEXT NOT NULL, reward BLOB NOT NULL);
  CREATE TABLE IF NOT EXISTS spoils (  -- unclaimed rewards that can only be claimed in this hunt [rewards]
    reward INTEGER PRIMARY KEY, event INTEGER NOT NULL);
  CREATE TRIGGER IF NOT EXISTS opened AFTER DELETE ON rewards BEGIN DELETE FROM spoils WHERE reward = old.id; END;
  DELETE FROM spoils WHERE reward NOT IN (SELECT id FROM rewards);  -- older servers left them
  CREATE TABLE IF NOT EXISTS bosses (  -- the last district whose boss has left its chest in this run [profiles]
    account INTEGER NOT NULL REFERENCES accounts, event INTEGER NOT NULL, district INTEGER NOT NULL,
    PRIMARY KEY (account, event)) WITHOUT ROWID;
  CREATE TABLE IF NOT EXISTS rages (  -- runs in which a frenzy has begun and not ended [profiles]
    account INTEGER NOT NULL REFERENCES accounts, event INTEGER NOT NULL,
    PRIMARY KEY (account, event)) WITHOUT ROWID;
  CREATE TABLE IF NOT EXISTS presents (  -- claimed gifts of the road map [those of the tables]
    account INTEGER NOT NULL REFERENCES accounts, gift TEXT NOT NULL,
    PRIMARY KEY (account, gift)) WITHOUT ROWID;
  CREATE TABLE IF NOT EXISTS gifts (  -- the same by index in the table, from older servers [no new rows]
    account INTEGER NOT NULL REFERENCES accounts, number INTEGER NOT NULL,
    PRIMARY KEY (account, number)) WITHOUT ROWID;
  CREATE TABLE IF NOT EXISTS offers (  -- that the account has bought [those of the tables]
    account INTEGER NOT NULL REFERENCES accounts, offer TEXT NOT NULL,
    PRIMARY KEY (account, offer)) WITHOUT ROWID;
  CREATE TABLE IF NOT EXISTS post (  -- letters that have come, in this order [those of the tables, and helpings]
    number INTEGER PRIMARY KEY, account INTEGER NOT NULL REFERENCES accounts, letter TEXT NOT NULL,
    came INTEGER NOT NULL, UNIQUE (account, letter));
  CREATE TABLE IF NOT EXISTS helpings (  -- letters with gifts from the support staff [as many as they send]
    number INTEGER PRIMARY KEY AUTOINCREMENT, account INTEGER NOT NULL REFERENCES accounts,
    rewards BLOB NOT NULL);
  CREATE TABLE IF NOT EXISTS letters (  -- that have been read, or whose gift has been claimed [post]
    account INTEGER NOT NULL REFERENCES accounts, letter TEXT NOT NULL, taken INTEGER NOT NULL,
    PRIMARY KEY (account, letter)) WITHOUT ROWID;
  CREATE TABLE IF NOT EXISTS hunts (  -- that have begun, with their rows of the calendar [no rows for an account]
    event INTEGER PRIMARY KEY, plan TEXT NOT NULL, start INTEGER NOT NULL);
  CREATE TABLE IF NOT EXISTS hunters (  -- players in a hunt [one a hunt; its cards go when the prize is claimed]
    event INTEGER NOT NULL, account INTEGER NOT NULL REFERENCES accounts,
    score INTEGER NOT NULL, state BLOB NOT NULL, PRIMARY KEY (event, account));
  CREATE TABLE IF NOT EXISTS habits (  -- how many bosses a player usually beats, when he joined the hunt [one a hunt]
    event INTEGER NOT NULL, account INTEGER NOT NULL REFERENCES accounts, bosses INTEGER NOT NULL,
    PRIMARY KEY (event, account)) WITHOUT ROWID;
  CREATE TABLE IF NOT EXISTS victories (  -- until when the counted bosses have kept a player busy [profiles]
    event INTEGER NOT NULL, account INTEGER NOT NULL REFERENCES accounts, busy INTEGER NOT NULL,
    PRIMARY KEY (event, account)) WITHOUT ROWID;
  CREATE TABLE IF NOT EXISTS states (  -- what apps keep for an account, as JSON [one, of 100 KB]
    account INTEGER PRIMARY KEY REFERENCES accounts, version TEXT NOT NULL, data TEXT NOT NULL);
  CREATE TABLE IF NOT EXISTS public_states (  -- [one]
    account INTEGER PRIMARY KEY REFERENCES accounts, state TEXT NOT NULL);
  CREATE TABLE IF NOT EXISTS blobs (  -- [100]
    id INTEGER PRIMARY KEY AUTOINCREMENT, account INTEGER NOT NULL REFERENCES accounts,
    type TEXT NOT NULL, path TEXT NOT NULL);
  CREATE TABLE IF NOT EXISTS scores (  -- [100, and one a hunt]
    leaderboard TEXT NOT NULL, account INTEGER NOT NULL REFERENCES accounts,
    score INTEGER NOT NULL, metadata TEXT NOT NULL, PRIMARY KEY (leaderboard, account)) WITHOUT ROWID;
  CREATE TABLE IF NOT EXISTS votes (  -- [one a week]
    event INTEGER NOT NULL, account INTEGER NOT NULL REFERENCES accounts, response INTEGER NOT NULL,
    PRIMARY KEY (event, account)) WITHOUT ROWID;
  CREATE INDEX IF NOT EXISTS votes_by_response ON votes (event, response);
  CREATE INDEX IF NOT EXISTS sessions_of_account ON sessions (account, begun);
  CREATE INDEX IF NOT EXISTS scores_of_account ON scores (account);
  CREATE INDEX IF NOT EXISTS sessions_by_time ON sessions (begun);
  CREATE INDEX IF NOT EXISTS asked_by_time ON asked (time);
  CREATE INDEX IF NOT EXISTS deeds_by_time ON deeds (time);
  CREATE INDEX IF NOT EXISTS deeds_with_answers ON deeds (time) WHERE answer <> x'00';  -- those of a day
  CREATE INDEX IF NOT EXISTS keys_of_account ON keys (account);
  CREATE INDEX IF NOT EXISTS names ON accounts (alias);
  CREATE INDEX IF NOT EXISTS rewards_of_account ON rewards (account);
  CREATE INDEX IF NOT EXISTS rewards_by_hash ON rewards (hash);
  CREATE INDEX IF NOT EXISTS helpings_of_account ON helpings (account);
  CREATE INDEX IF NOT EXISTS blobs_of_account ON blobs (account);
  CREATE INDEX IF NOT EXISTS hunts_of_account ON hunters (account);
  DROP INDEX IF EXISTS best_hunters;  -- from older servers, without the accounts
  CREATE INDEX IF NOT EXISTS hunters_by_score ON hunters (event, score DESC, account);
  CREATE INDEX IF NOT EXISTS banned ON accounts (id) WHERE banned <> 0;
  DROP INDEX IF EXISTS best_scores;  -- likewise
  CREATE INDEX IF NOT EXISTS scores_by_rank ON scores (leaderboard, score DESC, account);
)";

// Creates the tables that are missing, and converts those of an older server.
void createTables(Database& database) {
  // The table `rages` of older servers has only one frenzy for each account: replace it.
  const bool hasOneRage =
      database.has("SELECT 1 FROM pragma_table_info('rages') WHERE name = 'event' AND pk = 0");
  if (hasOneRage) database.run("ALTER TABLE rages RENAME TO former_rages");
  database.runScript(tablesOfDatabase);
  if (hasOneRage)
    database.runScript("INSERT INTO rages SELECT account, event FROM former_rages; DROP TABLE former_rages;");
  if (!database.has("SELECT 1 FROM pragma_table_info('accounts') WHERE name = 'version'"))
    database.run("ALTER TABLE accounts ADD COLUMN version INTEGER NOT NULL DEFAULT 0");
}

// Returns the ids of presents in the order in which older servers numbered them, beginning with 1.
std::vector<std::string> formerlyNumberedPresents() {
  std::vector<std::string> ids = {"first",      "second",  "third",   "fourth",  "fifth",    "sixth",
                                  "seventh",    "eighth",  "ninth",   "tenth",   "eleventh", "twelfth",
                                  "thirteenth", "road_39", "road_41", "road_47", "road_50",  "road_53",
                                  "road_56",    "road_59", "road_62", "road_65"};
  for (int district = 71; district < 600; district += 6) ids.push_back("road_" + std::to_string(district));
  return ids;
}

void convertClaimedGifts(Database& database) {
  if (!database.has("SELECT 1 FROM gifts")) return;
  int64_t number = 0;
  for (const std::string_view id : formerlyNumberedPresents())
    database.run("INSERT OR IGNORE INTO presents SELECT account, ? FROM gifts WHERE number = ?", id,
                 ++number);
  database.run("DELETE FROM gifts");
}
}  // namespace

ServerContext::ServerContext(const std::filesystem::path& file, online::ConnectionConfig c,
                             std::function<double()> utc, uint64_t seed)
    : connection(std::move(c)),
      downloads(file.parent_path() / "downloads"),
      operatorKey(file.parent_path() / "operator.key"),
      copies(file.parent_path() / "profiles"),
      database(file),
      dice(seed),
      tables(resources()),
      config(resources().load<data::OnlineConfig>(data::OnlineConfig::resource)),
      m_utc(std::move(utc)) {
  // Use one transaction for the fifty changes of a new database: each commit waits for the disk.
  Transaction all(database);
  createTables(database);
  migrateDatabase(database);
  convertClaimedGifts(database);
  all.commit();
}

void ServerContext::logOnce(const std::string& problem) {
  if (m_told.insert(problem).second) logError(problem);
}

void ServerContext::useContent(std::shared_ptr<Resources> content) {
  m_sentTexts.reset();
  m_content = std::move(content);
  if (m_content) m_sentTexts.emplace(*m_content);
  Resources& read = m_content ? *m_content : resources();
  tables = data::DatabaseSystem(read);
  config = read.load<data::OnlineConfig>(data::OnlineConfig::resource);
}
}  // namespace server
