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
struct Bytes {  // a value that is stored as bytes, not as text
  std::string_view bytes;
};

class Database;

// The rows that a query returns, one after the other.
//   auto found = database.query("SELECT alias FROM accounts WHERE id = ?", id);
//   if (found.next()) greet(found.text(0));
class Rows {
 public:
  Rows(const Rows&) = delete;
  ~Rows();

  bool next();
  int64_t number(int column) const;
  std::string text(int column) const;  // returns a text, or the bytes of a value that was stored as Bytes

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

// The server's SQLite database; throws on errors. Write ? for each value in the SQL, and pass the value
// separately.
class Database {
 public:
  // Opens the file, or creates one that only its owner can read. Renames a damaged file and creates another.
  explicit Database(const std::filesystem::path&);
  ~Database();
  Database(const Database&) = delete;

  template <class... Values>
  Rows query(std::string_view sql, const Values&... values) {
    return Rows(*this, sql, values...);
  }
  // Runs a statement, and returns how many rows it has added, changed or deleted.
  template <class... Values>
  int64_t run(std::string_view sql, const Values&... values) {
    const int64_t before = totalChangedRows();
    query(sql, values...).next();
    return totalChangedRows() - before;
  }
  // Whether the query has any result.
  template <class... Values>
  bool has(std::string_view sql, const Values&... values) {
    return query(sql, values...).next();
  }
  // Returns the number in the first row and column of the result; 0 if there is no row.
  template <class... Values>
  int64_t number(std::string_view sql, const Values&... values) {
    auto found = query(sql, values...);
    return found.next() ? found.number(0) : 0;
  }
  int64_t lastInsertedId() const;    // returns the id of the row that was added last
  int64_t totalChangedRows() const;  // returns the number of rows changed since the file was opened
  void runScript(const char*);       // runs several SQL statements that have no ? for values
  bool isInTransaction() const;

 private:
  friend class Rows;
  // Returns false if the file is damaged. Throws if it cannot be opened for another reason.
  bool openIfIntact(const std::filesystem::path&);
  void close();
  void check(int result) const;
  void checkpointLogIfLong(int pagesInLog);

  sqlite3* m_file = nullptr;
  std::future<void> m_checkpoint;
  // Prepared statements that are not in use, by their text.
  std::multimap<std::string, sqlite3_stmt*, std::less<>> m_idle;
};

// Combines changes to the database: commit() stores all of them, and without it the destructor undoes them.
class Transaction {
 public:
  explicit Transaction(Database&);
  Transaction(const Transaction&) = delete;
  ~Transaction();
  // In an inner transaction, the changes are only stored with the outer one.
  void commit();

 private:
  Database& m_database;
  const bool m_isInner;
  bool m_open = true;
};
}  // namespace server
