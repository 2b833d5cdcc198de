#pragma once
#include <map>
#include <set>
#include <stdexcept>
#include <string>
#include <vector>

// Amounts by name, such as "gems" or "potions": what a player has, or how much that has changed.
using Holdings = std::map<std::string, double>;
std::string written(const Holdings&);
Holdings parseHoldings(const std::string& text);
Holdings difference(const Holdings& before, const Holdings& after);

struct Fault : std::runtime_error {
  using runtime_error::runtime_error;
};

// How an action, such as a purchase, changes what the player owns.
struct ActionEffect {
  Holdings effect;
  // Names of the amounts in `effect` that cannot be predicted, such as "tokens".
  std::set<std::string> unknown = {};
};
// How each action changes what the player owns. The key is the command that starts the action, such as "draw
// one".
using Habits = std::map<std::string, ActionEffect>;

// Records all changes to what the player owns, to find out whether he has lost something or got something
// twice.
class Book {
 public:
  explicit Book(Habits usual) : m_usual(std::move(usual)) {}

  // Remembers how the command `line`, such as "draw one", has changed what the player owns. The server has
  // already saved this change.
  void recordAction(char phone, double when, const std::string& line, const Holdings& effect);
  // Remembers a change that only the phone has made, such as coins won in a fight. `isSure`: false if the
  // change may be lost.
  void recordLocalChange(char phone, double when, const Holdings& effect, bool isSure);
  // Remembers an action that may have happened or not, for example because it was interrupted.
  void mayHaveDone(char phone, double when, const std::string& line);
  void recordJoinedHunt() { m_hasJoinedHunt = true; }
  // Removes all entries about hunts from an action's changes: a hunt ends by itself, not through the action.
  // Remembers which hunts have ended.
  void removeHuntEntries(Holdings& effect);

  // Notes that the server has saved all changes that were made on this phone before `until`.
  void markSaved(char phone, double until);
  // Notes that this phone's copy of the profile has all changes that were made on the phone before `until`.
  void recordLocalSave(char phone, double until);
  // Notes that this phone's copy of the profile is out of date: the server has changed the profile since.
  void invalidateLocalSave(char phone);
  // Notes that the server has accepted this phone's copy of the profile, so all changes in it are saved.
  void markLocalSaveAccepted(char phone);
  // Notes that changes made on `phone` may be lost, unless the server has saved them. With `isFileSafe`,
  // changes in the phone's copy of the profile are safe, too.
  void markUnsavedAsUnsure(char phone, bool isFileSafe = false);

  // Throws a Fault if the remembered changes do not explain what the player has.
  void checkHoldings(const Holdings& has);

  Habits learnt;

 private:
  struct Entry {
    char phone = 0;
    double when = 0;
    ActionEffect what;
    bool isSure = false;   // whether the action has happened for certain; false: it may have happened or not
    bool isSaved = false;  // whether the server has saved the action's changes
    bool isKept = false;   // whether the game has written the action's changes to a file on the phone
  };
  void recordEffect(const std::string& line, const Holdings& effect);
  std::vector<Entry> possibleHuntRewards(const Holdings& should, const Holdings& has) const;

  const Habits m_usual;
  Holdings m_has;  // what the player had at the last call of checkHoldings()
  std::vector<Entry> m_entries;
  bool m_hasJoinedHunt = false;  // since the last call of checkHoldings()
  // Hunts that ended during a recorded action. The action's effect may already contain the hunt's prize.
  std::set<std::string> m_endedDuringAction;
};
