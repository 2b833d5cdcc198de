#include <cmath>

#include "../data/table_text.h"
#include "data/economy/costs.h"
#include "data/economy/rewards.h"
#include "data/economy/server_tables.h"
#include "data/economy/squad.h"
#include "data/enums/feature_type.h"
#include "data/enums/potion_type.h"
#include "data/enums/resource_type.h"
#include "data/tables/archive.h"
#include "data/tables/remote_balancing.h"
#include "engine/system/files.h"
#include "player/commands/pets.h"
#include "player/commands/resources.h"
#include "player/commands/rewards.h"
#include "player/events/gameplay_events.h"
#include "player/missions/achievements.h"
#include "player/missions/mission_system.h"
#include "player/monsters/monster_utils.h"
#include "player/monsters/zqt_gacha_utils.h"
#include "player/prestige/prestige_utils.h"
#include "player/profile/district_utils.h"
#include "player/profile/energy.h"
#include "player/profile/feature_locker.h"
#include "player/profile/hero_stats.h"
#include "player/profile/online_save_load_helper.h"
#include "player/profile/ranks.h"
#include "player/profile/roadmap_utils.h"
#include "player/rewards/reward.h"
#include "profile.h"

namespace GameLogic {
namespace {
using data::BaseStat, data::ResourceType, data::PotionType;
using enum data::EvoMaterialType;

struct PlayerRules : testing::Test, Profile {};

// Adds one source of attack damage after the other, with round numbers.
TEST_F(PlayerRules, AttackDamageCombinesAllItsSources) {
  replaceTables({{"MonsterDatabase",
                  "dino m_category=monster_category_1 m_attackDamage=100 m_stepDamage=10 m_critChance=0.05\n"
                  "gorilla m_category=monster_category_2\n"},
                 {"MonsterCategoryDatabase",
                  "monster_category_1 m_attackBonus=0.2\nmonster_category_2 m_attackBonus=0.1\n"},
                 {"MonsterEvoDatabase",
                  "1 m_monsterEvoEnhancementTier=1\n2 m_monsterEvoEnhancementTier=1 "
                  "m_attackDamageIncrease=0.5 m_footstepDamageMultiplier=3 "
                  "m_buildingDamageMultiplier=2\n"},
                 {"MonsterLevelDatabase", "0\n1 m_attackDamageType0=0.25\n2 m_isUsed=no\n"},
                 {"SquadStatLevelDatabase", "0 m_attackDamageIncrease=1 m_progressHelper=1\n"}});
  const auto attack = [&](const StatFactors& factors = {}, bool squad = false) {
    return dino().GetFinalStat(BaseStat::AttackDamage, factors, squad);
  };
  // The first city favours the dinosaur's family, and so doubles the family's bonus of 0.2.
  EXPECT_FLOAT_EQ(attack(), 100 * 1.4);
  dino().SetEvoEnhancementLevel(2);
  dino().LevelUp();
  EXPECT_FLOAT_EQ(attack(), 100 * 1.75 * 1.4);
  player().collection.PrestigeBuffs["buff_attack_damage"] = {{1, 0.05f}, {2, 0.1f}};
  EXPECT_FLOAT_EQ(attack(), 100 * 1.75 * 1.15 * 1.4);
  player().squad.Stats.SetStatLevel(BaseStat::AttackDamage, 1);
  EXPECT_FLOAT_EQ(attack(), 100 * 1.75 * 1.15 * 2 * 1.4);
  EXPECT_FLOAT_EQ(attack({.skill = 1.5, .perk = 2, .berserk = 3}), 100 * 1.75 * 1.15 * 2 * 9 * 1.4);
  player().squad.Loadout.MonsterIds = {"dino", "gorilla"};
  EXPECT_FLOAT_EQ(attack({}, true), 100 * 1.75 * 1.15 * 2 * (1 + 0.4 + 0.1));

  EXPECT_FLOAT_EQ(dino().GetFinalStat(BaseStat::CritChance, {.skill = 1.1}, true), 0.15) << "chances add up";
  EXPECT_FLOAT_EQ(dino().GetPermanentStat(BaseStat::FootstepDamage), 10 * 3)
      << "an evolution multiplies the damage of footsteps";
  EXPECT_FLOAT_EQ(dino().GetBuildingDamage(BaseStat::AttackDamage), 200);
  EXPECT_FLOAT_EQ(dino().GetFinalStat(BaseStat::AttackRange, {}, true), 0.2);
}

TEST_F(PlayerRules, APetIsFasterThanTheMonsterThatItFollows) {
  CmdGainPet("comet");
  PetInstanceData& pet = player().collection.PetCollection[0];
  const double speed = pet.GetPermanentStat(BaseStat::MovementSpeed);
  EXPECT_FLOAT_EQ(pet.GetFinalStat(BaseStat::MovementSpeed, {.skill = 2, .leader = 4}, true),
                  speed * 4 * 1.25);
  EXPECT_FLOAT_EQ(pet.GetFinalStat(BaseStat::MovementSpeed, {.skill = 2}, true), speed * 2);
  EXPECT_EQ(pet.GetFinalStat(BaseStat::MaxHealth, {}, true), 0);
  pet.SetEvoLevel(2);
  EXPECT_EQ(pet.EvoEnhancement(), 6);
  EXPECT_EQ(pet.GetRequiredMaterialAmountToEnhance(), 6);
  for (int i = 0; i < 30; ++i) pet.EvoEnhancementLevelUp();
  EXPECT_EQ(pet.EvoEnhancement(), 22) << "the pet has reached the last step";
  pet.SetEnhancements(21);
  EXPECT_EQ(pet.EvoEnhancement(), 20);
  pet.SetEvoEnhancementLevel(22);
  EXPECT_EQ(pet.EvoEnhancement(), 20) << "steps beyond the table are ignored";
}

TEST_F(PlayerRules, EnhancementStopsAtTheNextEvolutionTier) {
  struct Case {
    int step, common, rare;
    MonsterUtils::Enhancements steps;
  };
  // In the first tier, the first step pays for the next three, too. It costs 10 common parts, and so does the
  // step to the next tier. Later steps cost rarer parts.
  for (const Case& c : {Case{1, 9, 99, {0, 0, false}},
                        {1, 11, 0, {4, 10, false}},
                        {3, 99, 99, {3, 10, true}},
                        {6, 99, 11, {4, 5, false}},
                        {22, 99, 99, {0, 0, false}}}) {
    dino().SetEvoEnhancementLevel(c.step);
    player().wallet.MonsterEvoMaterials["dino"][Common] = c.common;
    player().wallet.MonsterEvoMaterials["dino"][Rare] = c.rare;
    const auto steps = MonsterUtils::affordableEnhancements(player(), dino());
    EXPECT_EQ(steps.timesToEnhance, c.steps.timesToEnhance) << c.step;
    EXPECT_EQ(steps.materialsRequiredToEnhance, c.steps.materialsRequiredToEnhance) << c.step;
    EXPECT_EQ(steps.canEvolve, c.steps.canEvolve) << c.step;
  }
  dino().SetEvoEnhancementLevel(3);
  dino().HasUsedRespec = true;
  dino().EvoLevelUp();
  EXPECT_EQ(dino().EvoEnhancement(), 6);
  EXPECT_FALSE(dino().HasUsedRespec) << "each new tier gives a free reset of skills";
}

TEST_F(PlayerRules, PartsAreBrokenDownOnlyIfThereAreEnough) {
  replaceTables({{"CraftingDatabase",
                  "columns m_id m_materialTier m_crafting m_costId m_rewardId\n"
                  "  common_up Common yes craft_common \"\"\n"
                  "  rare_down Rare no break_rare common_3\n  epic_down Epic no break_epic rare_3\n"
                  "  legendary_down Legendary no break_epic epic_1\n"}});
  const data::Crafting crafting(*Binder::Databases);
  data::EvoMaterials held;
  held[Common] = 4, held[Rare] = 1, held[Epic] = 2;
  using Plan = std::vector<data::Crafting::CraftingStep>;
  EXPECT_EQ(crafting.GenerateBreakdownCraftingSteps(held, Common, 4), Plan());
  EXPECT_EQ(crafting.GenerateBreakdownCraftingSteps(held, Common, 7), (Plan{{Rare, 1}}));
  EXPECT_EQ(crafting.GenerateBreakdownCraftingSteps(held, Common, 10), (Plan{{Epic, 1}, {Rare, 2}}));
  EXPECT_EQ(crafting.GenerateBreakdownCraftingSteps(held, Common, 26), Plan()) << "25 is all there is";
  EXPECT_EQ(crafting.ConvertAllToCommon(Epic, 2), 18);
  const auto all = crafting.breakDown(held, crafting.GenerateBreakdownCraftingSteps(held, Common, 25));
  EXPECT_EQ(all[Common], 25);
  EXPECT_EQ(all[Rare] + all[Epic], 0);
  EXPECT_EQ(crafting.worthInCommon(held), 4 + 1 + 2 * 3) << "a rare part is worth one common part";
}

TEST_F(PlayerRules, PartsOfAMonsterThatThePlayerLacksBecomeCommon) {
  CmdGainEvoMaterials("gorilla", Epic, 1);
  EXPECT_EQ(player().wallet.GetMonsterEvoMaterials("gorilla", Common), 9);
  EXPECT_FALSE(MonsterUtils::CanSummonMonster(player(), "gorilla"));
  CmdGainEvoMaterials("gorilla", Rare, 20);
  EXPECT_EQ(player().wallet.GetMonsterEvoMaterials("gorilla", Common), 21);
  EXPECT_EQ(player().wallet.GetMonsterEvoMaterials("gorilla", Rare), 16);
  EXPECT_TRUE(MonsterUtils::CanSummonMonster(player(), "gorilla"));
  CmdGainEvoMaterials("dino", Rare, 3);
  EXPECT_EQ(player().wallet.GetMonsterEvoMaterials("dino", Rare), 3) << "the dinosaur is summoned already";
}

TEST_F(PlayerRules, ResourcesNeverFallBelowZero) {
  double told = 0;
  const auto hold =
      playerEvents().ResourcesGained.connect([&](const ResourceGain& gain) { told = gain.amount; });
  const auto gain = [&](double amount) {
    CmdGainResources(ResourceType::Coin, amount);
    return player().wallet.getResourceAmount(ResourceType::Coin);
  };
  EXPECT_EQ(gain(10), 10);
  EXPECT_EQ(gain(-2.5), 7);
  EXPECT_EQ(told, -3);
  EXPECT_EQ(gain(-20), 0);
  EXPECT_EQ(told, -20);
  EXPECT_EQ(gain(INFINITY), std::numeric_limits<double>::max());
  EXPECT_EQ(gain(NAN), 0) << "an invalid amount leaves nothing";

  CmdGainPotions(PotionType::Revive, std::numeric_limits<int>::max());
  CmdGainPotions(PotionType::Revive, 5);
  EXPECT_EQ(player().wallet.getPotionAmount(PotionType::Revive), std::numeric_limits<int>::max());
}

TEST_F(PlayerRules, APrestigePaysForDistrictsAndMissions) {
  replaceTables(
      {{"PrestigeDistrictMilestoneDatabase",
        "columns m_id m_districtRequired m_rewardId\n  0 0 none\n  1 10 prestige_a\n  2 25 prestige_b\n"},
       {"PrestigeMissionMilestoneDatabase",
        "columns m_id m_missionsRequired m_prestigeRewardMultiplier\n  0 0 1\n  1 5 1.5\n  2 9 2\n"},
       {"RewardsDatabase", "prestige_a m_currencyPrestige=250\nprestige_b m_currencyPrestige=600\n"}});
  auto& progress = player().progress;
  EXPECT_FALSE(PrestigeUtils::PlayerCanPrestige(player()));
  progress.LastCompletedDistrict = 30;
  progress.CompletedZQTMissions = 9;
  EXPECT_TRUE(PrestigeUtils::UpgradeDistrictMilestone(player())) << "milestones are reached one by one";
  PrestigeUtils::CalculateMilestoneLevels(player());
  EXPECT_EQ(PrestigeUtils::GetTotalPrestigeCurrencyAwardedAtPrestige(player()), 1200);
  EXPECT_FALSE(PrestigeUtils::UpgradeDistrictMilestone(player()));
}

std::string offersOf(const Player& player) {
  std::string text;
  for (auto& offer : player.shop.PrestigeBuffOffers) {
    text += offer.BuffId.substr(5, 1) + std::to_string(offer.Level) + " ";
  }
  return text;
}

TEST_F(PlayerRules, TheStoreOffersEachBoostInTurn) {
  replaceTables(
      {{"PrestigeBuffOrderDatabase", "buff_attack_damage 2\nbuff_max_health 0\nbuff_crit_damage 0\n"}});
  auto& buffs = player().collection.PrestigeBuffs;
  buffs["buff_attack_damage"] = {{1, 0}, {2, 0}};
  player().shop.PrestigeBuffOffers.clear();
  GenerateNewPrestigeBuffOffers(player());
  EXPECT_EQ(offersOf(player()), "m1 c1 m2 c2 m3 c3 ");
  buffs["buff_crit_damage"] = {{1, 0}};
  GenerateNewPrestigeBuffOffers(player(), {"buff_crit_damage", 1});
  EXPECT_EQ(offersOf(player()), "m1 m2 c2 m3 c3 m4 ");

  // This table allows only two offers of boosts. The search for more must end.
  replaceTables({{"PrestigeBuffOrderDatabase", "buff_attack_damage 2\n"}});
  EXPECT_EQ(offersOf(player()), "a1 a2 ");
}

TEST_F(PlayerRules, MissionsCountFromTheirStartValue) {
  const int asked = tableRow<data::MissionsDatabase>("kill_enemies_first")->m_requirement;
  OnlineSaveLoadHelper::LoadMissionData(
      player().progress,
      {.SetId = "first_day",
       .Missions = {{.MissionId = 0, .MissionName = "kill_enemies_first", .StartValue = 480},
                    {.MissionId = 3, .MissionName = "level_monster_first", .StartValue = -1},
                    {.MissionId = 6, .MissionName = "complete_all", .StartValue = 0}}});
  auto& progress = player().progress;
  auto& missions = progress.CurrentMissionSet->Instances;
  MissionInstance &kill = missions[0], &level = missions[1], &all = missions[2];
  EXPECT_EQ(GetMissionProgress(progress, level).done, 0);
  progress.CumulativeHeroStats->MonstersKilled = 480 + asked / 2;
  EXPECT_EQ(GetMissionProgress(progress, kill).done, asked / 2);
  EXPECT_NEAR(GetMissionProgress(progress, kill).share, 0.5, 0.01);
  progress.CumulativeHeroStats->MonstersKilled = 480 + asked;
  EXPECT_TRUE(IsReadyToClaim(progress, kill));
  kill.RewardClaimed = true;
  EXPECT_EQ(GetMissionProgress(progress, all).share, 0.5);
  level.RewardClaimed = true;
  EXPECT_TRUE(IsReadyToClaim(progress, all));
  EXPECT_FALSE(AllMissionsReadyToClaim(progress)) << "claimed missions are not ready to claim";
  kill.RewardClaimed = level.RewardClaimed = false;
  progress.CumulativeHeroStats->MonsterLevelUps = 99;
  EXPECT_FALSE(AllMissionsReadyToClaim(progress)) << "the main mission needs the others to be claimed";
}

TEST_F(PlayerRules, RepeatedMissionsAskForMore) {
  const auto none = std::exchange(App::ConfigMeta::MISSIONS, {{"kill", {5, 10}}, {"feed", {3}, false}});
  for (auto [step, asked] : {std::pair{0, 5}, {1, 10}, {2, 5}})
    EXPECT_EQ(App::ConfigMeta::GetMissionRequirement("kill", step), asked) << step;
  EXPECT_EQ(App::ConfigMeta::GetMissionRequirement("dance", 1), 1);
  EXPECT_EQ(App::ConfigMeta::GetActiveMissionsIds(), std::vector<std::string>{"kill"});
  EXPECT_FALSE(App::ConfigMeta::IsMissionIdActive("feed"));
  App::ConfigMeta::MISSIONS = none;

  Reward reward;
  MissionInstance mission;
  mission.RewardShopEntryId = "ReviveBundleMedium";
  mission.RewardDiamonds = 7;
  FillReward(player(), mission, reward);
  EXPECT_EQ(reward.potions(PotionType::Revive), 3);
  EXPECT_EQ(reward.total(ResourceType::Diamond), 7);
}

TEST_F(PlayerRules, AchievementsAreClaimedTierByTier) {
  auto& progress = player().progress;
  EXPECT_EQ(getCurrentTier(progress, "KillEnemies"), 2) << "the first tier counts as claimed from the start";
  EXPECT_EQ(getFirstCompletableAchievement(progress).tier, 0);
  progress.CumulativeHeroStats->MonstersKilled = 400'000;
  progress.CumulativeHeroStats->HighestFloor = 170;
  EXPECT_EQ(getNumberOfCompletableAchievements(progress), 2);
  progress.CumulativeHeroStats->HighestFloor = 171;
  EXPECT_EQ(getNumberOfCompletableAchievements(progress), 3) << "the boss of district 170 has fallen";
  progress.CumulativeHeroStats->AchievementTiers["KillEnemies"] = 3;
  EXPECT_EQ(getFirstCompletableAchievement(progress).id, "BeatBoss");
}

TEST_F(PlayerRules, SummonOddsAreTheSharesOfTheBrackets) {
  replaceTables({{"GachaBracketDatabase",
                  "1 m_gachaBracket=Rare\n2 m_gachaBracket=Rare\n3 m_gachaBracket=Epic\n"
                  "4 m_gachaBracket=Jackpot\n"}});
  const auto [rare, epic, jackpot] = ZQTGachaUtils::GetOdds();
  EXPECT_FLOAT_EQ(rare, 0.5f);
  EXPECT_FLOAT_EQ(epic, 0.25f);
  EXPECT_FLOAT_EQ(jackpot, 0.25f);
}

TEST_F(PlayerRules, AFreeSummonComesByTheServersClock) {
  player().shop.NextGachaTimeStamp = 1'000'010;
  player().progress.CompletedTutorials = {"Gacha 3"};
  EXPECT_FALSE(ZQTGachaUtils::CanClaimGacha(player()));
  clock.utc += 11;
  EXPECT_TRUE(ZQTGachaUtils::CanGacha(player(), false, true)) << "the summon is free";
  EXPECT_FALSE(ZQTGachaUtils::CanGacha(player(), true, false));
  player().progress.CompletedTutorials = {"Gacha 1"};
  EXPECT_FALSE(ZQTGachaUtils::CanClaimGacha(player()));
  EXPECT_EQ(ZQTGachaUtils::GetMultiGachaSummonAmount(), 10);
  EXPECT_EQ(ZQTGachaUtils::GetCurrentGachaPool(player()).size() + 1,
            ZQTGachaUtils::GetCurrentGachaPool(player(), true).size());

  EXPECT_FALSE(ZQTGachaUtils::CanSummonLegendaryDNA(player()));
  auto& all = player().collection.MonsterCollection;
  all.clear();
  for (auto& species : database<data::MonsterDatabase>()) all.emplace_back(species).Summon();
  EXPECT_TRUE(ZQTGachaUtils::CanSummonLegendaryDNA(player()));
}

TEST_F(PlayerRules, AClaimedRewardIsPaidOnceAndWhole) {
  // The squad is full, so the gorilla and the unicorn do not join it when the player gets them.
  player().squad.Loadout.MonsterIds = {"dino", "moth", "blob"};
  Reward reward;
  reward.Hash = "gift";
  reward.addResourceDrop(ResourceType::Coin, 10);
  reward.addResourceDrop(ResourceType::Coin, 5);
  reward.addPotionDrop(PotionType::Frenzy, 2);
  reward.addMonsterEvoMaterialDrop("yeti", Common, 4);
  reward.addMonsterEvoMaterialDrop("gorilla", None, 0);
  reward.addMonsterEvoMaterialDrop("unicorn", None, 0);
  dino().SetEvoEnhancementLevel(9);
  reward.addMonsterEvoMaterialDrop("dino", None, 0);
  player().shop.UnclaimedRewards = {reward, Reward()};
  CmdConsumeReward(player().shop.UnclaimedRewards.front());
  EXPECT_EQ(player().shop.UnclaimedRewards.size(), 1u);
  EXPECT_EQ(player().wallet.getResourceAmount(ResourceType::Coin), 15);
  EXPECT_EQ(player().wallet.getPotionAmount(PotionType::Frenzy), 2);
  EXPECT_EQ(player().wallet.GetMonsterEvoMaterials("yeti", Common), 4);
  EXPECT_FALSE(MonsterUtils::IsMonsterSummoned(player(), "yeti"));
  EXPECT_TRUE(MonsterUtils::IsMonsterSummoned(player(), "gorilla"));
  EXPECT_EQ(dino().EvoEnhancement(), 9) << "an evolved monster keeps its evolution";
  EXPECT_EQ(player().collection.MonsterCollection.size(), 3u);
}

TEST_F(PlayerRules, EnergyGrowsWithTheServersClock) {
  const auto energy = [&](double later) {
    clock.utc += later;
    CmdCollectRenewableResources();
    return player().wallet.getResourceAmount(ResourceType::Energy);
  };
  EXPECT_EQ(energy(0), 0) << "energy begins to grow with the first call";
  EXPECT_EQ(energy(2000), 2);
  EXPECT_EQ(getSecondsUntilRefresh(), 700) << "the time towards the next energy is kept";
  EXPECT_EQ(energy(-1e6), 2) << "a clock that goes back takes no energy";
}

TEST_F(PlayerRules, SkippingALongerWaitCostsMore) {
  const ResourcePriceTable prices{.PricePoints = {{60, 10}, {3600, 100}}};
  EXPECT_DOUBLE_EQ(prices.evaluate(1830), 55);
  EXPECT_DOUBLE_EQ(prices.evaluate(7200), 200);
  const ResourcePriceTable one{.PricePoints = {{0, 10}}};
  EXPECT_EQ(one.evaluate(0), 10);
  EXPECT_EQ(prices.evaluate(30), 0);
  EXPECT_EQ(loggedErrors("PricePoint not found"), 1);
}

TEST_F(PlayerRules, ARankNeedsItsExperience) {
  replaceTables({{"PlayerLevelDatabase",
                  "columns m_playerLevel m_xpRequired\n  0 40\n  1 50\n  2 60\n3 m_isUsed=no\n"}});
  CmdGainResources(ResourceType::Xp, 49);
  EXPECT_FALSE(canRankUp(player()));
  CmdGainResources(ResourceType::Xp, 1);
  EXPECT_TRUE(canRankUp(player()));
  player().progress.Rank = 2;
  EXPECT_FLOAT_EQ(getNormalizedProgressTowardsNextLevel(player()), 50 / 60.f);
  player().progress.Rank = 3;
  EXPECT_TRUE(isAtMaxRank(player()));

  const LevelUpRules rules("1,0,10\n2,52,12\n\n5,280,15\n");
  for (auto [rank, most] : {std::pair{0, 10}, {1, 10}, {4, 12}, {99, 15}}) {
    EXPECT_EQ(rules.getMaxEnergyForLevel(rank), most);
  }
  EXPECT_EQ(rules.getProgressTowardsNextLevel(2, 166), 114);
  EXPECT_FLOAT_EQ(rules.getNormalizedProgressTowardsNextLevel(2, 166), 0.5f);
  EXPECT_THROW(LevelUpRules("1,0,10\n1,0,10\n"), std::runtime_error) << "each rank may occur only once";
}

// PlayerLevelDatabase has the experience from one rank to the next, Rules-LevelUp.csv the sum up to each
// rank.
TEST_F(PlayerRules, BothTablesOfRanksAskForTheSameExperience) {
  const LevelUpRules ladder;
  for (int rank = 1; rank < database<data::PlayerLevelDatabase>().Levels(); ++rank)
    EXPECT_EQ(ladder.getNeededXpForTargetLevel(rank, rank + 1), xpCostOfNextRank(rank))
        << "The experience for rank " << rank + 1 << " stands in two files. Change both: "
        << "Data/DatabaseObjects/PlayerLevelDatabase.txt and JDW/Rules/Rules-LevelUp.csv";
}

TEST_F(PlayerRules, UnlockingAFeatureIsReportedOnce) {
  FeatureLocker features;
  int told = 0;
  const auto hold = playerEvents().FeatureUnlocked.connect([&](data::FeatureType) { ++told; });
  features.UnlockFeature(data::FeatureType::Missions);
  features.UnlockFeature(data::FeatureType::Missions);
  EXPECT_EQ(told, 1);
  features.LockFeature(data::FeatureType::Missions);
  EXPECT_FALSE(features.IsFeatureUnlocked(data::FeatureType::Missions));
  EXPECT_EQ(told, 2);
  features.UnlockDistricts[data::FeatureType::Gacha] = 3;
  EXPECT_EQ(features.GetDistrictToUnlockFeature(data::FeatureType::Gacha), 3);
  EXPECT_EQ(features.GetDistrictToUnlockFeature(data::FeatureType::Store), -1);
}

std::string roadThrough(const Player& player, int city) {
  std::string road;
  for (auto& stop : RoadmapUtils::GetDistrictsInCity(player, city)) {
    road += std::to_string(stop.District) + (stop.MapData->m_isBossLevel ? "b" : "") +
            (stop.Present ? "p " : " ");
  }
  return road;
}

TEST_F(PlayerRules, TheRoadMapOfACityListsItsBossesAndPresents) {
  std::string districts = "columns m_id m_isBossLevel m_groupIds m_groupSpacing m_loop\n";
  for (int i = 0; i < 10; ++i) {
    districts += "  " + std::to_string(i) + (i % 5 == 4 ? " yes" : " no") + " patrol 1 " +
                 (i < 5 ? "no" : "yes") + "\n";
  }
  replaceTables({{"MapDatabase", districts},
                 {"CitiesDatabase", "columns m_id m_numDistricts m_loop\n  a 3 no\n  b 4 yes\n"},
                 {"OneOffRewardDatabase", "columns m_id m_numDistricts\n  x 5\n  y 13\n  z 10\n"}});
  auto& progress = player().progress;
  progress.PrestigeLevel = 1;  // after a prestige, the tutorial's tables are not used
  EXPECT_EQ(roadThrough(player(), 0), "4bp 9b 14b ");
  EXPECT_EQ(roadThrough(player(), 1), "17p 19b 24b 27p 29b 34b ");
  EXPECT_EQ(roadThrough(player(), 2), "39b 44b 49b 54b ") << "the last city repeats";

  progress.CumulativeHeroStats->HighestFloor = 5;
  EXPECT_EQ(RoadmapUtils::GetFirstUnclaimedOneOffPresent(player()).number, 0)
      << "a present must have been passed";
  progress.CumulativeHeroStats->HighestFloor = 20;
  player().shop.ClaimedOneTimeOfferRewardIDs = {1};
  EXPECT_EQ(RoadmapUtils::GetFirstUnclaimedOneOffPresent(player()).number, 2);
  EXPECT_EQ(RoadmapUtils::GetFirstUnclaimedOneOffPresent(player()).district, 17);
  player().shop.ClaimedOneTimeOfferRewardIDs = {2};
  EXPECT_EQ(RoadmapUtils::GetFirstUnclaimedOneOffPresent(player()).number, 1);
}

TEST_F(PlayerRules, ARewardCountsItsContents) {
  Reward reward;
  EXPECT_TRUE(reward.isEmpty());
  reward.addMonsterEvoMaterialDrop("dino", Common, 2);
  reward.addMonsterEvoMaterialDrop("dino", Common, 3);
  reward.addMonsterEvoMaterialDrop("dino", Rare, 1);
  EXPECT_EQ(reward.Monsters.size(), 2u);
  EXPECT_FALSE(reward.HasMonsterSummon());
  reward.addMonsterEvoMaterialDrop("moth", None, 0);
  EXPECT_EQ(reward.GetFirstMonsterSummonId(), "moth");
  reward.addResourceDrop(ResourceType::Coin, 10.9);
  reward.addPotionDrop(PotionType::Revive, 2);
  reward.addPotionDrop(PotionType::Boss, 7);  // does not count
  EXPECT_EQ(reward.GetItemAmount(), 12 + 6);
  EXPECT_EQ(reward.getNumberOfItems(), 2 + 3);
}
}  // namespace
}  // namespace GameLogic
