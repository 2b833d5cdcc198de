#pragma once
#include <map>
#include <set>
#include <stdexcept>
#include <string>
#include <vector>

// What a player owns: the amount of each thing, by its name. Energy is left out, because the fight changes it
// all the time. Examples of names: gems            an amount that is the same in the city and in hunts
// boosts@city     an amount that can be seen only while the player is in the city coins+1@hunt2   coins in
// hunt 2 ("@hunt2") after 1 prestige. Amounts with a "+" in their name only grow letter:welcome  1 while this
// reward waits for the player. Others begin with "chest:" or "hunt:"
using Holdings = std::map<std::string, double>;
std::string written(const Holdings&);
Holdings readHoldings(const std::string&);
Holdings difference(const Holdings& before, const Holdings& after);

struct Fault : std::runtime_error {
  using runtime_error::runtime_error;
};

// How an action of the player, such as a purchase, changes what he owns.
struct Usual {
  Holdings effect;
  // Names of the amounts in `effect` that cannot be predicted, such as "tokens".
  std::set<std::string> unknown = {};
};
// How each action changes what the player owns. The key is the command that starts the action, such as "draw
// one".
using Habits = std::map<std::string, Usual>;

// Checks that the player has lost nothing and got nothing twice. The book records all changes to what he
// owns, and compare() checks the result.
//
// An interrupted action may have happened or not. After a crash of the game, changes may be missing that were
// neither saved on the server nor written to a file on the phone.
class Book {
 public:
  explicit Book(Habits usual) : m_usual(std::move(usual)) {}

  // Remembers what an action has changed on the server.
  void sawDeed(char phone, double when, const std::string& line, const Holdings& effect);
  // Remembers a change that the phone has made without a request to the server, such as coins won in a fight.
  void sawChange(char phone, double when, const Holdings& effect, bool isSure);
  // Remembers an action that may have happened or not, for example because it was interrupted.
  void mayHaveDone(char phone, double when, const std::string& line);
  void joinedHunt() { m_hunts = true; }
  // Removes the entries "hunt:…" from the changes during an action: they change when a hunt ends, and not
  // because of the action.
  void takeHunts(Holdings& fromDeed);

  // Notes that the server has saved all changes that were made on this phone before `until`.
  void save(char phone, double until);
  // Notes that changes made on this phone before `until` are in the phone's own file, and survive a crash.
  void keep(char phone, double until);
  // Notes that this phone's file is out of date, because the server has changed the profile since.
  void invalidateLocalSave(char phone);
  // Notes that the server has accepted this phone's file, so all changes in it are saved.
  void acceptLocalSave(char phone);
  // Notes that unsaved changes on this phone may be lost.
  void lose(char phone, bool isFileSafe = false);

  // Throws a Fault if the remembered changes do not explain what the player has.
  void compare(const Holdings& has);

  Habits learnt;

 private:
  struct Entry {
    char phone = 0;
    double when = 0;
    Usual what;
    bool isSure = false;   // whether the action has happened for certain; false: it may have happened or not
    bool isSaved = false;  // whether the server has saved the change
    bool isKept = false;   // whether the game has written the change to a file on the phone
  };
  void learn(const std::string& line, const Holdings& effect);
  std::vector<Entry> possibleHuntRewards(const Holdings& should, const Holdings& has) const;

  const Habits m_usual;
  Holdings m_has;  // what the player had at the last call of compare()
  std::vector<Entry> m_entries;
  bool m_hunts = false;  // whether the player has joined a hunt since the last call of compare()
  // Hunts whose prize the player got during another action, such as a purchase. The recorded result of that
  // action may already contain the prize.
  std::set<std::string> m_overInDeed;
};
