#pragma once
#include <string>

// Writes numbers as the player's language does, and shortens large ones: "1.23 Million", "45.60 AA".
namespace BigNumberFormatter {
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
}  // namespace BigNumberFormatter
