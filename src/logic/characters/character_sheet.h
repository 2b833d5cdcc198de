#pragma once
#include <array>
#include <string>

namespace GameLogic {
class CharacterInstance;

// What protects a character, line by line, and what each line is called.
constexpr std::array DEFENSE_STAT_HEADERS{"ATTRIBUTES_ARMOR", "ATTRIBUTES_ARMOR_CORE_BONUS",
                                          "ATTRIBUTES_ARMOR_BONUS", "ATTRIBUTES_ARMOR_BLOCK"};
std::array<std::string, 4> defenseAttributesToRichTextFormattedStringList(const CharacterInstance&);
}  // namespace GameLogic
