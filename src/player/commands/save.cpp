#include "player/commands/save.h"

#include "core/root/binder.h"
#include "data/enums/feature_type.h"
#include "engine/formats/cryptography.h"
#include "engine/system/log.h"
#include "online/game/online_service_manager.h"
#include "player/binder.h"
#include "player/profile/boss_hunt_event_utils.h"
#include "player/profile/feature_locker.h"
#include "player/profile/online_save_load_helper.h"
#include "player/profile/player.h"
#include "player/profile/save_service.h"

namespace GameLogic {
Routine<> WaitForRequestPipeline() {
  const auto idle = [] {
    const bool isQuiet = !Binder::OnlineServiceManager || Binder::OnlineServiceManager->server.idle();
    return isQuiet && !(Binder::SaveService && Binder::SaveService->Waits.on());
  };
  do {
    co_await until(idle);
    // Wait one more frame: the code that waited for the last answer may not have used it yet.
    co_await nextFrame();
  } while (!idle());
}

Routine<bool> CmdSavePlayerDataToOnlineStorage() {
  const auto player = Binder::GameState.Player;
  if (!player || !Binder::OnlineServiceManager || App::Binder::HardResetRunning.on()) co_return false;
  // The first lesson unlocks saving. A player who leaves the game before that has to begin again.
  if (!Binder::FeatureLocker->IsFeatureUnlocked(data::FeatureType::AutoSaving)) co_return false;
  if (Binder::SaveService) Binder::SaveService->cancelPlannedSave();

  for (bool mustSend = true; mustSend;) {
    co_await WaitForRequestPipeline();
    if (Binder::GameState.Player != player || App::Binder::HardResetRunning.on()) co_return false;
    if (player->Saves.empty()) {
      // Do not save a profile that the server has refused: the save could remove a gift from the server's
      // profile. Show the refusal again, because another error may have replaced it.
      Binder::OnlineServiceManager->server.HandleResponseErrors(
          {"", online::ErrorCode::SaveDataForIncorrectMode});
      co_return false;
    }

    static int64_t saves = 0;
    online::requests::Save save{
        .Profile = {OnlineSaveLoadHelper::LocalDataToRemoteData(*player)}, .EventId = {}, .Number = ++saves};
    const std::string name = newGuid();
    setLastChangeId(save.Profile.record, online::saveName, name);
    player->Saves.insert(name);
    // Offline earnings count from the moment when the app went into the background.
    if (Binder::SaveService) save.Until = Binder::SaveService->backgroundSince();
    if (player->IsInBossHunt()) save.EventId = player->EventIdForProfileData;
    const auto saved = Binder::OnlineServiceManager->server.Send(save);
    co_await saved;
    if (saved.IsSuccessful()) {
      player->Saves = {name};
      player->Deeds.clear();
      // With 0, offline earnings count from this save on. If a wrong clock had set a time in the future, the
      // player would get none until then.
      player->shop.EarningsPaidUntil = 0;
      if (Binder::SaveService) Binder::SaveService->ProfileSaved();
      co_return true;
    }
    // If SaveService::Waits is on, a login has cancelled this save: send the save again.
    mustSend = Binder::SaveService && Binder::SaveService->Waits.on();
  }
  if (Binder::SaveService) Binder::SaveService->startSaveDeadline();
  if (!BossHuntEventUtils::isHuntOver(*player)) logError("The game server has not saved the profile");
  co_return false;
}
}  // namespace GameLogic
