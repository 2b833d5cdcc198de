#include "fight/dungeon/room.h"

#include <algorithm>

#include "engine/system/random.h"
#include "fight/characters/character_instance.h"

namespace GameLogic {
void Room::resetBossAndCompletion() {
  CompletionTriggered = MainBossSummoned = false;
  BossSummonedWith = {};
}

int Room::numberAlive(const std::function<bool(const CharacterInstance&)>& counts) const {
  return static_cast<int>(std::ranges::count_if(ActiveCharacters, [&](auto& character) {
    return character && !character->IsDead && counts(*character);
  }));
}
int Room::numberOfCharactersAlive() const {
  return numberAlive([](auto&) { return true; });
}
int Room::numberOfBossesAlive() const { return numberAlive(&CharacterInstance::IsBoss); }
int Room::numberOfDecoyClonesAlive() const { return numberAlive(&CharacterInstance::isDecoyClone); }
int Room::numberOfFriendlyCharactersAlive(const CharacterInstance& reference) const {
  return numberAlive([&](const CharacterInstance& other) {
    return !other.IsBoss && &other != &reference && reference.isFriendlyTowards(other);
  });
}

const Spawnpoint* Room::getBossSpawnpoint() const {
  const auto found = std::ranges::find_if(CharacterSpawnpoints, &Spawnpoint::IsBoss);
  return found == CharacterSpawnpoints.end() ? nullptr : &*found;
}

int Room::GetNextCharacterBerserkSpawnpointIndex(int current) const {
  std::vector<int> beside;
  const Spawnpoint& start = CharacterSpawnpoints.at(size_t(PlayerStartingSpawnpointIndex));
  for (int i = 0, next = 0; (next = start.GetAvailableSpawnPointByIndex(i)) >= 0; ++i) {
    if (next != current) beside.push_back(next);
  }
  return beside.empty() ? -1 : beside[size_t(gameRandom().whole(0, int(beside.size())))];
}
}  // namespace GameLogic
