#include "fight/boot/server_steps.h"

#include "fight/commands/profile.h"
#include "fight/dungeon/active_dungeon.h"
#include "online/game/online_service_manager.h"
#include "player/binder.h"
#include "player/commands/claims.h"
#include "player/commands/rename.h"
#include "player/commands/save.h"
#include "player/profile/passive_treasure_gain_system.h"
#include "player/profile/player.h"
#include "player/profile/player_factory.h"
#include "player/profile/save_service.h"

namespace GameLogic {
namespace {
Routine<> connectToBackendPlatform() {
  Binder::OnlineServiceManager->server.isFighting = isFighting;
  co_await Binder::OnlineServiceManager->Connect();
}
online::AsyncOperation<> logIntoBackendPlatform() { return Binder::OnlineServiceManager->TrivaneLogin(); }
online::AsyncOperation<> CmdLogIntoServerRequest() {
  return Binder::OnlineServiceManager->LogIntoServer({.Unsaved = loadProfileCopy()});
}
Routine<> saveProfile() { co_await CmdSavePlayerDataToOnlineStorage(); }
}  // namespace

void addServerSteps(LogicPlan& plan) {
  plan.connectToBackendPlatform = connectToBackendPlatform;
  plan.logIntoBackendPlatform = logIntoBackendPlatform;
  plan.logIntoServer = CmdLogIntoServerRequest;
  plan.saveProfile = saveProfile;
}

// Creates the player from the profile in the login's answer.
Routine<> createPlayerFromLogin() {
  auto& servers = *Binder::OnlineServiceManager;
  const int64_t paidUntil = servers.LoginAnswer().OfflineEarnings.Until;
  // If the login is old, log in again: offline earnings have grown, and another device may have played.
  if (paidUntil > 0 && isEarningsUpdateDue(paidUntil)) co_await servers.LogIntoServer();
  PlayerFactory::CreatePlayer(servers.LoginAnswer().PlayerData);
  Player& player = GameLogic::player();
  player.EventIdForProfileData = servers.events.CurrentBossHuntID();
  player.shop.ClaimedOneTimeOfferRewardIDs = servers.ClaimedOneTimeOfferIDs;
  const auto* user = servers.platform.users.CurrentUser();
  if (user && !user->HasDefaultPlayerName()) CmdRenamePlayer(user->Alias);
}

Routine<> createSquadAndGrantEarnings() {
  CmdInitializeGameState();
  CmdClaimPassiveRewards();
  co_return;
}
}  // namespace GameLogic
