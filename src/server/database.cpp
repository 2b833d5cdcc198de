#include "server/database.h"

#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <sqlite3.h>
#include <stdexcept>
#include <unistd.h>
#include <utility>

#include "engine/system/files.h"
#include "engine/system/log.h"

namespace server {
using namespace std::chrono_literals;

namespace {
constexpr int lockTimeout = 5000;  // milliseconds to wait while another program writes to the same file

// Asks the system to load the file into memory. This makes the check in openIfIntact() many times faster.
void readAhead(int file) {
  // Bytes to load with one call of posix_fadvise(). Of a longer part, the system may load only the beginning.
  constexpr off_t step = 128 << 10;
  const off_t size = lseek(file, 0, SEEK_END);
  for (off_t at = 0; at < size; at += step) posix_fadvise(file, at, step, POSIX_FADV_WILLNEED);
}

// Creates the database's file if it is missing. Only the file's owner can read it.
void prepareDatabaseFile(const std::filesystem::path& path) {
  if (path.has_parent_path()) std::filesystem::create_directories(path.parent_path());
  // SQLite gives the same rights to the log files that it creates beside this file.
  const int file = open(path.c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600);
  if (file < 0) throw std::runtime_error("cannot open " + path.string() + ": " + std::strerror(errno));
  // Start to load the file into memory: openIfIntact() is about to read all of it.
  readAhead(file);
  ::close(file);
}
}  // namespace

// Opens the database. A damaged file is renamed, and replaced by a new one. Players can go on: other files
// have copies of their profiles.
Database::Database(const std::filesystem::path& path) {
  // Keep undo data in memory: otherwise, requests would wait while SQLite writes it to a temporary file.
  [[maybe_unused]] static const int once = sqlite3_config(SQLITE_CONFIG_STMTJRNL_SPILL, -1);
  prepareDatabaseFile(path);
  if (openIfIntact(path)) return;
  close();
  for (const char* part : {"", "-wal", "-shm"}) {
    const std::filesystem::path damaged = path.string() + part;
    if (std::filesystem::exists(damaged))
      logError("The database is damaged. The server goes on with a new one, and the old file is now " +
               renameDamaged(damaged).string());
  }
  prepareDatabaseFile(path);
  if (openIfIntact(path)) return;
  close();
  throw std::runtime_error(path.string() + ": the new database is damaged, too; check the disk");
}

Database::~Database() { close(); }

void Database::close() {
  if (m_checkpoint.valid()) m_checkpoint.wait();
  for (auto& [sql, statement] : m_idle) sqlite3_finalize(statement);
  m_idle.clear();
  sqlite3_close(std::exchange(m_file, nullptr));
}

bool Database::openIfIntact(const std::filesystem::path& path) {
  try {
    check(sqlite3_open(path.c_str(), &m_file));
    sqlite3_busy_timeout(m_file, lockTimeout);
    // With these settings, committed changes survive a power failure.
    runScript("PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL; PRAGMA foreign_keys = ON;");
    sqlite3_wal_hook(
        m_file,
        [](void* self, sqlite3*, const char*, int pages) {
          static_cast<Database*>(self)->checkpointLogIfLong(pages);
          return SQLITE_OK;
        },
        this);
    // A crash can leave changes in SQLite's log. Move them to the database now: later, this would delay a
    // request.
    runScript("PRAGMA wal_checkpoint;");
    auto state = query("PRAGMA quick_check(1)");
    return state.next() && state.text(0) == "ok";
  } catch (const std::exception& e) {
    const int error = sqlite3_errcode(m_file);
    if (error == SQLITE_CORRUPT || error == SQLITE_NOTADB) return false;
    const std::string problem = path.string() + ": " + e.what();
    close();
    throw std::runtime_error(problem);
  }
}

// Once SQLite's log is long, moves its changes to the database; mostly in another thread, as this is slow.
void Database::checkpointLogIfLong(int pagesInLog) {
  constexpr int many = 1000;
  if (m_checkpoint.valid() && m_checkpoint.wait_for(0s) != std::future_status::ready) return;
  const bool isMostlyDone = std::exchange(m_checkpoint, {}).valid();
  if (pagesInLog < many) return;
  // Another thread has moved most of the log to the database. Move the rest now, so that SQLite can reuse the
  // log.
  if (isMostlyDone) {
    sqlite3_wal_checkpoint(m_file, nullptr);
    return;
  }
  const auto shorten = [path = std::string(sqlite3_db_filename(m_file, nullptr))] {
    sqlite3* file = nullptr;
    if (sqlite3_open(path.c_str(), &file) == SQLITE_OK)
      sqlite3_exec(file, "PRAGMA wal_checkpoint", nullptr, nullptr, nullptr);
    sqlite3_close(file);
  };
  try {
    m_checkpoint = std::async(std::launch::async, shorten);
  } catch (const std::system_error&) {  // no thread could be started: the next commit tries again
  }
}

void Database::check(int result) const {
  if (result != SQLITE_OK) throw std::runtime_error(sqlite3_errmsg(m_file));
}

void Database::runScript(const char* statements) {
  check(sqlite3_exec(m_file, statements, nullptr, nullptr, nullptr));
}

bool Database::isInTransaction() const { return !sqlite3_get_autocommit(m_file); }
int64_t Database::lastInsertedId() const { return sqlite3_last_insert_rowid(m_file); }
int64_t Database::totalChangedRows() const { return sqlite3_total_changes64(m_file); }

Rows::Rows(Database& database, std::string_view sql) : m_database(database), m_sql(sql) {
  if (const auto idle = database.m_idle.find(sql); idle != database.m_idle.end()) {
    m_statement = idle->second;
    database.m_idle.erase(idle);
  } else {
    database.check(sqlite3_prepare_v3(database.m_file, m_sql.c_str(), -1, SQLITE_PREPARE_PERSISTENT,
                                      &m_statement, nullptr));
  }
}

Rows::~Rows() {
  sqlite3_reset(m_statement);
  sqlite3_clear_bindings(m_statement);
  m_database.m_idle.emplace(std::move(m_sql), m_statement);
}

void Rows::bindNumber(int place, int64_t value) {
  m_database.check(sqlite3_bind_int64(m_statement, place, value));
}
void Rows::bind(int place, std::string_view text) {
  m_database.check(sqlite3_bind_text64(m_statement, place, text.empty() ? "" : text.data(), text.size(),
                                       SQLITE_TRANSIENT, SQLITE_UTF8));
}
void Rows::bind(int place, Bytes value) {
  m_database.check(sqlite3_bind_blob64(m_statement, place, value.bytes.empty() ? "" : value.bytes.data(),
                                       value.bytes.size(), SQLITE_TRANSIENT));
}

bool Rows::next() {
  const int result = sqlite3_step(m_statement);
  if (result != SQLITE_ROW && result != SQLITE_DONE) m_database.check(result);
  return result == SQLITE_ROW;
}

int64_t Rows::number(int column) const { return sqlite3_column_int64(m_statement, column); }
std::string Rows::text(int column) const {
  const auto* bytes = static_cast<const char*>(sqlite3_column_blob(m_statement, column));
  return {bytes ? bytes : "", static_cast<size_t>(sqlite3_column_bytes(m_statement, column))};
}

Transaction::Transaction(Database& database) : m_database(database), m_isInner(database.isInTransaction()) {
  m_database.run(m_isInner ? "SAVEPOINT inner" : "BEGIN IMMEDIATE");
}

Transaction::~Transaction() {
  if (!m_open) return;
  try {
    m_database.run(m_isInner ? "ROLLBACK TO inner" : "ROLLBACK");
    if (m_isInner) m_database.run("RELEASE inner");
  } catch (const std::exception&) {  // ROLLBACK fails only if SQLite has already undone the changes
  }
}

void Transaction::commit() {
  m_database.run(m_isInner ? "RELEASE inner" : "COMMIT");
  m_open = false;
}
}  // namespace server
