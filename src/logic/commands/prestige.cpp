#include "logic/commands/prestige.h"

#include "logic/binder.h"
#include "logic/commands/online.h"
#include "logic/commands/rewards.h"
#include "logic/events/player_events.h"
#include "logic/player/player.h"
#include "logic/player/save_service.h"
#include "logic/rewards/remote_reward.h"
#include "logic/squad/squad_perk_system.h"
#include "online/game/online_service_manager.h"
#include "online/server_error_popup.h"

namespace GameLogic {
namespace {
void beginAgain(Player& player) {
  player.wallet.setResourceAmount(data::ResourceType::Coin, 0);
  player.wallet.setResourceAmount(data::ResourceType::Perk, 0);
  if (Binder::SquadPerkSystem) Binder::SquadPerkSystem->Clear();
  player.squad.Stats = {};
  Progress& progress = player.progress;
  progress.LastCompletedDistrict = -1;
  progress.MinionsKilledSinceLastRoomCompletion = 0;
  progress.LastBossEncounterFailed = false;
  progress.CompletedMissions = progress.DistrictMilestoneLevel = progress.MissionMilestoneLevel = 0;
  ++progress.PrestigeLevel;
}
}  // namespace

Routine<bool> CmdPrestige() {
  const auto player = Binder::GameState.Player;
  const auto server = Binder::OnlineServiceManager;
  if (!server) co_return false;
  // The server pays for the way that it knows of.
  const int from = player->progress.getCurrentFloor();
  if (!co_await CmdSavePlayerDataToOnlineStorage()) co_return false;
  const auto agreed = server->server.Send(online::requests::Prestige{});
  co_await online::behindOverlay(Binder::CommandProcessor, [agreed] { return agreed.IsComplete(); });
  if (!agreed.IsSuccessful() || !agreed.Data().Reward) co_return false;
  beginAgain(*player);
  CmdConsumeReward(RemoteRewardToLocalReward(*agreed.Data().Reward));
  playerEvents().PlayerPrestiged(from);
  if (Binder::SaveService) Binder::SaveService->QueueSave();
  co_return true;
}
}  // namespace GameLogic
