#pragma once
#include <string>

#include "data/enums/rewards.h"

// Writes numbers for the player's language, and shortens large ones: "1.23 Million".
namespace data {
struct NumberComponents {
  std::string Number, Suffix;
  std::string Full() const { return Suffix.empty() ? Number : Number + " " + Suffix; }
};
// Splits a number into "1.23" and "Million".
NumberComponents GetNumberComponents(double, int precision = 2, bool shortSuffix = false,
                                     bool removeTrailingZeroes = false);
std::string NumberToString(double, int precision = 2, bool shortSuffix = false,
                           bool removeTrailingZeroes = false);
// Adds the percent sign where the player's language has it: "+50%" or "+%50".
std::string withPercentSign(std::string number);

// Returns a price without an icon: "2.50 M".
std::string FormatCurrency(double);
// Returns an amount of coins with their icon: "<img=sc_icon/>2.50 M".
std::string GetSoftCurrencyString(double);
std::string GetPremiumCurrencyString(double);
std::string FormatAmountWithIcon(std::string_view icon, int amount);  // writes all digits of the amount
std::string FormatAmountWithIconCommaSeperated(std::string_view icon, double amount);

// Despite its name, returns the name of the material's icon; empty for None.
std::string GetMaterialNameFromMaterialType(EvoMaterialType);

// Returns a duration in its two largest units: "4min 5sec", "2d 3h ".
std::string TimeToString(double seconds, int precision = 0);
// Like TimeToString(), but writes some units in full: "2hours 5minutes ".
std::string TimeToStringLong(double seconds, int precision = 0);  // only tests use it
// Returns a date and time in the player's time zone and language.
std::string dateTimeToString(double utc);
}  // namespace data
