#include "ui/widgets/monster_visuals.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "data/characters/monsters.h"
#include "data/localisation/icon_localiser.h"
#include "data/localisation/localisation.h"
#include "data/localisation/localisation_utility.h"
#include "data/looks/art_resource_system.h"
#include "engine/formats/utf8.h"
#include "engine/screens/smart_text.h"
#include "player/tables/database.h"
#include "ui/widgets/words.h"
#include "view/binder.h"

namespace PlayerView::MonsterVisualUtils {
using data::EvoMaterialType;

namespace {
using Portraits = data::MonsterPortraitResources::MonsterResource;
std::string_view portraitOf(std::string_view monsterId, Sprite Portraits::*picture) {
  const auto* monster = Binder::ArtResources->MonsterPortraits.GetResource(monsterId);
  return monster ? std::string_view(monster->*picture) : "";
}

using Family = data::MonsterCategoryResources::CategoryResourceData;
const Family& familyOf(std::string_view category) {
  return Binder::ArtResources->MonsterCategories.GetResourceByString(category);
}
std::string_view familyPictureOf(std::string_view monsterId, Sprite Family::*picture) {
  const auto* monster = GameLogic::tableRow<data::MonsterDatabase>(monsterId);
  return monster ? std::string_view(familyOf(monster->m_category).*picture) : "";
}

std::string textOrKey(std::string_view keyPattern, std::string_view name, bool localise) {
  const std::string key = StringUtils::Format(keyPattern, name);
  return localise ? data::L(key) : key;
}
std::string rarityNameInKeys(int tier) {
  const bool isKnown = tier >= 0 && tier <= int(EvoMaterialType::Max);
  return isKnown ? std::string(nameOf(EvoMaterialType(tier))) : std::to_string(tier);
}
}  // namespace

std::string_view GetMonsterProfilePortraitSprite(std::string_view id) {
  return portraitOf(id, &Portraits::Portrait);
}
std::string_view GetMonsterFullSprite(std::string_view id) { return portraitOf(id, &Portraits::FullIcon); }
std::string_view GetMonsterProfilePortraitBacking(std::string_view id) {
  return familyPictureOf(id, &Family::CardBackgroundSprite);
}
std::string_view GetMonsterProfileCategoryBacking(std::string_view id) {
  return familyPictureOf(id, &Family::MainBackgroundSprite);
}
const data::BossPortraitResources::BossPortraitResource* GetBossSpriteResourcesFromBossId(
    std::string_view id) {
  return Binder::ArtResources->BossPortraits.portraitOf(id);
}

std::string GetMonsterNameFromID(std::string_view id, bool localise) {
  return textOrKey("MONSTER_{0}_NAME", id, localise);
}
std::string GetPetNameFromID(std::string_view id, bool localise) {
  return textOrKey("PET_{0}_NAME", upperCase(id), localise);
}
std::string GetRarityFromTier(int tier, bool localise) {
  return textOrKey("DNA_RARITY_{0}", rarityNameInKeys(tier), localise);
}
std::string GetRarityWithDNAFromTier(int tier, bool localise) {
  return textOrKey("DNA_RARITY_{0}_DNA", rarityNameInKeys(tier), localise);
}
TextKey FormatCategory(std::string_view category) { return StringUtils::Format("{0}_NAME", category); }

void ShowMonsterName(SmartText& sign, std::string_view id) {
  say(sign, GetMonsterNameFromID(id, false));
  const auto* look = Binder::ArtResources->MonsterPortraits.GetResource(id);
  sign.colour = look ? std::optional(look->NameColour) : std::nullopt;
}
void showPetName(SmartText& sign, std::string_view id) {
  say(sign, GetPetNameFromID(id, false));
  sign.colour = {};
}

std::string GetRarityIconFromTier(int tier) {
  return StringUtils::Format("mat_{0}_icon", rarityNameInKeys(tier));
}
std::string GetMaterialImageId(EvoMaterialType rarity) {
  if (rarity < EvoMaterialType::None || rarity > EvoMaterialType::Max)
    throw std::out_of_range("rarity: " + std::to_string(int(rarity)));
  return IconLocaliser::GetMaterialNameFromMaterialType(std::min(rarity, EvoMaterialType::Mythic));
}
std::string FormatSquadBonusAsString(double factor) {
  const bool isWhole = std::fmod(factor, 1) == 0;
  return StringUtils::Format(data::localisation().culture(), isWhole ? "x{0:0}" : "x{0:0.00}", factor);
}

ContrastingColour GetCategoryColorsByCategory(std::string_view category) {
  return {familyOf(category).Primary, familyOf(category).Secondary};
}
std::optional<ContrastingColour> GetCategoryColorsByMonsterId(std::string_view id) {
  const auto* monster = GameLogic::tableRow<data::MonsterDatabase>(id);
  if (!monster) return {};
  return GetCategoryColorsByCategory(monster->m_category);
}
ColourGradient GetCategoryGradient(std::string_view category) {
  const auto [first, second] = GetCategoryColorsByCategory(category);
  return {{{0, first}, {1, second}}};
}
std::string_view GetCategoryIconSpriteByCategory(std::string_view category) {
  return familyOf(category).CategoryIconSprite;
}
std::string_view GetCategoryIconSpriteByMonsterId(std::string_view id) {
  return familyPictureOf(id, &Family::CategoryIconSprite);
}
}  // namespace PlayerView::MonsterVisualUtils
