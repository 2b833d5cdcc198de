#pragma once
#include <span>
#include <string>
#include <string_view>

#include "engine/scene/colour.h"
#include "engine/screens/image.h"
#include "online/server_authoritative_timer.h"

namespace data {
enum class AiBehaviourType : int;
enum class PerkType : int;
}  // namespace data

namespace GameLogic {
struct HeroStats;
struct PerkInstance;
}  // namespace GameLogic

// Texts and rows of stars that many screens show in the same way.
namespace PlayerView::MenuHelpers {
// Returns the text in this colour, which is hexadecimal, such as "FDEDBA".
std::string GetParameterColored(const std::string& value, std::string_view colour);
std::string GetParameterColored(const std::string& value, Colour);
std::string HighlightText(const std::string&);
std::string SuperhighlightText(const std::string&);
std::string GetFormattedDescription(std::string description, std::string_view key, const std::string& value);
std::string GetFormattedDescriptionHighlighted(std::string description, std::string_view key,
                                               const std::string& value);

// Numbers for the description of a perk. `duration` is in seconds. `bonus` is added to the number that the
// text shows.
struct PerkNumbers {
  double modifier = 0, duration = 0, threshold = 0, bonus = 0;
};
// Fills in one number of the perk's text, such as $ModifierPct$. Texts with a second number need another
// call.
std::string GetFormattedPerkString(std::string text, const PerkNumbers&, bool showPlusSign, bool showTimeUnit,
                                   bool colors);
std::string GetFormattedPerkDescription(data::PerkType, const PerkNumbers&, bool colors);
std::string GetFormattedPetPerkDescription(const GameLogic::PerkInstance&, std::string_view pet);
std::string GetPetAttackTypeDescription(data::AiBehaviourType, double damageMultiplier);

std::string BigValueToString(double, int precision = 2, bool shortSuffix = true,
                             bool removeTrailingZeroes = true);
// Returns a share as a percentage: "12%" for 0.12, or "+12%" with `doAddPrefixSign`.
std::string BigModifierToString(double share, bool doAddPrefixSign, int precision = 2,
                                bool shortSuffix = true, bool removeTrailingZeroes = true);

// Returns the text of a tip. A tip can show a value of the statistics: the result is empty while that value
// is 0.
std::string GetFormattedTip(std::string_view tipKey, const GameLogic::HeroStats&);

// Returns the time that is left of a frenzy as text; empty below one second.
std::string frenzyTimeToString(double seconds);
// Returns the time as text, or a dash if `seconds` is not above 0.
std::string waitingTimeToString(double seconds);
// Returns the icon of a clock and the time left until this moment.
std::string clockIconAndTimeUntil(double momentInServerTime);
// Returns the icon of a clock and the time left of the timer, or only a dash if there is no timer.
std::string clockIconAndTimeUntil(const std::optional<online::ServerAuthoritativeTimer>&);
// Returns a text that says why something could not be loaded: the phone is offline, or the server cannot be
// reached.
std::string connectionErrorText();

// Shows the first `rarity` stars of the row, and hides the others.
void RefreshStarContainer(std::span<const Ref<Image>> stars, int rarity);
// Shows all stars of the row, those above `starRank` in grey. Half transparent unless `highlighted`. Not used
// yet.
void RefreshStarContainerWithBackground(std::span<const Ref<Image>> stars, int starRank, bool highlighted);
// Shows `starRank` of these stars in the middle of their row. Only tests use this function.
void RefreshStarContainer(std::span<const Ref<Image>> stars, int starRank, bool grayscale);
}  // namespace PlayerView::MenuHelpers
