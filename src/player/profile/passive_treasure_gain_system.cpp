#include "player/profile/passive_treasure_gain_system.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

#include "core/root/binder.h"
#include "data/balance/config_meta.h"
#include "engine/device/application.h"
#include "online/game/online_service_manager.h"
#include "online/records/notes.h"
#include "player/binder.h"
#include "player/commands/claims.h"
#include "player/commands/save.h"
#include "player/events/player_events.h"
#include "player/profile/gates.h"
#include "player/profile/save_service.h"
#include "player/time/server_time.h"

namespace GameLogic {
bool isEarningsUpdateDue(int64_t since) {
  // Compare the absolute difference: if the clock has been set back, `since` can lie far in the future.
  return std::abs(serverTime() - since) > App::ConfigMeta::PASSIVE_COIN_GAIN_CEREMONY_COOLDOWN_SECONDS;
}

void PassiveTreasureGainSystem::enabled() {
  on(application().paused, &PassiveTreasureGainSystem::onPaused);
  on(application().focused, &PassiveTreasureGainSystem::recordTimeOfFocusLoss);
}

void PassiveTreasureGainSystem::onPaused(bool paused) {
  const auto player = Binder::GameState.Player;
  if (!Binder::OnlineServiceManager) return;
  if (const auto time = Binder::System<ServerTime>) time->ClearTimeCache();
  if (paused) {
    m_leftAt = serverTime();
  } else if (!player || m_restart.running()) {
    return;  // the game is starting or about to restart, and its login will bring the offline earnings
  } else if (m_leftAt > 0 && passiveProgressUnlocked(*player) && isEarningsUpdateDue(m_leftAt)) {
    // The new login stops an earlier one that is still running. No earnings are lost: the new login brings
    // them, too.
    start(m_login, logInAgainForEarnings());
  } else {
    playerEvents().ReturnedToApp();
  }
}

// Logs in again to get the offline earnings. Restarts the game if the player must go on with another profile.
Routine<> PassiveTreasureGainSystem::logInAgainForEarnings() {
  auto& servers = *Binder::OnlineServiceManager;
  // The server pays for the time since the last save, so no save may start during the login.
  const Token savesWait = Binder::SaveService ? Binder::SaveService->Waits.hold() : Token();
  const auto login = servers.LogIntoServer({.PaidUntil = player().shop.EarningsPaidUntil});
  co_await login;
  if (App::Binder::HardResetRunning.on()) co_return;  // the game loads the right profile already
  if (!login.IsSuccessful()) co_return playerEvents().ReturnedToApp();
  const bool hasHuntChanged = servers.events.CurrentBossHuntID() != player().EventIdForProfileData;
  // Restart to load another profile: the player's hunt has ended, or he has played on another device.
  if (hasHuntChanged || !player().Saves.contains(lastChangeIdOf(servers.LoginAnswer().PlayerData)))
    co_return App::Binder::EventBus.HardReset(App::GameLoadType::InitGame);
  CmdClaimPassiveRewards();
  playerEvents().ReturnedToApp();
}

void PassiveTreasureGainSystem::update() {
  if (!isServerTimeReliable() || m_login.running() || m_restart.running()) return;
  const int64_t before = std::exchange(m_lastServerTime, serverTime());
  if (m_lastServerTime < before && isEarningsUpdateDue(before) && Binder::GameState.Player)
    start(m_restart, saveAndRestartGame());
}

// Saves and restarts the game: the server's clock has gone back, and loading the profile corrects its times.
Routine<> PassiveTreasureGainSystem::saveAndRestartGame() {
  co_await CmdSavePlayerDataToOnlineStorage();
  if (!App::Binder::HardResetRunning.on()) App::Binder::EventBus.HardReset(App::GameLoadType::InitGame);
}

void PassiveTreasureGainSystem::recordTimeOfFocusLoss(bool isFocused) {
  if (!isFocused && Binder::GameState.Player) m_leftAt = std::max(m_leftAt, serverTime());
}
}  // namespace GameLogic
