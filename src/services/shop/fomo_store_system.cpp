#include "services/shop/fomo_store_system.h"

#include "player/commands/ask.h"
#include "player/events/gameplay_events.h"
#include "player/game_state.h"
#include "player/profile/player.h"
#include "player/time/server_time.h"

namespace Service {
void FOMOStoreSystem::enabled() {
  on(GameLogic::gameplayEvents().GameStateInitialized, &FOMOStoreSystem::onGameStateInitialized);
}
// If the goods have expired while the player was away, requests new ones at the start of the game.
void FOMOStoreSystem::onGameStateInitialized() {
  if (GetRefreshTimeStamp() < GameLogic::serverTime()) ForceRefresh();
}

int64_t FOMOStoreSystem::GetRefreshTimeStamp() const {
  return GameLogic::player().shop.FOMOState.NextRefreshTimeStamp;
}

bool FOMOStoreSystem::Refresh() {
  if (isWatched.on()) return false;
  ForceRefresh();
  return true;
}

void FOMOStoreSystem::ForceRefresh() {
  if (!ServerRequestActive()) start(m_request, request());
}

// Requests new goods in the background, because a failure must not interrupt the fight.
Routine<> FOMOStoreSystem::request() {
  const auto asked = GameLogic::sendInBackground(online::requests::RefreshFOMOState{});
  co_await asked;
}
}  // namespace Service
