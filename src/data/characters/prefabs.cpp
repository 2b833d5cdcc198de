#include "data/characters/prefabs.h"

#include "engine/formats/utf8.h"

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
  for (auto& [name, value] : namesOf(CharacterPrefab{})) {
    if (equalIgnoringCase(name, characterId)) return static_cast<CharacterPrefab>(value);
  }
  return CharacterPrefab::UNSPECIFIED;
}
}  // namespace data
