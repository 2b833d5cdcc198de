#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "data/enums/rewards.h"
#include "data/looks/monster_art.h"

class Text;

// What monsters, their families and their parts are called and look like, by their ids. Pictures are named by
// their sprites; whoever is unknown has none.
namespace PlayerView::MonsterVisualUtils {
// ---- pictures of a monster
std::string_view GetMonsterProfilePortraitSprite(std::string_view monsterId);
std::string_view GetMonsterFullSprite(std::string_view monsterId);
std::string_view GetMonsterProfilePortraitBacking(std::string_view monsterId);  // of its card
std::string_view GetMonsterProfileCategoryBacking(std::string_view monsterId);  // of a whole screen
const data::BossPortraitResources::BossPortraitResource* GetBossSpriteResourcesFromBossId(
    std::string_view bossId);

// ---- names: keys of texts, or the texts themselves
std::string GetMonsterNameFromID(std::string_view id, bool localise = true);
std::string GetPetNameFromID(std::string_view id, bool localise = true);
std::string GetRarityFromTier(int tier, bool localise = true);         // "Epic"
std::string GetRarityWithDNAFromTier(int tier, bool localise = true);  // "Epic parts"
std::string FormatCategory(std::string_view category);                 // a key
// On a sign (UI/Name), in the colour of whose it is
void ShowMonsterName(Text& sign, std::string_view monsterId);
void showPetName(Text& sign, std::string_view petId);

// ---- icons within texts
std::string GetRarityIconFromTier(int tier);
std::string GetMaterialImageId(data::EvoMaterialType rarity);  // throws if there is no such rarity
std::string FormatSquadBonusAsString(double bonus);            // "x1.50", "x2"

// ---- families. An unknown one looks like the first
struct ContrastingColour {
  Colour Primary, Secondary;
};
ContrastingColour GetCategoryColorsByCategory(std::string_view category);
std::optional<ContrastingColour> GetCategoryColorsByMonsterId(std::string_view monsterId);
ColourGradient GetCategoryGradient(std::string_view category);
std::string_view GetCategoryIconSpriteByCategory(std::string_view category);
std::string_view GetCategoryIconSpriteByMonsterId(std::string_view monsterId);
}  // namespace PlayerView::MonsterVisualUtils
