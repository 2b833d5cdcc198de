// Looks for ways in which a player can lose something. It plays many short random games, called lives, with
// crashes, restarts and lost requests.
#include <csignal>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <set>
#include <sstream>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <thread>

#include "../words.h"
#include "author.h"
#include "engine/fields/numbers.h"
#include "engine/system/files.h"
#include "engine/system/token.h"
#include "life.h"
#include "phone.h"

namespace {
namespace fs = std::filesystem;

template <class Number>
Number numberIn(const std::string& text) {
  Number number = 0;
  if (!parseNumber(text, number)) throw std::runtime_error("'" + text + "' is no number");
  return number;
}

const std::vector<std::string> rich{
    "A wait 6",
    "A squad",
    "A arrive 32 15 3",  // takes the player to district 32, far enough for a prestige to bring tokens
    "wait 12",
    "A rankup 12 times",
    "A gain Diamond 90000",
    "A gain PrestigeCurrency 5000",
    "A potion Frenzy 3",
    "A potion Xp 900",
    "A parts dino Common 600",
    "A parts rabbit Common 60",
    "A draw free",
    "wait 7",
    "A level dino 8 times",
    "A learn dino 0 0",
    "A respec dino",
    "A without wounds",
    "A win 3 times",
    "A completemission all",
    "A save",
    "A look",
};
// Runs a command, possibly several times: "A rankup 12 times" runs "A rankup" 12 times.
void runCommandWithRepeats(Life& life, const std::string& line) {
  int times = 1;
  std::string text = line;
  if (line.ends_with(" times")) {
    const size_t place = line.rfind(' ', line.size() - 7);
    times = numberIn<int>(line.substr(place + 1, line.size() - place - 7));
    text.resize(place);
  }
  for (; times > 0; --times) {
    life.runCommand(text);
    if (text == "A win") life.runCommand("wait 13");
  }
}

// Simulates a player with the commands in `lines`. Returns the fault that was found; empty: none.
std::string simulateUntilFault(const fs::path& folder, uint64_t seed, double utc,
                               const std::vector<std::string>& lines, const Habits& usual, bool printsSteps) {
  const fs::path home = fs::path(folder).concat("-" + std::to_string(::getpid()));
  fs::copy(folder, home, fs::copy_options::recursive);
  fs::copy(home / "A", home / "B", fs::copy_options::recursive);
  std::string wrong;
  try {
    Life life(home, seed, utc, usual, printsSteps);
    life.runCommand("A starts");
    life.runCommand("wait 5");
    life.runCommand("A look");
    for (auto& line : lines) life.runCommand(line);
    life.end();
  } catch (const Fault& e) {
    wrong = e.what();
  }
  fs::remove_all(home);
  return wrong;
}

// Returns the part of a fault's message that is the same each time this kind of fault appears: what stands
// after the colon, or else the last word.
std::string kindOf(const std::string& fault) {
  const size_t colon = fault.find(": ");
  return fault.substr(colon == fault.npos ? fault.rfind(' ') + 1 : colon);
}

std::vector<std::string> shortened(std::vector<std::string> lines,
                                   const std::function<bool(const std::vector<std::string>&)>& isStillWrong) {
  for (size_t size = std::max<size_t>(lines.size() / 2, 1);; size /= 2) {
    for (size_t at = 0; at < lines.size();) {
      auto fewer = lines;
      fewer.erase(fewer.begin() + long(at), fewer.begin() + long(std::min(at + size, lines.size())));
      if (isStillWrong(fewer))
        lines = fewer;
      else
        at += size;
    }
    if (size <= 1) return lines;
  }
}

// Simulates a player with random commands. If a fault appears, prints the commands that cause it, and returns
// false.
bool playSeed(const fs::path& folder, uint64_t seed, const Habits& usual) {
  Author author(seed);
  const double utc = author.chooseStartTime();
  const auto lines = author.writeCommands();
  const std::string wrong = simulateUntilFault(folder, seed, utc, lines, usual, false);
  if (wrong.empty()) return true;
  std::string last = wrong;
  const auto few = shortened(lines, [&](const auto& fewer) {
    const std::string still = simulateUntilFault(folder, seed, utc, fewer, usual, false);
    const bool isSame = kindOf(still) == kindOf(wrong);
    if (isSame) last = still;
    return isSame;
  });
  std::string text = "# " + last + "\nseed " + std::to_string(seed) + "\n";
  for (auto& line : few) text += line + "\n";
  std::fputs(text.c_str(), stdout);
  std::fflush(stdout);
  return false;
}

// Creates the saved game with which each simulated player begins. Returns how each action changes what the
// player owns.
Habits prepareSavedGame(const fs::path& folder) {
  fs::create_directories(folder);
  online::writeConnection(online::connectionWithNewKeys("http://127.0.0.1:8610"), folder / "connection.json");
  {
    Life life(folder, 1, Author::begin, {}, false);
    for (auto& line : rich) runCommandWithRepeats(life, line);
    life.runCommand("A dies");
  }
  const fs::path trial = fs::path(folder).concat("-usual");
  fs::copy(folder, trial, fs::copy_options::recursive);
  Life life(trial, 1, Author::begin + 7200, {}, false);
  const auto tryAll = [&life](const std::vector<Deed>& deeds) {
    for (auto& deed : deeds) life.runCommand("A " + deed.line);
  };
  for (int i = 0; i < 3; ++i) tryAll(often);
  tryAll(once);
  life.runCommand("A switch hunt");
  for (int i = 0; i < 2; ++i) tryAll(inHunt);
  life.runCommand("A switch city");
  life.runCommand("A prestige");

  Habits usual = life.learntHabits();
  usual["rage"].effect = {{"potions", -1}};
  usual["prestige"].unknown.insert("tokens");  // their number depends on the player's district
  usual["draw one"].effect["gems"] = 0;        // unknown, because a summon can also be free
  usual["draw one"].unknown.insert("gems");
  // A summon can bring a new monster. So the program cannot predict "steps", the sum of all monsters'
  // evolution steps.
  for (const char* draw : {"draw one", "draw many"}) {
    usual[draw].effect.try_emplace("steps", 0);
    usual[draw].unknown.insert("steps");
  }
  for (auto& [line, path] : once) {
    if (!line.starts_with("buy ") && line != "claim") continue;
    // What the player gets from the shop and from chests varies: mark it as unknown.
    auto& what = usual[line];
    for (const char* name : {"snacks", "potions", "parts", "gems"}) {
      what.effect.try_emplace(name, 0);
      what.unknown.insert(name);
    }
  }
  return usual;
}

// Runs the commands in `text`, written as playSeed() prints them, and prints each step. Returns an empty
// text if no fault appears.
std::string replayUntilFault(const fs::path& folder, const std::string& text, const Habits& usual) {
  std::istringstream in(text);
  std::vector<std::string> lines;
  uint64_t seed = 1;
  for (std::string line; std::getline(in, line);) {
    if (line.starts_with("seed "))
      seed = numberIn<uint64_t>(line.substr(5));
    else if (!line.empty() && line[0] != '#')
      lines.push_back(line);
  }
  return simulateUntilFault(folder, seed, Author(seed).chooseStartTime(), lines, usual, true);
}

// Set by Ctrl+C and SIGTERM, so that the program can end its processes and delete its files.
volatile std::sig_atomic_t isEnded = 0;
void handleInterrupts(bool hears) {
  struct sigaction end {};
  if (hears) end.sa_handler = [](int) { isEnded = 1; };
  for (const int signal : {SIGINT, SIGTERM}) ::sigaction(signal, &end, nullptr);
}

// Simulates `lives` players with random commands. Returns for how many of them a fault was found.
int countFaultyLives(const fs::path& folder, int lives, uint64_t first, const Habits& usual) {
  int wrong = 0;
  std::set<pid_t> playing;
  const auto waitForOne = [&] {
    int status = 0;
    if (playing.erase(::wait(&status)) > 0) wrong += status != 0;
  };
  for (uint64_t seed = first; seed < first + uint64_t(lives) && !isEnded; ++seed) {
    while (playing.size() >= std::thread::hardware_concurrency() && !isEnded) waitForOne();
    std::fflush(nullptr);
    const pid_t life = ::fork();
    if (life == 0) {
      handleInterrupts(false);
      ::prctl(PR_SET_PDEATHSIG, SIGKILL);
      int code = 1;
      try {
        code = playSeed(folder, seed, usual) ? 0 : 1;
      } catch (const std::exception& e) {
        std::fprintf(stderr, "%s\n", e.what());
      }
      _exit(code);
    }
    if (life < 0) throw std::runtime_error(std::string("cannot start a process: ") + std::strerror(errno));
    playing.insert(life);
  }
  while (!playing.empty() && !isEnded) waitForOne();
  if (isEnded) {
    for (const pid_t life : playing) ::kill(life, SIGKILL);
    // Wait also for the processes of the simulated phones: they use files that are deleted next.
    while (::wait(nullptr) > 0) {
    }
    throw std::runtime_error("stopped before all lives were played");
  }
  std::printf("%d lives, %d with a fault\n", lives, wrong);
  return wrong;
}
}  // namespace

int main(int count, char** words) try {
  runPhoneIfStartedAsOne(count, words);
  const Words help(count, words,
                   "lives [COUNT [SEED]]   plays so many random lives, and prints those with a fault\n"
                   "lives FILE             plays a life from a file, and prints each step\n");
  ::setenv("TZ", "UTC", 1);
  const std::vector<std::string> said(words + 1, words + count);
  const bool isFile = !said.empty() && said[0].find_first_not_of("0123456789") != std::string::npos;
  const std::string file = isFile ? readFile(said[0]) : "";
  const int lives = isFile || said.empty() ? 1000 : numberIn<int>(said[0]);
  const uint64_t first = said.size() < 2 ? 1 : numberIn<uint64_t>(said[1]);

  std::error_code none;
  const fs::path memory = "/dev/shm";
  const bool isLarge = fs::space(memory, none).available > 1u << 30 && !none;
  const fs::path folder =
      (isLarge ? memory : fs::temp_directory_path()) / ("lives-" + std::to_string(::getpid()));
  const Token tidies([&folder] { fs::remove_all(folder); });
  handleInterrupts(true);
  ::prctl(PR_SET_CHILD_SUBREAPER, 1);

  const Habits usual = prepareSavedGame(folder / "home");
  if (!isFile) return countFaultyLives(folder / "home", lives, first, usual) > 0;
  const std::string wrong = replayUntilFault(folder / "home", file, usual);
  std::puts(wrong.empty() ? "all is well" : wrong.c_str());
  return !wrong.empty();
} catch (const std::exception& e) {
  std::fprintf(stderr, "%s\n", e.what());
  return 1;
}
