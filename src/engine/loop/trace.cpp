#include "engine/loop/trace.h"

#include <cerrno>
#include <cstdio>
#include <cstring>
#include <map>
#include <memory>
#include <stdexcept>

#include "engine/device/application.h"
#include "engine/fields/numbers.h"
#include "engine/formats/json.h"
#include "engine/scene/clock.h"

namespace {
struct Trace {
  std::FILE* file = nullptr;
  const Clock* clock = nullptr;
  std::map<std::string, int, std::less<>> times;
};

Trace& current() {
  static Trace trace;
  return trace;
}

std::string quoted(std::string_view text) { return Json(text).text(); }

std::string formatForTrace(double number) { return numberText(number); }
std::string formatForTrace(std::string_view text) { return quoted(text); }
std::string formatForTrace(int64_t number) { return std::to_string(number); }
std::string formatForTrace(bool value) { return value ? "true" : "false"; }
}  // namespace

void openTrace(const std::string& file, const Clock& clock) {
  auto& trace = current();
  trace.clock = &clock;
  trace.file = file == "-" ? stdout : std::fopen(file.c_str(), "w");
  if (!trace.file)
    throw std::runtime_error("cannot write the trace to " + file + ": " + std::strerror(errno));
  std::setvbuf(trace.file, nullptr, _IOLBF, 1 << 16);
}

void trace(std::string_view event, std::initializer_list<Traced> fields) {
  auto& trace = current();
  const auto counted = trace.times.find(event);
  ++(counted != trace.times.end() ? counted->second : trace.times[std::string(event)]);
  if (!trace.file) return;
  char time[32];
  std::snprintf(time, sizeof time, "%.2f", trace.clock->unscaledTime);
  std::string line = std::string("{\"t\": ") + time + ", \"event\": " + quoted(event);
  for (auto& field : fields) {
    line += ", " + quoted(field.name) + ": ";
    line += std::visit([](auto value) { return formatForTrace(value); }, field.value);
  }
  const bool isWritten = std::fprintf(trace.file, "%s}\n", line.c_str()) > 0;
  // If the reader of the trace, such as `head`, has ended, the program ends, too.
  if (!isWritten && errno == EPIPE) application().quit();
}

int timesTraced(std::string_view event) {
  const auto& times = current().times;
  const auto found = times.find(event);
  return found == times.end() ? 0 : found->second;
}
