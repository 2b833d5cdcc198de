#pragma once
#include <chrono>
#include <functional>
#include <string_view>

using namespace std::chrono_literals;
using Budget = std::chrono::duration<double, std::nano>;

// Calls `run` again and again for half a second. Prints the median time of a call, and its median processor
// time on all threads, on which other programs have less influence. Prints "OVER" if the processor time is
// above `budget`, which is twice what a computer of 2026 needs. If one call of `run` does the measured work
// several times, pass this number as `times`: the results are divided by it.
void measure(std::string_view what, Budget budget, const std::function<void()>& run, int times = 1);

// Defines a benchmark: BENCH(Navigation) { measure("200 ways across the city", 20ms, …); }
//
// `build/release/bench Nav` runs those whose names begin with "Nav". `build/release/bench --try` runs each
// once without measuring. Start it in the project's folder.
#define BENCH(name)                                             \
  static void bench##name();                                    \
  static const bool added##name = addBench(#name, bench##name); \
  static void bench##name()
bool addBench(std::string_view name, void (*run)());
