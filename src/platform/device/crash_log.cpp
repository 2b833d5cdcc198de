#include "platform/device/crash_log.h"

#include <array>
#include <csignal>
#include <cstring>
#include <exception>
#include <fcntl.h>
#include <map>
#include <mutex>
#include <unistd.h>

#include "engine/formats/dates.h"
#include "engine/system/log.h"

namespace platform {
namespace {
constexpr size_t largestLog = 1 << 20;

struct CrashLog {
  std::mutex mutex;  // errors can come from any thread
  std::filesystem::path path;
  int file = -1;
  std::map<std::string, std::string> keys;
  // All `keys` as one text, made in advance so that there is less to do during a crash.
  std::string keysText;
  std::string recentLines;  // log lines since the last error, the newest first; at most 2000 bytes
  Token logSubscription;
};

CrashLog& crashLog() {
  static auto* log = new CrashLog;  // never deleted, because the program can crash until its very end
  return *log;
}

void writeToCrashLog(std::string_view text) {
  while (!text.empty()) {
    const ssize_t written = ::write(crashLog().file, text.data(), text.size());
    if (written <= 0) return;
    text.remove_prefix(written);
  }
}

// Opens the file for new entries. If it is too long, it is renamed first, so that a new one begins.
void openLog(CrashLog& log) {
  std::error_code none;
  if (std::filesystem::file_size(log.path, none) > largestLog && !none)
    std::filesystem::rename(log.path, log.path.string() + ".old", none);
  if (log.file >= 0) ::close(log.file);
  log.file = ::open(log.path.c_str(), O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC, 0600);
}

void recordLine(const LogLine& line) {
  constexpr size_t longestTrail = 2000;
  auto& log = crashLog();
  const std::lock_guard lock(log.mutex);
  if (line.severity != Severity::Error) {
    log.recentLines = ("before: " + line.text + "\n" + log.recentLines).substr(0, longestTrail);
    return;
  }
  writeToCrashLog(formatDate(TimeUtil::ToDateTime(systemTime()), "yyyy-MM-dd HH:mm:ss") + log.keysText +
                  "\n" + line.text + "\n" + line.stack + "\n" + std::exchange(log.recentLines, {}));
  if (lseek(log.file, 0, SEEK_CUR) > off_t{largestLog})
    openLog(log);  // begin a new file now, not at the next start: a server can run for months
}

// Handles the signal of a crash: writes its cause, the latest log lines and the call stack, and then ends the
// program.
void logCrash(int signal) {
  std::signal(signal, SIG_DFL);
  std::signal(SIGALRM, SIG_DFL);
  // Not all calls below are allowed in a signal handler. If one hangs, this ends the program after five
  // seconds.
  alarm(5);
  writeToCrashLog("The program ended by " + std::string(strsignal(signal)) + crashLog().keysText + "\n");
  writeToCrashLog(crashLog().recentLines);
  // Call stackTrace() only after everything else has been written: it can take longer than alarm() allows.
  writeToCrashLog("\n" + stackTrace() + "\n");
  raise(signal);
}

// The handler for uncaught exceptions that was set before ours.
std::terminate_handler defaultTerminate = nullptr;
// Writes the message of an uncaught exception to the log. Then the program ends.
void logExceptionAndTerminate() {
  try {
    if (const auto why = std::current_exception()) std::rethrow_exception(why);
  } catch (const std::exception& why) {
    writeToCrashLog(std::string("Uncaught exception: ") + why.what() + "\n");
  } catch (...) {
  }
  defaultTerminate();
}

void installCrashHandlers() {
  if (!defaultTerminate) defaultTerminate = std::set_terminate(logExceptionAndTerminate);
  // The signal handler needs its own stack: the program may have crashed because the normal one is full.
  static auto* stack = new std::array<char, 256 << 10>;
  const stack_t other{.ss_sp = stack->data(), .ss_flags = 0, .ss_size = stack->size()};
  sigaltstack(&other, nullptr);
  struct sigaction heard = {};
  heard.sa_handler = logCrash;
  heard.sa_flags = SA_ONSTACK;
  for (const int signal : {SIGSEGV, SIGABRT, SIGBUS, SIGFPE, SIGILL}) sigaction(signal, &heard, nullptr);
}
}  // namespace

void startCrashLog(const std::filesystem::path& path) {
  auto& log = crashLog();
  log.logSubscription.release();
  log.path = path;
  openLog(log);
  if (log.file < 0)
    return logWarning("There is no crash log, because " + path.string() + " cannot be written");
  log.logSubscription = listenToLog(recordLine);
  installCrashHandlers();
}

void ZQTLogger::CrashReport::SetKeyValue(const std::string& key, const std::string& value) {
  auto& log = crashLog();
  const std::lock_guard lock(log.mutex);
  log.keys[key] = value;
  log.keysText.clear();
  for (auto& [name, text] : log.keys) log.keysText += " " + name + "=" + text;
}
}  // namespace platform
