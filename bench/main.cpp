#include <chrono>
#include <cstdio>
#include <map>

#include "bench.h"

namespace {
std::map<std::string_view, void (*)()>& benches() {
  static std::map<std::string_view, void (*)()> benches;
  return benches;
}
}  // namespace

bool addBench(std::string_view name, void (*run)()) { return benches().emplace(name, run).second; }

void measure(std::string_view what, const std::function<void()>& run) {
  using Watch = std::chrono::steady_clock;
  run();  // fills caches and pools
  const auto start = Watch::now();
  int runs = 0;
  std::chrono::duration<double, std::milli> taken{};
  while (taken.count() < 500) {
    run();
    ++runs;
    taken = Watch::now() - start;
  }
  std::printf("  %-60.*s %9.3f ms\n", static_cast<int>(what.size()), what.data(), taken.count() / runs);
}

int main(int count, char** words) {
  const std::string_view wanted = count > 1 ? words[1] : "";
  for (auto& [name, run] : benches()) {
    if (!name.starts_with(wanted)) continue;
    std::printf("%.*s\n", static_cast<int>(name.size()), name.data());
    run();
  }
}
