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
    m_left = serverTime();
  } else if (!player) {
    return;  // the game comes up, and asks by itself
  } else if (m_left > 0 && passiveProgressUnlocked(*player) && isEarningsUpdateDue(m_left)) {
    start(m_comesBack, refreshAfterReturn());  // the last answer knows of all the hours
  } else {
    playerEvents().ReturnedToApp();
  }
}

// The server pays from the last save on: one that has waited for the network all the time would take that
// away, and is given up. Another device may have played meanwhile: then its profile is the newer one. Or his
// hunt is over, and the server has led him home.
Routine<> PassiveTreasureGainSystem::refreshAfterReturn() {
  auto& servers = *Binder::OnlineServiceManager;
  const Token savesWait = Binder::SaveService ? Binder::SaveService->Waits.hold() : Token();
  const auto login = servers.LogIntoServer({.PaidUntil = player().shop.EarningsPaidUntil});
  co_await login;
  if (!login.IsSuccessful()) co_return playerEvents().ReturnedToApp();
  const bool isElsewhere = servers.events.CurrentBossHuntID() != player().EventIdForProfileData;
  if (isElsewhere || !player().Saves.contains(saveIdOf(servers.LoginAnswer().PlayerData)))
    co_return App::Binder::EventBus.HardReset(App::GameLoadType::InitGame);
  CmdGrantOfflineEarnings();
  playerEvents().ReturnedToApp();
}

void PassiveTreasureGainSystem::update() {
  if (!isServerTimeReliable() || m_comesBack.running()) return;
  const int64_t before = std::exchange(m_now, serverTime());
  if (m_now < before && isEarningsUpdateDue(before) && Binder::GameState.Player)
    start(m_comesBack, restartGame());
}

// Whatever was dated by a clock that was ahead lies in a time to come, and only a game that begins doubts it.
Routine<> PassiveTreasureGainSystem::restartGame() {
  co_await CmdSavePlayerDataToOnlineStorage();
  App::Binder::EventBus.HardReset(App::GameLoadType::InitGame);
}

void PassiveTreasureGainSystem::onFocused(bool focused) {
  if (!focused && Binder::GameState.Player) m_left = std::max(m_left, serverTime());
}
}  // namespace GameLogic
