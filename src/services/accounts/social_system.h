#pragma once
#include "core/root/event_bus.h"
#include "engine/scene/component.h"
#include "platform/phone/game_services.h"

namespace App {
// Signs the player in to the phone's game service, which has leaderboards and achievements.
class SocialSystem : public Component {
 public:
  const std::optional<PlatformPlayerIdentity>& GetIdentity() const { return m_identity; }
  // Signs the player in. With `isLaunch`, the phone shows no screen for this if he has signed in before.
  void Connect(bool isLaunch);
  void Disconnect();  // signs out in the game only; the phone stays signed in
  bool IsConnected();

  // This function and the next three do nothing while nobody is signed in. Nothing calls them yet.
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

  std::optional<PlatformPlayerIdentity> m_identity;
  PlatformConnectState m_state = PlatformConnectState::Initializing;
  bool m_isInitialised = false;
  double m_nextCheck = 0;
};
// Returns the user name, cut to 32 characters. Nothing in the game calls this yet.
std::string getPrettyName(const PlatformPlayerIdentity&);
}  // namespace App
