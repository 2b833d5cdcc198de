#pragma once
#include <concepts>
#include <cstdint>
#include <filesystem>
#include <future>
#include <map>
#include <string>
#include <string_view>

struct sqlite3;
struct sqlite3_stmt;

namespace server {
struct Bytes {  // a value that is no text
  std::string_view bytes;
};

class Database;

// The rows that a statement gives, one after the other.
//   auto found = database.ask("SELECT alias FROM accounts WHERE id = ?", id);
//   if (found.next()) greet(found.text(0));
class Rows {
 public:
  Rows(const Rows&) = delete;
  ~Rows();

  bool next();
  int64_t number(int column) const;
  std::string text(int column) const;  // bytes too

 private:
  friend class Database;
  Rows(Database&, std::string_view sql);
  template <class... Values>
    requires(sizeof...(Values) > 0)
  Rows(Database& database, std::string_view sql, const Values&... values) : Rows(database, sql) {
    int place = 0;
    (bind(++place, values), ...);
  }
  void bind(int place, std::integral auto value) { bindNumber(place, static_cast<int64_t>(value)); }
  void bind(int place, std::string_view);
  void bind(int place, Bytes);
  void bindNumber(int place, int64_t);

  Database& m_database;
  std::string m_sql;
  sqlite3_stmt* m_statement;
};

// What the server remembers, in one file. Each ? in a statement stands for a value: nothing that comes from
// outside is ever part of a statement. What goes wrong throws.
class Database {
 public:
  explicit Database(const std::filesystem::path&);  // made if it is new; only its user can read it
  ~Database();
  Database(const Database&) = delete;

  template <class... Values>
  Rows ask(std::string_view sql, const Values&... values) {
    return Rows(*this, sql, values...);
  }
  template <class... Values>
  void run(std::string_view sql, const Values&... values) {
    ask(sql, values...).next();
  }
  template <class... Values>
  bool has(std::string_view sql, const Values&... values) {  // any row
    return ask(sql, values...).next();
  }
  template <class... Values>
  int64_t number(std::string_view sql, const Values&... values) {  // that the first row holds; without one 0
    auto found = ask(sql, values...);
    return found.next() ? found.number(0) : 0;
  }
  int64_t lastId() const;    // of the row added last
  int64_t changes() const;   // rows changed since it was opened
  void script(const char*);  // several statements without values
  bool isInTransaction() const;

 private:
  friend class Rows;
  bool openIfIntact(const std::filesystem::path&);  // false if it is damaged
  void close();
  void check(int result) const;
  void checkpointLog(int pages);

  sqlite3* m_file = nullptr;
  std::future<void> m_shortening;
  std::multimap<std::string, sqlite3_stmt*, std::less<>> m_idle;  // statements to be used again
};

// All that happens in it is kept, or nothing is. What is not committed is taken back. One within another
// waits for the outer one, which alone waits for the disk.
class Transaction {
 public:
  explicit Transaction(Database&);
  Transaction(const Transaction&) = delete;
  ~Transaction();
  void commit();

 private:
  Database& m_database;
  const bool m_isInner;
  bool m_open = true;
};
}  // namespace server
