#pragma once
#include <array>
#include <string>

namespace GameLogic {
class CharacterInstance;

// Text keys of the attack attributes, in the order in which a screen should list them. Nothing uses this yet.
constexpr std::array OFFENSE_STAT_HEADERS{
    "ATTRIBUTES_WEAPON_DAMAGE",       "ATTRIBUTES_WEAPON_DAMAGE_COREBONUS", "ATTRIBUTES_WEAPON_DAMAGE_BONUS",
    "ATTRIBUTES_ATTACKS_PER_SECONDS", "ATTRIBUTES_SPLASH_DAMAGE",           "ATTRIBUTES_CRITICAL_HIT_CHANCE",
    "ATTRIBUTES_CRITICAL_HIT_DAMAGE"};
// Text keys of attributes for skills, frenzies, coins and tokens. Nothing uses this yet.
constexpr std::array UTILITY_STAT_HEADERS{"ATTRIBUTES_SKILL_DAMAGE",
                                          "ATTRIBUTES_SKILL_DAMAGE_COREBONUS",
                                          "ATTRIBUTES_FRENZY_DURATION",
                                          "ATTRIBUTES_FRENZY_DURATION_BONUS",
                                          "ATTRIBUTES_FRENZY_DURATION_BONUS_PER_KILL",
                                          "ATTRIBUTES_TOKEN_BONUS",
                                          "ATTRIBUTES_COIN_BONUS_FROM_AUGS",
                                          "ATTRIBUTES_AFK_COIN_BONUS_FROM_AUGS"};
// Text keys of the defence attributes. Only developer tools use this yet.
constexpr std::array DEFENSE_STAT_HEADERS{"ATTRIBUTES_ARMOR", "ATTRIBUTES_ARMOR_CORE_BONUS",
                                          "ATTRIBUTES_ARMOR_BONUS", "ATTRIBUTES_ARMOR_BLOCK"};
// Returns the character's defence attributes as texts, in the order of DEFENSE_STAT_HEADERS.
std::array<std::string, 4> defenseAttributesToRichTextFormattedStringList(const CharacterInstance&);
}  // namespace GameLogic
