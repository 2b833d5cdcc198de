#pragma once
#include <chrono>
#include <functional>
#include <string_view>

using namespace std::chrono_literals;
// A budget should be twice the time that a computer of 2026 needs.
using Budget = std::chrono::duration<double, std::nano>;

// Prints the time that one repetition in `run` takes, and "OVER" if its processor time is above `budget`.
void measure(std::string_view what, Budget budget, const std::function<void()>& run,
             int repetitionsInRun = 1);

// Defines a benchmark: BENCH(Navigation) { measure("200 ways across the city", 20ms, …); }
//
// In the project's folder, `build/release/bench Nav` runs those whose names begin with "Nav".
#define BENCH(name)                                             \
  static void bench##name();                                    \
  static const bool added##name = addBench(#name, bench##name); \
  static void bench##name()
bool addBench(std::string_view name, void (*run)());
