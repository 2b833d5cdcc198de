#include "engine/system/log.h"

#include <execinfo.h>

#include <cstdio>
#include <cstdlib>
#include <memory>
#include <mutex>
#include <vector>

namespace {
using Listener = std::function<void(const LogLine&)>;

struct Listeners {
  std::mutex mutex;
  std::vector<std::shared_ptr<Listener>> all;
};

const std::shared_ptr<Listeners>& listeners() {
  static auto* listeners = new std::shared_ptr<Listeners>(std::make_shared<Listeners>());
  return *listeners;
}

void write(LogLine line) {
  static constexpr const char* marks[] = {"", "warning: ", "error: "};
  std::fprintf(stderr, "%s%s\n", marks[static_cast<int>(line.severity)], line.text.c_str());
  std::vector<std::shared_ptr<Listener>> now;
  {
    const std::lock_guard lock(listeners()->mutex);
    now = listeners()->all;
  }
  for (auto& hear : now) (*hear)(line);
}
}  // namespace

void logInfo(std::string text) { write({Severity::Info, std::move(text), {}}); }
void logWarning(std::string text) { write({Severity::Warning, std::move(text), {}}); }
void logError(std::string text) { write({Severity::Error, std::move(text), stackTrace()}); }

void logFailure(std::exception_ptr failure) {
  try {
    std::rethrow_exception(failure);
  } catch (const std::exception& e) {
    logError(e.what());
  } catch (...) {
    logError("a failure of unknown kind");
  }
}

Token hearLog(Listener hear) {
  auto mine = std::make_shared<Listener>(std::move(hear));
  const std::lock_guard lock(listeners()->mutex);
  listeners()->all.push_back(mine);
  return Token([from = listeners(), mine] {
    const std::lock_guard lock(from->mutex);
    std::erase(from->all, mine);
  });
}

std::string stackTrace() {
  void* calls[48];
  const int count = backtrace(calls, 48);
  const std::unique_ptr<char*, decltype(&std::free)> names(backtrace_symbols(calls, count), &std::free);
  std::string text;
  for (int i = 1; names && i < count; ++i) text.append(names.get()[i]).append("\n");
  return text;
}
