#pragma once
#include <chrono>
#include <functional>
#include <string_view>

using namespace std::chrono_literals;
using Budget = std::chrono::duration<double, std::nano>;

// Runs something again and again for half a second, and prints what it costs in the middle of all runs:
// time, and what all processors have worked, which other programs disturb less. That work is held against the
// budget: twice what a computer of 2026 needs. If one run does the thing several times, the cost is that of
// one time.
void measure(std::string_view what, Budget budget, const std::function<void()>& run, int times = 1);

// BENCH(Navigation) { measure("200 ways across the city", 20ms, …); }   build/release/bench Nav runs those
// whose names begin so, build/release/bench --try only shows that all still run. Start it in the project's
// folder.
#define BENCH(name)                                             \
  static void bench##name();                                    \
  static const bool added##name = addBench(#name, bench##name); \
  static void bench##name()
bool addBench(std::string_view name, void (*run)());
