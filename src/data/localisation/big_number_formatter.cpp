/*
 * Turns numbers into text in one of four ways, chosen by size: with decimals below 1000, as a
 * whole number below a million, with a named suffix below 1e190, and with an exponent above that.
 * The larger two are first split into mantissa and exponent. Culture and suffixes come from
 * localisation().
 */
#include "data/localisation/big_number_formatter.h"

#include <cmath>

#include "data/localisation/localisation.h"
#include "engine/fields/numbers.h"
#include "engine/formats/numbers.h"

namespace BigNumberFormatter {
using data::localisation;

namespace {
// The names of 10^6, 10^9 and so on.
ENUM(Magnitude, Million, Billion, Trillion, Quadrillion, Quintillion, Sextillion, Septillion, Octillion,
     Nonillion, Decillion, Undecillion, Duodecillion, Tredecillion, Quattuordecillion, Quindecillion,
     Sexdecillion, Septdecillion, Octodecillion, Novemdecillion, Vigintillion, Unvigintillion,
     Duovigintillion, Trevigintillion, Quattuorvigintillion, Quinvigintillion, Sexvigintillion,
     Septvigintillion, Octovigintillion, Novemvigintillion, Trigintillion, Untrigintillion, Duotrigintillion,
     Tretrigintillion, Quattuortrigintillion, Quintrigintillion, Sextrigintillion, AA, BB, CC, DD, EE, FF, GG,
     HH, II, JJ, KK, LL, MM, NN, OO, PP, QQ, RR, SS, TT, UU, VV, WW, XX, YY, ZZ)
std::string suffixOf(int exponent, bool isShort) {
  // Exponents 6 to 8 give index 0, Million. The last name, ZZ, has index 61 and covers exponents
  // 189 to 191, which is why named suffixes end at 1e190.
  const auto name = std::string(nameOf(Magnitude(exponent / 3 - 2)));
  return localisation().Translate("SUFFIX_" + name + (isShort ? "_SHORT" : ""));
}

std::string formatWithDecimals(double number, int decimals) {
  return formatNumber(number, "N" + std::to_string(decimals), localisation().culture());
}

// Splits a number: 123456789 has the mantissa 1.2346 and the exponent 8.
struct Scientific {
  double mantissa = 0;
  int exponent = 0;
  Scientific(double number, std::string_view picture) {
    // Both parts are read from the rounded text, so a carry reaches the exponent: with "e4",
    // 999999999 becomes 1.0000 and 9, thus "1.00 Billion" and not "1000.00 Million".
    const std::string text = formatNumber(number, picture);
    // Expects a number of at least 1 in size, whose exponent has a plus sign.
    const size_t e = text.find("e+");
    parseNumber(std::string_view(text).substr(0, e), mantissa);
    parseNumber(std::string_view(text).substr(e + 2), exponent);
  }
};
}  // namespace

NumberComponents GetNumberComponents(double number, int precision, bool shortSuffix,
                                     bool removeTrailingZeroes) {
  precision = std::min(precision, 4);
  const double size = std::abs(number);
  NumberComponents result;
  if (size < 1000) {
    result.Number = formatWithDecimals(number, precision);
  } else if (size < 1e6) {
    result.Number = formatWithDecimals(number, 0);
  } else if (size < 1e190) {
    const Scientific scaled(number, "e4");
    // Shows one to three digits before the decimal sign, and two decimals whatever the precision:
    // 123456789 gives 1.2346 * 10^2, "123.46".
    result.Number = formatWithDecimals(scaled.mantissa * std::pow(10, scaled.exponent % 3), 2);
    // Infinity and NaN reach no branch and leave both parts empty.
    result.Suffix = suffixOf(scaled.exponent, shortSuffix);
  } else if (std::isfinite(number)) {
    const Scientific scaled(number, "e2");
    result.Number = formatWithDecimals(scaled.mantissa, precision);
    result.Suffix = "E+" + std::to_string(scaled.exponent) +
                    (shortSuffix ? "" : localisation().Translate("SUFFIX_ILLION"));
  }
  const std::string zeroes = localisation().culture().decimal + "00";
  // Removes just a pair of zero decimals: "5.00" becomes "5", but "2.50" stays.
  if ((precision == 0 || removeTrailingZeroes) && result.Number.ends_with(zeroes)) {
    result.Number.resize(result.Number.size() - zeroes.size());
  }
  return result;
}
std::string NumberToString(double number, int precision, bool shortSuffix, bool removeTrailingZeroes) {
  return GetNumberComponents(number, precision, shortSuffix, removeTrailingZeroes).Full();
}
std::string withPercentSign(std::string number) {
  const Culture& culture = localisation().culture();
  if (!culture.percentFirst) return number + culture.percent;
  // Inserts after a leading sign. Without the limit, a text with no digits would make insert
  // throw.
  return number.insert(std::min(number.find_first_not_of("+-"), number.size()), culture.percent);
}
}  // namespace BigNumberFormatter
