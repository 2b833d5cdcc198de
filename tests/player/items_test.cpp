// Tests of items, random drops and vendors, and of the local copy of a profile.
#include "data/balance/config_meta.h"
#include "data/balance/shops.h"
#include "data/config/perks.h"
#include "data/enums/chest_type.h"
#include "data/enums/potion_type.h"
#include "data/enums/resource_type.h"
#include "data/localisation/big_number_formatter.h"
#include "engine/system/files.h"
#include "engine/system/preferences.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/loot/loot_rolls.h"
#include "player/items/owned_items.h"
#include "player/items/owned_runestones.h"
#include "player/profile/gates.h"
#include "player/profile/hero_stats.h"
#include "player/profile/player_factory.h"
#include "player/profile/player_prefs_util.h"
#include "player/rewards/drops.h"
#include "player/rewards/shop_drops.h"
#include "profile.h"

namespace GameLogic {
namespace {
using data::ChestType, data::ItemType, data::PotionType, data::ResourceType;

struct Items : testing::Test, Profile {};

TEST(LootTables, ItemsDropInProportionToTheirWeight) {
  LootTable table;
  table.addItem("a", 1);
  table.addItem("b", 3);
  table.addItem("never", 0);
  std::map<std::string, int> dropped;
  for (int i = 0; i < 4000; ++i) ++dropped[table.roll()->Id];
  EXPECT_NEAR(dropped["a"], 1000, 120);
  EXPECT_EQ(dropped["a"] + dropped["b"], 4000);

  table.type = LootTable::LootTableType::NoReplacement;
  LootTable copy = table;
  EXPECT_NE(table.roll()->Id, table.roll()->Id);
  EXPECT_EQ(table.roll(), nullptr);
  EXPECT_EQ(copy.getTotalWieght(), 4) << "a copy of a table keeps its own weights";
  table.resetWeights(true);
  EXPECT_EQ(table.getTotalWieght(), 4);

  LootTable outer;
  outer.Items.push_back({.Id = "inside", .Weight = 1, .SubTable = {table}});
  EXPECT_EQ(outer.getFirstMatchingItem("b")->Weight, 3);
  outer.setWeightForIds("a", 0, true);
  EXPECT_EQ(outer.roll()->Id, "b");
  outer.Items[0].SubTable[0].setAllWeightsTo(0, false);
  EXPECT_EQ(outer.roll(), nullptr) << "the row was picked, but its table is empty";
}

TEST_F(Items, ANewPlayersItemsAreEquipped) {
  ASSERT_EQ(player().collection.Items.size(), 3u);
  int place = 0;
  for (auto& item : player().collection.Items) EXPECT_EQ(player().squad.Items.at(place++).get(), &item);
  EXPECT_EQ(getHighestLevelItemOwned(player(), ItemType::Cloak)->Item.Data->m_id, "Cloak001");
  EXPECT_NO_THROW(checkItemIdsAreUnique());
  replaceTables({{"ItemsArmorDatabase", "Weapon001\nArmor001\n"}});
  EXPECT_THROW(checkItemIdsAreUnique(), std::runtime_error);
}

TEST_F(Items, EquippedAndSpareItemsAreBothFound) {
  auto& items = player().collection.Items;
  items.front().Rank = 2;
  ItemInstance& spare = items.emplace_back(findItem("Weapon013"));
  spare.Rank = 2;
  const ItemInstance& worn = items.front();
  EXPECT_EQ(getItemInstances(player(), ItemType::Weapon), (std::vector{&worn, &std::as_const(spare)}));
  EXPECT_EQ(getEquippedItemOfType(player(), ItemType::Weapon), &worn);
  EXPECT_EQ(getFirstItemInstanceFromInventory(player(), ItemType::Weapon), &spare);
  EXPECT_EQ(getFirstOwnedItemInstanceWithItemId(player(), "Weapon013", &spare), nullptr);
  EXPECT_TRUE(isItemInInventory(player(), "Weapon013"));
  EXPECT_FALSE(isItemEquipped(player(), "Weapon013"));
  EXPECT_TRUE(
      getHighestItemLevelPlusRankEquippedOrInInventory(player(), ItemType::Weapon).MultipleHighestTied);
  spare.Rank = 5;
  EXPECT_EQ(getItemInstantUpgradeCount(player(), worn), 3);
  EXPECT_EQ(getItemInstantUpgradeCount(player(), spare), 0);
  EXPECT_FALSE(canEquipItem(player(), spare));
  spare.Unlocked = true;
  EXPECT_TRUE(canEquipItem(player(), spare));
  EXPECT_FALSE(canEquipItem(player(), worn));
  player().collection.ItemShards["Weapon013"] = 4;
  EXPECT_EQ(getShardCountForItem(player(), "Weapon013"), 4);
  EXPECT_EQ(getShardCountForItem(player(), "Weapon001"), 0);
}

TEST_F(Items, NewItemsGetOnlyAllowedPerks) {
  for (int i = 0; i < 50; ++i) {
    ItemInstance weapon = createItem(player(), findItem("Weapon013"));
    EXPECT_GE(weapon.Rank, 0);
    EXPECT_LE(weapon.Rank, 1 + 3) << "a new item is at most three ranks better";
    ASSERT_EQ(weapon.Perks.size(), 2u) << "a legendary item has two perks";
    weapon.Perks.push_back(weapon.Perks[0]);
    weapon.Perks[0].Modifier = 1e9f;
    enforcePerkLegality(player(), weapon);
    EXPECT_EQ(weapon.Perks.size(), 2u);
    EXPECT_LE(weapon.Perks[0].Modifier, App::ConfigPerks::SHARED_DATA(weapon.Perks[0].Type).ModifierMax);
  }
}

TEST_F(Items, ItemUpgradesCostMoreWithEachRank) {
  replaceTables({{"SquadStatLevelDatabase", "0 m_costScale=10 m_costIncrease=1 m_progressHelper=1\n"}});
  // Reaching rank 0 costs 10, rank 1 costs 20, rank 2 costs 40, and so on.
  EXPECT_EQ(getPossibleUpgradeAmountForCost(0, 30), 2);
  EXPECT_EQ(getPossibleUpgradeAmountForCost(0, 29), 1);
  EXPECT_EQ(getPossibleUpgradeAmountForCost(0, 0), 0);
  EXPECT_EQ(itemCumulativeUpgradeCost(0, 2.5), 20 + 40 + 40);
  replaceTables({{"SquadStatLevelDatabase", "0 m_costScale=0\n"}});
  EXPECT_EQ(getPossibleUpgradeAmountForCost(0, 1e300), 10'000) << "it ends, also where prices do not grow";
}

TEST_F(Items, ChestsDropOnlyWhatThePlayerCanUse) {
  LootTable chest;
  for (const char* id : {"Weapon001", "Weapon013", "Cloak003", "TokenBundleSmall", "Runestone001"})
    chest.addItem(id, 5);
  const auto weights = [&](ChestType type) {
    ModifyChestTableWeights(player(), chest, type, ChestDropType::Boss);
    std::string all;
    for (auto& row : chest.Items) all += std::to_string(row.Weight) + " ";
    chest.resetWeights(true);
    return all;
  };
  EXPECT_EQ(weights(ChestType::Wooden001), "5 0 5 0 5 ")
      << "too rare for here, and no tokens before a prestige";
  for (auto& stone : App::ConfigRunestones::RUNESTONES())
    player().collection.Runestones.RunestoneInstances.emplace_back(RunestoneState{.Id = stone.Id});
  player().progress.PrestigeLevel = 1;
  EXPECT_EQ(weights(ChestType::Wooden001), "5 0 5 5 0 ");
  EXPECT_EQ(weights(ChestType::Basic001), "0 0 100 0 0 ")
      << "a chest of a lesson holds only the item that the lesson needs";
  player().progress.CompletedTutorials.push_back("TUT052A");
  EXPECT_EQ(weights(ChestType::Basic001), "5 0 5 5 0 ");

  auto& last = player().progress.ItemTypeRollHistory;
  last = {ItemType::Cloak};
  EXPECT_EQ(weights(ChestType::Wooden001), "5 0 0 5 0 ") << "not twice in a row";
  last = {ItemType::Weapon, ItemType::Armor};
  EXPECT_EQ(weights(ChestType::Wooden001), "0 0 5 5 0 ") << "only a cloak is missing";
}

TEST_F(Items, ADistrictDropsOnlyItemsOfItsChests) {
  const auto found = [](int floor, int rarity) {
    return getItemsOfRarityWithDropRestrictions(floor, ChestDropType::Boss, rarity).size();
  };
  EXPECT_LT(found(0, 3), found(40, 3));
  EXPECT_EQ(found(40, 3), getItemsOfRarity(3).size());
}

TEST_F(Items, ItemsCanBeAddedFromRuleFiles) {
  const auto items = loadCsv("Axe,ITEM_AXE,Weapon,,icon_axe,,2,LifeBonus;MovementBonus,Special001\n", "axes");
  ASSERT_EQ(items.size(), 1u);
  EXPECT_EQ(items[0].first, ItemType::Weapon);
  EXPECT_EQ(items[0].second.m_rarityGroup, 2);
  EXPECT_EQ(items[0].second.m_perks.size(), 2u);
  EXPECT_EQ(items[0].second.m_fromChest, ChestType::Special001);
  EXPECT_THROW(loadCsv("Axe,,Weapon,,,,2,Sharpness,\n", "axes"), std::runtime_error);
}

TEST_F(Items, RareItemsDropOnlyInLaterDistricts) {
  for (auto [floor, allowed] : {std::pair{0, 1u}, {9, 1u}, {10, 2u}, {29, 2u}, {30, 3u}}) {
    EXPECT_EQ(getAllowedItemRarities(floor, ChestDropType::Boss).size(), allowed) << floor;
  }
  EXPECT_EQ(clampItemRarityToMaxAllowed(1, 3, 0, ChestDropType::Boss), 1);
  EXPECT_EQ(clampItemRarityToMaxAllowed(2, 3, 0, ChestDropType::Boss), 0);
  EXPECT_FALSE(chestTypeCanDrop(29, ChestType::Special001, ChestDropType::Boss));
  EXPECT_TRUE(chestTypeCanDrop(30, ChestType::Special001, ChestDropType::Boss));
  EXPECT_FALSE(chestTypeCanDrop(30, ChestType::Wooden001, ChestDropType::Boss))
      << "an empty chest cannot drop";
  EXPECT_EQ(getDynamicChestLootTable(ChestType::Special001).Items.size(), 3u);

  EXPECT_FALSE(frenzyBundlesCanDrop(player()));
  player().progress.PrestigeLevel = 1;
  EXPECT_TRUE(frenzyBundlesCanDrop(player()));
  player().wallet.setPotionAmount(PotionType::Frenzy, 15);
  EXPECT_FALSE(frenzyBundlesCanDrop(player()));
}

TEST_F(Items, AShopEntryFillsARewardWithItsContents) {
  Reward reward;
  reward.addResourceDrop(ResourceType::Coin, 7);
  addShopEntryDrop(player(), reward, "FixedSizeCoinBundleB");
  EXPECT_EQ(reward.total(ResourceType::Coin), 2500) << "the entry replaces the coins that were there";
  addShopEntryDrop(player(), reward, "CoinBundleMedium");
  EXPECT_EQ(reward.drops(ResourceType::Coin).size(), 4u);
  EXPECT_GE(reward.total(ResourceType::Coin), 4 * 150);
  addShopEntryDrop(player(), reward, "ReviveBundleMedium");
  EXPECT_EQ(reward.potions(PotionType::Revive), 3);
  addShopEntryDrop(player(), reward, "Weapon013");
  addShopEntryDrop(player(), reward, "Random3StarArmor");
  ASSERT_EQ(reward.ItemDrops.size(), 2u);
  EXPECT_EQ(reward.ItemDrops[1].Item.Type, ItemType::Armor);
  addShopEntryDrop(player(), reward, "VendorBoostHaste");
  EXPECT_EQ(reward.Boost, data::BoostType::Speed);
  EXPECT_EQ(reward.ShopEntryDrops.size(), 6u);
  const auto title = [&](std::string_view id) {
    return GetShopEntryDropTitle(player(), *App::ConfigShops::GetShopEntry(id), &reward);
  };
  EXPECT_EQ(title("ReviveBundleMedium"), "+3");
  EXPECT_EQ(title("CoinBundleMedium"),
            "+" + BigNumberFormatter::NumberToString(reward.total(ResourceType::Coin), 0, true));
  EXPECT_EQ(GetShopEntryDropTitle(player(), *App::ConfigShops::GetShopEntry("FixedSizeCoinBundleB")),
            "+2,500");
  for (auto [id, amount] : {std::pair{"FixedSizeCoinBundleB", 2500}, {"XpBundleSmall", 1}, {"Weapon013", 0}})
    EXPECT_EQ(CalculateAmount(player(), *App::ConfigShops::GetShopEntry(id)), amount) << id;
  addShopEntryDrop(player(), reward, "nothing");
  EXPECT_EQ(reward.ShopEntryDrops.size(), 6u);
  reward.clearContent();
  EXPECT_TRUE(reward.isEmpty());

  player().shop.MysteryChestsWithCoinsConsumed = 3;
  EXPECT_EQ(getMysteryCoinOfferMultiplier(player(), "CoinBundleMedium"), 4 - 1.5);
  EXPECT_EQ(getMysteryCoinOfferMultiplier(player(), "CoinBundleSmall"), 1.5)
      << "the multiplier is at least 1.5";
}

TEST_F(Items, VendorsDropEntriesThatTheCatalogueLacks) {
  Vendor vendor(Vendor::VendorType::PetVendor);
  vendor.Inventory = {{.ShopEntry = App::ConfigShops::GetShopEntry("PetBundleSmall"), .Sold = true},
                      {},
                      {.ShopEntry = App::ConfigShops::GetShopEntry("ChestEventChristmas")}};
  EXPECT_FALSE(vendor.enforceInventoryLegality());
  EXPECT_EQ(vendor.Inventory.size(), 1u) << "one is unknown, and one chest holds nothing yet";
  EXPECT_EQ(vendor.getNumberUnsoldVendorItems(), 0);
  EXPECT_EQ(vendor.getSlotPrice(4), 100);
  EXPECT_EQ(vendor.getNumberOfAllowedPurchases(4), 1);
  EXPECT_EQ(Vendor().getNumberOfAllowedPurchases(2), 10);
  vendor.LastRefreshTimestamp = int64_t(clock.utc) - 400;
  EXPECT_EQ(vendor.getSecondsToNextVendorInventoryRefresh(), 86000);
  EXPECT_EQ(player().shop.Vendor.Inventory.size(), 3u);
}

TEST_F(Items, TheLocalCopyOfAProfileRestoresItsMostImportantValues) {
  const auto before = homeFolder();
  std::string home = "/dev/shm/copy-XXXXXX";
  setHomeFolder(mkdtemp(home.data()));
  player().progress.Rank = 9;
  PlayerPrefsUtil::PopulatePlayerWithCriticalValues(player());
  EXPECT_EQ(player().progress.Rank, 9) << "nothing is stored yet";
  player().progress.CumulativeHeroStats->MultikillsBySize[4] = 2;
  player().wallet.setResourceAmount(ResourceType::Coin, 1e200);
  player()
      .shop.UnclaimedRewards.emplace_back(ChestType::Boss, data::RewardType::Default)
      .addPotionDrop(PotionType::Xp, 3);
  player().collection.Runestones.RunestoneInstances.emplace_back(RunestoneState{.Id = "Runestone001"});
  player().collection.MonsterCollection.front().Level = 7;
  const auto squad = player().squad.Loadout.MonsterIds;
  player().progress.CumulativeHeroStats->AchievementTiers["RankUps"] = 3;
  player().PersistentTrackingData.OneShotAnalyticsEvents = {"first_boss"};
  player().PersistentTrackingData.BestedLeaderboardUserIds = {{"rival", 2}};
  PlayerPrefsUtil::SaveCriticalPlayerValues(player());
  PlayerFactory::CreatePlayer(newPlayer());
  PlayerPrefsUtil::PopulatePlayerWithCriticalValues(player());
  EXPECT_EQ(player().progress.Rank, 9);
  EXPECT_TRUE(ownsRunestone(player(), "Runestone001"));
  EXPECT_EQ(player().squad.Loadout.MonsterIds, squad);
  EXPECT_EQ(player().collection.MonsterCollection.front().Level, 7);
  EXPECT_EQ(player().progress.CumulativeHeroStats->MultikillsBySize[4], 2);
  EXPECT_EQ(player().progress.CumulativeHeroStats->AchievementTiers["RankUps"], 3);
  EXPECT_EQ(player().PersistentTrackingData.OneShotAnalyticsEvents.at(0), "first_boss");
  EXPECT_EQ(player().PersistentTrackingData.BestedLeaderboardUserIds["rival"], 2);
  EXPECT_EQ(player().wallet.getResourceAmount(ResourceType::Coin), 1e200);
  ASSERT_EQ(GetUnclaimedBossRewardCount(player()) + player().shop.getUnclaimedRewardCount(ChestType::Boss),
            1);
  EXPECT_EQ(player().shop.UnclaimedRewards.front().potions(PotionType::Xp), 3);

  PlayerPrefsUtil::SaveCriticalPlayerValues(player(), false);
  player().progress.Rank = player().progress.LastCompletedDistrict = 3;
  preferences().set("Rank", "\"high\"");
  preferences().set("language", "Finnish");
  PlayerPrefsUtil::PopulatePlayerWithCriticalValues(player(), false);
  EXPECT_EQ(loggedErrors("cannot read 'Rank' in the preferences"), 1);
  EXPECT_EQ(player().progress.Rank, 3) << "a value that cannot be read changes nothing";
  EXPECT_EQ(player().progress.LastCompletedDistrict, -1) << "the other values are restored";
  PlayerPrefsUtil::DeleteAll();
  EXPECT_FALSE(preferences().has("Rank") || preferences().has("language"));
  std::filesystem::remove_all(homeFolder());
  setHomeFolder(before);
}
}  // namespace
}  // namespace GameLogic
