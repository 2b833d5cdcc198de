#pragma once
#include <cstdio>
#include <string>
#include <vector>

#include "engine/system/random.h"

// An action of a player.
struct Deed {
  std::string line;  // the action as a command, such as "letter welcome"
  std::string path;  // how the path of the action's request ends, such as "inbox/collect"
};
const std::vector<Deed> once{{"letter welcome", "inbox/collect"},
                             {"claim", "claim_reward_list"},
                             {"endmission 0", "claim_mission"},
                             {"endmission 1", "claim_mission"},
                             {"endmission 2", "claim_mission"},
                             {"endmission 3", "claim_mission"},
                             {"endmission 4", "claim_mission"},
                             {"endmission 5", "claim_mission"},
                             {"buy 0", "fomo/claim"},
                             {"buy 1", "fomo/claim"},
                             {"buy 2", "fomo/claim"}};
const std::vector<Deed> often{{"boost", "buy_prestige_buff"},  {"draw one", "user/gacha"},
                              {"draw many", "multi_gacha"},    {"craft dino Common", "monster/craft"},
                              {"level moth", "monster/level"}, {"level dino", "monster/level"}};
const std::vector<Deed> inHunt{{"pack 0", "vendor/buy"}, {"pack 1", "vendor/buy"}};

// Writes random commands for `Life::runCommand()`: a player's actions, and faults such as lost answers. The
// same seed gives the same commands.
class Author {
 public:
  explicit Author(uint64_t seed) : m_dice(seed) {}

  // Returns when the simulated player starts to play, in seconds since 1970. Call it once, before
  // writeCommands().
  double chooseStartTime() {
    constexpr double hour = 3600, night = 22.93, noon = 12;
    const int when = m_dice.whole(0, 6);
    m_isHuntsLastHour = when < 2;
    return begin + hour * (m_isHuntsLastHour ? 3 * 24 + night : when < 4 ? night : noon);
  }
  std::vector<std::string> writeCommands() {
    const bool hasTwoPhones = rollOneIn(2);
    if (m_isHuntsLastHour && !rollOneIn(3)) switchBetweenHuntAndCity(), writeLine(m_who + " look");
    for (int left = m_dice.whole(2, 9); left > 0; --left) {
      if (hasTwoPhones && rollOneIn(4)) rollOneIn(3) ? useOtherPhoneOnce() : changePhone();
      rollOneIn(4) ? causeTwoFailures() : causeOneAction();
    }
    return m_lines;
  }
  // The earliest time at which a simulated life can begin: 2026-01-09 01:00 UTC, in seconds since 1970.
  static constexpr double begin = 1767225600 + 8 * 86400 + 3600;

 private:
  bool rollOneIn(int many) { return m_dice.whole(0, many) == 0; }
  template <class T>
  const T& any(const std::vector<T>& from) {
    return from[size_t(m_dice.whole(0, int(from.size())))];
  }
  std::string any(std::initializer_list<const char*> from) {
    return from.begin()[m_dice.whole(0, int(from.size()))];
  }
  static std::string number(double value) {
    char text[32];
    std::snprintf(text, sizeof text, "%.1f", value);
    return text;
  }

  void writeLine(const std::string& line) { m_lines.push_back(line); }
  void writeAction(const std::string& what) { writeLine(m_who + (rollOneIn(3) ? " " : " begins ") + what); }
  void waitUpTo(float most) { writeLine("wait " + number(m_dice.between(0, most))); }
  void writeServerRestart() { writeLine("server away " + number(m_dice.between(1, 8))); }
  // Moves the game to the background for minutes, hours, days or weeks. Returns this time in seconds.
  int moveToBackground() {
    const int how = m_dice.whole(0, 18);
    // Sometimes the player stays away for up to five weeks: the server may then have forgotten his last
    // requests.
    const int seconds = how < 12   ? m_dice.whole(70, 300)
                        : how < 16 ? m_dice.whole(3000, 40000)
                        : how < 17 ? m_dice.whole(80000, 300000)
                                   : m_dice.whole(600000, 3000000);
    writeLine(m_who + " begins away " + std::to_string(seconds));
    return seconds;
  }
  void switchBetweenHuntAndCity() {
    m_isHunting = !m_isHunting;
    writeAction(m_isHunting ? "switch hunt" : "switch city");
  }

  // Lets the player change to the other phone. The first phone is put away, crashes, or goes on running.
  void changePhone() {
    const int how = m_dice.whole(0, 5);
    if (how < 3) waitUpTo(float(moveToBackground()));
    if (how == 3) writeLine(m_who + " dies");
    m_who = m_who == "A" ? "B" : "A";
    if (rollOneIn(2)) causeRandomFault("/");
  }

  // Writes commands: the player leaves one phone, does one thing on the other phone, and then returns.
  void useOtherPhoneOnce() {
    const std::string first = m_who;
    const int asleep = m_dice.whole(300, 40000), before = m_dice.whole(10, asleep);
    writeLine(first + " begins away " + std::to_string(asleep));
    writeLine("wait " + std::to_string(before));
    m_who = first == "A" ? "B" : "A";
    writeLine("road " + m_who + " slow " + number(m_dice.between(0.1f, 6)));
    writeLine(m_who + " " + any({"letter welcome", "claim", "draw one", "craft dino Common", "buy 0"}));
    writeLine(m_who + (rollOneIn(2) ? " dies" : " begins away 100"));
    writeLine("wait " + std::to_string(asleep - before + 30));
    m_who = first;
  }

  // Causes a random fault of the server or the network, for example in a request to `path`.
  void causeRandomFault(const std::string& path) {
    const std::string road = "road " + m_who + " ";
    const int how = m_dice.whole(0, 10);
    if (how == 0) return writeServerRestart();
    if (how < 4) return writeLine(road + "slow " + number(m_dice.between(0.1f, 6)));
    writeLine(road + any({"gone", "unsent", "lost", "closed", "late", "forgot", "proxy"}) + " " +
              any({path.c_str(), path.c_str(), "user/save", "user/save", "user/login", "login/login", "/"}));
  }

  // Lets the player act, often over a failing network. Then interrupts the server or the game.
  void causeTwoFailures() {
    const Deed next = rollOneIn(4) ? chooseMove() : chooseDeed();
    const bool isUnheard = !rollOneIn(4);
    if (isUnheard) {
      writeLine("road " + m_who + " " + any({"lost", "lost", "late", "closed"}) + " " + next.path);
      // Sometimes the second request to this path fails, too, because the server no longer knows the player's
      // session.
      if (rollOneIn(3)) writeLine("road " + m_who + " forgot " + next.path);
    }
    writeLine(m_who + (isUnheard ? " begins " : " ") + next.line);
    if (isUnheard || rollOneIn(2)) waitUpTo(isUnheard ? 6 : 1);
    const int then = m_dice.whole(0, 8);
    if (then < 3) writeServerRestart(), waitUpTo(60);
    if (then >= 3 && then < 6) waitUpTo(float(moveToBackground()));
    if (then >= 6) writeLine(m_who + " dies");
  }

  Deed chooseDeed() {
    const int which = m_dice.whole(0, 10);
    if (which < 1) return {"rankup", "user/save"};
    if (which < 2) return {"gain Diamond " + std::to_string(m_dice.whole(11, 99)), "user/save"};
    if (which < 3) return {"parts dino Rare " + std::to_string(m_dice.whole(2, 9)), "user/save"};
    if (m_isHunting && which < 5) return any(inHunt);
    return which < 7 ? any(once) : any(often);
  }
  Deed chooseMove() {
    const int which = m_dice.whole(0, 14);
    if (which < 4) {
      m_isHunting = !m_isHunting;
      if (!m_isHunting) return {"switch city", "switch_to_story_mode"};
      return {"switch hunt", any({"events/join", "switch_to_event"})};
    }
    if (which == 4) return {"win", "complete_floor"};
    if (which == 5) return {any({"rage", "kill all", "reset"}), "/"};
    if (which == 6) return {"prestige", "user/prestige"};
    return chooseDeed();
  }

  void causeOneAction() {
    Deed next = chooseMove();
    if ((next.line.starts_with("switch") || next.line == "prestige") && rollOneIn(2)) {
      // The game saves the profile before a prestige, and before the player joins or leaves a hunt. If this
      // save fails, gems that he has just got must not be lost.
      writeLine(m_who + " gain Diamond 77");
      next.path = "user/save";
    }
    const bool isOffline = rollOneIn(12);
    if (isOffline) writeLine(m_who + " network off");
    if (rollOneIn(3)) causeRandomFault(next.path);
    writeAction(next.line);
    if (isOffline) waitUpTo(30), writeLine(m_who + " network on");
    const int then = m_dice.whole(0, 12);
    // Wait for a random time: a crash can then come before or after the game writes the profile to a file.
    if (then < 3 || then == 8 || then == 9) waitUpTo(12);
    if (then == 3) waitUpTo(130);
    if (then > 3 && then < 8) waitUpTo(then < 6 ? 3 : 0), moveToBackground();
    if (then == 9) moveToBackground(), waitUpTo(6);
    if (then > 7 && then < 11) writeLine(m_who + " dies");
  }

  Random m_dice;
  std::vector<std::string> m_lines;
  std::string m_who = "A";
  bool m_isHunting = false, m_isHuntsLastHour = false;
};
