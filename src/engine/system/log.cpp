#include "engine/system/log.h"

#include <algorithm>
#include <atomic>
#include <backtrace.h>
#include <cstdio>
#include <memory>
#include <mutex>
#include <vector>

#include "engine/formats/dates.h"
#include "engine/system/dated_log.h"
#include "engine/system/type_name.h"

namespace {
using Listener = std::function<void(const LogLine&)>;

struct Listeners {
  // Locked while listeners are called, so that no listener is called after its token was released.
  std::recursive_mutex mutex;
  std::vector<std::shared_ptr<Listener>> all;
  bool telling = false;
};

const std::shared_ptr<Listeners>& listeners() {
  static auto* listeners = new std::shared_ptr<Listeners>(std::make_shared<Listeners>());
  return *listeners;
}

std::atomic<bool> dated = false;

void writeLine(LogLine line) {
  static constexpr const char* marks[] = {"", "warning: ", "error: "};
  const std::string date =
      dated ? formatDate(TimeUtil::ToDateTime(systemTime()), "yyyy-MM-dd HH:mm:ss ") : "";
  std::fprintf(stderr, "%s%s%s\n", date.c_str(), marks[static_cast<int>(line.severity)], line.text.c_str());
  const auto& to = listeners();
  const std::lock_guard lock(to->mutex);
  // Do not tell listeners what a listener itself logs: it could log again each time, and so on for ever.
  if (std::exchange(to->telling, true)) return;
  for (auto& hear : std::vector(to->all)) {
    if (!std::ranges::count(to->all, hear)) continue;
    try {
      (*hear)(line);
    } catch (const std::exception& e) {
      std::fprintf(stderr, "error: a listener of the log failed: %s\n", e.what());
    }
  }
  to->telling = false;
}
}  // namespace

void addDatesToLog() { dated = true; }

void logInfo(std::string text) { writeLine({Severity::Info, std::move(text), {}}); }
void logWarning(std::string text) { writeLine({Severity::Warning, std::move(text), {}}); }
void logError(std::string text) { writeLine({Severity::Error, std::move(text), stackTrace()}); }

void logFailure(std::exception_ptr failure) {
  try {
    std::rethrow_exception(failure);
  } catch (const std::exception& e) {
    logError(e.what());
  } catch (...) {
    logError("an exception of unknown type");
  }
}

Token listenToLog(Listener hear) {
  auto mine = std::make_shared<Listener>(std::move(hear));
  const std::lock_guard lock(listeners()->mutex);
  listeners()->all.push_back(mine);
  return Token([from = listeners(), mine] {
    const std::lock_guard lock(from->mutex);
    std::erase(from->all, mine);
  });
}

std::string stackTrace() {
  struct Trace {
    backtrace_state* state;
    std::string text;

    void add(const char* function) { text += readableName(function) + ' '; }
  };
  static backtrace_state* const state = backtrace_create_state(nullptr, true, nullptr, nullptr);
  static constexpr auto ignore = [](void*, const char*, int) {};
  Trace trace{state, {}};
  const auto addCall = [](void* data, uintptr_t address, const char* file, int line, const char* function) {
    auto& trace = *static_cast<Trace*>(data);
    if (!file) return 0;
    if (function) {
      trace.add(function);
    } else {
      const auto addSymbol = [](void* data, uintptr_t, const char* symbol, uintptr_t, uintptr_t) {
        if (symbol) static_cast<Trace*>(data)->add(symbol);
      };
      backtrace_syminfo(trace.state, address, addSymbol, ignore, data);
    }
    trace.text +=
        std::string(file + 2 * std::string_view(file).starts_with("./")) + ':' + std::to_string(line) + '\n';
    return 0;
  };
  backtrace_full(state, 1, addCall, ignore, &trace);
  return trace.text;
}
