// Tests of the commands that change the player's rank, name, squad stats, lessons and vendors.
#include "data/economy/squad.h"
#include "data/enums/resource_type.h"
#include "data/enums/skill_type.h"
#include "data/localisation/localisation.h"
#include "data/localisation/localisation_utility.h"
#include "fight/commands/profile.h"
#include "fight/squad/squad_strength.h"
#include "player/commands/missions.h"
#include "player/commands/rank_up.h"
#include "player/commands/rename.h"
#include "player/commands/resources.h"
#include "player/commands/vendors.h"
#include "player/events/player_events.h"
#include "player/events/shop_events.h"
#include "player/profile/ranks.h"
#include "profile.h"

namespace GameLogic {
namespace {
using data::ResourceType;

struct ProgressCommands : testing::Test, Profile {
  int told = 0;
  ProgressCommands() { data::localisation().Initialise("English"); }
  template <class E>
  Subscription count(E& event) {
    return event.connect([this](const auto&...) { ++told; });
  }
};

TEST_F(ProgressCommands, ExperienceRaisesTheRankUpToTheHighest) {
  const auto heard = count(playerEvents().PlayerRankUpped);
  make<RankSystem>();
  const double toThird = xpCostOfNextRank(1) + xpCostOfNextRank(2);
  CmdGainResources(ResourceType::Xp, toThird + 3);
  EXPECT_EQ(player().progress.Rank, 3);
  EXPECT_EQ(player().wallet.getResourceAmount(ResourceType::Xp), 3);
  EXPECT_EQ(told, 2);
  CmdGainResources(ResourceType::Xp, 1e12);
  const int highest = database<data::PlayerLevelDatabase>().Levels();
  EXPECT_EQ(player().progress.Rank, highest);
  const int before = told;
  CmdRankUpPlayer();
  EXPECT_EQ(player().progress.Rank, highest);
  EXPECT_EQ(told, before);
}

TEST_F(ProgressCommands, PlayerNamesLoseMarkup) {
  const auto heard = count(playerEvents().PlayerRenamed);
  CmdRenamePlayer("  <b>Mo</b> $sc_icon$\n");
  EXPECT_EQ(player().settings.Name, "bMo/b sc_icon");
  EXPECT_TRUE(player().settings.ShowInLocalLeaderboards);
  CmdRenamePlayer(" <> ");
  EXPECT_EQ(told, 1) << "a name of markup alone is refused";
  CmdRenamePlayer(data::L("HERO_CHAMPION"));
  CmdRenamePlayer(data::L("HERO_CHAMPION"));
  EXPECT_FALSE(player().settings.ShowInLocalLeaderboards);
  EXPECT_EQ(player().settings.HeroNamingCount, 2);
  EXPECT_EQ(told, 3);
}

TEST_F(ProgressCommands, SquadLevelsCostTheirPrice) {
  constexpr auto attack = data::BaseStat::AttackDamage;
  SquadStats& stats = player().squad.Stats;
  const double second = stats.CostToLevelUp(attack, 2);
  EXPECT_GT(second, stats.CostToLevelUp(attack, 1));
  player().wallet.setResourceAmount(ResourceType::Coin, second - 1);
  EXPECT_FALSE(CmdRankUpSquadStats(attack, 2));
  EXPECT_EQ(stats.GetStatLevel(attack), 0);
  CmdGainResources(ResourceType::Coin, 1);
  EXPECT_TRUE(CmdRankUpSquadStats(attack, 2));
  EXPECT_LT(player().wallet.getResourceAmount(ResourceType::Coin), 1);
  EXPECT_TRUE(CmdRankUpSquadStats(attack, 3, true));
  CmdGainResources(ResourceType::Coin, 1e6);
  EXPECT_FALSE(CmdRankUpSquadStats(attack, -3));
  EXPECT_FALSE(CmdRankUpSquadStats(data::BaseStat::MovementSpeed)) << "the squad has no level of speed";
  EXPECT_EQ(stats.GetStatLevel(attack), 5);
  EXPECT_GE(player().wallet.getResourceAmount(ResourceType::Coin), 1e6);
}

TEST_F(ProgressCommands, ALessonIsCompletedOnce) {
  const auto heard = count(playerEvents().TutorialCompleted);
  CmdCompleteTutorial("Gacha 1");
  CmdCompleteTutorial("Gacha 1");
  EXPECT_EQ(told, 1);
  EXPECT_TRUE(player().progress.hasCompletedTutorial("Gacha 1"));
}

TEST_F(ProgressCommands, SkippingTheOldLessonsNamesThePlayer) {
  player().settings = {};
  player().progress.UnlockedSkills = {};
  for (int starts = 0; starts < 2; ++starts) {
    CheatCompleteAllFtueTutorials();
    CheatCompleteAllContextTutorials();
    EXPECT_EQ(player().progress.CompletedTutorials.size(), 39u + 14u);
    EXPECT_EQ(player().settings.Name, data::L("HERO_CHAMPION"));
    EXPECT_TRUE(player().progress.hasUnlockedSkill(data::SkillType::Clone));
  }
  CmdRenamePlayer("Mo");
  player().progress.CompletedTutorials = {};
  CheatCompleteAllContextTutorials();
  EXPECT_EQ(player().settings.Name, "Mo");
}

TEST_F(ProgressCommands, ARestockedVendorIsReported) {
  const auto heard = count(shopEvents().VendorInventoryRefreshed);
  Vendor& vendor = player().shop.Vendor;
  CmdInspectVendorInventory(vendor);
  CmdRefreshVendorInventory(true);
  EXPECT_TRUE(vendor.InventoryInspected) << "without a sale the goods stay the same";
  vendor.Inventory.front().Sold = true;
  CmdRefreshVendorInventory(false);
  EXPECT_EQ(told, 0);
  CmdRefreshVendorInventory(true);
  EXPECT_FALSE(vendor.InventoryInspected);
  CmdRefreshPetVendorInventory();
  EXPECT_EQ(told, 2);
  EXPECT_EQ(player().shop.PetVendor.LastRefreshTimestamp, 1'000'000);
}
}  // namespace
}  // namespace GameLogic
