#pragma once
#include <map>
#include <vector>

#include "logic/characters/character.h"

namespace GameLogic {
// All kinds of characters, and what they shoot. Each monster stands here twice: under its id, and followed by
// "_boss" as the defender that holds a city.
class CharacterResources {
 public:
  CharacterResources();  // from the running game's tables; throws if one names no template

  const Character* getResource(std::string_view id) const;  // none if there is no such kind
  const Character* getBoss(std::string_view id) const;      // the monster as a defender, else the defender
  Sprite CharacterPrefabToAvatarSpriteId(data::CharacterPrefab) const;  // empty if nobody looks like that

  // ---- who defends, by family: at random one who strikes or one who shoots
  bool HasMinionCharacterIds(data::CharacterType, data::DamageType) const;
  // Without such a family the first of the theme's that has somebody; empty if none has.
  std::string GetRandomMinionCharacterId(data::DamageType, data::CharacterType, data::DungeonThemeType) const;

  // ---- what a pet's damage is of that of the monster that it follows
  double GetPetDamageMultiplier(const Character& pet) const;
  double GetPetDamagePerHit(const Character& pet, bool includeBuffs) const;

  // ---- more characters, from rule files without a heading and from JSON
  void LoadCsvEnemyCharacter(const std::string& csv, const std::string& file);
  void LoadCsvPetCharacter(const std::string& csv, const std::string& file);
  void loadCharacterJson(const std::string& json);

 private:
  Character& add(std::string id);
  std::vector<const Character*> minions(data::CharacterType, data::DamageType) const;

  std::map<std::string, Character, std::less<>> m_resources;
  std::vector<const Character*> m_inOrder;
};
}  // namespace GameLogic
