#pragma once
#include <chrono>
#include <functional>
#include <string_view>

using namespace std::chrono_literals;
using Budget = std::chrono::duration<double, std::nano>;

// Prints the median time of a call of `run`, and "OVER" if its processor time is above `budget`. As the
// budget, pass twice the time that a computer of 2026 needs.
//
// `times` says how often one call of `run` does the measured work. The results are divided by it.
void measure(std::string_view what, Budget budget, const std::function<void()>& run, int times = 1);

// Defines a benchmark: BENCH(Navigation) { measure("200 ways across the city", 20ms, …); }
//
// In the project's folder, `build/release/bench Nav` runs those whose names begin with "Nav".
#define BENCH(name)                                             \
  static void bench##name();                                    \
  static const bool added##name = addBench(#name, bench##name); \
  static void bench##name()
bool addBench(std::string_view name, void (*run)());
