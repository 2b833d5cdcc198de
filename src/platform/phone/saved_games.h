#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>

namespace platform {
// What the phone's company keeps of a game for its player: it outlives the installation and comes along to
// the next phone.
struct SavedGame {
  std::string data;         // the game's own; nobody else can read it
  std::string description;  // what the phone shows of it, with the next two
  int64_t playedSeconds = 0;
  std::string coverImage;  // PNG
  double modified = 0;     // in UTC; the phone writes it

  bool isNew() const { return data.empty(); }
};

// Of two that were written at the same time, on two phones, the one that counts.
inline const SavedGame& laterOf(const SavedGame& original, const SavedGame& unmerged) {
  return original.modified > unmerged.modified ? original : unmerged;
}

class SavedGames {
 public:
  virtual ~SavedGames() = default;
  // Both answer at once or later. None: it cannot be reached. One that was never written is new.
  virtual void open(const std::string& name, std::function<void(std::optional<SavedGame>)>) = 0;
  virtual void commit(const std::string& name, SavedGame, std::function<void(bool successful)>) = 0;
};

// The stand-in, until another one takes its place: a file for each game in the phone's folder, one folder for
// each of its players. What belongs to the game is encrypted.
std::unique_ptr<SavedGames>& savedGames();
}  // namespace platform
