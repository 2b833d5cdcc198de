#include "logic/commands/gameplay.h"

#include "engine/loop/trace.h"
#include "logic/binder.h"
#include "logic/commands/character_control.h"
#include "logic/dungeon/active_dungeon.h"
#include "logic/events/gameplay_events.h"

namespace GameLogic {
namespace {
// Attacks and blinks do not go on in another phase. Skills do, unless a boss comes.
void interruptAll(const ActiveDungeon& run) {
  using enum GameplayState;
  if (!run.ActiveRoom) return;
  const auto everybody = run.ActiveRoom->ActiveCharacters;
  for (auto& character : everybody) {
    const bool bossComes = run.CurrentGameplayState == BOSS_START || run.CurrentGameplayState == BOSS_FIGHT;
    if (character) CmdInterruptCharacter(*character, bossComes);
  }
}
}  // namespace

void CmdChangeGameplayState(GameplayState next) {
  const auto run = Binder::GameState.ActiveDungeon;
  if (!run) return;
  gameplayEvents().GameplayStateChangeStarted(run->CurrentGameplayState, next);
  run->PreviousGameplayState = run->CurrentGameplayState;
  run->CurrentGameplayState = next;
  trace("GameplayState", {{"name", nameOf(next)}});
  interruptAll(*run);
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
