#include "logic/player/passive_treasure_gain_system.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

#include "core/root/binder.h"
#include "data/balance/config_meta.h"
#include "engine/device/application.h"
#include "logic/binder.h"
#include "logic/commands/claims.h"
#include "logic/commands/save.h"
#include "logic/events/player_events.h"
#include "logic/player/gates.h"
#include "logic/player/remote_profile.h"
#include "logic/player/save_service.h"
#include "logic/time/server_time.h"
#include "online/game/online_service_manager.h"

namespace GameLogic {
bool isEarningsUpdateDue(int64_t time) {
  // After a clock was set back, `time` can lie in the future.
  return std::abs(serverTime() - time) > App::ConfigMeta::PASSIVE_COIN_GAIN_CEREMONY_COOLDOWN_SECONDS;
}

void PassiveTreasureGainSystem::enabled() {
  on(application().paused, &PassiveTreasureGainSystem::onPaused);
  on(application().focused, &PassiveTreasureGainSystem::onFocused);
}

void PassiveTreasureGainSystem::onPaused(bool paused) {
  const auto player = Binder::GameState.Player;
  if (!Binder::OnlineServiceManager) return;
  if (const auto time = Binder::System<ServerTime>) time->ClearTimeCache();
  if (paused) {
    m_leftAt = serverTime();
  } else if (!player || m_restart.running()) {
    return;  // the game is starting or will restart: the login at its start brings the offline earnings
  } else if (m_leftAt > 0 && passiveProgressUnlocked(*player) && isEarningsUpdateDue(m_leftAt)) {
    // If a login is still running, the new one replaces it and brings its earnings too.
    start(m_login, logInAgainForEarnings());
  } else {
    playerEvents().ReturnedToApp();
  }
}

// Fetches the offline earnings; restarts the game if the profile has changed.
Routine<> PassiveTreasureGainSystem::logInAgainForEarnings() {
  auto& servers = *Binder::OnlineServiceManager;
  // A save during the login would reduce the offline earnings.
  const Token savesWait = Binder::SaveService ? Binder::SaveService->Waits.hold() : Token();
  const auto login = servers.LogIntoServer({.PaidUntil = player().shop.EarningsPaidUntil});
  co_await login;
  if (!login.IsSuccessful()) co_return playerEvents().ReturnedToApp();
  const bool hasHuntChanged = servers.events.CurrentBossHuntID() != player().EventIdForProfileData;
  // Restart to load the other profile: the hunt has ended, or the player has played on another device.
  if (hasHuntChanged || !player().Saves.contains(profileVersionOf(servers.LoginAnswer().PlayerData)))
    co_return App::Binder::EventBus.HardReset(App::GameLoadType::InitGame);
  CmdGrantOfflineEarnings();
  playerEvents().ReturnedToApp();
}

void PassiveTreasureGainSystem::update() {
  if (!isServerTimeReliable() || m_login.running() || m_restart.running()) return;
  const int64_t before = std::exchange(m_lastServerTime, serverTime());
  // If the server's clock has gone back, saved times lie in the future. Only a restart corrects them.
  if (m_lastServerTime < before && isEarningsUpdateDue(before) && Binder::GameState.Player)
    start(m_restart, saveAndRestartGame());
}

Routine<> PassiveTreasureGainSystem::saveAndRestartGame() {
  co_await CmdSavePlayerDataToOnlineStorage();
  App::Binder::EventBus.HardReset(App::GameLoadType::InitGame);
}

void PassiveTreasureGainSystem::onFocused(bool focused) {
  if (!focused && Binder::GameState.Player) m_leftAt = std::max(m_leftAt, serverTime());
}
}  // namespace GameLogic
