#include "engine/formats/text.h"

#include <gtest/gtest.h>

#include "engine/content/resources.h"
#include "engine/formats/csv.h"
#include "engine/formats/dates.h"
#include "engine/formats/utf8.h"

namespace {
Culture culture(const char* group, const char* decimal) {
  Culture result;
  result.group = group;
  result.decimal = decimal;
  return result;
}
}  // namespace

TEST(FormatNumber, FollowsItsFormat) {
  const std::tuple<Number, std::string, std::string> cases[] = {
      // Halves are rounded away from zero, even 1.005, although the computer stores a slightly smaller
      // number.
      {0.5, "N0", "1"},
      {2.5, "N0", "3"},
      {-2.5, "N0", "-3"},
      {1.005, "N2", "1.01"},
      {2.675, "N2", "2.68"},
      {999.999, "N2", "1,000.00"},
      {999999.6, "N0", "1,000,000"},
      {1234.5, "N4", "1,234.5000"},
      {0.0, "N2", "0.00"},
      {-0.001, "N2", "0.00"},
      {0.0004, "N3", "0.000"},
      {0.0005, "N3", "0.001"},
      {1e21, "N0", "1,000,000,000,000,000,000,000"},
      {123, "N0", "123"},
      {-1234567, "N0", "-1,234,567"},
      {INT64_MIN, "N0", "-9,223,372,036,854,775,808"},
      {7, "N", "7.00"},
      {1234.5, "f2", "1234.50"},
      // In the format "e", exponents have at least three digits.
      {1234567, "e4", "1.2346e+006"},
      {999999500.0, "e4", "1.0000e+009"},
      {-123456789.0, "e4", "-1.2346e+008"},
      {9.99996e189, "e4", "1.0000e+190"},
      {1.234e200, "e2", "1.23e+200"},
      {0.00012, "E1", "1.2E-004"},
      {0, "e2", "0.00e+000"},
      {255, "X", "FF"},
      {10, "x4", "000a"},
      {7, "D3", "007"},
      {-7, "D3", "-007"},
      {5, "", "5"},
      {0.1, "", "0.1"},
      {0.1f, "", "0.1"},
      {-1234.5, "", "-1234.5"},
      {0.0, "", "0"},
      {1e15, "", "1E+15"},
      {123456789012345.0, "", "123456789012345"},
      {0.0001, "", "0.0001"},
      {0.000015, "", "1.5E-05"},
      {0.1 + 0.2, "", "0.3"},
      {0.1 + 0.2, "R", "0.30000000000000004"},
      {INT64_MAX, "", "9223372036854775807"},
      // Custom formats: 0 and # stand for digits.
      {7, "00", "07"},
      {123, "00", "123"},
      {1.005, "0.00", "1.01"},
      {0.25, "0.0", "0.3"},
      {1234567, "#,0", "1,234,567"},
      {0, "#,0", "0"},
      {0.5, "#.##", ".5"},
      {0, "#", ""},
      {1.5, "0.##", "1.5"},
      {2, "0.0# m", "2.0 m"},
      {-3, "000", "-003"},
      {5, "+0;-0", "+5"},
      {-5, "+0;-0", "-5"},
      {0, "+0;-0", "+0"},
      {-0.3, "+0;-0", "+0"},
      {-0.3, "+0.0;-0.0;none", "-0.3"},
      {-0.01, "+0.0;-0.0;none", "none"},
      {-9.96, "0.0", "-10.0"},
      {std::nan(""), "N0", "NaN"},
      {-HUGE_VAL, "0", "-Infinity"},
  };
  for (const auto& [number, picture, text] : cases) {
    EXPECT_EQ(formatNumber(number, picture), text)
        << picture << " of " << (number.whole ? number.integer : number.real);
  }
  EXPECT_EQ(formatNumber(1234567.891, "N2", culture(".", ",")), "1.234.567,89");
  EXPECT_EQ(formatNumber(1234.5, "#,0.0", culture("\u00A0", ",")), "1\u00A0234,5");
}

TEST(Cultures, HaveTwelveMonthsAndTwoDifferentSeparators) {
  Resources content;
  content.addFolder("content");
  const auto cultures = content.table<Culture>("Localisation/Cultures");
  EXPECT_EQ(cultures.size(), 22u);
  for (const Culture& culture : cultures) {
    EXPECT_EQ(culture.months.size(), 12u) << culture.name;
    EXPECT_NE(culture.group, culture.decimal) << culture.name;
    EXPECT_EQ(countCodePoints(formatNumber(1234.5, "N1", culture)), 7u) << culture.name;
  }
  EXPECT_EQ(formatNumber(1234.5, "N2", cultures.at(6)), "1\u00A0234,50");
}

TEST(FormatText, FillsPlaceholdersAndKeepsWrongOnesAsText) {
  EXPECT_EQ(StringUtils::Format("{0} of {1:N0}: {{{2}}} {0}", "a", 1234, true), "a of 1,234: {True} a");
  EXPECT_EQ(StringUtils::Format("{0,-6}|{1,9:N2}|{2, 3}|", "Zoë", 1234.5, std::string("long")),
            "Zoë   | 1,234.50|long|");
  EXPECT_EQ(StringUtils::Format(culture(".", ","), "{0:0.00}", 0.5f), "0,50");
  EXPECT_EQ(StringUtils::Format("{0:X}", 48879u), "BEEF");
  // X writes a double as a whole hexadecimal number, at most 9.2e18.
  EXPECT_EQ(StringUtils::Format("{0:X}", 1e300), StringUtils::Format("{0:X}", 9.2e18));
  EXPECT_EQ(StringUtils::Format("no placeholder"), "no placeholder");
  for (const std::string wrong : {"{1}", "{", "}", "{0", "{0}}", "{x}", "{-1}", "{0,}", "{0,99999999}",
                                  "{0 }", "{}", "{99999999999}"}) {
    EXPECT_EQ(StringUtils::Format("50 {0} " + wrong, 1), "50 {0} " + wrong);
  }
}

TEST(Letters, ChangeCaseInAllLanguages) {
  EXPECT_EQ(upperCase("straße, zoë, привет, ği 怪獣"), "STRAßE, ZOË, ПРИВЕТ, ĞI 怪獣");
  EXPECT_TRUE(StringHasNonAsciiCharacters("zoë"));
  EXPECT_FALSE(StringHasNonAsciiCharacters("Zoe 7~"));
  EXPECT_EQ(lowerCase("ÅSA Ω"), "åsa ω");
}

TEST(Dates, AreFormattedAndParsed) {
  const double moment = 1798050605.25;  // 2026-12-23 18:30:05.250 in seconds since 1970
  const Date date = TimeUtil::ToDateTime(moment);
  EXPECT_EQ(date.weekday, 3);
  EXPECT_EQ(TimeUtil::ToEpochTimestamp(date), moment);
  EXPECT_EQ(formatDate(date, "yyyy-MM-dd HH:mm:ss.fff"), "2026-12-23 18:30:05.250");
  EXPECT_EQ(formatDate(date, "dd-MMM-yy hh:mmtt"), "23-Dec-26 06:30PM");
  EXPECT_EQ(formatDate(TimeUtil::ToDateTime(0), "dd-MM-yyyy @ hh:mm:ss"), "01-01-1970 @ 12:00:00");
  EXPECT_EQ(formatDate(TimeUtil::ToDateTime(-0.5), "yyyy HH:mm:ss.fff"), "1969 23:59:59.500");
  for (int i = 0; i < 1000; ++i) EXPECT_EQ(TimeUtil::ToDateTime(moment - 0.25 + i / 1000.0).millisecond, i);

  const std::pair<std::string, double> good[] = {{"1970-01-02", 86400},
                                                 {"2026-12-23 18:30", 1798050600},
                                                 {"2026-12-23T18:30:05.250Z", moment},
                                                 {"2026-12-23 18:30:05", 1798050605}};
  for (const auto& [text, seconds] : good) EXPECT_EQ(readDate(text), seconds) << text;
  for (const char* wrong : {"", "2026", "2026-02-30", "2026-12-23 24:00", "2026-12-23x",
                            "2026-12-23 18:30:61", "2026-12-23 18", "tomorrow"}) {
    EXPECT_EQ(readDate(wrong), std::nullopt) << wrong;
  }

  EXPECT_EQ(toFileTime(0), 116444736000000000);
  EXPECT_EQ(fromFileTime(toFileTime(moment)), moment);
  const TimeParts parts = splitDuration(90061.9);
  EXPECT_EQ(parts.days, 1);
  EXPECT_EQ(parts.hours * 10000 + parts.minutes * 100 + parts.seconds, 10101);
}

TEST(Csv, SplitsLinesIntoTrimmedCells) {
  using Cells = std::vector<std::string>;
  const std::pair<std::string, Cells> lines[] = {
      {"a,,b", {"a", "", "b"}},
      {"a,b,", {"a", "b"}},
      {",a", {"", "a"}},
      {"", {}},
      {",,", {"", ""}},
      {R"("x, ""y"" ",2)", {"x, \"y\"", "2"}},
      {R"("",a)", {"", "a"}},
      {R"("open,b)", {"\"open", "b"}},
      {R"(6"" gun,b)", {"6\" gun", "b"}},
      {" Zoë \t, b c ", {"Zoë", "b c"}},
  };
  std::string all;
  for (const auto& [line, cells] : lines) {
    EXPECT_EQ(CsvUtils::Deserialize(line).rows.at(0), cells) << line;
    all += line + "\r\n";
  }
  const CsvGrid grid = CsvUtils::Deserialize(all);
  ASSERT_EQ(grid.rows.size(), std::size(lines) + 1);
  for (size_t i = 0; i < std::size(lines); ++i) EXPECT_EQ(grid.rows[i], lines[i].second);
  EXPECT_EQ(grid.cell(1, 0), "");
  EXPECT_EQ(grid.cell(2, 0), "b");
  EXPECT_EQ(grid.cell(3, 0), "");
  EXPECT_EQ(grid.cell(0, 99), "");
}
