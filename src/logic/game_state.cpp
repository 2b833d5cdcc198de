/*
 * Looks up the player, his fighting monster, the run and its room in Binder::GameState. Only
 * player() throws when there is nothing; the others return an empty reference.
 */
#include "logic/game_state.h"

#include <stdexcept>

#include "logic/binder.h"
#include "logic/dungeon/active_dungeon.h"
#include "logic/player/player.h"

namespace GameLogic {
Player& player() {
  if (!Binder::GameState.Player) throw std::runtime_error("there is no player yet");
  return *Binder::GameState.Player;
}

Fighter activeMonster() { return Binder::GameState.Player ? player().squad.ActiveCharacter() : Fighter(); }

Ref<ActiveDungeon> activeRun() {
  return Binder::GameState.ActiveDungeon ? Ref(*Binder::GameState.ActiveDungeon) : Ref<ActiveDungeon>();
}

// Empty between two runs, and also while a run has no room.
Ref<Room> activeRoom() {
  const auto run = activeRun();
  return run && run->ActiveRoom ? Ref(*run->ActiveRoom) : Ref<Room>();
}
}  // namespace GameLogic
