#include "services/hunts/entering.h"

#include "core/root/binder.h"
#include "logic/commands/deal.h"
#include "logic/commands/gameplay.h"
#include "logic/commands/online.h"
#include "logic/player/hunts.h"

namespace Service {
namespace {
Routine<bool> enter(int eventId, bool isNew) {
  if (isNew) co_return (co_await GameLogic::ask(online::requests::JoinBossHunt{eventId})).has_value();
  co_return (co_await GameLogic::ask(online::requests::SwitchToBossHunt{eventId})).has_value();
}
}  // namespace

Routine<bool> JoinBossHunt() {
  const auto hunt = GameLogic::activeHunt();
  const GameLogic::Deal deal;  // open from here on: a second tap finds it
  if (!hunt || !deal) co_return false;
  const Token fightWaits = GameLogic::holdFight();
  co_await GameLogic::CmdSavePlayerDataToOnlineStorage();
  const bool isNew = hunt->UserState.State == online::EventParticipationState::Unentered;
  if (!co_await enter(hunt->Data.EventID, isNew)) co_return false;
  App::Binder::EventBus.HardReset(App::GameLoadType::SwitchToBossHunt);
  co_return true;
}
}  // namespace Service
