#pragma once
#include <map>

#include "logic/characters/character.h"

namespace GameLogic {
// All kinds of characters, and what they shoot. Each monster stands here twice: under its id, and followed by
// "_boss" as the defender that holds a city.
class CharacterResources {
 public:
  CharacterResources();  // from the running game's tables; throws if one names no template

  const Character* getResource(std::string_view id) const;  // none if there is no such kind
  const Character* getBoss(std::string_view id) const;      // the monster as a defender, else the defender

 private:
  Character& add(std::string id);

  std::map<std::string, Character, std::less<>> m_resources;
};
}  // namespace GameLogic
