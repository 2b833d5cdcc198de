#pragma once
#include <initializer_list>
#include <string>
#include <string_view>
#include <variant>

// A value of an event in the trace. The trace lists what happens in the game, as lines of JSON:
//   trace("LoadStep", {{"name", "CreatePlayer"}});   {"t": 1.25, "event": "LoadStep", "name": "CreatePlayer"}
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
void trace(std::string_view event, std::initializer_list<Traced> = {});

// Writes the trace to a file from now on ("-": standard output). Without this call, events are only counted.
void openTrace(const std::string& file, const struct Clock&);

// Returns how often trace() has been called for an event with this name. Scripts use it to wait for events.
int timesTraced(std::string_view event);
