#include <algorithm>
#include <chrono>
#include <cstdio>
#include <map>
#include <vector>

#include "bench.h"

namespace {
std::map<std::string_view, void (*)()>& benches() {
  static std::map<std::string_view, void (*)()> benches;
  return benches;
}
}  // namespace

bool addBench(std::string_view name, void (*run)()) { return benches().emplace(name, run).second; }

void measure(std::string_view what, const std::function<void()>& run, int times) {
  using Watch = std::chrono::steady_clock;
  run();  // fills caches and pools
  std::vector<double> costs;
  int runs = 1;  // between two looks at the watch
  const auto end = Watch::now() + std::chrono::milliseconds(500);
  for (auto start = Watch::now(); start < end || costs.empty();) {
    for (int i = 0; i < runs; ++i) run();
    const auto stop = Watch::now();
    const std::chrono::duration<double, std::nano> taken = stop - start;
    if (taken.count() < 50'000) {
      runs *= 2;
    } else {
      costs.push_back(taken.count() / runs / times);
    }
    start = stop;
  }
  std::ranges::nth_element(costs, costs.begin() + costs.size() / 2);
  double cost = costs[costs.size() / 2];
  const char* unit = "ns";
  if (cost >= 10'000) {
    cost /= 1'000'000;
    unit = "ms";
  }
  std::printf("  %-60.*s %9.3f %s\n", static_cast<int>(what.size()), what.data(), cost, unit);
}

int main(int count, char** words) {
  const std::string_view wanted = count > 1 ? words[1] : "";
  for (auto& [name, run] : benches()) {
    if (!name.starts_with(wanted)) continue;
    std::printf("%.*s\n", static_cast<int>(name.size()), name.data());
    run();
  }
}
