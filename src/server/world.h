#pragma once
#include <functional>
#include <optional>
#include <set>
#include <stdexcept>

#include "data/economy/server_tables.h"
#include "data/localisation/string_tables.h"
#include "data/tables/database_system.h"
#include "engine/formats/messagepack.h"
#include "engine/system/random.h"
#include "online/connection.h"
#include "server/copies.h"
#include "server/database.h"
#include "server/sent_files.h"

namespace server {
// What all requests share: the memory, the rules, the time and the dice.
struct World {
  World(const std::filesystem::path& file, online::Connection, std::function<double()> utc, uint64_t seed);

  online::Connection connection;
  // Hears of each request that has been answered; nothing secret is in it.
  std::function<void(std::string_view path, int64_t account, std::string_view outcome)> log =
      [](std::string_view, int64_t, std::string_view) {};
  std::filesystem::path downloads;
  std::filesystem::path operatorKey;  // the file with the credential of those who help players
  Copies copies;                      // of profiles
  Database database;
  std::set<std::string> heard;  // nonces that are not in it yet
  struct {
    int64_t day = 0;
    std::map<int64_t, size_t> bytes;  // by account
  } leftBehind;                       // since midnight
  int64_t tidied = 0;                 // when it was last put in order
  Random dice;

  SentFiles sent;               // what games get in place of their own tables and texts
  std::string sentState;        // of the folder when it was read
  data::DatabaseSystem tables;  // the same as theirs, with what only the server reads
  data::OnlineConfig config;
  data::Dictionary& texts() { return m_sentTexts ? *m_sentTexts : data::builtInTexts(); }
  void useContent(
      std::shared_ptr<Resources> content);  // all three, from one moment on; none: what is built in

  template <class Table>
  const Table& table() const {
    return tables.GetDatabase<Table>();
  }
  // A record as it was kept. One that is damaged costs itself alone, and is none.
  template <class T>
  std::optional<T> stored(std::string_view bytes, std::string_view what, int64_t account) {
    try {
      return fromMessagePack<T>(bytes);
    } catch (const std::runtime_error& damage) {
      tellOnce(std::string(what) + " of player " + std::to_string(account) + " is damaged: " + damage.what());
      return {};
    }
  }
  void tellOnce(const std::string& problem);  // to the log: what is read again and again goes wrong as often
  int64_t now() const { return static_cast<int64_t>(m_utc()); }  // seconds since 1970
  template <class Rows>
  const auto& any(const Rows& rows) {
    if (rows.empty()) throw std::runtime_error("the tables leave nothing to choose from");
    return rows[static_cast<size_t>(dice.whole(0, static_cast<int>(rows.size())))];
  }

 private:
  std::set<std::string> m_told;
  std::function<double()> m_utc;
  std::shared_ptr<Resources> m_content;
  std::optional<data::Dictionary> m_sentTexts;
};
}  // namespace server
