#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>

namespace platform {
// The phone's service for games. It knows the player without a password, and keeps leaderboards and
// achievements for him.
class GameServices {
 public:
  struct Player {
    std::string id, userName;
  };

  virtual ~GameServices() = default;
  virtual bool isSupported() const = 0;
  // Signs the player in. Then, at once or later, calls the function and passes whether that has succeeded.
  // `silently`: without a screen that asks the player.
  virtual void authenticate(bool silently, std::function<void(bool successful)>) = 0;
  virtual std::optional<Player> localPlayer() const = 0;  // empty if no player is signed in

  virtual void showLeaderboards() = 0;
  virtual void showAchievements() = 0;
  virtual void reportProgress(const std::string& achievement, double percentage) = 0;
  virtual void reportScore(const std::string& leaderboard, int64_t score) = 0;
};

// Returns the phone's game service. To replace it, assign another one. The built-in one simulates the
// service, with files in phoneFolder().
std::unique_ptr<GameServices>& gameServices();
}  // namespace platform
