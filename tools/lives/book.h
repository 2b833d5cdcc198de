#pragma once
#include <map>
#include <set>
#include <stdexcept>
#include <string>
#include <vector>

// What a player has, by name. Energy is left out: the fight changes it all the time.
//   gems  boosts@city  chest:5-12@city    what belongs to a place is seen only there
//   district+0@hunt2  coins+0@city        only grows, also by itself
//   letter:welcome  chest:…  hunt:2       waits until it is taken, and is gone then; others may come
using Holdings = std::map<std::string, double>;
std::string written(const Holdings&);
Holdings readHoldings(const std::string&);
Holdings difference(const Holdings& before, const Holdings& after);

struct Fault : std::runtime_error {
  using runtime_error::runtime_error;
};

// What a deed brings.
struct Usual {
  Holdings effect;
  std::set<std::string> unknown = {};  // how much of these
};
using Habits = std::map<std::string, Usual>;  // by its line

// What the player has seen since he last looked: each deed that has ended before his eyes counts as he saw
// it. What was cut off may have happened as a whole or not at all; and what a phone that died had neither
// saved nor kept at home may be gone.
class Book {
 public:
  explicit Book(Habits usual) : m_usual(std::move(usual)) {}

  void sawDeed(char phone, double when, const std::string& line, const Holdings& effect);  // the server's
  void sawChange(char phone, double when, const Holdings& effect, bool isSure);            // the phone's own
  void mayHaveDone(char phone, double when, const std::string& line);
  void joinedHunt() { m_hunts = true; }
  void takeHunts(Holdings& fromDeed);  // one may be over before a deed is, and has nothing to do with it

  // All that this phone had seen by then
  void save(char phone, double until);
  void keep(char phone, double until);
  void outdateWhatIsKept(char phone);  // the server has done something since
  void saveWhatIsKept(char phone);     // it begins with that
  void lose(char phone, bool hasKept = false);

  void compare(const Holdings& has);  // throws a Fault if nothing explains what the player has

  Habits learnt;

 private:
  struct Entry {
    char phone = 0;
    double when = 0;
    Usual what;
    bool isSure = false;  // else it may have come to nothing
    bool isSaved = false, isKept = false;
  };
  void learn(const std::string& line, const Holdings& effect);
  std::vector<Entry> huntsSpoils(const Holdings& should, const Holdings& has) const;

  const Habits m_usual;
  Holdings m_has;  // at the last look
  std::vector<Entry> m_entries;
  bool m_hunts = false;                // since then he has joined one
  std::set<std::string> m_overInDeed;  // hunts whose prize may be among what that deed has brought
};
