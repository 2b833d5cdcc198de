#pragma once
#include <array>

#include "logic/characters/character_instance.h"

namespace GameLogic {
// One line of what a screen says about a character.
struct Attribute {
  TextKey header;
  std::string value;
};
std::array<Attribute, 4> defenceAttributes(const CharacterInstance&);
}  // namespace GameLogic
