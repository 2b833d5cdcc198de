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

using namespace data;

namespace {
const std::string caps = "player m_max_health=0.7\nenemy";

bool holds(const std::string& text, const std::string& part) { return text.find(part) != text.npos; }

struct RemoteBalancingTest : testing::Test {
  Resources builtIn{{"content"}};
  int updates = 0;
  Subscription hears = RemoteBalancingManager::OnBalancingDataUpdated.connect([this] { ++updates; });

  static float leastHealth(RemoteBalancingManager& manager) {
    const DatabaseSystem tables(manager.resources());
    return tables.GetDatabase<DebuffCapDatabase>().GetDefinitionByStringId("player")->m_max_health;
  }
  // A download that changes one table.
  static std::string archive(std::string_view table, const std::string& text) {
    return writeArchive({{std::string(table), text}});
  }
};
}  // namespace

TEST_F(RemoteBalancingTest, ReplacesTheTablesThatItBrings) {
  RemoteBalancingManager manager(builtIn);
  const float before = leastHealth(manager);
  const std::string sent = writeArchive({{std::string(DebuffCapDatabase::table), caps},
                                         {std::string(MenuDatabase::table), "no menus"},
                                         {"ArtResourceObjects/DialogResources", "nobody speaks"}});
  manager.LoadRemoteBalancingData({.tables = sent, .texts = {}}, "1.4.2");
  EXPECT_EQ(leastHealth(manager), 0.7f);
  EXPECT_EQ(RemoteBalancingManager::version().text(), "1.4.2");
  EXPECT_EQ(updates, 1);
  EXPECT_GT(DatabaseSystem(manager.resources()).GetDatabase<MenuDatabase>().Count(), 0);
  EXPECT_EQ(leastHealth(manager), 0.7f);

  // The next start without a download has the built-in tables, and still tells the version.
  RemoteBalancingManager next(builtIn);
  EXPECT_EQ(leastHealth(next), before);
  EXPECT_EQ(RemoteBalancingManager::version().text(), "1.4.2");
}

TEST_F(RemoteBalancingTest, KeepsTheBuiltInTablesWhenTheDownloadIsBad) {
  const std::pair<std::string, std::string> downloads[] = {
      {"PK\x03\x04", "2.0.0"},
      {archive(DebuffCapDatabase::table, "player m_max_health=lots\nenemy"), "2.0.0"},
      {archive(DebuffCapDatabase::table, caps), "two"},
      {R"({"../../etc/passwd":"x"})", "2.0.0"},
      // All of these read right. The code asks for caps of "enemy", other tables name the bullet, and players
      // own gorillas.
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
  }
  EXPECT_EQ(updates, 0);
}

// Whoever sends it out may want what is odd: he is told, and gets it.
TEST_F(RemoteBalancingTest, TakesWhatMayBeMeantAndSaysSo) {
  const std::tuple<std::string_view, std::string, std::string, const char*> odd[] = {
      {CostDatabase::table, "cost_gacha_single             150", "cost_gacha_single 0",
       "cost_gacha_single costs nothing"},
      {MonsterDatabase::table, "m_critChance=0.05", "m_critChance=5", "did you mean 0.05?"},
      {EnemyGroupsDatabase::table, "nuf_combat_jeep_s1_01 1\n  soldier_s1_01 7", "soldier_s1_01 0",
       "first_jeep: this group has no defenders"},
      {MonsterSkillDatabase::table, "m_perkIconResource=glue", "m_perkIconResource=former",
       "there is no sprite 'former'"}};
  for (auto& [table, from, to, doubt] : odd) {
    std::string text = readFile("content/" + std::string(table) + ".txt");
    text.replace(text.find(from), from.size(), to);
    std::string told;
    const auto merged = mergeContent(builtIn, {.tables = archive(table, text), .texts = {}},
                                     [&](const std::string& remark) { told += remark + "\n"; });
    EXPECT_TRUE(merged) << table;
    EXPECT_PRED2(holds, told, doubt);
  }
}

// A row that profiles name or count is never taken out; whatever else changes may change.
TEST_F(RemoteBalancingTest, TakesNothingFromPlayers) {
  const std::string folder = "Data/DatabaseObjects/";
  const auto said = [&](const std::string& table, const auto& change) {
    std::string text = readFile("content/" + folder + table + ".txt");
    change(text);
    const std::string sent = writeArchive({{folder + table, text}});
    try {
      mergeContent(builtIn, {sent, {}}, [](const std::string&) {});
      return std::string("taken");
    } catch (const std::exception& refusal) {
      return std::string(refusal.what());
    }
  };
  const auto replace = [](std::string_view from, std::string_view to) {
    return [=](std::string& text) {
      const size_t at = text.find(from);
      ASSERT_NE(at, text.npos) << from;
      text.replace(at, from.size(), to);
    };
  };
  const auto swap = [&](std::string a, std::string b) {
    return [=](std::string& text) { replace(a, "@")(text), replace(b, a)(text), replace("@", b)(text); };
  };
  const auto halve = [](std::string& text) { text.resize(text.rfind('\n', text.size() * 3 / 4) + 1); };
  EXPECT_PRED2(holds, said("MonsterEvoDatabase", halve), "must stay in its place");
  EXPECT_PRED2(holds, said("MonsterEvoDatabase", swap("\n  3 ", "\n  4 ")), "3 must stay in its place");
  EXPECT_PRED2(holds, said("PetEvoDatabase", halve), "must stay in its place");
  EXPECT_PRED2(holds, said("BossHuntCitiesDatabase", [](std::string& text) { text = "# nothing\n"; }),
               "has no rows");
  const auto loseTail = [](std::string& text) { text.resize(text.rfind('\n', text.size() / 2) + 1); };
  EXPECT_PRED2(holds, said("MapDatabase", loseTail), "the last districts need m_loop");
  const auto forgetVeterans = [](std::string& text) {
    for (size_t at; (at = text.find("=200")) != text.npos;) text.replace(at, 4, "=100");
  };
  EXPECT_PRED2(holds, said("MissionSetsDatabase", forgetVeterans), "for players of rank 101");
  EXPECT_PRED2(holds, said("MonsterSkillDatabase", replace("          hit effect=damage_300\n", "")),
               "a level of surf's harder is missing, or changes nothing");
  EXPECT_PRED2(holds, said("LetterDatabase", replace("welcome", "hello")), "lacks welcome");
  EXPECT_PRED2(holds, said("MissionSetsDatabase", replace("  kill_bosses_3 mission_perks_3\n", "")),
               "brawler_3 lacks kill_bosses_3");
  // Numbers that would cost him something, or the game.
  const std::tuple<const char*, const char*, const char*, const char*> numbers[] = {
      {"CostDatabase", "fomo_small                    30", "fomo_small -30",
       "fomo_small: m_currencyPremium=-30 must not be less than 0"},
      {"DistrictSoftCurrencyDatabase", "0                          0.08", "0 -0.08",
       "must not be less than 0"},
      {"MissionsDatabase", "Play        400", "Play 0", "m_requirement=0 must be more than 0"},
      {"ItemsWeaponDatabase", "m_rarityGroup=1", "m_rarityGroup=6", "there is no rarity for m_rarityGroup=6"},
      {"LimitedTimeOfferDatabase", "m_duration=1d", "m_duration=0",
       "first_time_offer: m_duration=0s must be more"},
  };
  for (auto& [table, from, to, why] : numbers) EXPECT_PRED2(holds, said(table, replace(from, to)), why);
  // What code makes or passes one by one.
  const std::tuple<const char*, const char*, const char*> counts[] = {
      {"EnemyGroupsDatabase", "soldier_s1_01 13", "soldier_s1_01 2000000000"},
      {"CitiesDatabase", "ashfield         2 ", "ashfield 2000000000 "},
      {"BossHuntCalendarDatabase", "Mood_Night_1         2", "Mood_Night_1 2 m_players=2000000000"},
  };
  for (auto& [table, from, to] : counts)
    EXPECT_PRED2(holds, said(table, replace(from, to)), "a whole number from 0 to 1000 expected") << table;
  EXPECT_EQ(said("MissionSetsDatabase", swap("kill_bosses_3", "kill_enemies_3")), "taken");
  EXPECT_EQ(said("CostDatabase", replace("fomo_small                    30", "fomo_small 31")), "taken");
  EXPECT_EQ(said("PlayerLevelDatabase", replace("91            rank_0", "91 \"\"")), "taken")
      << "a rank needs no reward";
}

TEST_F(RemoteBalancingTest, KnowsTheTextsThatComeWithTheTables) {
  const std::string letter = "Data/DatabaseObjects/LetterDatabase";
  const std::string tables =
      writeArchive({{letter, readFile("content/" + letter + ".txt") + "\nparty m_day=3\n"},
                    {"Data/DatabaseObjects/CostDatabse", "fomo_small 3"}});
  const std::string texts = writeArchive(
      {{"Localisation/strings_English",
        "LETTER_PARTY_TITLE Party\nLETTER_PARTY_TEXT Come!\n"
        "HUD_UI_ENEMY_COUNTER \"{0} and {1} left\"\nUI_BUTTON_YES Sure"},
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
  EXPECT_TRUE(unusedTexts(builtIn, *merged).empty());
  const auto slip = writeArchive({{"Localisation/strings_English", "UI_BUTON_YES Sure"}});
  const auto useless = unusedTexts(builtIn, *mergeContent(builtIn, {{}, slip}, tell));
  ASSERT_EQ(useless.size(), 1u);
  EXPECT_PRED2(holds, useless[0], "UI_BUTON_YES; did you mean 'UI_BUTTON_YES'?");
  EXPECT_EQ(all.text(german, "LETTER_PARTY_TEXT"), "Come!");
  EXPECT_EQ(all.text(german, "UI_BUTTON_YES"), "Ja");
  EXPECT_EQ(all.text(english, "UI_BUTTON_YES"), "Sure");
  EXPECT_EQ(all.text(english, "HUD_UI_ENEMY_COUNTER"), "{0} defenders to go");
  EXPECT_EQ(all.text(german, "HUD_UI_ENEMY_COUNTER"), "Noch {0} Verteidiger");
}

// A few lines that are like each other must not fill the memory.
TEST_F(RemoteBalancingTest, NothingGrowsWithoutEnd) {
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
    EXPECT_EQ(error.what(),
              std::string("there is no Data/DatabaseObjects/MonsterCategoryDatabase below content/"));
  }
}

TEST(Version, IsThreeNumbers) {
  EXPECT_EQ(Version::read("1.4.2"), (Version{.Major = 1, .Patch = 4, .Minor = 2}));
  for (auto text : {"", "1", "1.2", "1.2.3.4", "1.2.x", "1..2", "1.2.70000"})
    EXPECT_FALSE(Version::read(text)) << text;
}
