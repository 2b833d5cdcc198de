#include "logic/commands/online.h"

#include "core/root/binder.h"
#include "engine/system/log.h"
#include "logic/binder.h"
#include "logic/player/feature_locker.h"
#include "logic/player/remote_profile.h"
#include "logic/player/save_service.h"
#include "online/game/online_service_manager.h"

namespace GameLogic {
Routine<bool> CmdSavePlayerDataToOnlineStorage(bool ignoreTimeout) {
  const auto player = Binder::GameState.Player;
  if (!player || !Binder::OnlineServiceManager || App::Binder::HardResetRuns.on()) co_return false;
  // Whoever leaves before he has learnt the first steps begins again.
  if (!Binder::FeatureLocker->IsFeatureUnlocked(data::FeatureType::AutoSaving)) co_return false;
  if (Binder::SaveService) Binder::SaveService->cancel();

  online::requests::Save save{.Profile = {LocalDataToRemoteData(*player)}};
  if (player->IsInBossHunt()) save.EventId = player->EventIdForProfileData;
  const auto saved = Binder::OnlineServiceManager->server.Send(save, {.IgnoreTimeout = ignoreTimeout});
  co_await saved;
  if (!saved.IsSuccessful()) logError("The game server has not saved the profile");
  co_return saved.IsSuccessful();
}
}  // namespace GameLogic
