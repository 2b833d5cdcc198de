#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>

namespace platform {
// The phone's own service for games: it knows the player without a password, and keeps leaderboards and
// achievements for him.
class GameServices {
 public:
  struct Player {
    std::string id, userName;
  };

  virtual ~GameServices() = default;
  virtual bool isSupported() const = 0;
  // Answers at once or later. Silently: without a screen that asks the player.
  virtual void authenticate(bool silently, std::function<void(bool successful)>) = 0;
  virtual std::optional<Player> localPlayer() const = 0;  // none: he has signed out, or never in

  virtual void showLeaderboards() = 0;
  virtual void showAchievements() = 0;
  virtual void reportProgress(const std::string& achievement, double percentage) = 0;
  virtual void reportScore(const std::string& leaderboard, int64_t score) = 0;
};

// The stand-in, until another one takes its place. Its player signs in whenever he is asked, unless the
// phone's file player.json says otherwise: {"id":"mo","name":"Mo","signsIn":false}. What is reported stands
// in games.jsonl.
std::unique_ptr<GameServices>& gameServices();
}  // namespace platform
