#pragma once
#include <functional>
#include <optional>
#include <set>
#include <source_location>
#include <stdexcept>

#include "data/economy/server_tables.h"
#include "data/localisation/string_tables.h"
#include "data/tables/database_system.h"
#include "engine/formats/messagepack.h"
#include "engine/system/random.h"
#include "online/connection_config.h"
#include "server/copies.h"
#include "server/database.h"
#include "server/sent_files.h"

namespace server {
// What all requests share: the database, the content, the time and the random numbers.
struct ServerContext {
  ServerContext(const std::filesystem::path& file, online::ConnectionConfig, std::function<double()> utc,
                uint64_t seed);

  online::ConnectionConfig connection;
  // Called to log the outcome of a request. The arguments contain no secrets.
  std::function<void(std::string_view path, int64_t account, std::string_view outcome)> log =
      [](std::string_view, int64_t, std::string_view) {};
  std::filesystem::path downloads;
  std::filesystem::path operatorKey;  // the file with the credential of the support staff
  Copies copies;                      // writes copies of the players' profiles to files
  // Accounts whose copies must be written after this request. Call restoreNewerCopy() before you add one:
  // after a restore, the copy can be newer than the database.
  std::set<int64_t> changedProfiles;
  // How many changes the copy of each account's profile had when the server first read it; 0 if there was no
  // copy.
  std::map<int64_t, int64_t> copiedVersions;
  Database database;
  std::set<std::string> newNonces;  // hashes of the requests' nonces that are not in the database yet
  // Counts the bytes of nonces and answers stored today (UTC) for each account, which has a daily limit.
  struct {
    int64_t day = 0;
    // How many bytes were stored today for each account id. Id 0 stands for requests without an account.
    std::map<int64_t, size_t> bytes;
  } storedToday;
  int64_t lastRegularWork = 0;  // when the server last did its regular work, in seconds since 1970
  Random dice;

  SentFiles sent;         // tables, texts and products from `downloads`, which replace the built-in ones
  std::string sentState;  // names, sizes and times of the files in `downloads`, to notice changes
  data::DatabaseSystem tables;  // the game's tables, and those that only the server reads
  data::OnlineConfig config;
  data::Dictionary& texts() { return m_sentTexts ? *m_sentTexts : data::builtInTexts(); }
  // Replaces tables, configuration and texts by those in `content`. If it is null, the built-in ones are
  // used.
  void useContent(std::shared_ptr<Resources> content);

  template <class Table>
  const Table& table() const {
    return tables.GetDatabase<Table>();
  }
  // Parses a record that the server has stored. If the record is damaged, logs that and returns none.
  template <class T>
  std::optional<T> parseStored(std::string_view bytes, std::string_view what, int64_t account) {
    try {
      return fromMessagePack<T>(bytes);
    } catch (const std::runtime_error& damage) {
      logOnce(std::string(what) + " of player " + std::to_string(account) + " is damaged: " + damage.what());
      return {};
    }
  }
  void logOnce(const std::string& problem);  // logs the problem, unless it has been logged before
  int64_t now() const { return static_cast<int64_t>(m_utc()); }  // returns seconds since 1970
  template <class Rows>
  const auto& pickRandom(const Rows& rows, std::source_location caller = std::source_location::current()) {
    if (rows.empty())
      throw std::runtime_error(std::string(caller.file_name()) + ":" + std::to_string(caller.line()) +
                               ": the content has no row to choose from");
    return rows[static_cast<size_t>(dice.whole(0, static_cast<int>(rows.size())))];
  }

 private:
  std::set<std::string> m_told;
  std::function<double()> m_utc;
  std::shared_ptr<Resources> m_content;
  std::optional<data::Dictionary> m_sentTexts;
};
}  // namespace server
