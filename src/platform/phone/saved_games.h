#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>

namespace platform {
// What the phone's company keeps of a game for its player. It outlives the installation, and follows the
// player to his next phone.
struct SavedGame {
  std::string data;         // only the game can read it; empty: nothing saved yet
  std::string description;  // the phone shows it, with the time played and the image
  int64_t playedSeconds = 0;
  std::string coverImage;  // PNG
  double modified = 0;     // seconds, in UTC; set by the phone

  bool isNew() const { return data.empty(); }
};

// Two phones can save at the same time. Returns the saved game that was written last.
inline const SavedGame& newerOf(const SavedGame& original, const SavedGame& unmerged) {
  return original.modified > unmerged.modified ? original : unmerged;
}

class SavedGames {
 public:
  virtual ~SavedGames() = default;
  // Both functions call back at once or later. open() passes nothing if the service cannot be reached, and an
  // empty SavedGame if there is none yet.
  virtual void open(const std::string& name, std::function<void(std::optional<SavedGame>)>) = 0;
  virtual void commit(const std::string& name, SavedGame, std::function<void(bool successful)>) = 0;
};

// Returns the service for saved games; another one can be assigned to it. The built-in one keeps files in the
// phone's folder, in one subfolder for each player. The game's data in them is encrypted.
std::unique_ptr<SavedGames>& savedGames();
}  // namespace platform
