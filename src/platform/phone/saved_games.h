#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>

namespace platform {
// A saved game, which the phone's company stores online.
struct SavedGame {
  std::string data;         // content that only the game can read; empty: nothing saved yet
  std::string description;  // text that the phone shows beside the image and the time played
  int64_t playedSeconds = 0;
  std::string coverImage;  // the bytes of a PNG image
  double modified = 0;     // when the game was saved, in seconds since 1970; set by the phone

  bool isEmpty() const { return data.empty(); }
};

// Returns the newer version of a saved game. There are two if two phones have saved at the same time.
inline const SavedGame& newerOf(const SavedGame& original, const SavedGame& unmerged) {
  return original.modified > unmerged.modified ? original : unmerged;
}

class SavedGames {
 public:
  virtual ~SavedGames() = default;
  // Passes the saved game to the function, at once or later; nullopt if the game cannot be read.
  virtual void open(const std::string& name, std::function<void(std::optional<SavedGame>)>) = 0;
  // Writes the saved game, and then calls the function, at once or later.
  virtual void commit(const std::string& name, SavedGame, std::function<void(bool successful)>) = 0;
};

// Returns the service for saved games; assign another one to replace it.
std::unique_ptr<SavedGames>& savedGames();
}  // namespace platform
