#include "services/accounts/social_system.h"

#include "core/root/binder.h"
#include "engine/formats/utf8.h"
#include "engine/system/log.h"
#include "engine/system/preferences.h"
#include "player/events/gameplay_events.h"

namespace App {
namespace {
constexpr auto isAuthenticatedKey = "SocialIsAuthenticated", cancelledAuthKey = "SocialCancelledAuth";
constexpr auto highestFloor = "highest_floor_reached";
constexpr double secondsBetweenChecks = 5;
platform::GameServices& phone() { return *platform::gameServices(); }
}  // namespace

void SocialSystem::enabled() {
  if (!m_isInitialised)
    on(GameLogic::gameplayEvents().GameStateInitialized, &SocialSystem::onGameStateInitialized);
}

void SocialSystem::onGameStateInitialized() {
  if (m_isInitialised || !phone().isSupported()) return;
  m_isInitialised = true;
  if (!IsConnected()) Connect(true);
}

// Checks every 5 s whether the player has signed out in the phone's own screens, or another person has signed
// in.
void SocialSystem::update() {
  if (m_state != PlatformConnectState::Connected || clock().unscaledTime < m_nextCheck) return;
  m_nextCheck = clock().unscaledTime + secondsBetweenChecks;
  IsConnected();
}

bool SocialSystem::IsConnected() {
  if (!m_isInitialised) return false;
  const auto player = phone().localPlayer();
  if (player && m_identity && player->id != m_identity->id) Disconnect();
  m_identity = player;
  if (player || m_state != PlatformConnectState::Initializing)
    SetConnectedState(player ? PlatformConnectState::Connected : PlatformConnectState::Unconnected);
  return player.has_value();
}

void SocialSystem::Connect(bool isLaunch) {
  const bool hasAuth = preferences().get<int>(isAuthenticatedKey) == 1;
  phone().authenticate(isLaunch && hasAuth, [self = Ref(this), isLaunch, hasAuth](bool success) {
    if (success) {
      preferences().set(isAuthenticatedKey, 1);
      preferences().set(cancelledAuthKey, 0);
    } else if (isLaunch && !hasAuth) {
      preferences().set(cancelledAuthKey, 1);
    }
    if (self) self->OnAuthenticate(success);
  });
}

void SocialSystem::OnAuthenticate(bool success) {
  m_identity = success ? phone().localPlayer() : std::nullopt;
  if (!m_identity) return SetConnectedState(PlatformConnectState::Unconnected);
  SetConnectedState(PlatformConnectState::Connected);
  Binder::EventBus.OnPlatformProfileUpdated(PlatformConnectType::GooglePlay, *m_identity);
}

void SocialSystem::Disconnect() {
  if (m_state != PlatformConnectState::Connected) return;
  m_identity.reset();
  SetConnectedState(PlatformConnectState::Unconnected);
}

void SocialSystem::SetConnectedState(PlatformConnectState state) {
  if (std::exchange(m_state, state) != state) Binder::EventBus.OnPlatformConnectStateChanged(state);
}

void SocialSystem::ShowLeaderboards() {
  if (IsConnected()) phone().showLeaderboards();
}
void SocialSystem::ShowAchievements() {
  if (IsConnected()) phone().showAchievements();
}

bool SocialSystem::ReportAchievement(const std::string& id, float share) {
  if (!IsConnected()) return false;
  phone().reportProgress(id, double(share) * 100);
  return true;
}
bool SocialSystem::ReportLeaderboardScore(int64_t score) {
  if (!IsConnected()) return false;
  phone().reportScore(highestFloor, score);
  return true;
}

std::string getPrettyName(const PlatformPlayerIdentity& identity) {
  constexpr int longest = 32;
  size_t end = 0;
  for (int i = 0; i < longest && end < identity.userName.size(); ++i) nextUtf8(identity.userName, end);
  return identity.userName.substr(0, end);
}
}  // namespace App
