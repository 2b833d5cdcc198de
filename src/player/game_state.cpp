#include "player/game_state.h"

#include <stdexcept>

#include "player/binder.h"
#include "player/profile/player.h"

namespace GameLogic {
Player& player() {
  if (!Binder::GameState.Player) throw std::runtime_error("there is no player yet");
  return *Binder::GameState.Player;
}

Fighter activeMonster() { return Binder::GameState.Player ? player().squad.ActiveCharacter() : Fighter(); }
}  // namespace GameLogic
