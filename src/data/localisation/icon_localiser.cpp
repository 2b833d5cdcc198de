/*
 * Puts icon tags into texts and before amounts. Both replacing functions share withIcons and
 * differ in their list of names and in the icon they choose for a name. Prices get their digits
 * from BigNumberFormatter and their icon from FormatIcon.
 */
#include "data/localisation/icon_localiser.h"

#include "data/localisation/big_number_formatter.h"
#include "data/localisation/localisation_utility.h"
#include "engine/formats/utf8.h"

namespace IconLocaliser {
namespace {
// A placeholder works only if its name is listed here; others stay in the text as they are.
constexpr std::string_view ICON_LIST[] = {"sc_icon",          "pc_icon",        "pk_icon",
                                          "ap_icon",          "xp_potion_icon", "mat_common_icon",
                                          "mat_rare_icon",    "mat_epic_icon",  "mat_legendary_icon",
                                          "mat_mythic_icon",  "statup_icon",    "skill_point_icon",
                                          "watch_video_icon", "name_tag_icon",  "timer_icon",
                                          "star_icon",        "bosspoints_icon"};
constexpr std::string_view CTX_ICON_LIST[] = {"ctx_currency_icon", "ctx_material_icon", "ctx_stat_icon",
                                              "ctx_category_icon"};

template <class Icon>
std::string withIcons(std::string text, std::span<const std::string_view> names, const Icon& icon) {
  for (const auto name : names) {
    // Stops early once no placeholder can be left.
    if (text.find('$') == text.npos) break;
    data::replaceAll(text, "$" + std::string(name) + "$", FormatIcon(icon(name)));
  }
  return text;
}
}  // namespace

std::string FormatIcon(std::string_view icon) { return "<img=" + std::string(icon) + "/>"; }
std::string ReplaceIconsInString(std::string text) {
  return withIcons(std::move(text), ICON_LIST, [](std::string_view name) { return name; });
}
std::string ReplaceCtxIconsInString(std::string text, std::string_view icon) {
  // Each context placeholder gets the same icon, whichever of the names the text uses.
  return withIcons(std::move(text), CTX_ICON_LIST, [icon](std::string_view) { return icon; });
}

std::string FormatAmountWithIcon(std::string_view icon, int amount) {
  return FormatIcon(icon) + std::to_string(amount);
}
std::string FormatAmountWithIconCommaSeperated(std::string_view icon, double amount) {
  // Large amounts are shortened here: 2500000 ends in "2.50 M", not in all its digits.
  return FormatIcon(icon) + CostLocaliser::FormatCurrency(amount);
}

Sprite GetMaterialNameFromMaterialType(data::EvoMaterialType type) {
  if (type <= data::EvoMaterialType::None || type >= data::EvoMaterialType::Max) return {};
  // The icon's name is derived from the member's name: Common gives "mat_common_icon". Renaming a
  // member therefore changes the icon that is looked up.
  return "mat_" + lowerCase(nameOf(type)) + "_icon";
}
}  // namespace IconLocaliser

namespace CostLocaliser {
// Precision 0 rounds amounts below a million to whole numbers; from a million on, two decimals
// remain unless both are zero: "2.50 M", but "3 M".
std::string FormatCurrency(double cost) { return BigNumberFormatter::NumberToString(cost, 0, true, true); }
std::string GetSoftCurrencyString(double cost) {
  return IconLocaliser::FormatIcon("sc_icon") + FormatCurrency(cost);
}
std::string GetPremiumCurrencyString(double cost) {
  return IconLocaliser::FormatIcon("pc_icon") + FormatCurrency(cost);
}
}  // namespace CostLocaliser
