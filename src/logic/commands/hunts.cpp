#include "logic/commands/hunts.h"

#include "core/root/binder.h"
#include "logic/binder.h"
#include "logic/commands/boss_train.h"
#include "logic/commands/deal.h"
#include "logic/commands/execute.h"
#include "logic/commands/gameplay.h"
#include "logic/commands/save.h"
#include "logic/dungeon/active_dungeon.h"
#include "logic/player/hunts.h"
#include "logic/player/player.h"
#include "logic/rewards/coins.h"
#include "logic/time/time_system.h"

namespace GameLogic {
namespace {
Routine<> holdUntilReset(Token, Token) {
  co_await until([] { return false; });
}

// Switches between the story and a hunt: saves the profile, sends `request`, and restarts the game with the
// other profile. Returns false if the player stays where he is. He also stays if the save fails. Only a hunt
// that is over can be left without a save.
template <class Request>
Routine<bool> switchCampaign(Request request, App::GameLoadType type) {
  co_await until(canChangeCampaignNow);
  // Only one Deal can be open at a time. So while this one is open, the player can neither buy anything nor
  // switch between story and hunt a second time.
  const Deal deal;
  if (!deal) co_return false;
  // Stop the fight and the time before the save, because what the player wins after it would be lost.
  Token fightWaits = holdFight();
  Token timeStands = Binder::TimeSystem ? Binder::TimeSystem->pause(PauseType::Default) : Token();
  CmdEndBossTrain();  // the squad must not go on from boss to boss after the switch
  Progress& progress = player().progress;
  if (!player().IsInBossHunt()) {
    progress.DistrictInCity = progress.getCurrentFloor();
    progress.CoinBonusInCity = activeMonsterCoinFactor(player());
  }
  const bool isSaved = co_await CmdSavePlayerDataToOnlineStorage();
  if (!isSaved && !isHuntOver(player())) co_return false;
  if (!co_await askServer(request)) co_return false;
  execute(holdUntilReset(std::move(fightWaits), std::move(timeStands)));
  App::Binder::EventBus.HardReset(type);
  co_return true;
}
}  // namespace

// Whether the player can change between story and hunt now. For example, he cannot while a district ends or a
// boss arrives. He can in START_CEREMONY_STEP2, because the game may stay in that state until he has read
// announcements.
bool canChangeCampaignNow() {
  using enum GameplayState;
  const auto run = activeRun();
  const auto state = run ? run->CurrentGameplayState : ACTION;
  return state == ACTION || state == WAITING || state == START_CEREMONY_STEP2;
}

Routine<bool> CmdJoinBossHunt() {
  using App::GameLoadType;
  const auto hunt = activeHunt();
  if (!hunt || player().IsInBossHunt()) co_return false;
  const int id = hunt->Data.EventID;
  if (hunt->UserState.State != online::EventParticipationState::Unentered)
    co_return co_await switchCampaign(online::requests::SwitchToBossHunt{id}, GameLoadType::SwitchToBossHunt);
  const bool hasJoined =
      co_await switchCampaign(online::requests::JoinBossHunt{id}, GameLoadType::SwitchToBossHunt);
  if (hasJoined) setLastEventEntered(id);
  co_return hasJoined;
}

Routine<bool> CmdLeaveBossHunt() {
  if (!player().IsInBossHunt()) co_return false;
  co_return co_await switchCampaign(online::requests::SwitchToStoryMode{}, App::GameLoadType::SwitchToStory);
}
}  // namespace GameLogic
