#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "data/enums/rewards.h"
#include "data/looks/monster_art.h"

class SmartText;

// Names, images and colours of monsters, pets, families and materials.
namespace PlayerView::MonsterVisualUtils {
// ---- Images of monsters and bosses. Empty or null for an unknown id
std::string_view GetMonsterProfilePortraitSprite(std::string_view monsterId);
std::string_view GetMonsterFullSprite(std::string_view monsterId);
// Returns the background of the monster's card.
std::string_view GetMonsterProfilePortraitBacking(std::string_view monsterId);
// Returns the background of a whole screen about the monster. Nothing uses it yet.
std::string_view GetMonsterProfileCategoryBacking(std::string_view monsterId);
const data::BossPortraitResources::BossPortraitResource* GetBossSpriteResourcesFromBossId(
    std::string_view bossId);

// ---- Names of monsters, pets, rarities and families
// This function and the next three return a name, or its text key if `localise` is false.
std::string GetMonsterNameFromID(std::string_view id, bool localise = true);
std::string GetPetNameFromID(std::string_view id, bool localise = true);
std::string GetRarityFromTier(int tier, bool localise = true);         // such as "Epic"
std::string GetRarityWithDNAFromTier(int tier, bool localise = true);  // such as "Epic parts"
TextKey FormatCategory(std::string_view category);  // returns the text key of the family's name
// Writes the monster's name on `sign`, in the monster's own colour.
void ShowMonsterName(SmartText& sign, std::string_view monsterId);
void showPetName(SmartText& sign, std::string_view petId);

// ---- Icons of materials, and bonuses as text
std::string GetRarityIconFromTier(int tier);
// Returns the sprite of a material. Throws std::out_of_range for an unknown rarity.
std::string GetMaterialImageId(data::EvoMaterialType rarity);
std::string FormatSquadBonusAsString(double factor);  // returns text such as "x1.50" or "x2"

// ---- Monster families. An unknown family gets the colours and icon of the first one
struct ContrastingColour {
  Colour Primary, Secondary;
};
ContrastingColour GetCategoryColorsByCategory(std::string_view category);
std::optional<ContrastingColour> GetCategoryColorsByMonsterId(std::string_view monsterId);
ColourGradient GetCategoryGradient(std::string_view category);
std::string_view GetCategoryIconSpriteByCategory(std::string_view category);
std::string_view GetCategoryIconSpriteByMonsterId(std::string_view monsterId);
}  // namespace PlayerView::MonsterVisualUtils
