#pragma once
#include <string>

#include "data/enums/rewards.h"

// Numbers as players read them, with the marks of their language. From a million on they are short: "1.23
// Million", "45.60 AA", and from 10^190 on "1.00 E+190illion".
namespace data {
struct NumberComponents {
  std::string Number, Suffix;
  std::string Full() const { return Suffix.empty() ? Number : Number + " " + Suffix; }
};
// Decimals count below 1000 only; thousands have none, and what is shortened has two. Without decimals, or
// with `removeTrailingZeroes`, ".00" is left away. Infinity gives nothing.
NumberComponents GetNumberComponents(double, int precision = 2, bool shortSuffix = false,
                                     bool removeTrailingZeroes = false);
std::string NumberToString(double, int precision = 2, bool shortSuffix = false,
                           bool removeTrailingZeroes = false);
// A written number with its sign of percent: "+50%", or "+%50" where that stands in front.
std::string InPercent(std::string number);

// "<img=sc_icon/>2.50 M": prices and amounts
std::string FormatCurrency(double);
std::string GetSoftCurrencyString(double);
std::string GetPremiumCurrencyString(double);
std::string FormatAmountWithIcon(std::string_view icon, int amount);  // plain digits
std::string FormatAmountWithIconCommaSeperated(std::string_view icon, double amount);

std::string GetMaterialNameFromMaterialType(EvoMaterialType);  // the name of its icon; empty for none

// A span of time in its two largest units: "2d 3h ", "4min 5sec", "6sec". Seconds are cut off, not rounded.
std::string TimeToString(double seconds, int precision = 0);
// "2hours 5minutes ", "30seconds"; days, and minutes with seconds, stay short.
std::string TimeToStringLong(double seconds, int precision = 0);
// A moment in the player's own time, as his language writes it: "22 Dec 2026, 04:26 AM", "22. Dez 2026,
// 04:26".
std::string momentToString(double utc);
}  // namespace data
