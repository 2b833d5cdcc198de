#include "logic/commands/hunts.h"

#include "core/root/binder.h"
#include "logic/commands/deal.h"
#include "logic/commands/gameplay.h"
#include "logic/commands/online.h"
#include "logic/game_state.h"
#include "logic/player/player.h"

namespace GameLogic {
Routine<bool> CmdLeaveBossHunt() {
  const Deal deal;  // open from here on: a second tap finds it
  if (!deal || !player().IsInBossHunt()) co_return false;
  const Token fightWaits = holdFight();
  co_await CmdSavePlayerDataToOnlineStorage();
  if (!co_await ask(online::requests::SwitchToStoryMode{})) co_return false;
  App::Binder::EventBus.HardReset(App::GameLoadType::SwitchToStory);
  co_return true;
}
}  // namespace GameLogic
