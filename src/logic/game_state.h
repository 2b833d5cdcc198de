#pragma once
#include <memory>
#include <vector>

#include "engine/scene/ref.h"

namespace GameLogic {
class ActiveDungeon;
class CharacterInstance;
class Player;

// Everything that the running game knows. A hard reset begins it anew.
struct GameState {
  std::shared_ptr<GameLogic::Player> Player;                 // none until the profile is loaded
  std::shared_ptr<GameLogic::ActiveDungeon> ActiveDungeon;   // the run; none between two of them
  std::vector<Ref<CharacterInstance>> PersistentCharacters;  // who goes along from room to room
};
}  // namespace GameLogic
