#include "logic/commands/gameplay.h"

#include "engine/loop/trace.h"
#include "logic/binder.h"
#include "logic/dungeon/active_dungeon.h"
#include "logic/events/gameplay_events.h"

namespace GameLogic {
void CmdChangeGameplayState(GameplayState next) {
  const auto run = Binder::GameState.ActiveDungeon;
  if (!run) return;
  gameplayEvents().GameplayStateChangeStarted(run->CurrentGameplayState, next);
  run->PreviousGameplayState = run->CurrentGameplayState;
  run->CurrentGameplayState = next;
  trace("GameplayState", {{"name", nameOf(next)}});
  gameplayEvents().GameplayStateChanged(run->PreviousGameplayState, next);
}

Routine<> CmdStartBossFight(BossSummonMethod method) {
  Room& room = *Binder::GameState.ActiveDungeon->ActiveRoom;
  room.MainBossSummoned = true;
  room.BossSummonedWith = method;
  if (method != BossSummonMethod::Frenzy) CmdChangeGameplayState(GameplayState::BOSS_START);
  co_return;
}

Routine<> CmdCompleteRoom(RoomEndCondition end) {
  const auto room = Binder::GameState.ActiveDungeon->ActiveRoom;
  room->CompletionTriggered = true;
  room->EndCondition = end;
  if (room->MainBossSummoned && end != RoomEndCondition::BERSERK_COMPLETION) {
    CmdChangeGameplayState(GameplayState::ROOM_COMPLETION);
  }
  trace("RoomCompleted", {{"how", nameOf(end)}});
  gameplayEvents().RoomCompleted(room.get());
  co_return;
}
}  // namespace GameLogic
