#include "ui/menus/menu_texts.h"

#include <array>

#include "data/config/perks.h"
#include "data/config/ui.h"
#include "data/enums/ai_behaviour_type.h"
#include "data/localisation/big_number_formatter.h"
#include "data/localisation/icon_localiser.h"
#include "data/localisation/localisation.h"
#include "data/localisation/localisation_utility.h"
#include "data/localisation/time_formatter.h"
#include "data/looks/art_resource_system.h"
#include "engine/formats/numbers.h"
#include "engine/formats/utf8.h"
#include "engine/screens/rect.h"
#include "platform/device/network_state.h"
#include "player/characters/perk_instance.h"
#include "player/game_state.h"
#include "player/profile/hero_stats.h"
#include "player/profile/player.h"
#include "player/time/server_time.h"
#include "view/binder.h"

namespace PlayerView::MenuHelpers {
using data::L, data::replaceAll;

std::string GetParameterColored(const std::string& value, std::string_view colour) {
  return "<color=#" + std::string(colour) + ">" + value + "</color>";
}
std::string GetParameterColored(const std::string& value, Colour colour) {
  return GetParameterColored(value, ColorUtil::ToHexString(colour));
}
std::string HighlightText(const std::string& text) {
  return GetParameterColored(text, Binder::ArtResources->TextColours.Highlight);
}
std::string SuperhighlightText(const std::string& text) {
  return GetParameterColored(text, Binder::ArtResources->TextColours.Superhighlight);
}
std::string GetFormattedDescription(std::string description, std::string_view key, const std::string& value) {
  replaceAll(description, key, value);
  return description;
}
std::string GetFormattedDescriptionHighlighted(std::string description, std::string_view key,
                                               const std::string& value) {
  return GetFormattedDescription(std::move(description), key, HighlightText(value));
}

// ---- Descriptions of perks and pets

std::string GetFormattedPerkString(std::string text, const PerkNumbers& perk, bool showPlusSign,
                                   bool showTimeUnit, bool colors) {
  struct Place {
    std::string_view key;
    double value;
    std::string_view picture;
    bool isShare;
    std::string suffix = "";
  };
  const std::array places{
      Place{"$ModifierPct$", (perk.modifier + perk.bonus) * 100, showPlusSign ? "+0;-0" : "0", true},
      Place{"$ModifierInt$", perk.modifier + perk.bonus, "0", false},
      Place{"$DurationSec$", perk.duration + perk.bonus, "0.0", false,
            showTimeUnit ? " " + L("UNIT_SECONDS_LONG") : ""},
      Place{"$ThresholdPct$", (perk.threshold + perk.bonus) * 100, "0", true},
  };
  for (const Place& place : places) {
    if (text.find(place.key) == std::string::npos) continue;
    std::string number = formatNumber(place.value, place.picture, data::localisation().culture());
    number = place.isShare ? BigNumberFormatter::withPercentSign(number) : number + place.suffix;
    return GetFormattedDescription(
        std::move(text), place.key,
        colors ? GetParameterColored(number, App::ConfigUi::PERK_DESCRIPTION_VARIABLE_TEXT_COLOR_HEX)
               : number);
  }
  return text;
}

std::string GetFormattedPerkDescription(data::PerkType type, const PerkNumbers& numbers, bool colors) {
  const auto& perk = App::ConfigPerks::SHARED_DATA(type);
  return GetFormattedPerkString(L(perk.Description), numbers, !perk.HideDescriptionModifierPrefix, true,
                                colors);
}

std::string GetFormattedPetPerkDescription(const GameLogic::PerkInstance& instance, std::string_view pet) {
  const auto& perk = App::ConfigPerks::SHARED_DATA(instance.Type);
  const PerkNumbers numbers{.modifier = perk.randomModifierForPet(pet, instance.Modifier),
                            .duration = perk.DurationSeconds,
                            .threshold = perk.Threshold};
  if (perk.LinkedToRunestone.empty()) return GetFormattedPerkDescription(instance.Type, numbers, false);
  return L("RUNESTONE_BONUS_DESC_" + upperCase(perk.LinkedToRunestone));
}

std::string GetPetAttackTypeDescription(data::AiBehaviourType behaviour, double damageMultiplier) {
  const auto word = [behaviour] {
    using enum data::AiBehaviourType;
    switch (behaviour) {
      case SupportMeleeAtk: return "MELEE";
      case SupportDasher: return "DASH";
      case SupportWhirler: return "WHIRL";
      case SupportLeaper: return "LEAP";
      case SupportCharger: return "CHARGE";
      case SupportSplashSlammer: return "SLAM";
      case SupportFrostSlider: return "FROST_SLIDE";
      default: return "RANGED";
    }
  }();
  std::string text = L("PET_ATTACK_DESCRIPTION");
  replaceAll(text, "$AttackType$", L(std::string("PET_ATTACK_TYPE_") + word));
  replaceAll(text, "$Amount$", BigNumberFormatter::NumberToString(damageMultiplier, 2, true, true));
  return text;
}

// ---- Texts for times, numbers, errors and tips

// Show no time below one second: in a boss fight, a frenzy can go on without time left.
std::string frenzyTimeToString(double seconds) {
  return seconds < 1 ? "" : TimeFormatter::TimeToString(seconds);
}
std::string waitingTimeToString(double seconds) {
  return seconds > 0 ? TimeFormatter::TimeToString(seconds) : "–";
}
std::string clockIconAndTimeUntil(double momentInServerTime) {
  return IconLocaliser::FormatIcon("clock") + " " +
         waitingTimeToString(momentInServerTime - double(GameLogic::serverTime()));
}
std::string clockIconAndTimeUntil(const std::optional<online::ServerAuthoritativeTimer>& timer) {
  return timer ? clockIconAndTimeUntil(double(timer->EndTimestamp())) : "–";
}

std::string BigValueToString(double value, int precision, bool shortSuffix, bool removeTrailingZeroes) {
  return BigNumberFormatter::NumberToString(value, precision, shortSuffix, removeTrailingZeroes);
}

std::string connectionErrorText() {
  return data::L(platform::isOnline() ? "POPUP_ERROR_CONNECTION_DESC" : "UI_MESSAGE_OFFLINE");
}
std::string BigModifierToString(double share, bool doAddPrefixSign, int precision, bool shortSuffix,
                                bool removeTrailingZeroes) {
  return (share > 0 && doAddPrefixSign ? "+" : "") +
         BigNumberFormatter::withPercentSign(
             BigValueToString(share * 100, precision, shortSuffix, removeTrailingZeroes));
}

namespace {
// Returns the label of a row in the player's statistics: "CoinsEarned" has the text key
// HEROSTATS_COINS_EARNED.
std::string statisticsRowLabel(std::string_view name) {
  std::string key = "HEROSTATS";
  for (const char letter : name) {
    if (letter < 'a') key += '_';
    key += letter;
  }
  return L(upperCase(key));
}
}  // namespace

// Returns a tip in which the player's statistics replace words such as "$CoinsEarned_Value$". Returns "" if
// the statistic is 0 or missing.
std::string GetFormattedTip(std::string_view tipKey, const GameLogic::HeroStats& heroStats) {
  std::string text = L(std::string(tipKey));
  const size_t from = text.find('$') + 1;
  if (from == 0) return text;
  std::string name = text.substr(from, text.find_first_of("_$", from) - from);
  const auto rows = statisticsRows(heroStats, GameLogic::player().progress.PrestigeLevel);
  const auto row = std::ranges::find(rows, statisticsRowLabel(name), &GameLogic::StatisticsRow::label);
  if (row == rows.end() || row->value == "0" || row->value == "-") return "";
  replaceAll(text, "$" + name + "$", row->label);
  replaceAll(text, "$" + name + "_Value$", row->value);
  return text;
}

// ---- Rows of stars that show a rank or rarity

namespace {
constexpr float highlightedGrey = 230 / 255.f;  // opacity of grey stars in a row that is not dimmed
}

void RefreshStarContainer(std::span<const Ref<Image>> stars, int rarity) {
  for (int i = 0; i < std::ssize(stars); ++i) stars[size_t(i)]->object().setActive(i < rarity);
}

void RefreshStarContainerWithBackground(std::span<const Ref<Image>> stars, int starRank, bool highlighted) {
  for (int i = 0; i < std::ssize(stars); ++i) {
    Image& star = *stars[size_t(i)];
    const bool has = i < starRank;
    star.setEnabled(true);
    star.grey = has ? 0 : 1;
    star.alpha = highlighted ? (has ? 1 : highlightedGrey) : 0.5f;
  }
}

void RefreshStarContainer(std::span<const Ref<Image>> stars, int starRank, bool grayscale) {
  if (stars.size() < 2) return;
  const int shown = starRank < 1 || starRank > std::ssize(stars) ? 0 : starRank;
  const float step = anchoredPosition(stars[1]->object()).x - anchoredPosition(stars[0]->object()).x;
  for (int i = 0; i < std::ssize(stars); ++i) {
    Image& star = *stars[size_t(i)];
    star.setEnabled(i < shown);
    star.grey = grayscale ? 1 : 0;
    star.alpha = grayscale ? highlightedGrey : 1;
    star.object().rect->aside.x = step * float(std::ssize(stars) - shown) / 2;
  }
}
}  // namespace PlayerView::MenuHelpers
