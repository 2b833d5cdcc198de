#pragma once
#include <string>

#include "data/enums/rewards.h"

// Writes numbers as the player's language does, and shortens large ones: "1.23 Million", "45.60 AA".
namespace data {
struct NumberComponents {
  std::string Number, Suffix;
  std::string Full() const { return Suffix.empty() ? Number : Number + " " + Suffix; }
};
// Splits 1234567 into "1.23" and "Million", or "M" with `shortSuffix`. Numbers below 1000 get up to
// `precision` decimals.
NumberComponents GetNumberComponents(double, int precision = 2, bool shortSuffix = false,
                                     bool removeTrailingZeroes = false);
std::string NumberToString(double, int precision = 2, bool shortSuffix = false,
                           bool removeTrailingZeroes = false);
// Adds the percent sign as the player's language writes it: "+50%", "+50 %" or "+%50".
std::string withPercentSign(std::string number);

// Returns an amount without an icon, such as "2.50 M".
std::string FormatCurrency(double);
// Returns an amount of coins with their icon: "<img=sc_icon/>2.50 M".
std::string GetSoftCurrencyString(double);
std::string GetPremiumCurrencyString(double);
std::string FormatAmountWithIcon(std::string_view icon, int amount);  // writes all digits of the amount
std::string FormatAmountWithIconCommaSeperated(std::string_view icon, double amount);

// Despite its name, returns the name of the material's icon; empty for None.
Sprite GetMaterialNameFromMaterialType(EvoMaterialType);

// Returns a duration such as "4min 5sec". From one hour on, a space follows: "2h 5min ". `precision`:
// decimals of the seconds.
std::string TimeToString(double seconds, int precision = 0);
// Like TimeToString(), but writes full units below a minute, and from an hour to a day: "2hours 5minutes ".
// Only tests use it.
std::string TimeToStringLong(double seconds, int precision = 0);
// Returns a date and time in the player's time zone and language: "22 Dec 2026, 04:26 AM". `utc` is in
// seconds since 1970.
std::string localDateTimeToString(double utc);
}  // namespace data
