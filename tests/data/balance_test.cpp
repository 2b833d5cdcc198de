#include <gtest/gtest.h>

#include "data/balance/curves.h"
#include "data/balance/progression.h"
#include "data/balance/shops.h"
#include "data/economy/costs.h"
#include "data/economy/missions.h"
#include "data/economy/offers.h"
#include "data/economy/prestige.h"
#include "data/economy/rewards.h"
#include "data/enums/chest_type.h"
#include "data/enums/menu_type.h"
#include "data/enums/resource_type.h"
#include "data/enums/shop_entry_type.h"
#include "data/looks/menus.h"
#include "data/looks/monster_art.h"
#include "data/looks/reward_art.h"
#include "data/looks/screen_art.h"
#include "data/world/boss_hunts.h"

using namespace data;
using namespace App::ConfigMeta;

TEST(BalanceFormulas, ReturnKnownValues) {
  EXPECT_EQ(SkillUpgradeDustCost(0), 15);
  EXPECT_EQ(SkillUpgradeDustCost(3), 30);
  EXPECT_EQ(SkillUpgradeDamageBonus(0), 0);
  EXPECT_EQ(SkillUpgradeDamageBonus(3), 1);
  EXPECT_EQ(ItemEvolveCurve(5), 8);
  EXPECT_EQ(RetirementTokenReward(19), 2);
  EXPECT_EQ(RetirementTokenReward(20), 1);
  EXPECT_EQ(BossCoinDropCurve(1, false), 0);
  EXPECT_TRUE(IsSpecialBossChest(ChestType::Special010));
  EXPECT_FALSE(IsSpecialBossChest(ChestType::EventChristmas));
  EXPECT_TRUE(IsBossChest(ChestType::EventChristmas));
  EXPECT_FALSE(IsBossChest(ChestType::MysteryStandard));

  EXPECT_EQ(ProgressValueCurveFloor(0), 0);
  EXPECT_EQ(ProgressValueCurveFloor(7), 1);
  EXPECT_EQ(GetBossDifficultyMultipler(5, 0), 0.4);
  EXPECT_EQ(GetBossDifficultyMultipler(5, 1), 1);
  EXPECT_EQ(PlayerUpgradeCostCurve(3), 225);
  AugmentationData augmentation;
  EXPECT_EQ(GetAugmentationPrice(augmentation), 1);
  augmentation.m_price = 2.5;
  EXPECT_EQ(GetAugmentationPrice(augmentation), 2);
  EXPECT_EQ(PlayerUpgradePowerBonusModifier(0), 0);
  EXPECT_EQ(PlayerUpgradePowerBonusModifier(1), 0.21875f);
  EXPECT_EQ(GetPartialRetirementStartingFloor(99), 55);
  EXPECT_EQ(GetRetirementBoostTargetFloor(0, 200), 10);
  for (int i = 0; i < 20; ++i) {
    const int floor = GetRetirementBoostTargetFloor(1, 200);
    EXPECT_TRUE(floor % 3 == 0 && floor >= 120 && floor <= 140) << floor;
    EXPECT_EQ(GetRetirementBoostTargetFloor(1, 1), 1);
  }
}

TEST(BalanceFormulas, MakeCertainBossesDropFrenzyPotionsAndBoxes) {
  const NextBossFloor everySeventh = [](int floor) { return (floor + 6) / 7 * 7; };
  EXPECT_EQ(GetNextGuaranteedFrenzyPotionDropFloor(everySeventh, 5), 63);
  EXPECT_EQ(GetNextGuaranteedFrenzyPotionDropFloor(everySeventh, 64), 126);
  EXPECT_TRUE(BossShouldDropFrenzyPotionAtFloor(everySeventh, 63));
  EXPECT_FALSE(BossShouldDropFrenzyPotionAtFloor(everySeventh, 70));
  EXPECT_FALSE(BossShouldDropFrenzyPotionAtFloor([](int) { return std::nullopt; }, 70));
  EXPECT_EQ(GetNextGuaranteedRewardBoxDropFloor(everySeventh, 5), 35);
  EXPECT_TRUE(BossShouldDropRewardBoxAtFloor(everySeventh, 98));
}

TEST(ShopBundles, AreSizedByUpgradeCostsAndTokenGains) {
  ShopEntry bundle;
  bundle.m_size = 4;
  const UpgradeCost dear = [](double upgrades, double) { return upgrades * 1000.5; };
  const UpgradeCost cheap = [](double upgrades, double) { return upgrades; };
  EXPECT_EQ(CoinBundleSize(bundle, dear), 4002);
  EXPECT_EQ(CoinBundleSize(bundle, cheap), 600);
  EXPECT_EQ(HighestFloorCoins(cheap), 600);
  // Each coin bundle pays for the next 4 upgrades. The second is larger because later upgrades cost more.
  const UpgradeCost dearer = [](double upgrades, double coins) { return upgrades * 1000 + coins; };
  EXPECT_EQ(App::ConfigShops::CalculateCoinBundleSize(bundle, dearer, 0), 0);
  EXPECT_EQ(App::ConfigShops::CalculateCoinBundleSize(bundle, dearer, 2), 4000 + 8000);
  EXPECT_EQ(CoinBundleSizeAlternative(2.5, 4), 10);
  EXPECT_EQ(CoinBundleSizeAlternative(0, 4), 1);
  bundle.m_isFixedSize = true;
  EXPECT_EQ(CoinBundleSize(bundle, dear), 4);

  bundle.m_size = 1;
  bundle.m_minimum = 20;
  const std::pair<double, double> tokens[] = {{1234, 1200}, {1250, 1200}, {1350, 1400}, {3, 20}};
  for (auto [gain, size] : tokens) EXPECT_DOUBLE_EQ(TokenBundleSize(bundle, gain), size) << gain;

  bundle.m_size = 2.9;
  bundle.Type = ShopEntryType::ReviveBundle;
  EXPECT_EQ(bundle.amount(), 2);
  bundle.Type = ShopEntryType::MegaBoxBundle;
  EXPECT_EQ(bundle.amount(), 2.9);
}

TEST(Missions, FindTheirKindInTheTextOfTheGoal) {
  const std::pair<std::string_view, std::optional<MissionKind>> goals[] = {
      {"kill_enemies", MissionKind::KillEnemies},
      {"kill__enemies", MissionKind::KillEnemies},
      {"collect_offline_coins", MissionKind::CollectOfflineCoins},
      {"kill_", {}},
      {"win", {}},
      {"", {}}};
  for (auto& [text, kind] : goals) {
    MissionGoal goal;
    EXPECT_EQ(goal.parse(text), kind.has_value()) << text;
    if (kind) EXPECT_EQ(goal.kind, *kind) << text;
  }
  MissionGoal goal;
  goal.parse("multi_destroy");
  EXPECT_EQ(goal.description(), "MISSION_MULTI_DESTROY_DESC");
}

TEST(Missions, RewardsShowTheirAmount) {
  EXPECT_EQ(App::ConfigMissions::GetMissionRewardTitle({}, 0), "");
  EXPECT_EQ(App::ConfigMissions::GetMissionRewardTitle({}, 25), "25");
  EXPECT_EQ(App::ConfigMissions::GetMissionRewardTitle("+3", 25), "3");
  EXPECT_EQ(App::ConfigMissions::GetMissionRewardTitle("", 25), "1");
}

TEST(Prestige, PricesValuesAndMilestonesAreFoundInTheirTables) {
  const CostDatabase costs({{.m_id = "a", .m_currencyPrestige = 5}, {.m_id = "b", .m_currencyPrestige = 9}});
  const PrestigeBuffCostDatabase prices({{1, "a"}, {10, "b"}, {20, "nowhere"}});
  const std::pair<int, int> tokens[] = {{0, INT_MAX}, {1, 5}, {9, 5}, {10, 9}, {25, INT_MAX}};
  for (auto [level, price] : tokens) EXPECT_EQ(prices.tokens(level, costs), price) << level;

  PrestigeBuffValuesData first;
  first.m_maxHealth = 0.2f;
  const PrestigeBuffValuesDatabase values({first});
  EXPECT_EQ(values.GetPrestigeBuffValueFromBuffId("buff_max_health", 1), 0.2f);
  EXPECT_EQ(values.GetPrestigeBuffValueFromBuffId("buff_max_health", 0), 0);
  EXPECT_EQ(values.GetPrestigeBuffValueFromBuffId("buff_luck", 1), -1);

  const PrestigeDistrictMilestoneDatabase milestones({{"0", 0, ""}, {"1", 50, ""}, {"2", 100, ""}});
  const std::pair<int, int> reached[] = {{0, 0}, {49, 0}, {50, 1}, {500, 2}};
  for (auto [district, level] : reached) {
    EXPECT_EQ(lastReachedMilestone(milestones, &PrestigeDistrictMilestoneData::m_districtRequired, district),
              level);
  }
}

TEST(BossHunts, OnlyEpicBuffsHaveEpicValues) {
  BossHuntBuffValuesData first;
  first.m_id = "1";
  first.m_standard.m_attackDamage = 0.05f;
  first.m_epic.m_attackDamage = 0.2f;
  const BossHuntBuffValuesDatabase values({first});
  EXPECT_EQ(values.GetBuffValue("buff_attack_damage", BuffRarity::Rare, 1), 0.05f);
  EXPECT_EQ(values.GetBuffValue("buff_attack_damage", BuffRarity::Epic, 1), 0.2f);
  EXPECT_EQ(values.GetBuffValue("buff_attack_damage", BuffRarity::Epic, 7), 0);
  EXPECT_EQ(values.GetBuffValue("buff_luck", BuffRarity::Epic, 1), 0);
  EXPECT_EQ(buffName("buff_attack_damage"), "STAT_NAME_ATTACK_DAMAGE");
  EXPECT_EQ(buffName("buff_luck"), "[buff_luck UNKNOWN]");
}

TEST(OneOffRewards, AreFoundByDistrict) {
  const OneOffRewardDatabase presents({{"a", 5, ""}, {"b", 5, ""}, {"c", 10, ""}});
  const std::pair<int, const char*> places[] = {{5, "a"}, {10, "b"}, {20, "c"}};
  for (auto [district, id] : places) EXPECT_EQ(presents.OneOffRewardFromDistrict(district)->m_id, id);
  EXPECT_EQ(presents.OneOffRewardFromDistrict(15), nullptr);
  EXPECT_EQ(presents.IndexFromOneOffReward(*presents.OneOffRewardFromDistrict(20)), 2);
  EXPECT_EQ(presents.IndexFromOneOffReward({}), -1);
}

TEST(GameplayBonus, RandomNumbersStayWithinTheirRange) {
  EXPECT_EQ(GameplayBonusData::Random(3, 3), 3);
  std::set<int> drawn;
  for (int i = 0; i < 200; ++i) drawn.insert(GameplayBonusData::Random(3, 5));
  EXPECT_EQ(drawn, (std::set{3, 4, 5}));
}

TEST(Menus, HaveOneRowPerMenu) {
  const MenuDatabase menus({{MenuType::Story, true}, {MenuType::Missions}});
  EXPECT_EQ(menus.GetMenuResource(MenuType::Story), "Prefabs/UI/Menus/Story");
  EXPECT_TRUE(menus.IsPersistent(MenuType::Story));
  EXPECT_EQ(menus.GetMenuResource(MenuType::MapMenu), "");
  EXPECT_EQ(loggedErrors("MenuDatabase has no menu MapMenu"), 1);
  EXPECT_FALSE(menus.IsPersistent(MenuType::MapMenu));
  EXPECT_THROW(MenuDatabase({{MenuType::Story}, {MenuType::Story}}), std::runtime_error);
}

TEST(ArtResources, FindPicturesOfRewardsBossesAndFamilies) {
  RewardItemResources rewards;
  rewards.Currencies[ResourceType::Diamond].Name = "GEM";
  rewards.Monsters["dino"].Name = "DINO";
  EXPECT_EQ(rewards.GetResourceForCurrency(ResourceType::DailyDiamond)->Name, "GEM");
  EXPECT_EQ(rewards.GetResourceForCurrency(ResourceType::Energy), nullptr);
  EXPECT_EQ(rewards.GetResourceForMonster("Dino"), nullptr);
  rewards.PremiumPacks = {{"gold", {.Name = "FIRST"}}, {"gold_big", {.Name = "SECOND"}}};
  EXPECT_EQ(rewards.GetResourceForPremiumPack("pack_gold_big")->art.Name, "FIRST");
  EXPECT_EQ(rewards.GetResourceForPremiumPack(""), nullptr);

  const BossPortraitResources bosses{{{"boss_mech_v1", "a"}, {"mech_v1", "b"}}};
  EXPECT_EQ(bosses.portraitOf("boss_mech_v1_s3_01")->BossPortrait, "a");
  EXPECT_EQ(bosses.portraitOf("mech_v1_s3_01")->BossPortrait, "b");
  EXPECT_EQ(bosses.portraitOf("gorilla"), nullptr);

  const MonsterCategoryResources families{
      {{.CategoryId = "monster_category_1"}, {.CategoryId = "monster_category_2"}}};
  EXPECT_EQ(families.GetResourceByString("monster_category_2").CategoryId, "monster_category_2");
  EXPECT_EQ(families.GetResourceByString("").CategoryId, "monster_category_1");
  EXPECT_EQ(TextColourResources::GetColorFromRarity(EvoMaterialType::Max), Colour());
}
