#include "fight/dungeon/boss_fight.h"

#include <algorithm>

#include "fight/characters/character_instance.h"
#include "fight/dungeon/active_dungeon.h"
#include "player/game_state.h"
#include "player/profile/player.h"

namespace GameLogic {
bool isBossFight() {
  const auto room = activeRoom();
  return room && room->MainBossSummoned;
}

bool isWholeSquadOnField() { return isBossFight() && !activeRoom()->CompletionTriggered; }

Fighter getFirstAliveBoss() {
  const auto room = activeRoom();
  if (!room) return {};
  const auto found = std::ranges::find_if(
      room->ActiveCharacters, [](auto& other) { return other && other->IsBoss && !other->IsDead; });
  return found == room->ActiveCharacters.end() ? Fighter() : *found;
}

double healthLeftToBosses() {
  double left = 0, whole = 0;
  for (auto& one : activeRoom()->ActiveCharacters) {
    if (!one || !one->IsBoss || one->IsPlayerCharacter || one->IsDead) continue;
    left += one->CurrentHp;
    whole += one->MaxLife();
  }
  return whole > 0 ? left / whole : 0;
}

double healthLeftToSquad() {
  const auto& squad = player().squad.CharacterInstances;
  double left = 0;
  for (auto& member : squad) left += member->IsDead ? 0 : member->CurrentHpNormalized();
  return squad.empty() ? 0 : left / double(squad.size());
}
}  // namespace GameLogic
