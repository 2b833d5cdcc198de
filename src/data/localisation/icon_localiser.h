#pragma once
#include <string>

#include "data/enums/rewards.h"

// Writes icons into texts.
namespace IconLocaliser {
std::string FormatIcon(std::string_view icon);  // returns the tag that shows an icon in a text
// Replaces the names of icons between dollar signs, such as $sc_icon$, by the tags that show them.
std::string ReplaceIconsInString(std::string text);
// Replaces $ctx_currency_icon$ and similar placeholders by the tag that shows `icon`.
std::string ReplaceCtxIconsInString(std::string text, std::string_view icon);

std::string FormatAmountWithIcon(std::string_view icon, int amount);  // writes all digits of the amount
std::string FormatAmountWithIconCommaSeperated(std::string_view icon, double amount);

// Despite its name, returns the name of the material's icon; empty for None.
Sprite GetMaterialNameFromMaterialType(data::EvoMaterialType);
}  // namespace IconLocaliser

// Writes prices.
namespace CostLocaliser {
// Returns an amount without an icon, such as "2.50 M".
std::string FormatCurrency(double);
// Returns an amount of coins with their icon: "<img=sc_icon/>2.50 M".
std::string GetSoftCurrencyString(double);
std::string GetPremiumCurrencyString(double);
}  // namespace CostLocaliser
