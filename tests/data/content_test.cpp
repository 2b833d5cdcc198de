#include <gtest/gtest.h>

#include "data/balance/achievements.h"
#include "data/balance/boosts.h"
#include "data/balance/shops.h"
#include "data/characters/enemies.h"
#include "data/characters/limits.h"
#include "data/characters/monsters.h"
#include "data/characters/pets.h"
#include "data/characters/prefabs.h"
#include "data/characters/projectiles.h"
#include "data/economy/costs.h"
#include "data/economy/missions.h"
#include "data/economy/offers.h"
#include "data/economy/rewards.h"
#include "data/economy/server_tables.h"
#include "data/economy/squad.h"
#include "data/economy/summons.h"
#include "data/looks/art_resource_system.h"
#include "data/looks/menus.h"
#include "data/skills/skill_tables.h"
#include "data/tables/database_system.h"
#include "data/world/maps.h"
#include "engine/content/check.h"
#include "engine/content/notation.h"
#include "engine/content/resources.h"
#include "engine/formats/csv.h"
#include "engine/system/files.h"
#include "table_text.h"

using namespace data;

// Checks the game's own tables.
namespace {
struct GameDataTest : testing::Test {
  DatabaseSystem tables{resources()};

  // Returns a text such as "ashfield: gorilla": the district's city, and its boss if there is one.
  std::string districtOf(int district, int tutorialDistricts) const {
    const auto campaign = [&](int d) { return d < tutorialDistricts ? Campaign::Tutorial : Campaign::Story; };
    const auto here = campaign(district);
    int bosses = 0;
    for (int d = 0; d < district; ++d)
      bosses += tables.GetMapDatabase(campaign(d)).GetNextMap(d)->m_isBossLevel;
    const CitiesDatabase& cities = tables.GetCitiesDatabase(here);
    const CitiesData& city = *cities.GetCitiesDataForBossKills(bosses);
    if (!tables.GetMapDatabase(here).GetNextMap(district)->m_isBossLevel) return city.m_id;
    const auto boss = cities.IsCityBossDistrict(bosses)
                          ? std::string(city.BossMonster(0))
                          : std::string(tables.getBossListDatabase(here)
                                            .GetNextBoss(bosses - cities.GetCitiesCompleted(bosses))
                                            .m_id);
    return city.m_id + ": " + boss;
  }
};
}  // namespace

// This test prints what the content check says about the mistakes below.
TEST_F(GameDataTest, TheContentCheckNamesEachKindOfMistake) {
  using Change = std::function<void(TableText&)>;
  const auto set = [](std::string row, std::string field, std::string value) -> Change {
    return [=](TableText& table) { table.set(row, field, value); };
  };
  const auto rename = [](std::string row, std::string name) -> Change {
    return [=](TableText& table) { table.rename(row, name); };
  };
  const auto addBefore = [](std::string row, std::string lines) -> Change {
    return [=](TableText& table) { table.addBefore(row, lines); };
  };
  const size_t columns = TableText(EnemyDatabase::table).columns("soldier_s1_01");
  const struct {
    std::string_view file;
    Change mistake;
    std::string problem;
  } mistakes[] = {
      // Mistakes in which a value is missing.
      {LocalOfferDatabase::table, set("frenzy", "m_rewardId", ""), "frenzy: m_rewardId is missing"},
      {SquadStatUpgradeDatabase::table, set("perk_atk_increase_attack_damage_1", "m_unlockCostId", ""),
       "m_unlockCostId is missing"},
      {MonsterLevelDatabase::table, set("2", "m_costId", ""), "2: m_costId is missing"},
      {MissionSetsDatabase::table, addBefore("first_day", "lazy_day m_playerLevelMin=1"),
       "lazy_day: m_missions is missing"},
      {EnemyDatabase::table, [](TableText& table) { table.dropCell("soldier_s1_01", "m_attackDamage"); },
       "soldier_s1_01: " + std::to_string(columns) + " columns and only " + std::to_string(columns - 1) +
           " values"},
      // Mistakes in which a value is 0 or off, but must not be.
      {CostDatabase::table, set("cost_gacha_single", "m_currencyPremium", "0"),
       "cost_gacha_single costs nothing"},
      {"Data/Catalogues/PhonePrices", set("offer_frenzy", "", "0"), "m_euros=0 must be more than 0"},
      {MapDatabase::table, set("0", "m_groupsRequiredToProgress", "0"),
       "m_groupsRequiredToProgress=0 must be more than 0"},
      {ProjectileDatabase::table, set("Rocket", "m_maxLifetime", "0"),
       "Rocket: m_maxLifetime=0 must be more than 0"},
      {MonsterSkillDatabase::table, set("dino/surf", "m_cooldown", "0"),
       "dino/surf: m_cooldown must be more than 0"},
      {GachaContentsMonstersDatabase::table, addBefore("", "defaults m_isUsed=no"),
       "no monster can be summoned: m_isUsed is off in all rows"},
      // Mistakes with a wrong unit, a wrong order, or a value out of range.
      {MonsterDatabase::table, set("moth", "m_critChance", "5"),
       "m_critChance=5 is no share from 0 to 1; did you mean 0.05?"},
      {OnlineConfig::resource, set("", "m_gachaRefreshDelay", "22"),
       "m_gachaRefreshDelay=22: a time with its unit"},
      {StoreIVIDatabase::table,
       [](TableText& table) {
         table.set("potions_2", "m_playerLevelMin", "49").set("potions_2", "m_playerLevelMax", "20");
       },
       "m_playerLevelMin=49 is more than m_playerLevelMax=20"},
      {SaleDatabase::table, set("weekend", "m_days", "6,7"), "m_days=7 is no day of the week"},
      // Misspelt names: the error must suggest the right one.
      {"Data/Config/Notifications", set("NewMissions", "m_deepLink", "ironpace://open/Mission"),
       "did you mean 'ironpace://open/Missions'?"},
      {"Animations/Alien", set("Skill 1", "when", "SKIL1"),
       "SKIL1: no code sets this trigger; did you mean 'SKILL1'?"},
      // Various mistakes, such as a renamed perk without a text for its new name.
      {PerkSkillDatabase::table, rename("perk_skill_skill_2_cooldown", "perk_untold"),
       "no text 'PERK_UNTOLD_NAME'"},
      {BossListDatabase::table, rename("boss_carrier", "bomb_bot_s1_01"), "no text 'BOMB_BOT_S1_01'"},
      {MissionsDatabase::table, set("crit_hits", "m_goalName", "boss_kill_frenzy"),
       "no count in HeroStats measures boss_kill_frenzy"},
      {EnemyLevelDatabase::table, set("10", "m_maxHealthIncrease", "-1"),
       "m_maxHealthIncrease must be more than -1"},
      {PlayerLevelDatabase::table, set("10", "m_xpRequired", "-5"),
       "m_xpRequired=-5 must not be less than 0"},
      {FomoStoreDatabase::table, rename("frenzy_day/fomo_large", "summon_monster"),
       "the price summon_monster of "},
      {CostDatabase::table, set("fomo_medium", "m_currencyPremium", "-50"),
       "fomo_medium: m_currencyPremium=-50 must not be less than 0"},
      {RewardsDatabase::table, set("road_far_gems", "m_currencyPremium", "0"), "road_far_gems gives nothing"},
      {BossHuntCitiesDatabase::table, set("hunt_14", "m_numDistricts", "0"),
       "the cities with m_loop need districts"},
      {RewardsDatabase::table, set("prestige_100", "m_currencyPrestige", "2000000000"),
       "prestige_100: m_currencyPrestige=2000000000 must be at most"},
      {MonsterDatabase::table, [](TableText& table) { table.copy("rabbit", "ostrich"); },
       "nobody can win ostrich"},
      {MonsterSkillDatabase::table, addBefore("rabbit", "ghost like=dino\n  -surf"),
       "ghost must have three skills"},
      {MonsterSkillDatabase::table, [](TableText& table) { table.addBelow("rabbit", "nap"); },
       "nothing can be learnt for rabbit's nap"},
      {MonsterPortraitResources::resource, set("dino", "SkillIcons", "attack"), "dino has more skills than"},
      {MonsterSkillDatabase::table, set("dino/surf/DealDamage hit", "group", "Group3"),
       "dino: surf: DealDamage hit: no action or condition adds characters to Group3"},
      {EnemyGroupsDatabase::table, addBefore("platoon", "ghosts\n  soldier_s1_01 0"),
       "ghosts: this group has no defenders"},
      {MissionSetsDatabase::table, set("first_day/kill_enemies_first", "", ""),
       "first_day/kill_enemies_first: m_rewardId is missing"},
      {MonsterEvoDatabase::table, rename("3", "33"), "MonsterEvoDatabase: 3 must stay in its place"},
  };
  std::map<std::string_view, TableText> tables;
  for (auto& [file, mistake, problem] : mistakes) mistake(tables.try_emplace(file, file).first->second);
  std::map<std::string, std::string> texts;
  for (auto& [file, table] : tables) texts[std::string(file)] = table.text();
  Resources changed(resources(), texts);
  std::string problems;
  for (auto* folder : {"Data/", "Animations/"}) {
    for (auto& problem : checkContent(changed, folder)) problems += problem + "\n";
  }
  std::puts(problems.c_str());
  for (auto& [file, mistake, problem] : mistakes)
    EXPECT_NE(problems.find(problem), problems.npos)
        << "the check does not say '" << problem << "' of " << file;
}

// Defenders without `m_coreBehaviour`, such as `soldier_s1_03`, shoot if they have an attack range.
TEST_F(GameDataTest, ADefenderWithAnAttackRangeNeedsAProjectile) {
  TableText table(EnemyDatabase::table);
  table.set("soldier_s1_03", "m_projectileId", "");
  Resources changed(resources(), {{std::string(EnemyDatabase::table), table.text()}});
  const auto problems = checkContent(changed, EnemyDatabase::table);
  ASSERT_EQ(problems.size(), 1u);
  EXPECT_NE(problems[0].find("soldier_s1_03: its behaviour shoots"), std::string::npos) << problems[0];
}

// Data/Config/Steps must list all rows of the tables that it names, because later versions must keep these
// rows.
TEST_F(GameDataTest, TheStepsFileListsTheLastRowOfEachTable) {
  for (auto& steps : resources().lines("Data/Config/Steps")->items) {
    const std::string listed = readFile(resources().file("Data/Config/Steps", ".txt"));
    EXPECT_NE(listed.find("," + rowNamesIn(resources(), steps.name).back() + "\n"), listed.npos)
        << steps.name;
  }
}

TEST_F(GameDataTest, TheDistrictsStayTheSameWhenTheTutorialEnds) {
  const int tutorial = tables.GetDatabase<Tutorial_MapDatabase>().Count();
  EXPECT_EQ(tutorial, 13);
  for (int district = 0; district < 60; ++district) {
    EXPECT_EQ(districtOf(district, tutorial), districtOf(district, 0)) << district;
  }
  EXPECT_EQ(districtOf(6, tutorial), "ashfield: gorilla");
  EXPECT_EQ(districtOf(7, tutorial), "baymouth");
}

TEST_F(GameDataTest, NoBossComesTwiceInARow) {
  std::string last;
  for (int district = 0; district < 400; ++district) {
    const std::string text = districtOf(district, 0);
    const size_t colon = text.find(": ");
    if (colon == text.npos) continue;
    const std::string boss = text.substr(colon + 2);
    EXPECT_NE(std::exchange(last, boss), boss) << district;
  }
}

TEST_F(GameDataTest, TheTablesHaveAllRowsThatTheCodeNames) {
  const auto expectRows = [](const auto& table, std::initializer_list<const char*> ids) {
    for (auto* id : ids) EXPECT_TRUE(table.GetDefinitionByStringId(id)) << table.table << " " << id;
  };
  expectRows(tables.GetDatabase<CostDatabase>(),
             {"cost_gacha_single", "cost_gacha_multi", "cost_skill_tree_respec"});
  expectRows(tables.GetDatabase<RewardsDatabase>(),
             {"gameplay_gift_reward_soft_currency", "gameplay_ivi_cancel_reward"});
  expectRows(tables.GetDatabase<EnemyDatabase>(),
             {"soldier_s1_01", "boss_mech_v1_s3_01", "boss_mech_v2_s4_01", "boss_mech_v3_s5_01"});
  expectRows(tables.GetDatabase<ProjectileDatabase>(), {"SoldierBullet"});
  expectRows(tables.GetDatabase<SkillEffectDatabase>(), {"immune_to_category"});
  expectRows(tables.GetDatabase<PerkSkillDatabase>(), {"berserk_attack_speed", "berserk_movement_speed",
                                                       "berserk_debuff_enemies", "deny_skill_crit_boost"});
  expectRows(tables.GetDatabase<MoodDatabase>(), {"Mood_BossDefault", "Mood_Frenzy_1", "Mood_Frenzy_Boss_1",
                                                  "Mood_Gacha", "Mood_EveningSunny_1"});
  expectRows(tables.GetDatabase<PetDatabase>(), {"comet"});
  expectRows(tables.GetDatabase<MenuDatabase>(), {"StackedPopupMenu", "GachaCeremony"});

  // Each monster has skills, pictures and a template.
  const ArtResourceSystem art(resources());
  for (auto& monster : tables.GetDatabase<MonsterDatabase>()) {
    const auto* skills = tables.GetDatabase<MonsterSkillDatabase>().GetDefinitionByStringId(monster.m_id);
    ASSERT_TRUE(skills) << monster.m_id;
    for (auto& skill : skills->m_skills)
      EXPECT_EQ(skill.m_skillTree.size(), 5u) << monster.m_id << " " << skill.m_id;
    EXPECT_TRUE(art.MonsterPortraits.GetResource(monster.m_id)) << monster.m_id;
    EXPECT_TRUE(art.RewardItems.GetResourceForMonster(monster.m_id)) << monster.m_id;
  }
  const auto expectTemplates = [](const auto& table) {
    for (auto& row : table) EXPECT_NE(prefabOf(row.m_id), CharacterPrefab::UNSPECIFIED) << row.m_id;
  };
  expectTemplates(tables.GetDatabase<MonsterDatabase>());
  for (auto& row : tables.GetDatabase<EnemyDatabase>())
    EXPECT_NE(prefabOf(row), CharacterPrefab::UNSPECIFIED) << row.m_id;
  expectTemplates(tables.GetDatabase<PetDatabase>());
  for (auto& perk : tables.GetDatabase<SquadStatUpgradeDatabase>())
    EXPECT_NE(perk.costId(3), "") << perk.m_id;
  // A monster has 22 steps of evolution, numbered from 1.
  EXPECT_EQ(tables.GetDatabase<MonsterEvoDatabase>().Count(), 22);

  EXPECT_EQ(App::ConfigShops::VENDOR_SHOP_ENTRIES().size(), 208u);
  EXPECT_EQ(App::ConfigAchievements::SHARED_DATA().size(), 10u);
  for (const auto type : App::ConfigBoosts::ALL_BOOSTS)
    EXPECT_EQ(App::ConfigBoosts::SHARED_DATA(type).m_id, type);
  EXPECT_EQ(App::ConfigBoosts::SHARED_DATA(BoostType::Speed).BaseStat2, BaseStatProperty::AttacksPerSecond);
  EXPECT_EQ(resources().load<OnlineConfig>(OnlineConfig::resource).m_startingMonsters.at(0).MonsterId,
            "dino");
}

TEST_F(GameDataTest, RowsOfRuleFilesAreNumberedFromOne) {
  for (auto [file, rows] : {std::pair("JDW/Rules/Dungeon-Instances", 89), {"JDW/Rules/Rules-LevelUp", 200}}) {
    const CsvGrid grid = CsvUtils::Deserialize(readFile(resources().file(file, ".csv")));
    for (int row = 0; row < rows; ++row) EXPECT_EQ(grid.cell(0, row), std::to_string(row + 1)) << file;
    EXPECT_EQ(grid.cell(0, rows), "") << file;
  }
}
