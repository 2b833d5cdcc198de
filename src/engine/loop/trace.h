#pragma once
#include <initializer_list>
#include <string>
#include <string_view>
#include <variant>

// A named value that trace() writes together with an event.
struct Traced {
  std::string_view name;
  std::variant<std::string_view, double, int64_t, bool> value;

  Traced(std::string_view n, std::string_view v) : name(n), value(v) {}
  Traced(std::string_view n, const char* v) : name(n), value(std::string_view(v)) {}
  Traced(std::string_view n, const std::string& v) : name(n), value(std::string_view(v)) {}
  Traced(std::string_view n, bool v) : name(n), value(v) {}
  template <class N>
    requires std::is_integral_v<N>
  Traced(std::string_view n, N v) : name(n), value(int64_t(v)) {}
  Traced(std::string_view n, double v) : name(n), value(v) {}
};
// Adds an event to the trace, as in trace("LoadStep", {{"name", "Splash"}}).
void trace(std::string_view event, std::initializer_list<Traced> = {});

// Writes the trace to this file from now on; "-" stands for standard output.
void openTrace(const std::string& file, const struct Clock&);

// Returns how often trace() has been called for this event.
int timesTraced(std::string_view event);
