#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>

namespace platform {
// A saved game, which the phone's company stores online: the player finds it on his next phone, too.
struct SavedGame {
  std::string data;         // content that only the game can read; empty: nothing saved yet
  std::string description;  // text that the phone shows beside the image and the time played
  int64_t playedSeconds = 0;
  std::string coverImage;  // the bytes of a PNG image
  double modified = 0;     // when the game was saved, in seconds since 1970; set by the phone

  bool isEmpty() const { return data.empty(); }
};

// Returns the saved game that was written last. There are two if two phones have saved at the same time.
inline const SavedGame& newerOf(const SavedGame& original, const SavedGame& unmerged) {
  return original.modified > unmerged.modified ? original : unmerged;
}

class SavedGames {
 public:
  virtual ~SavedGames() = default;
  // Passes the saved game to the function, at once or later: an empty one if there is none, nullopt if
  // reading fails.
  virtual void open(const std::string& name, std::function<void(std::optional<SavedGame>)>) = 0;
  // Writes the saved game of this name. Then calls the function with the result, at once or later.
  virtual void commit(const std::string& name, SavedGame, std::function<void(bool successful)>) = 0;
};

// Returns the service for saved games; assign another one to replace it. The built-in one is a simulation.
std::unique_ptr<SavedGames>& savedGames();
}  // namespace platform
