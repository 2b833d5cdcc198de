#include <algorithm>
#include <chrono>
#include <cstdio>
#include <ctime>
#include <map>
#include <string>
#include <sys/wait.h>
#include <unistd.h>
#include <vector>

#include "../tools/words.h"
#include "bench.h"

namespace {
std::map<std::string_view, void (*)()>& benches() {
  static std::map<std::string_view, void (*)()> benches;
  return benches;
}
bool onlyTry = false;
int overBudgetCount = 0;  // how many measurements were over their budget
using Watch = std::chrono::steady_clock;

// Returns the processor time that all threads of this process have used, in nanoseconds.
double processorTime() {
  timespec used;
  clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &used);
  return double(used.tv_sec) * 1e9 + double(used.tv_nsec);
}

double medianOf(std::vector<double>& costs) {
  std::ranges::nth_element(costs, costs.begin() + std::ssize(costs) / 2);
  return costs[costs.size() / 2];
}

std::string formatCost(double cost) {
  char text[32];
  std::snprintf(text, sizeof text, "%9.3f %s", cost < 10'000 ? cost : cost / 1'000'000,
                cost < 10'000 ? "ns" : "ms");
  return text;
}
}  // namespace

bool addBench(std::string_view name, void (*run)()) { return benches().emplace(name, run).second; }

void measure(std::string_view what, Budget budget, const std::function<void()>& run, int repetitionsInRun) {
  run();  // not measured: the first call fills caches and pools, so it is slower
  if (onlyTry) return;
  std::vector<double> costs, work;
  int runs = 1;  // number of calls of `run` that are measured together
  const auto end = Watch::now() + std::chrono::milliseconds(500);
  for (auto start = Watch::now(); start < end || costs.empty();) {
    const double before = processorTime();
    for (int i = 0; i < runs; ++i) run();
    const auto stop = Watch::now();
    const std::chrono::duration<double, std::nano> taken = stop - start;
    if (taken.count() < 50'000) {
      runs *= 2;
    } else {
      costs.push_back(taken.count() / runs / repetitionsInRun);
      work.push_back((processorTime() - before) / runs / repetitionsInRun);
    }
    start = stop;
  }
  // Judge by the processor time: other programs have less influence on it.
  const double worked = medianOf(work);
  std::printf("  %-60.*s %s %s %s%s\n", static_cast<int>(what.size()), what.data(),
              formatCost(medianOf(costs)).c_str(), formatCost(worked).c_str(),
              formatCost(budget.count()).c_str(), worked > budget.count() ? "  OVER" : "");
  if (worked > budget.count()) ++overBudgetCount;
}

namespace {
constexpr int overBudget = 2;

// Runs a benchmark in a process of its own. Returns the exit code; -1 after a crash.
int runAlone(void (*run)()) {
  std::fflush(stdout);
  // Use a new process: in this one, memory of earlier benchmarks would slow the next ones down.
  const pid_t child = fork();
  if (child == 0) {
    run();
    std::fflush(stdout);
    _exit(overBudgetCount == 0 ? 0 : overBudget);
  }
  int end = 0;
  waitpid(child, &end, 0);
  return WIFEXITED(end) ? WEXITSTATUS(end) : -1;
}
}  // namespace

int main(int count, char** words) {
  const Words help(count, words,
                   "bench [NAME]   runs the benchmarks whose names begin so, or all\n"
                   "bench --try    runs each benchmark once, without measuring\n");
  onlyTry = count > 1 && std::string_view(words[1]) == "--try";
  const std::string_view wanted = count > 1 && !onlyTry ? words[1] : "";
  if (std::ranges::none_of(benches(), [&](auto& one) { return one.first.starts_with(wanted); })) {
    std::fprintf(stderr, "there is no benchmark whose name begins with '%s'\n", words[1]);
    return 1;
  }
  int failed = 0;
  if (!onlyTry) std::printf("%-62s %12s %12s %12s\n", "", "time", "processors", "budget");
  for (auto& [name, run] : benches()) {
    if (!name.starts_with(wanted)) continue;
    if (!onlyTry) std::printf("%.*s\n", static_cast<int>(name.size()), name.data());
    const int end = runAlone(run);
    if (end == 0) continue;
    if (end != overBudget) std::printf("%.*s has crashed\n", static_cast<int>(name.size()), name.data());
    ++failed;
  }
  return failed;
}
