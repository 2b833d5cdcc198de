#pragma once
#include <map>
#include <vector>

#include "logic/characters/character.h"

namespace GameLogic {
// Holds every kind of character from the game's tables, and finds each by its id.
class CharacterResources {
 public:
  CharacterResources();  // reads the game's tables; throws if a monster has no template

  const Character* getResource(std::string_view id) const;  // null if there is no character with this id
  // Returns the character for the boss with this id; null if there is none.
  const Character* getBoss(std::string_view id) const;
  // Returns the avatar of characters with this template. Nothing uses this yet.
  Sprite CharacterPrefabToAvatarSpriteId(data::CharacterPrefab) const;

  // ---- Defenders by their type and attack. Only tests use these functions yet
  bool HasMinionCharacterIds(data::CharacterType, data::DamageType) const;
  // Returns the id of a random defender, if possible of this CharacterType.
  std::string GetRandomMinionCharacterId(data::DamageType, data::CharacterType, data::DungeonThemeType) const;

  // ---- A pet's damage depends on that of the monster that it follows
  double GetPetDamageMultiplier(const Character& pet) const;
  double GetPetDamagePerHit(const Character& pet, bool includeBuffs) const;

  // ---- Adding characters from CSV and JSON. The game has no such files yet
  void LoadCsvEnemyCharacter(const std::string& csv, const std::string& file);  // without a header row
  void LoadCsvPetCharacter(const std::string& csv, const std::string& file);    // without a header row
  void loadCharacterJson(const std::string& json);

 private:
  Character& add(std::string id);
  std::vector<const Character*> minions(data::CharacterType, data::DamageType) const;

  std::map<std::string, Character, std::less<>> m_resources;
  std::vector<const Character*> m_inOrder;
};
}  // namespace GameLogic
