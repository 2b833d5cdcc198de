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

using namespace data;

// The game's own tables, as they are played.
namespace {
struct GameDataTest : testing::Test {
  DatabaseSystem tables{resources()};

  // What a district is, told as the run flow tells it: the tutorial's tables as long as it lasts.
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

// A mistake of each kind, and what the check says of it: build/check/tests --gtest_filter=*Slips* prints it.
// Players would meet each of them.
TEST_F(GameDataTest, CheckNamesSlipsOfEachKind) {
  const struct {
    std::string_view file;
    std::string before, after, problem;
  } slips[] = {
      // left out
      {LocalOfferDatabase::table, " m_rewardId=offer_frenzy", "", "frenzy: m_rewardId is missing"},
      {SquadStatUpgradeDatabase::table, "perk_1_1        perk_1_2,", "\"\" perk_1_2,",
       "m_unlockCostId is missing"},
      {MonsterLevelDatabase::table, "\n  2           xp_potions_1", "\n  2 \"\"", "2: m_costId is missing"},
      {MissionSetsDatabase::table, "\nfirst_day ", "\nlazy_day m_playerLevelMin=1\nfirst_day ",
       "lazy_day: m_missions is missing"},
      {EnemyDatabase::table, "0.86            0.8 ", "0.8 ", "soldier_s1_01: 8 columns and only 7 values"},
      // nothing where something must be
      {CostDatabase::table, "cost_gacha_single             150", "cost_gacha_single 0",
       "cost_gacha_single costs nothing"},
      {"Data/Catalogues/PhonePrices", "offer_frenzy      1.99", "offer_frenzy 0",
       "m_euros=0 must be more than 0"},
      {MapDatabase::table, "Mood_Garden_1        52 ", "Mood_Garden_1 0 ",
       "m_groupsRequiredToProgress=0 must be more than 0"},
      {ProjectileDatabase::table, "m_isHoming=yes m_maxLifetime=3", "m_isHoming=yes m_maxLifetime=0",
       "Rocket: m_maxLifetime=0 must be more than 0"},
      {MonsterSkillDatabase::table, "surf  m_cooldown=9", "surf m_cooldown=0",
       "dino/surf: m_cooldown must be more than 0"},
      {GachaContentsMonstersDatabase::table, "\ngorilla", "\ndefaults m_isUsed=no\ngorilla",
       "no monster can be summoned: m_isUsed is off in all rows"},
      // another unit, the wrong way round, out of range
      {MonsterDatabase::table, "m_critChance=0.05", "m_critChance=5",
       "m_critChance=5 is no share from 0 to 1; did you mean 0.05?"},
      {OnlineConfig::resource, "m_gachaRefreshDelay=22h", "m_gachaRefreshDelay=22",
       "m_gachaRefreshDelay=22: a time with its unit"},
      {StoreIVIDatabase::table, "20                49", "49 20",
       "m_playerLevelMin=49 is more than m_playerLevelMax=20"},
      {SaleDatabase::table, "m_days=0,6", "m_days=6,7", "m_days=7 is no day of the week"},
      // misspelt
      {"Data/Config/Notifications", "open/Missions", "open/Mission",
       "did you mean 'ironpace://open/Missions'?"},
      {"Animations/Alien", "when=SKILL1", "when=SKIL1",
       "SKIL1: no code sets this trigger; did you mean 'SKILL1'?"},
      // forgotten elsewhere
      {PerkSkillDatabase::table, "perk_skill_skill_2_cooldown ", "perk_untold ",
       "no text 'PERK_UNTOLD_NAME'"},
      {BossListDatabase::table, "- boss_carrier ", "- bomb_bot_s1_01 ", "no text 'BOMB_BOT_S1_01'"},
      {MissionsDatabase::table, " crit_hits              Exp", " boss_kill_frenzy  Exp",
       "no count in HeroStats measures boss_kill_frenzy"},
      {EnemyLevelDatabase::table, "\n  10   ", "\n  10 -1 -1 0 -1 1\n  11 ",
       "m_maxHealthIncrease must be more than -1"},
      {PlayerLevelDatabase::table, "  52  ", "  -5  ", "m_xpRequired=-5 must not be less than 0"},
      {FomoStoreDatabase::table, "fomo_large ", "summon_monster ", "nobody can pay summon_monster"},
      {CostDatabase::table, "fomo_medium                   ", "fomo_medium -",
       "fomo_medium: m_currencyPremium=-50 must not be less than 0"},
      {RewardsDatabase::table, "m_potionFrenzy=5", "m_potionFrenzy=0", "road_far_frenzies gives nothing"},
      {MonsterDatabase::table, "\n  rabbit ", "\n  penguin monster_category_3 Type2 1 1 1 0 1\n  rabbit ",
       "nobody can win penguin"},
      {MonsterSkillDatabase::table, "\nrabbit\n", "\nghost like=dino\n  -surf\nrabbit\n  nap\n",
       "ghost must have three skills"},
      {MonsterSkillDatabase::table, "\nrabbit\n", "\nrabbit\n", "nothing can be learnt for rabbit's nap"},
      {MonsterPortraitResources::resource, "SkillIcons=", "SkillIcons=attack # ",
       "dino has more skills than"},
      {MonsterSkillDatabase::table, "DealDamage hit ", "DealDamage hit group=Group3 ",
       "dino: surf: DealDamage hit: nobody is ever in Group3"},
      {EnemyGroupsDatabase::table, "soldier_s1_01 13", "soldier_s1_01 0",
       "patrol: this group has no defenders"},
      {MissionSetsDatabase::table, " kill_enemies mission_coins", " kill_enemies",
       "first_day/kill_enemies: m_rewardId is missing"},
      {MonsterEvoDatabase::table, "\n  3 ", "\n  33 ", "MonsterEvoDatabase: 3 must stay in its place"},
  };
  std::map<std::string, std::string> texts;
  for (auto& slip : slips) {
    std::string& text = texts[std::string(slip.file)];
    if (text.empty()) text = readFile(resources().file(slip.file, ".txt"));
    const size_t at = text.find(slip.before);
    ASSERT_NE(at, text.npos) << slip.before;
    text.replace(at, slip.before.size(), slip.after);
  }
  Resources changed(resources(), texts);
  std::string problems;
  for (auto* folder : {"Data/", "Animations/"}) {
    for (auto& problem : checkContent(changed, folder)) problems += problem + "\n";
  }
  std::puts(problems.c_str());
  for (auto& slip : slips)
    EXPECT_NE(problems.find(slip.problem), problems.npos) << slip.problem << "\n" << problems;
}

// Else nobody would notice when the next version lacks it.
TEST_F(GameDataTest, ANewStepIsOnTheListOfThoseThatStay) {
  for (auto& steps : resources().lines("Data/Config/Steps")->items) {
    const std::string listed = readFile(resources().file("Data/Config/Steps", ".txt"));
    EXPECT_NE(listed.find("," + rowsIn(resources(), steps.name).back() + "\n"), listed.npos) << steps.name;
  }
}

TEST_F(GameDataTest, TheCampaignDoesNotJumpWhereTheTutorialEnds) {
  const int tutorial = tables.GetDatabase<Tutorial_MapDatabase>().Count();
  EXPECT_EQ(tutorial, 13);
  for (int district = 0; district < 60; ++district) {
    EXPECT_EQ(districtOf(district, tutorial), districtOf(district, 0)) << district;
  }
  EXPECT_EQ(districtOf(6, tutorial), "ashfield: gorilla");
  EXPECT_EQ(districtOf(7, tutorial), "baymouth");
}

TEST_F(GameDataTest, HoldsWhatTheRulesAskForByName) {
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

  // Every monster has its template, skills and pictures.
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
  for (auto& row : tables.GetDatabase<EnemyDatabase>()) {  // helpers say whose template they use
    const bool isKnown = prefabOf(row.m_id) != CharacterPrefab::UNSPECIFIED;
    EXPECT_TRUE(isKnown || row.m_prefab != CharacterPrefab::UNSPECIFIED) << row.m_id;
  }
  expectTemplates(tables.GetDatabase<PetDatabase>());
  for (auto& perk : tables.GetDatabase<SquadStatUpgradeDatabase>())
    EXPECT_EQ(perk.m_upgradeCostIds.size(), 5u);
  // Rows 0 to 21 are read for monsters and for the bosses of cities.
  EXPECT_EQ(tables.GetDatabase<MonsterEvoDatabase>().Count(), 22);

  EXPECT_EQ(VendorShopEntries().size(), 208u);
  EXPECT_EQ(Achievements().size(), 10u);
  for (auto& one : Boosts()) EXPECT_EQ(&boost(one.m_id), &one);
  EXPECT_EQ(boost(BoostType::Speed).BaseStat2, BaseStatProperty::AttacksPerSecond);
  EXPECT_EQ(resources().load<OnlineConfig>(OnlineConfig::resource).m_startingMonsters.at(0).m_monsterId,
            "dino");
}

TEST_F(GameDataTest, RuleFilesCountFromOne) {
  for (auto [file, rows] : {std::pair("JDW/Rules/Dungeon-Instances", 89), {"JDW/Rules/Rules-LevelUp", 200}}) {
    const CsvGrid grid(readFile(resources().file(file, ".csv")));
    for (int row = 0; row < rows; ++row) EXPECT_EQ(grid.cell(0, row), std::to_string(row + 1)) << file;
    EXPECT_EQ(grid.cell(0, rows), "") << file;
  }
}
