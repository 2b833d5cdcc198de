#include "data/tables/remote_balancing.h"

#include <gtest/gtest.h>

#include "../error_of.h"
#include "data/characters/enemies.h"
#include "data/characters/limits.h"
#include "data/characters/monsters.h"
#include "data/characters/projectiles.h"
#include "data/economy/costs.h"
#include "data/economy/missions.h"
#include "data/economy/rewards.h"
#include "data/localisation/string_tables.h"
#include "data/looks/menus.h"
#include "data/skills/skill_tables.h"
#include "data/tables/archive.h"
#include "data/tables/database_system.h"
#include "engine/system/files.h"
#include "table_text.h"

using namespace data;

namespace {
const std::string caps = "player m_max_health=0.7\nenemy";

bool holds(const std::string& text, const std::string& part) { return text.find(part) != text.npos; }

struct RemoteBalancingTest : testing::Test {
  Resources builtIn{{"content"}};
  int updates = 0;
  Subscription hears = RemoteBalancingManager::OnBalancingDataUpdated.connect([this] { ++updates; });

  static float leastHealth(RemoteBalancingManager& manager) {
    const DatabaseSystem tables(manager.activeContent());
    return tables.GetDatabase<DebuffCapDatabase>().GetDefinitionByStringId("player")->m_max_health;
  }
  // Returns a download that changes one table.
  static std::string archive(std::string_view table, const std::string& text) {
    return writeArchiveAsJson({{std::string(table), text}});
  }
};
}  // namespace

TEST_F(RemoteBalancingTest, ADownloadReplacesItsTables) {
  RemoteBalancingManager manager(builtIn);
  const float before = leastHealth(manager);
  const std::string sent = writeArchiveAsJson({{std::string(DebuffCapDatabase::table), caps},
                                               {std::string(MenuDatabase::table), "no menus"},
                                               {"ArtResourceObjects/DialogResources", "nobody speaks"}});
  manager.LoadRemoteBalancingData({.tables = sent, .texts = {}}, "1.4.2");
  EXPECT_EQ(leastHealth(manager), 0.7f);
  EXPECT_EQ(RemoteBalancingManager::version().text(), "1.4.2");
  EXPECT_EQ(updates, 1);
  EXPECT_GT(DatabaseSystem(manager.activeContent()).GetDatabase<MenuDatabase>().Count(), 0);
  EXPECT_EQ(leastHealth(manager), 0.7f);

  // After a restart, the built-in tables are used, but the version of the last download is still known.
  RemoteBalancingManager next(builtIn);
  EXPECT_EQ(leastHealth(next), before);
  EXPECT_EQ(RemoteBalancingManager::version().text(), "1.4.2");
}

TEST_F(RemoteBalancingTest, AnInvalidDownloadIsIgnored) {
  const std::pair<std::string, std::string> downloads[] = {
      {"PK\x03\x04", "2.0.0"},
      {archive(DebuffCapDatabase::table, "player m_max_health=lots\nenemy"), "2.0.0"},
      {archive(DebuffCapDatabase::table, caps), "two"},
      {R"({"../../etc/passwd":"x"})", "2.0.0"},
      // The next three tables each lack a needed row: "enemy", SoldierBullet, or the gorilla that a player
      // may own.
      {archive(DebuffCapDatabase::table, "player m_max_health=0.7"), "2.0.0"},
      {archive(ProjectileDatabase::table, "Rocket"), "2.0.0"},
      {archive(MonsterDatabase::table, "dino m_category=monster_category_1 m_maxHealth=7"), "2.0.0"},
  };
  const Version before = RemoteBalancingManager::version();
  for (auto& [archive, version] : downloads) {
    RemoteBalancingManager manager(builtIn);
    manager.LoadRemoteBalancingData({.tables = archive, .texts = {}}, version);
    EXPECT_NE(leastHealth(manager), 0.7f) << archive;
    EXPECT_EQ(RemoteBalancingManager::version(), before);
    EXPECT_EQ(loggedErrors("The downloaded tables and texts are not used"), 1);
  }
  EXPECT_EQ(updates, 0);
}

TEST_F(RemoteBalancingTest, LikelyMistakesAreAcceptedWithAWarning) {
  std::vector<std::tuple<std::string_view, TableText, const char*>> odd;
  const auto add = [&](std::string_view table, const char* warning) -> TableText& {
    return std::get<TableText>(odd.emplace_back(table, TableText(table), warning));
  };
  add(CostDatabase::table, "cost_gacha_single costs nothing")
      .set("cost_gacha_single", "m_currencyPremium", "0");
  add(MonsterDatabase::table, "did you mean 0.05?").set("moth", "m_critChance", "5");
  add(EnemyGroupsDatabase::table, "ghosts: this group has no defenders")
      .addBefore("platoon", "ghosts\n  soldier_s1_01 0");
  add(MonsterSkillDatabase::table, "there is no sprite 'former'")
      .set("stickier", "m_perkIconResource", "former");
  for (auto& [table, changed, warning] : odd) {
    std::string told;
    const auto merged = mergeContent(builtIn, {.tables = archive(table, changed.text()), .texts = {}},
                                     [&](const std::string& remark) { told += remark + "\n"; });
    EXPECT_TRUE(merged) << table;
    EXPECT_PRED2(holds, told, warning);
  }
}

// Downloaded tables must keep the rows to which profiles refer. Their numbers must not take anything from
// players or stop the game.
TEST_F(RemoteBalancingTest, TablesThatWouldTakeSomethingFromPlayersAreRefused) {
  const std::string folder = "Data/DatabaseObjects/";
  const auto answerTo = [&](const std::string& table, std::string text) {
    const std::string sent = writeArchiveAsJson({{folder + table, std::move(text)}});
    try {
      mergeContent(builtIn, {sent, {}}, [](const std::string&) {});
      return std::string("taken");
    } catch (const std::exception& refusal) {
      return std::string(refusal.what());
    }
  };
  const auto said = [&](const std::string& table, const auto& change) {
    TableText text(folder + table);
    change(text);
    return answerTo(table, text.text());
  };
  const auto set = [](std::string row, std::string field, std::string value) {
    return [=](TableText& table) { table.set(row, field, value); };
  };
  const auto swap = [](std::string a, std::string b) { return [=](TableText& table) { table.swap(a, b); }; };
  const auto remove = [](std::string row) { return [=](TableText& table) { table.remove(row); }; };
  // Returns the beginning of a table: whole lines, up to this share of its text.
  const auto part = [&](const std::string& table, double share) {
    const std::string text = TableText(folder + table).text();
    return text.substr(0, text.rfind('\n', size_t(double(text.size()) * share)) + 1);
  };
  for (const std::string table : {"MonsterEvoDatabase", "PetEvoDatabase"})
    EXPECT_PRED2(holds, answerTo(table, part(table, 0.75)), "must stay in its place");
  EXPECT_PRED2(holds, said("MonsterEvoDatabase", swap("3", "4")), "3 must stay in its place");
  EXPECT_PRED2(holds, answerTo("BossHuntCitiesDatabase", "# nothing\n"), "has no rows");
  EXPECT_PRED2(holds, answerTo("MapDatabase", part("MapDatabase", 0.3)), "the last districts need m_loop");
  std::string forVeterans = TableText(folder + "MissionSetsDatabase").text();
  for (size_t at; (at = forVeterans.find("=200")) != forVeterans.npos;) forVeterans.replace(at, 4, "=100");
  EXPECT_PRED2(holds, answerTo("MissionSetsDatabase", forVeterans), "for players of rank 101");
  EXPECT_PRED2(holds, said("MonsterSkillDatabase", remove("dino/surf/harder/1/hit")),
               "a level of surf's harder is missing, or changes nothing");
  EXPECT_PRED2(holds, said("LetterDatabase", [](TableText& table) { table.rename("welcome", "hello"); }),
               "lacks welcome");
  EXPECT_PRED2(holds, said("MissionSetsDatabase", remove("brawler_3/kill_bosses_3")),
               "brawler_3 lacks kill_bosses_3");
  // Harmful changes to numbers: table, row, field, value, and the error that refuses the change.
  const std::tuple<const char*, const char*, const char*, const char*, const char*> numbers[] = {
      {"CostDatabase", "fomo_small", "m_currencyPremium", "-30",
       "fomo_small: m_currencyPremium=-30 must not be less than 0"},
      {"DistrictSoftCurrencyDatabase", "0", "m_softCurrencyPerDistrictIncrease", "-0.08",
       "must not be less than 0"},
      {"MissionsDatabase", "kill_enemies", "m_requirement", "0", "m_requirement=0 must be more than 0"},
      {"ItemsWeaponDatabase", "defaults", "m_rarityGroup", "6", "there is no rarity for m_rarityGroup=6"},
      {"LimitedTimeOfferDatabase", "first_time_offer", "m_duration", "0",
       "first_time_offer: m_duration=0s must be more"},
  };
  for (auto& [table, row, field, value, refusal] : numbers)
    EXPECT_PRED2(holds, said(table, set(row, field, value)), refusal);
  // These fields are numbers of things that the game creates or loops over. A huge number must be refused.
  const std::tuple<const char*, const char*, const char*> counts[] = {
      {"EnemyGroupsDatabase", "patrol/soldier_s1_01", ""},
      {"CitiesDatabase", "ashfield", "m_numDistricts"},
      {"BossHuntCalendarDatabase", "jan_01", "m_players"},
  };
  for (auto& [table, row, field] : counts)
    EXPECT_PRED2(holds, said(table, set(row, field, "2000000000")), "a whole number from 0 to 1000 expected")
        << table;
  EXPECT_EQ(said("MissionSetsDatabase", swap("kill_bosses_3", "kill_enemies_3")), "taken");
  EXPECT_EQ(said("CostDatabase", set("fomo_small", "m_currencyPremium", "31")), "taken");
  EXPECT_EQ(said("PlayerLevelDatabase", set("4", "m_rewardId", "")), "taken") << "a rank needs no reward";
}

TEST_F(RemoteBalancingTest, TextsOfADownloadAreMergedAndChecked) {
  const std::string letter = "Data/DatabaseObjects/LetterDatabase";
  const std::string tables =
      writeArchiveAsJson({{letter, readFile("content/" + letter + ".txt") + "\nparty m_day=3\n"},
                          {"Data/DatabaseObjects/CostDatabse", "fomo_small 3"}});
  const std::string texts = writeArchiveAsJson(
      {{"Localisation/strings_English",
        "LETTER_PARTY_TITLE Party\nLETTER_PARTY_TEXT Come!\n"
        "HUD_UI_ENEMY_COUNTER \"{0} and {1} left\"\nUI_BUTTON_YES \"By all means\""},
       {"Localisation/strings_German", "LETTER_PARTY_TITLE Fest\nHUD_UI_ENEMY_COUNTER \"Noch {0\""},
       {"Localisation/strings_Klingon", "UI_BUTTON_YES HIja"}});
  std::vector<std::string> told;
  const auto tell = [&](std::string line) { told.push_back(std::move(line)); };
  EXPECT_THROW(mergeContent(builtIn, {tables, {}}, tell), std::runtime_error);
  told.clear();
  const auto merged = mergeContent(builtIn, {tables, texts}, tell);
  const char* expected[] = {"CostDatabse; did you mean", "strings_Klingon",
                            "strings_English: HUD_UI_ENEMY_COUNTER stays",
                            "strings_German: HUD_UI_ENEMY_COUNTER stays"};
  ASSERT_EQ(told.size(), std::size(expected));
  for (size_t i = 0; i < told.size(); ++i) EXPECT_PRED2(holds, told[i], expected[i]);
  Dictionary all(*merged);
  const auto& german = *GetLanguageInfo("German");
  const auto& english = Languages().front();
  EXPECT_EQ(all.text(german, "LETTER_PARTY_TITLE"), "Fest");
  EXPECT_TRUE(warningsAboutUnusedTexts(builtIn, *merged).empty());
  const auto slip = writeArchiveAsJson({{"Localisation/strings_English", "UI_BUTON_YES Sure"}});
  const auto useless = warningsAboutUnusedTexts(builtIn, *mergeContent(builtIn, {{}, slip}, tell));
  ASSERT_EQ(useless.size(), 1u);
  EXPECT_PRED2(holds, useless[0], "UI_BUTON_YES; did you mean 'UI_BUTTON_YES'?");
  EXPECT_EQ(all.text(german, "LETTER_PARTY_TEXT"), "Come!");
  EXPECT_EQ(all.text(english, "UI_BUTTON_YES"), "By all means");
  Dictionary before(builtIn);
  EXPECT_EQ(all.text(german, "UI_BUTTON_YES"), before.text(german, "UI_BUTTON_YES"));
  for (const auto* language : {&english, &german})
    EXPECT_EQ(all.text(*language, "HUD_UI_ENEMY_COUNTER"), before.text(*language, "HUD_UI_ENEMY_COUNTER"));
}

// A row with `like=` can copy a whole table. Eight tables, each with ten copies of the previous one, have 100
// million rows.
TEST_F(RemoteBalancingTest, RowsThatCopyEachOtherCannotFillTheMemory) {
  Archive files;
  constexpr std::string_view names[] = {"CostDatabase",     "RewardsDatabase", "CraftingDatabase",
                                        "MissionsDatabase", "SaleDatabase",    "ProductDatabase",
                                        "LetterDatabase",   "MapDatabase"};
  std::string before, deep;
  for (const auto name : names) {
    std::string text;
    for (int i = 0; i < 10; ++i)
      text += "x" + std::to_string(i) + (before.empty() ? " 1 2 3\n" : " like=" + before + "\n");
    before = "Data/DatabaseObjects/" + std::string(name);
    files[before] = text;
  }
  for (int i = 0; i < 60; ++i) deep += std::string(size_t(i) * 2, ' ') + "x\n";
  files["Data/Deep"] = deep;
  const Resources given(builtIn, files);
  EXPECT_PRED2(holds, errorOf([&] { given.lines(before); }), "Database.txt:");
  EXPECT_PRED2(holds, errorOf([&] { given.lines(before); }), "grow too large");
  EXPECT_PRED2(holds, errorOf([&] { given.lines("Data/Deep"); }),
               "Data/Deep.txt:52: indented by more than 50 levels");
}

TEST_F(RemoteBalancingTest, AMissingTableIsNamed) {
  Resources empty;
  try {
    DatabaseSystem{empty};
    FAIL();
  } catch (const std::exception& error) {
    EXPECT_PRED2(holds, error.what(), "there is no Data/DatabaseObjects/");
  }
}

TEST(Version, IsParsedFromExactlyThreeNumbers) {
  EXPECT_EQ(Version::read("1.4.2"), (Version{.Major = 1, .Patch = 4, .Minor = 2}));
  for (auto text : {"", "1", "1.2", "1.2.3.4", "1.2.x", "1..2", "1.2.70000"})
    EXPECT_FALSE(Version::read(text)) << text;
}
