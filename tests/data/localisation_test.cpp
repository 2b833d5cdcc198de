#include "data/localisation/localisation.h"

#include <gtest/gtest.h>

#include "data/config/app.h"
#include "data/localisation/big_number_formatter.h"
#include "data/localisation/icon_localiser.h"
#include "data/localisation/localisation_utility.h"
#include "data/localisation/string_tables.h"
#include "data/localisation/system_language_header_mappings.h"
#include "data/localisation/time_formatter.h"
#include "data/skills/skill_tables.h"
#include "data/skills/skill_texts.h"
#include "data/tables/archive.h"
#include "data/tables/remote_balancing.h"
#include "engine/content/notation.h"
#include "engine/content/resources.h"
#include "engine/formats/dates.h"
#include "engine/scene/scene.h"
#include "engine/screens/smart_text.h"
#include "engine/system/files.h"
#include "engine/system/preferences.h"
#include "table_text.h"

using namespace data;

namespace {
struct LocalisationTest : testing::Test {
  void SetUp() override { localisation().Initialise("English"); }
  void TearDown() override {
    localisation().InitaliseRemoteData(nullptr);
    localisation().Initialise("English");
  }

  // Adds texts to the game's own, so that a test does not depend on texts that authors may change.
  static void add(const std::string& english, const std::string& german = "") {
    const std::string sent = writeArchiveAsJson(
        {{"Localisation/strings_English", english}, {"Localisation/strings_German", german}});
    localisation().InitaliseRemoteData(mergeContent(resources(), {.tables = {}, .texts = sent}, {}));
  }
  // Returns the rows of a table in which a test has set its own values, because the game's values may change.
  template <class Row>
  static std::vector<Row> rowsOf(const TableText& changed) {
    return Resources(resources(), {{std::string(Row::table), changed.text()}}).table<Row>(Row::table);
  }
  static std::string builtIn(const char* language, const char* key = "UI_BUTTON_YES") {
    return builtInTexts().text(*GetLanguageInfo(language), key);
  }
};
}  // namespace

TEST_F(LocalisationTest, TextsAreFoundAndFilled) {
  add("ANSWER Yes\nTO_GO \"{0} defenders to go\"\n"
      "CRAFT \"Craft $pc_icon${0}\"\nBUY \"Buy $ctx_currency_icon${0}\"");
  EXPECT_EQ(L("ANSWER"), "Yes");
  EXPECT_EQ(L("Answer"), "Yes") << "the key may be in small letters";
  EXPECT_EQ(L("TO_GO", 14), "14 defenders to go");
  EXPECT_EQ(L("TO_GO"), "{0} defenders to go");
  EXPECT_EQ(L("CRAFT", 20), "Craft <img=pc_icon/>20");
  EXPECT_EQ(LI("BUY", "ap_icon", 20), "Buy <img=ap_icon/>20");
  EXPECT_EQ(L(""), "");
  EXPECT_EQ(L("NOBODY_WROTE_THIS"), "");
}

TEST_F(LocalisationTest, PerkDescriptionsListAllLevels) {
  const std::string id = "perk_atk_increase_attack_damage_1";
  TableText table(PerkSkillData::table);
  table.set(id + "/ApplyStatModification boost", "effect", "attack_5");
  for (const auto& [level, effect] : {std::pair("2", "attack_15"), {"3", "attack_30"}})
    table.set(id + "/level/" + level + "/boost", "effect", effect);
  const PerkSkillDatabase perks(rowsOf<PerkSkillData>(table));
  const SkillEffectDatabase effects(resources().table<SkillEffectData>(SkillEffectData::table));
  const auto* perk = perks.GetDefinitionByStringId(id);
  ASSERT_TRUE(perk);
  const auto text = [](const char* numbers) { return L("PERK_ATK_INCREASE_ATTACK_DAMAGE_1_DESC", numbers); };
  EXPECT_EQ(describePerk(*perk, 2, effects), text("5/<c=leaf><s=1.2>15</s></c>/30%"));
  EXPECT_EQ(describePerk(*perk, 0, effects), text("5/15/30%")) << "the player does not own the perk";
}

TEST_F(LocalisationTest, SkillNodeDescriptionsShowWhatEachLevelChanges) {
  TableText table(MonsterSkillData::table);
  table.set("dino/surf/harder/1/hit", "effect", "damage_400")
      .set("dino/surf/harder/2/hit", "effect", "damage_500")
      .set("dino/surf/AddTargets near", "radius", "3.5")
      .set("dino/surf/wider/1/near", "radius", "4.9")
      .set("dino/surf/MoveSelf run", "range", "8")
      .set("dino/surf/farther/1/run", "range", "12")
      .set("dino/surf/shove/1/push", "amount", "10")
      .set("dino/surf/shove/3/push", "amount", "14")
      .set("dino/temper/ApplyStatModification quick", "effect", "speed_40")
      .set("dino/temper/frenzied/2/quick", "strength", "1.4");
  const MonsterSkillDatabase monsters(rowsOf<MonsterSkillData>(table));
  const SkillEffectDatabase effects(resources().table<SkillEffectData>(SkillEffectData::table));
  const auto says = [&](size_t skill, size_t node, int level) {
    const SkillData& surfs = monsters.GetDefinitionByStringId("dino")->m_skills[skill];
    return describeSkill(surfs.m_skillTree[node], surfs, surfs.m_skillTree[node], level, effects);
  };
  EXPECT_EQ(says(0, 0, 1), L("DINO_SKILL_0_NODE_0_DESC", "<c=leaf><s=1.2>400</s></c>/500%"));
  EXPECT_EQ(says(0, 1, 0), L("DINO_SKILL_0_NODE_1_DESC", "+40%"));
  EXPECT_EQ(says(0, 3, 0), L("DINO_SKILL_0_NODE_3_DESC", "+50/88%"));
  EXPECT_EQ(says(0, 4, 3), L("DINO_SKILL_0_NODE_4_DESC", "+100/120/<c=leaf><s=1.2>140</s></c>%"));
  EXPECT_EQ(says(2, 3, 2), L("DINO_SKILL_2_NODE_3_DESC", "40/<c=leaf><s=1.2>56</s></c>%"));
  for (auto& monster : monsters.Definitions()) {
    for (auto& skill : monster.m_skills) {
      for (auto& node : skill.m_skillTree) {
        std::string before;
        for (int level = 1; level <= std::ssize(node.m_levels); ++level) {
          const std::string text = describeSkill(node, skill, node, level, effects);
          EXPECT_EQ(text.find('{'), text.npos) << monster.m_id << ' ' << skill.m_id << ' ' << node.m_id;
          EXPECT_NE(text, before) << monster.m_id << ' ' << skill.m_id << ' ' << node.m_id << ' ' << level;
          before = text;
        }
      }
    }
  }
}

TEST_F(LocalisationTest, IconNamesBetweenDollarSignsBecomeImages) {
  const std::pair<std::string, std::string> texts[] = {
      {"Costs $sc_icon$ 500", "Costs <img=sc_icon/> 500"},
      {"$timer_icon$$timer_icon$ $star_icon$", "<img=timer_icon/><img=timer_icon/> <img=star_icon/>"},
      {"sc_icon and $Amount$ for 5$", "sc_icon and $Amount$ for 5$"}};
  for (auto& [text, shown] : texts) EXPECT_EQ(IconLocaliser::ReplaceIconsInString(text), shown);
}

TEST_F(LocalisationTest, SetLanguageChangesTextsAndNumbers) {
  localisation().SetLanguage("German");
  EXPECT_EQ(L("UI_BUTTON_YES"), builtIn("German"));
  EXPECT_EQ(BigNumberFormatter::NumberToString(1234567), "1,23 Millionen");
  EXPECT_EQ(BigNumberFormatter::NumberToString(12345), "12.345");
  EXPECT_EQ(BigNumberFormatter::NumberToString(3e6, 2, true, true), "3 Mio.");
  EXPECT_EQ(localisation().SelectedLanguage().Header, "de,en;q=0.7,*;q=0.5");
  EXPECT_EQ(preferences().get<std::string>("Localisation_SelectedLanguage"), "German");

  localisation().SetLanguage("Klingon");
  localisation().SetLanguage("../../secret");
  EXPECT_EQ(localisation().SelectedLanguage().Identifier, "German");

  localisation().Initialise();  // loads the saved language, as at the next start of the game
  EXPECT_EQ(localisation().SelectedLanguage().Identifier, "German");

  localisation().SetLanguage("French");
  EXPECT_EQ(L("UI_BUTTON_YES"), builtIn("French"));
  EXPECT_EQ(BigNumberFormatter::NumberToString(12345), "12\u00a0345");
  localisation().LoadNextLanguage();
  EXPECT_EQ(localisation().SelectedLanguage().Identifier, "German");
  localisation().LoadPreviousLanguage();
  EXPECT_EQ(localisation().SelectedLanguage().Identifier, "French");
  preferences().remove("Localisation_SelectedLanguage");
}

TEST_F(LocalisationTest, FirstLanguageFollowsTheDevice) {
  const std::tuple<const char*, const char*, const char*> devices[] = {{"zh", "HK", "Chinese_Traditional"},
                                                                       {"zh", "SG", "Chinese_Simplified"},
                                                                       {"es", "US", "Spanish_Mexican"},
                                                                       {"es", "ES", "Spanish"},
                                                                       {"in", "ID", "Indonesian"},
                                                                       {"ms", "MY", "Malay"},
                                                                       {"nb", "NO", "Norwegian"},
                                                                       {"pt", "BR", "Portuguese"},
                                                                       {"pl", "PL", "English"},
                                                                       {"fil", "PH", "English"},
                                                                       {"", "unknown", "English"}};
  for (auto [language, region, identifier] : devices)
    EXPECT_EQ(languageOfDevice(language, region).Identifier, identifier) << language << " " << region;
  for (auto [header, identifier] :
       {std::pair{"pt,en;q=0.7", "Portuguese"}, {"es-MX,en", "Spanish_Mexican"}, {"xx", "English"}})
    EXPECT_EQ(languageOfRequestHeader(header).Identifier, identifier);
  EXPECT_EQ(SystemLanguageHeaderMappings::GetHeaderStringFromSystemLanguage("zh", "HK"),
            "zh-TW,en;q=0.7,*;q=0.5");
  EXPECT_EQ(SystemLanguageHeaderMappings::GetHeaderStringFromSystemLanguage("xx", ""), "en,*;q=0.5");
}

TEST_F(LocalisationTest, DownloadedTextsReplaceBuiltInOnesAtOnce) {
  add("UI_BUTTON_YES \"By all means\"\nBRAND_NEW New", "UI_BUTTON_NO \"Auf keinen Fall\"");
  EXPECT_EQ(L("UI_BUTTON_YES"), "By all means");
  EXPECT_EQ(L("UI_BUTTON_NO"), builtIn("English", "UI_BUTTON_NO"));
  localisation().Initialise("German");
  EXPECT_EQ(L("UI_BUTTON_YES"), builtIn("German"));
  EXPECT_EQ(L("UI_BUTTON_NO"), "Auf keinen Fall");
  EXPECT_EQ(L("BRAND_NEW"), "New") << "a text without a translation must be shown in English";
  localisation().Initialise("English");
  localisation().InitaliseRemoteData(nullptr);
  EXPECT_EQ(L("UI_BUTTON_YES"), builtIn("English"));
}

TEST_F(LocalisationTest, LabelsFollowTheLanguage) {
  add("ANSWER Yes\nTO_GO \"{0} to go\"", "ANSWER Ja\nTO_GO \"Noch {0}\"");
  Clock clock;
  Scene scene(clock);
  auto& label = scene.root().addChild("Label").add<SmartText>();
  label.setTranslatedText([] { return L("ANSWER"); });
  EXPECT_EQ(label.text, "Yes");
  localisation().Initialise("German");
  EXPECT_EQ(label.text, "Ja");
  label.setTranslatedText([] { return L("TO_GO", 3); });
  EXPECT_EQ(label.text, "Noch 3");
  localisation().Initialise("English");
  EXPECT_EQ(label.text, "3 to go");
  label.text = "Mine";
  localisation().Initialise("German");
  EXPECT_EQ(label.text, "Mine");
}

TEST_F(LocalisationTest, LargeNumbersAreShortened) {
  const std::tuple<double, int, const char*> numbers[] = {{999.456, 2, "999.46"},
                                                          {999.999, 2, "1,000.00"},
                                                          {12345.6, 2, "12,346"},
                                                          {1234.5, 4, "1,235"},
                                                          {999999.6, 2, "1,000,000"},
                                                          {1234567, 2, "1.23 Million"},
                                                          {123456789, 2, "123.46 Million"},
                                                          {999999999, 2, "1.00 Billion"},
                                                          {-2500000, 2, "-2.50 Million"},
                                                          {1500000, 0, "1.50 Million"},
                                                          {2000000, 0, "2 Million"},
                                                          {1e114, 2, "1.00 AA"},
                                                          {9.99996e189, 2, "10.00 ZZ"},
                                                          {1e190, 2, "1.00 E+190-illion"},
                                                          {0, 2, "0.00"},
                                                          {0, 0, "0"},
                                                          {12, 7, "12.0000"},
                                                          {INFINITY, 2, ""},
                                                          {NAN, 2, ""}};
  for (auto [number, precision, text] : numbers)
    EXPECT_EQ(BigNumberFormatter::NumberToString(number, precision), text) << number;
  EXPECT_EQ(BigNumberFormatter::NumberToString(1e6, 2, false, true), "1 Million");
  EXPECT_EQ(BigNumberFormatter::NumberToString(12, 3, false, true), "12.000");
  EXPECT_EQ(BigNumberFormatter::NumberToString(1e190, 2, true), "1.00 E+190");
  EXPECT_EQ(CostLocaliser::GetSoftCurrencyString(2500000), "<img=sc_icon/>2.50 M");
  EXPECT_EQ(CostLocaliser::GetPremiumCurrencyString(1000), "<img=pc_icon/>1,000");
  EXPECT_EQ(IconLocaliser::FormatAmountWithIcon(
                IconLocaliser::GetMaterialNameFromMaterialType(EvoMaterialType::Epic), 1200),
            "<img=mat_epic_icon/>1200");
}

TEST_F(LocalisationTest, DurationsAreWrittenInTwoUnits) {
  const std::tuple<double, int, const char*> times[] = {{59.99, 0, "59sec"},       {60, 0, "1min 0sec"},
                                                        {61.75, 1, "1min 1.7sec"}, {3600, 0, "1h 0min "},
                                                        {3725, 0, "1h 2min "},     {86399.9, 0, "23h 59min "},
                                                        {90061, 0, "1d 1h "},      {0, 0, "0sec"},
                                                        {NAN, 0, "0sec"},          {-5, 0, "0sec"}};
  for (auto [seconds, precision, text] : times)
    EXPECT_EQ(TimeFormatter::TimeToString(seconds, precision), text) << seconds;
  const std::pair<double, const char*> inWords[] = {
      {7500, "2hours 5minutes "}, {30, "30seconds"}, {330, "5min 30sec"}, {90061, "1d 1h "}};
  for (auto [seconds, text] : inWords) EXPECT_EQ(TimeFormatter::TimeToStringLong(seconds), text);
}

TEST_F(LocalisationTest, NumbersHaveTheSeparatorsOfTheLanguage) {
  const std::pair<const char*, const char*> languages[] = {{"English", "1,234 9.50"},
                                                           {"Chinese_Simplified", "1,234 9.50"},
                                                           {"Chinese_Traditional", "1,234 9.50"},
                                                           {"Dutch", "1.234 9,50"},
                                                           {"Danish", "1.234 9,50"},
                                                           {"Finnish", "1\u00a0234 9,50"},
                                                           {"French", "1\u00a0234 9,50"},
                                                           {"German", "1.234 9,50"},
                                                           {"Indonesian", "1.234 9,50"},
                                                           {"Italian", "1.234 9,50"},
                                                           {"Japanese", "1,234 9.50"},
                                                           {"Korean", "1,234 9.50"},
                                                           {"Malay", "1,234 9.50"},
                                                           {"Norwegian", "1.234 9,50"},
                                                           {"Portuguese", "1.234 9,50"},
                                                           {"Russian", "1\u00a0234 9,50"},
                                                           {"Spanish", "1.234 9,50"},
                                                           {"Spanish_Mexican", "1,234 9.50"},
                                                           {"Swedish", "1\u00a0234 9,50"},
                                                           {"Thai", "1,234 9.50"},
                                                           {"Turkish", "1.234 9,50"},
                                                           {"Vietnamese", "1.234 9,50"}};
  EXPECT_EQ(std::size(languages), Languages().size());
  for (auto [language, numbers] : languages) {
    localisation().Initialise(language);
    EXPECT_EQ(BigNumberFormatter::NumberToString(1234) + " " + BigNumberFormatter::NumberToString(9.5),
              numbers)
        << language;
    EXPECT_EQ(BigNumberFormatter::NumberToString(3e6, 2, false, true), "3 " + L("SUFFIX_MILLION"))
        << language;
    EXPECT_EQ(L("STORE_GACHA_CHANCE", 5), BigNumberFormatter::withPercentSign("5")) << language;
  }
}

TEST_F(LocalisationTest, PercentSignStandsWhereTheLanguagePutsIt) {
  EXPECT_EQ(BigNumberFormatter::withPercentSign("+5") + " " + BigNumberFormatter::withPercentSign("-1,234.5"),
            "+5% -1,234.5%");
  localisation().Initialise("German");
  EXPECT_EQ(BigNumberFormatter::withPercentSign("+5"), "+5 %");
  localisation().Initialise("Turkish");
  EXPECT_EQ(BigNumberFormatter::withPercentSign("+5") + " " +
                BigNumberFormatter::withPercentSign("-1.234,5") + " " +
                BigNumberFormatter::withPercentSign(""),
            "+%5 -%1.234,5 %");
}

TEST_F(LocalisationTest, DatesUseTheMonthNamesOfTheLanguage) {
  const double utc = TimeUtil::ToEpochTimestamp({2026, 1, 9, 12, 5});
  // The moment at which a clock in this device's time zone shows 12:05.
  const double here = utc - (TimeUtil::ToEpochTimestamp(localDate(utc)) - utc);
  const std::pair<const char*, const char*> languages[] = {{"English", "09-Jan-26 12:05PM"},
                                                           {"German", "09-Jan-26 12:05PM"},
                                                           {"Spanish_Mexican", "09-ene-26 12:05p. m."},
                                                           {"Korean", "09-1월-26 12:05오후"}};
  for (auto [language, moment] : languages) {
    localisation().Initialise(language);
    EXPECT_EQ(TimeFormatter::localDateTimeToString(here), moment) << language;
  }
}

TEST_F(LocalisationTest, UpperAndLowerCaseFollowTheLanguage) {
  EXPECT_EQ(StringExtensions::ToLowerLoca("ISTANBUL"), "istanbul");
  localisation().Initialise("Turkish");
  EXPECT_EQ(StringExtensions::ToLowerLoca("ISTANBUL İ"), "ıstanbul i");
  EXPECT_EQ(StringExtensions::CapitaliseFirst("öLD town-HALL"), "Öld Town-Hall");
}

// A space before a punctuation mark, as in French, must be a no-break space, so that no line begins with the
// mark.
TEST_F(LocalisationTest, NoLineCanBeginWithAPunctuationMark) {
  for (auto& language : Languages()) {
    for (auto& [key, text] : builtInTexts().of(language)) {
      for (const std::string_view mark : {" :", " ;", " !", " ?", " %"}) {
        const size_t at = text.find(mark);
        // Allow a normal space before a percent sign that stands in front of its number, as in the Turkish
        // "%50".
        EXPECT_TRUE(at == text.npos || text[at + 2] == '{') << language.Identifier << ": " << key;
      }
    }
  }
}

// Each text key that is written in a call of L(), LI() or showKey() must exist in the English texts.
TEST_F(LocalisationTest, CodeUsesOnlyTextsThatExist) {
  const std::string& english = resources().lines("Localisation/strings_English")->file->text;
  for (auto& entry : std::filesystem::recursive_directory_iterator("src")) {
    if (!entry.is_regular_file()) continue;
    const std::string code = readFile(entry.path());
    for (const std::string_view call : {"L(", "LI(", "showKey("}) {
      for (size_t at = code.find(call); at != code.npos; at = code.find(call, at + 1)) {
        // Skip names that are longer than the one searched for: EMAIL() is no call of L().
        if (at > 0 && (std::isalnum(code[at - 1]) || code[at - 1] == '_')) continue;
        const std::string_view statement = std::string_view(code).substr(at, code.find(';', at) - at);
        // A call can have several keys: L(isDone ? "DONE" : "OPEN").
        for (size_t quote = statement.find('"'); quote != statement.npos;) {
          const size_t end = statement.find('"', quote + 1);
          const auto key = std::string(statement.substr(quote + 1, end - quote - 1));
          const bool isKey = key.find_first_not_of("ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789_") == key.npos;
          const bool isNumber = key.find_first_not_of("0123456789") == key.npos;
          if (isKey && !isNumber && key.front() != '_' && key.back() != '_')
            EXPECT_NE(english.find("\n" + key + " "), english.npos) << entry.path() << ": " << key;
          quote = end == statement.npos ? end : statement.find('"', end + 1);
        }
      }
    }
  }
}
