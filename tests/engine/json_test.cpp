#include "engine/formats/json.h"

#include <gtest/gtest.h>

#include "../error_of.h"
#include "engine/formats/json_records.h"
#include "engine/system/debug_text.h"

namespace {
ENUM(Weather, Clear, Rain = 4, Snow)

struct Place {
  float x = 0, y = 0;
  FIELDS(x, y)
};
struct Episode {
  FreeText Name = "untitled";
  std::vector<FreeText> DungeonIds;
  int Level = 7;
  int64_t Coins = 0;
  float Factor = 1;
  double Exact = 0;
  uint8_t Stars = 0;
  bool Open = true;
  Weather Sky = Weather::Rain;
  Place At;
  std::optional<std::string> Note;
  std::unique_ptr<Place> Exit;
  std::map<FreeText, int> Prizes;
  std::map<int, Place> Gates;
  std::map<Weather, float> Odds;
  FIELDS(Name, DungeonIds, Level, Coins, Factor, Exact, Stars, Open, Sky, At, Note, Exit, Prizes, Gates, Odds)
};

struct Flag {
  FreeText Name;
  Weather Sky = Weather::Snow;
  std::vector<Place> Seen;
  std::map<FreeText, int> Prizes;
  std::optional<int> Height;
  FreeText Password = "secret";
  FIELDS(Name, Sky, Seen, Prizes, Height)
};
TEST(Records, DebugTextShowsTheListedFields) {
  EXPECT_EQ(debugText(Flag{.Name = "Mo", .Seen = {{1, 0.5f}, {}}, .Prizes = {{"hat", 2}}}),
            "[Flag: Name=Mo, Sky=Snow, Seen=[[x=1, y=0.5], [x=0, y=0]], Prizes=[hat=2], Height=]");
}
}  // namespace

// Signatures cover the exact text of a message. So a text must not change when it is read and written again.
TEST(Json, ReadingAndWritingKeepsTheTextUnchanged) {
  for (const std::string text : {
           "null",
           "true",
           "[false,null]",
           "{}",
           "[]",
           "0",
           "-1",
           "9223372036854775807",
           "-9223372036854775808",
           "2.5",
           "3.0",
           "1e+22",
           "-0.0",
           R"({"b":1,"a":{"z":[],"c":"x"},"":2})",
           R"("\"\\\b\f\n\r\t/\u0001")",
           "\"Zoë 怪獣 😀\x7f\"",
       }) {
    EXPECT_EQ(readJson(text).text(), text);
  }
}

TEST(Json, CanBeWrittenIndentedOrInAscii) {
  const Json value = Json::Object{{"a", Json::List{1, "\x7f Zoë 😀"}}, {"b", Json::List()}};
  EXPECT_EQ(value.text({.indented = true}),
            "{\n  \"a\": [\n    1,\n    \"\x7f Zoë 😀\"\n  ],\n  \"b\": []\n}");
  EXPECT_EQ(value.text({.ascii = true}), R"({"a":[1,"\u007f Zo\u00eb \ud83d\ude00"],"b":[]})");
}

TEST(Json, AcceptsSpacesEscapesAndRepeatedNames) {
  const std::pair<std::string, Json> cases[] = {
      {" [ 1 ,\t2.0,\r\n3e2 ] ", Json::List{1, 2.0, 300.0}},
      {"9223372036854775808", 9223372036854775808.0},
      {R"({"a":1,"b":2,"a":3})", Json::Object{{"a", 3}, {"b", 2}}},
      {R"("\/\u0041\u00eb\ud83d\ude00")", "/Aë😀"},
      {R"("\ud83dx \ude00 \ud83d\u0041")", "\uFFFDx \uFFFD \uFFFDA"},
      {"1e-999", 0.0},
  };
  for (const auto& [text, value] : cases) EXPECT_EQ(readJson(text), value) << text;

  std::string large = "{";
  for (int i = 0; i < 100; ++i) large += "\"m" + std::to_string(i % 50) + "\":" + std::to_string(i) + ",";
  large.back() = '}';
  EXPECT_EQ(readJson(large).as<Json::Object>()->size(), 50u);
  EXPECT_EQ(*readJson(large).find("m49"), Json(99));
}

TEST(Json, ErrorsNameLineAndColumn) {
  const std::pair<std::string, std::string> cases[] = {
      {"", "1:1: a value is missing"},
      {"{\"é\": 1,\n \"ü\" 2}", "2:6: ':' is missing"},
      {"[1 2]", "1:4: ',' or ']' is missing"},
      {"[1,]", "1:4: a value is missing"},
      {"{\"a\":1,}", "1:8: a member's name in quotes is missing"},
      {"{\"a\":1", "1:7: ',' or '}' is missing"},
      {"[] x", "1:4: nothing may follow the value"},
      {"01", "1:2: nothing may follow the value"},
      {"-", "1:2: a digit is missing"},
      {"1.", "1:3: a digit is missing"},
      {"1e+", "1:4: a digit is missing"},
      {"1e999", "1:1: the number is too large"},
      {"NaN", "1:1: a value is missing"},
      {"[\"abc", "1:2: the text does not end"},
      {"\"a\nb\"", "1:3: a control character in a text must be escaped"},
      {R"("\x")", "1:2: unknown escape in a text"},
      {R"("\u12")", "1:4: \\u needs four hexadecimal digits"},
      {"\"a\xff\"", "1:3: this is not UTF-8"},
      {"\"\xed\xa0\x80\"", "1:2: this is not UTF-8"},
      {std::string(100000, '['), "1:201: too many lists and objects within each other"},
  };
  for (const auto& [text, error] : cases) {
    EXPECT_EQ(errorOf([&] { readJson(text, "a.json"); }), "a.json:" + error) << text.substr(0, 40);
  }
}

TEST(Json, RecordsAreWrittenAndReadBack) {
  const std::string text =
      R"({"Name":"Harbour","DungeonIds":["d1","d2"],"Level":-3,"Coins":9007199254740993,"Factor":0.1,"Exact":3.0,)"
      R"("Stars":255,"Open":false,"Sky":5,"At":{"x":1.5,"y":-2.0},"Note":"","Exit":{"x":0.0,"y":1.0},)"
      R"("Prizes":{"a \"b\"":1},"Gates":{"-2":{"x":0.0,"y":0.0}},"Odds":{"4":0.5}})";
  EXPECT_EQ(toJson(fromJson<Episode>(readJson(text))).text(), text);
}

TEST(Json, MissingMembersKeepTheRecordsDefaults) {
  const auto episode = fromJson<Episode>(readJson(
      R"({"Open":false,"Unknown":[1],"Sky":"Snow","Odds":{"Snow":1},"Level":2.5,"DungeonIds":null,"At":{"y":1}})"));
  EXPECT_EQ(episode.Name, "untitled");
  EXPECT_EQ(episode.Level, 2);  // 2.5 is rounded to the even number
  EXPECT_FALSE(episode.Open);
  EXPECT_EQ(episode.Sky, Weather::Snow);
  EXPECT_EQ(episode.Odds.at(Weather::Snow), 1);
  EXPECT_EQ(episode.At.y, 1);
  EXPECT_FALSE(episode.Note || episode.Exit);
}

TEST(Json, RecordErrorsNameTheField) {
  const std::pair<std::string, std::string> cases[] = {
      {"[]", "Episode: an object is needed, not a list"},
      {R"({"DungeonIds":["a",5]})", "Episode.DungeonIds[1]: a text is needed, not a whole number"},
      {R"({"At":{"x":"1"}})", "Episode.At.x: a number is needed, not a text"},
      {R"({"Level":3000000000})", "Episode.Level: the number 3000000000 is out of range"},
      {R"({"Stars":-1})", "Episode.Stars: the number -1 is out of range"},
      {R"({"Factor":1e39})", "Episode.Factor: the number 1e+39 is out of range"},
      {R"({"Sky":"Hail"})", "Episode.Sky: there is no 'Hail'"},
      {R"({"Gates":{"x":{}}})", "Episode.Gates.x: a number is needed, not a text"},
  };
  for (const auto& [text, error] : cases) {
    EXPECT_EQ(errorOf([&] { fromJson<Episode>(readJson(text), "Episode"); }), error);
  }
}
