#pragma once
#include "core/root/event_bus.h"
#include "engine/scene/component.h"
#include "platform/phone/game_services.h"

namespace App {
// Signs the player into the phone's own service for games and tells everybody when that changes, through
// EventBus::OnPlatformConnectStateChanged. It is made once and outlives hard resets.
class SocialSystem : public Component {
 public:
  using Identity = platform::GameServices::Player;
  Event<const Identity&> PlatformProfileUpdated;  // after each sign-in

  const std::optional<Identity>& GetIdentity() const { return m_identity; }
  void Connect(bool isLaunch);  // at the launch without a question, if he has signed in before
  void Disconnect();            // here; the phone still knows him
  bool IsConnected();

  // While nobody is signed in, these do nothing, and what is reported is lost.
  void ShowLeaderboards();
  void ShowAchievements();
  bool ReportAchievement(const std::string& id, float share);
  bool ReportLeaderboardScore(int64_t score);

 private:
  void enabled() override;
  void update() override;
  void onGameStateInitialized();
  void OnAuthenticate(bool success);
  void SetConnectedState(PlatformConnectState);

  std::optional<Identity> m_identity;
  PlatformConnectState m_state = PlatformConnectState::Initializing;
  bool m_isInitialised = false;
  double m_nextCheck = 0;
};
std::string getPrettyName(const SocialSystem::Identity&);  // not too long for a label
}  // namespace App
