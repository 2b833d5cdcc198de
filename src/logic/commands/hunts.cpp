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
Routine<> keepUntilReset(Token, Token) {
  co_await until([] { return false; });
}

// Time stands still from the last save on: what somebody won now would go to the other profile. A story that
// cannot be saved is not left, and no hunt either, unless it is over: he must be able to go home.
template <class Request>
Routine<bool> goOver(Request request, App::GameLoadType type) {
  co_await until(canChangeCampaignNow);
  const Deal deal;  // open from here on: a second tap finds it
  if (!deal) co_return false;
  Token fightWaits = holdFight();
  Token timeStands = Binder::TimeSystem ? Binder::TimeSystem->pause(PauseType::Default) : Token();
  CmdEndBossTrain();  // over there it would go on to the districts of here
  Progress& progress = player().progress;
  if (!player().IsInBossHunt()) {
    progress.DistrictInCity = progress.getCurrentFloor();
    progress.CoinBonusInCity = activeMonsterCoinBonus(player());
  }
  const bool isSaved = co_await CmdSavePlayerDataToOnlineStorage();
  if (!isSaved && !isHuntOver(player())) co_return false;
  if (!co_await ask(request)) co_return false;
  execute(keepUntilReset(std::move(fightWaits), std::move(timeStands)));
  App::Binder::EventBus.HardReset(type);
  co_return true;
}
}  // namespace

// Nothing is just ending in the city, nor is a boss on his way. A district that begins may wait for the
// player.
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
    co_return co_await goOver(online::requests::SwitchToBossHunt{id}, GameLoadType::SwitchToBossHunt);
  const bool hasJoined = co_await goOver(online::requests::JoinBossHunt{id}, GameLoadType::SwitchToBossHunt);
  if (hasJoined) setLastEventEntered(id);
  co_return hasJoined;
}

Routine<bool> CmdLeaveBossHunt() {
  if (!player().IsInBossHunt()) co_return false;
  co_return co_await goOver(online::requests::SwitchToStoryMode{}, App::GameLoadType::SwitchToStory);
}
}  // namespace GameLogic
