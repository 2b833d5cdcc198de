#pragma once
#include <deque>
#include <map>
#include <vector>

#include "player/characters/character.h"

namespace GameLogic {
// All characters of the tables, by id. Each monster is listed again as a boss, under its id with "_boss".
class CharacterResources {
 public:
  CharacterResources();  // reads the game's tables; throws if a monster has no template

  const Character* getResource(std::string_view id) const;  // null if there is no character with this id
  // Returns the character listed as id + "_boss", or else the one listed as id. Null if there is neither.
  const Character* getBoss(std::string_view id) const;
  // Returns the avatar of the first character with this template, or an empty name. Nothing uses this yet.
  Sprite CharacterPrefabToAvatarSpriteId(data::CharacterPrefab) const;

  // ---- Defenders by their type, and by how they attack: Melee or Ranged. Only tests use these functions yet
  bool HasMinionCharacterIds(data::CharacterType, data::DamageType) const;
  // Returns the id of a random defender with this DamageType and CharacterType. If there is none, tries the
  // theme's CharacterTypes instead.
  std::string GetRandomMinionCharacterId(data::DamageType, data::CharacterType, data::DungeonThemeType) const;

  // ---- Damage of pets. It depends on the damage of the player's active monster
  double GetPetDamageMultiplier(const Character& pet) const;
  double GetPetDamagePerHit(const Character& pet, bool includeBuffs) const;

  // ---- Adding characters from CSV files without a header row, and from JSON. The game has no such files yet
  void LoadCsvEnemyCharacter(const std::string& csv, const std::string& file);
  void LoadCsvPetCharacter(const std::string& csv, const std::string& file);
  void loadCharacterJson(const std::string& json);

 private:
  Character& add(std::string id);
  std::vector<const Character*> minions(data::CharacterType, data::DamageType) const;

  std::deque<Character> m_inOrder;
  std::map<std::string, const Character*, std::less<>> m_resources;  // if two share an id, the first of them
};
}  // namespace GameLogic
