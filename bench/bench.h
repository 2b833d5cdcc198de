#pragma once
#include <functional>
#include <string_view>

// Runs something again and again for half a second, and prints what one run costs.
void measure(std::string_view what, const std::function<void()>& run);

// BENCH(Navigation) { measure("200 ways across the city", …); }   build/release/bench Nav runs those whose
// names begin so.
#define BENCH(name)                                             \
  static void bench##name();                                    \
  static const bool added##name = addBench(#name, bench##name); \
  static void bench##name()
bool addBench(std::string_view name, void (*run)());
