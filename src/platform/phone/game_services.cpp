#include "platform/phone/game_services.h"

#include "engine/system/files.h"
#include "engine/system/log.h"
#include "platform/phone/phone.h"

namespace platform {
namespace {
class BuiltInGameServices : public GameServices {
 public:
  bool isSupported() const override { return true; }
  void authenticate(bool, std::function<void(bool)> answered) override {
    m_isAsked = true;
    answered(localPlayer().has_value());
  }
  std::optional<Player> localPlayer() const override {
    if (!m_isAsked) return {};
    const Json file = read();
    if (file.get<bool>("signsIn") == false) return {};
    return Player{file.get<std::string>("id").value_or("fake_user"),
                  file.get<std::string>("name").value_or("DEBUG USER 😄")};
  }
  void showLeaderboards() override { appendPhoneRecord("games", {{"shown", "leaderboards"}}); }
  void showAchievements() override { appendPhoneRecord("games", {{"shown", "achievements"}}); }
  void reportProgress(const std::string& achievement, double percentage) override {
    appendPhoneRecord("games", {{"achievement", achievement}, {"percentage", percentage}});
  }
  void reportScore(const std::string& leaderboard, int64_t score) override {
    appendPhoneRecord("games", {{"leaderboard", leaderboard}, {"score", score}});
  }

 private:
  // Reads who the simulated player is: {"id":"mo","name":"Mo"}. With "signsIn":false, he does not sign in.
  static Json read() {
    const auto path = simulatedPhoneFolder() / "player.json";
    try {
      const auto text = readFileIfAny(path);
      return text ? readJson(*text, path.string()) : Json();
    } catch (const std::runtime_error& e) {
      logWarning(e.what());
      return {};
    }
  }
  bool m_isAsked = false;  // authenticate() was called since the program started
};
}  // namespace

std::unique_ptr<GameServices>& gameServices() {
  static std::unique_ptr<GameServices> services = std::make_unique<BuiltInGameServices>();
  return services;
}
}  // namespace platform
