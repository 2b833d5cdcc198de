#include "fight/commands/hunts.h"

#include "core/root/binder.h"
#include "fight/commands/boss_train.h"
#include "fight/commands/gameplay.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/phases/time_system.h"
#include "online/game/online_service_manager.h"
#include "player/binder.h"
#include "player/commands/deal.h"
#include "player/commands/execute.h"
#include "player/commands/save.h"
#include "player/profile/boss_hunt_event_utils.h"
#include "player/profile/player.h"
#include "player/rewards/coins.h"

namespace GameLogic {
namespace {
Routine<> holdUntilReset(Token, Token) {
  co_await until([] { return false; });
}

// Saves the profile, sends `request`, and restarts the game in the hunt or the story. Returns false if the
// profile cannot be saved.
template <class Request>
Routine<bool> SaveExecReset(Request request, App::GameLoadType type) {
  co_await until(canChangeCampaignNow);
  // While this Deal is open, no other Deal can open: neither a purchase nor another switch between story and
  // hunt.
  const Deal deal;
  if (!deal) co_return false;
  // Stop the fight and the game's clock before the save below: what the player wins after it would be lost.
  Token fightWaits = holdFight();
  Token timeStands = Binder::TimeSystem ? Binder::TimeSystem->pause(PauseType::Default) : Token();
  // End the boss train (several boss fights in a row): it would go on when this profile is loaded again.
  CmdEndBossTrain();
  Progress& progress = player().progress;
  if (!player().IsInBossHunt()) {
    progress.DistrictInCity = progress.getCurrentFloor();
    progress.CoinBonusInCity = coinFactorWithoutSkillEffects(player());
  }
  const bool isSaved = co_await CmdSavePlayerDataToOnlineStorage();
  // Only a hunt that is over can be left without a save.
  if (!isSaved && !BossHuntEventUtils::isHuntOver(player())) co_return false;
  co_await WaitForRequest(request);
  execute(holdUntilReset(std::move(fightWaits), std::move(timeStands)));
  // A login after a return to the app may have started the reset already. It loads the new profile, too.
  if (!App::Binder::HardResetRunning.on()) App::Binder::EventBus.HardReset(type);
  co_return true;
}
}  // namespace

bool canChangeCampaignNow() {
  using enum GameplayState;
  const auto run = activeRun();
  const auto state = run ? run->CurrentGameplayState : ACTION;
  // START_CEREMONY_STEP2 lasts while the player reads announcements. He may join or leave a hunt then, too.
  return state == ACTION || state == WAITING || state == START_CEREMONY_STEP2;
}

Routine<bool> CmdSwitchToBossHunt() {
  using App::GameLoadType;
  const auto hunt = BossHuntEventUtils::GetActiveBossHuntEvent();
  if (!hunt || player().IsInBossHunt()) co_return false;
  const int id = hunt->Data.EventID;
  if (hunt->UserState.State != online::EventParticipationState::Unentered)
    co_return co_await SaveExecReset(online::requests::SwitchToBossHunt{id}, GameLoadType::SwitchToBossHunt);
  const bool hasJoined =
      co_await SaveExecReset(online::requests::JoinBossHunt{id}, GameLoadType::SwitchToBossHunt);
  if (hasJoined) BossHuntEventUtils::LastEventEntered(id);
  co_return hasJoined;
}

Routine<bool> CmdSwitchToStory() {
  if (!player().IsInBossHunt()) co_return false;
  const auto& servers = Binder::OnlineServiceManager;
  if (servers && servers->events.CurrentBossHuntID() == 0) {  // the server has taken him out of the hunt
    App::Binder::EventBus.HardReset(App::GameLoadType::SwitchToStory);
    co_return true;
  }
  co_return co_await SaveExecReset(online::requests::SwitchToStoryMode{}, App::GameLoadType::SwitchToStory);
}
}  // namespace GameLogic
