#include "data/characters/prefabs.h"

#include <algorithm>
#include <cctype>

namespace data {
CharacterKind kindOf(CharacterPrefab prefab) {
  using enum CharacterPrefab;
  const auto isBetween = [&](CharacterPrefab first, CharacterPrefab last) {
    return first < prefab && prefab < last;
  };
  if (isBetween(Monsters_Min, Monsters_Max)) return CharacterKind::Monster;
  if (isBetween(Enemies_Min, Enemies_Max)) return CharacterKind::Defender;
  if (isBetween(Bosses_Min, Bosses_Max)) return CharacterKind::Boss;
  if (isBetween(Pets_Min, Pets_Max)) return CharacterKind::Pet;
  return CharacterKind::Other;
}

CharacterPrefab prefabOf(std::string_view characterId) {
  const auto same = [](char a, char b) { return std::tolower(a) == std::tolower(b); };
  for (auto& [name, value] : namesOf(CharacterPrefab{})) {
    if (std::ranges::equal(name, characterId, same)) return static_cast<CharacterPrefab>(value);
  }
  return CharacterPrefab::UNSPECIFIED;
}
}  // namespace data
