#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "core/root/event_bus.h"

namespace platform {
// The phone's service for games, with the player's account, leaderboards and achievements.
class GameServices {
 public:
  using Player = App::PlatformPlayerIdentity;

  virtual ~GameServices() = default;
  virtual bool isSupported() const = 0;
  // Signs the player in, then calls the function, at once or later. `silently`: without asking him.
  virtual void authenticate(bool silently, std::function<void(bool successful)>) = 0;
  virtual std::optional<Player> localPlayer() const = 0;  // empty if no player is signed in

  virtual void showLeaderboards() = 0;
  virtual void showAchievements() = 0;
  virtual void reportProgress(const std::string& achievement, double percentage) = 0;
  virtual void reportScore(const std::string& leaderboard, int64_t score) = 0;
};

// Returns the phone's game service; assign another one to replace it. The built-in one is a simulation.
std::unique_ptr<GameServices>& gameServices();
}  // namespace platform
