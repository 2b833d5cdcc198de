#include "logic/dungeon/room.h"

#include <algorithm>

#include "logic/characters/character_instance.h"

namespace GameLogic {
int Room::numberOfBossesAlive() const {
  const auto livingBoss = [](auto& character) {
    return character && character->IsBoss && !character->IsDead;
  };
  return static_cast<int>(std::ranges::count_if(ActiveCharacters, livingBoss));
}
}  // namespace GameLogic
