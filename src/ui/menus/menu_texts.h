#pragma once
#include <span>
#include <string>
#include <string_view>

#include "engine/scene/colour.h"
#include "engine/screens/image.h"

namespace data {
enum class AiBehaviourType : int;
enum class PerkType : int;
}  // namespace data

namespace GameLogic {
struct HeroStats;
struct PerkInstance;
}  // namespace GameLogic

// What many screens write and show alike: perks with their numbers, words that stand out, rows of stars.
namespace PlayerView::MenuHelpers {
std::string GetParameterColored(const std::string& value, std::string_view colour);  // as FDEDBA
std::string GetParameterColored(const std::string& value, Colour);
std::string HighlightText(const std::string&);
std::string SuperhighlightText(const std::string&);
std::string GetFormattedDescription(std::string description, std::string_view key, const std::string& value);
std::string GetFormattedDescriptionHighlighted(std::string description, std::string_view key,
                                               const std::string& value);

// The numbers of a perk. The bonus is added to whichever of them is shown.
struct PerkNumbers {
  double modifier = 0, duration = 0, threshold = 0, bonus = 0;
};
// Fills $ModifierPct$, $ModifierInt$, $DurationSec$ or $ThresholdPct$: the first of them that is there.
std::string GetFormattedPerkString(std::string text, const PerkNumbers&, bool showPrefix, bool showPostfix,
                                   bool colors);
std::string GetFormattedPerkDescription(data::PerkType, const PerkNumbers&, bool colors);
std::string GetFormattedPetPerkDescription(const GameLogic::PerkInstance&, std::string_view pet);
std::string GetPetAttackTypeDescription(data::AiBehaviourType, double damageMultiplier);

std::string BigValueToString(double, int precision = 2, bool shortSuffix = true,
                             bool removeTrailingZeroes = true);
std::string BigModifierToString(double, bool doAddPrefixSign, int precision = 2, bool shortSuffix = true,
                                bool removeTrailingZeroes = true);  // "+12%"

// What the player has done so far, by the key of its tip. Empty while there is nothing to tell.
std::string GetFormattedTip(std::string_view rawTipString, const GameLogic::HeroStats&);

// Of a rage; nothing once its time is up, for it lasts until the boss has fallen.
std::string rageTimeToString(double seconds);
// Until the server brings something. What is due and has not come is a dash: nobody knows when it will.
std::string waitToString(double seconds);
// Why there is nothing to be had: it is the phone that is offline, or the server cannot be reached.
std::string connectionErrorText();

// ---- stars
void RefreshStarContainer(std::span<const Ref<Image>> stars, int rarity);
// The ones that are missing are grey.
void RefreshStarContainerWithBackground(std::span<const Ref<Image>> stars, int starRank, bool highlighted);
// So many, in the middle of where all of them have room.
void RefreshStarContainer(std::span<const Ref<Image>> stars, int starRank, bool grayscale);
}  // namespace PlayerView::MenuHelpers
