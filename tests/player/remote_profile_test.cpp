#include <cmath>
#include <ranges>

#include "data/economy/missions.h"
#include "data/enums/mission_type.h"
#include "data/enums/potion_type.h"
#include "data/enums/resource_type.h"
#include "data/enums/skill_type.h"
#include "data/skills/skill_tables.h"
#include "engine/formats/json_records.h"
#include "player/commands/pets.h"
#include "player/missions/missions.h"
#include "player/prestige/prestige_utils.h"
#include "player/profile/hero_stats.h"
#include "player/profile/online_save_load_helper.h"
#include "player/profile/player_factory.h"
#include "player/time/server_time.h"
#include "profile.h"

namespace GameLogic {
namespace {
using enum data::EvoMaterialType;

struct RemoteProfile : testing::Test, Profile {
  // Returns a profile in which nearly all fields are set, some of them to very large numbers.
  static online::RemotePlayerData oldPlayer() {
    online::RemotePlayerData profile = newPlayer();
    auto& user = profile.User;
    user.LifetimeStats = {.HighestFloorReached = 40,
                          .TotalPrestiges = 2,
                          .TotalBossesKilled = 31,
                          .CityBossesKilled = 9,
                          .JsonDump =
                              R"({"CoinsEarned":1e300,"MultikillsBySize":{"4":12},"MonstersKilled":4000,)"
                              R"("AchievementTiers":{"KillEnemies":2},"NotKnownHere":[1]})"};
    user.NextGachaTimeStamp = 2e9 + 0.5;
    user.PrestigeBuffs = {{"buff_attack_damage", 1}, {"buff_attack_damage", 2}, {"buff_max_health", 1}};
    user.UserFOMOState = {.StoreItems = {{.RewardId = "common_5", .IsClaimed = true}}, .SetID = "monday"};
    user.UserIVIState.TotalClaimedCount = 3;
    user.UserLTOState.CurrentLTOId = "welcome";
    user.CompletedTutorials = {"Gacha 3", "Unlock Everything"};
    auto& progress = profile.Progress;
    progress.CurrentFloor = 24;
    progress.MinionsKilledOnFloor = 8;
    progress.GameProgressStats = {.HighestFloorReached = 24, .TotalBossesKilled = 7, .MissionsCompleted = 5};
    progress.SquadUpgradeStats = {{data::SquadUpgradeStatType::AttackDamage, 30},
                                  {data::SquadUpgradeStatType::SkillDamage, 0},
                                  {data::SquadUpgradeStatType::MaxHealth, 12}};
    progress.MonsterSquadData = {{"gorilla", "dino"}, 1};
    progress.Perks = {{"berserk_attack_speed", 3}};
    profile.Level = {17, 55.5};
    profile.Wallet = {1e300, 250, 40, 7};
    profile.Items = {1, 2, 3};
    profile.Monsters = {{.ID = "dino",
                         .Level = {12, 7},
                         .Wallet = {1, 2, 3, 4, 5},
                         .SkillData = online::PlayerMonsterSkillData{.SkillResets = 0, .AvailablePoints = 2}},
                        {.ID = "gorilla", .Level = {1, 22}}};
    profile.MissionCollection = {
        .SetId = "brawler",
        .MissionType = data::MissionType::Adventure,
        .Missions = {{.MissionId = 0, .MissionName = "kill_enemies", .StartValue = 3900},
                     {.MissionId = 2, .MissionName = "kill_bosses", .Claimed = true}},
        .RefreshTimeStamp = 1'086'400,
        .CollectionDuration = 86400};
    return profile;
  }
  online::RemotePlayerData saved() { return OnlineSaveLoadHelper::LocalDataToRemoteData(player()); }
};

TEST_F(RemoteProfile, AProfileSurvivesLoadingAndSaving) {
  PlayerFactory::CreatePlayer(oldPlayer());
  const auto first = saved();
  EXPECT_EQ(first.User.NextGachaTimeStamp, 2e9 + 0.5);
  EXPECT_EQ(first.Progress.CurrentFloor, 24);
  EXPECT_EQ(first.Progress.MonsterSquadData.SelectedIndex, 1);
  EXPECT_EQ(first.Wallet.SoftCurrency, 1e300);
  EXPECT_EQ(first.Monsters[1].Level.Enhancements, 22) << "the number of steps is limited";
  EXPECT_EQ(first.MissionCollection.Missions[0].MissionProgress, 100);
  EXPECT_EQ(player().progress.CumulativeHeroStats->MultikillsBySize.at(4), 12);

  PlayerFactory::CreatePlayer(first);
  auto second = saved();
  EXPECT_EQ(second.User.UserID, 0) << "the id is not sent, because the server has it";
  EXPECT_EQ(toJson(first).text(), toJson(second).text());
}

// Old profiles have only the sum of the points in a skill's tree.
TEST_F(RemoteProfile, SkillPointsFillATreeFromItsFirstNode) {
  auto profile = newPlayer();
  const auto& skill = dino().MonsterSkills.m_skills[0];
  const int levels = static_cast<int>(skill.m_skillTree[0].m_levels.size());
  for (const int points : {0, 1, levels + 1, levels + 2}) {
    profile.Monsters[0].SkillData.emplace().SkillTrees = {{skill.m_id, points}};
    PlayerFactory::CreatePlayer(profile);
    const auto& nodes = dino().SkillTreeProgress[0].Nodes;
    EXPECT_EQ(nodes[0].Unlocked, points > 0);
    EXPECT_EQ(nodes[0].UnlockedLevelIndex, std::clamp(points - 1, 0, levels));
    EXPECT_EQ(nodes[1].Unlocked, points > levels + 1);
    EXPECT_EQ(saved().Monsters[0].SkillData->SkillTrees[0].Level, points);
  }
}

TEST_F(RemoteProfile, EachSkillNodeKeepsItsOwnLevel) {
  auto profile = newPlayer();
  auto& trees = profile.Monsters[0].SkillData.emplace().SkillTrees;
  for (auto& tree : dino().SkillTreeProgress) {
    for (auto& node : tree.Nodes | std::views::drop(1)) trees.push_back({tree.Identifier + "/" + node.ID, 1});
  }
  PlayerFactory::CreatePlayer(profile);
  for (auto& tree : dino().SkillTreeProgress) {
    for (auto& node : tree.Nodes)
      EXPECT_EQ(node.UnlockedLevelIndex, &node != &tree.Nodes[0]) << tree.Identifier << node.ID;
  }
}

// The tables of missions and skills can change while somebody plays for months.
TEST_F(RemoteProfile, MissionsAndSkillNodesAreFoundByNameAfterTablesChange) {
  auto profile = newPlayer();
  const std::string skill = dino().MonsterSkills.m_skills[0].m_id;
  const auto& first = dino().MonsterSkills.m_skills[0].m_skillTree[0];
  profile.Monsters[0].SkillData = {
      .AvailablePoints = 1,
      .SkillTrees = {
          {skill, 9}, {skill + "/" + first.m_id, 99}, {skill + "/forgotten", 2}, {"gone", 4}, {"gone/x", 3}}};
  profile.MissionCollection = {
      .SetId = "brawler",
      .Missions = {{.MissionId = 0, .MissionName = "kill_bosses", .Claimed = true, .StartValue = 7},
                   {.MissionId = 1, .MissionName = "forgotten"},
                   {.MissionId = 2, .MissionName = "kill_enemies", .StartValue = 5}}};
  PlayerFactory::CreatePlayer(profile);
  const int levels = static_cast<int>(first.m_levels.size());
  EXPECT_EQ(dino().SkillTreeProgress[0].Nodes[0].UnlockedLevelIndex, levels);
  EXPECT_EQ(dino().SkillPoints, 1 + (99 - levels) + 2 + 3) << "points in missing nodes are given back";
  PlayerFactory::CreatePlayer(saved());
  EXPECT_EQ(dino().SkillPoints, 1 + (99 - levels) + 2 + 3) << "once";

  const auto& set = player().progress.CurrentMissionSet->Instances;
  ASSERT_EQ(set.size(), 2u) << "the tables lack one of the three missions";
  EXPECT_EQ(set[0].Mission->m_goalID, "kill_bosses");
  EXPECT_TRUE(set[0].RewardClaimed);
  EXPECT_EQ(set[0].StartValue, 7);
  EXPECT_EQ(set[1].Mission->m_goalID, "kill_enemies");
  EXPECT_EQ(set[1].MissionIdentifier, 2) << "the number that the server knows";
}

TEST_F(RemoteProfile, UnknownMonstersMissionsAndBuffsAreIgnored) {
  auto profile = newPlayer();
  profile.Monsters.insert(profile.Monsters.begin(), {{.ID = "unicorn"}, {.ID = "dino", .Level = {5, 1}}});
  profile.Progress.MonsterSquadData = {{"unicorn", "dino", "dino"}, 7};
  profile.MissionCollection = {.SetId = "brawler", .Missions = {{.MissionId = 99}, {.MissionId = -1}}};
  profile.User.PrestigeBuffStore =
      R"({"storeBuffs":["buff_nonsense","buff_max_health"],"storeBuffLevels":[1]})";
  PlayerFactory::CreatePlayer(profile);
  EXPECT_EQ(player().squad.Loadout.MonsterIds, std::vector<std::string>{"dino"});
  EXPECT_EQ(player().squad.ActiveCharacterIndex, 0u);
  EXPECT_EQ(player().collection.MonsterCollection.size(), 2u);
  EXPECT_EQ(dino().Level, 4) << "of two equal monsters the first one counts";
  // The only monster of this squad is unknown to the game. So the first monster that the player owns must
  // fight.
  profile.Progress.MonsterSquadData = {{"unicorn"}, 0};
  PlayerFactory::CreatePlayer(profile);
  EXPECT_EQ(player().squad.Loadout.MonsterIds, std::vector<std::string>{"dino"});
  EXPECT_TRUE(player().progress.CurrentMissionSet->Instances.empty());
  EXPECT_EQ(player().shop.PrestigeBuffOffers.size(), 6u);
}

// From level 21 on, a boost's level is as large as two levels of earlier versions.
TEST_F(RemoteProfile, BoostsOfEarlierVersionsStayAsStrong) {
  struct {
    int bought;
    float bonus;  // what these levels gave in the earlier version
    size_t levels;
  } const cases[] = {{20, 82.26f, 20}, {21, 94.86f, 21}, {83, 6.272e6f, 52}, {200, 2.321e17f, 110}};
  for (auto& one : cases) {
    auto profile = newPlayer();
    for (int level = 1; level <= one.bought; ++level)
      profile.User.PrestigeBuffs.push_back({"buff_attack_damage", level});
    profile.User.PrestigeBuffStore =
        R"({"storeBuffs":["buff_attack_damage"],"storeBuffLevels":[)" + std::to_string(one.bought + 1) + "]}";
    for (int loads = 0; loads < 2; ++loads) {
      PlayerFactory::CreatePlayer(profile);
      EXPECT_GE(PrestigeUtils::GetBuffValue(player(), "buff_attack_damage"), one.bonus) << one.bought;
      EXPECT_EQ(player().collection.PrestigeBuffs["buff_attack_damage"].size(), one.levels) << one.bought;
      for (auto& offer : player().shop.PrestigeBuffOffers) {
        if (offer.BuffId == "buff_attack_damage") EXPECT_GT(offer.Level, int(one.levels));
      }
      profile = saved();
    }
  }
}

// A player may have a second phone without the update. It saves the profile in its own way, but with all
// boosts.
TEST_F(RemoteProfile, BoostsSurviveAPhoneWithAnEarlierVersion) {
  auto profile = newPlayer();
  for (int level = 1; level <= 83; ++level)
    profile.User.PrestigeBuffs.push_back({"buff_attack_damage", level});
  PlayerFactory::CreatePlayer(profile);
  auto fromOtherPhone = saved();
  fromOtherPhone.User.PrestigeBuffStore =
      R"({"lastPurchaseId":"","lastPurchaseLevel":0,"storeBuffs":["buff_max_health"],"storeBuffLevels":[1]})";
  PlayerFactory::CreatePlayer(fromOtherPhone);
  EXPECT_EQ(player().collection.PrestigeBuffs["buff_attack_damage"].size(), 52u);
}

// A level of a squad stat is as large as four levels of earlier versions, which added 5 % each.
TEST_F(RemoteProfile, SquadStatsOfEarlierVersionsStayAsStrong) {
  struct {
    int bought, level;
  } const cases[] = {{0, 0}, {1, 1}, {4, 1}, {5, 2}, {481, 121}};
  for (auto& one : cases) {
    auto profile = newPlayer();
    profile.Progress.SquadUpgradeStats = {{data::SquadUpgradeStatType::MaxHealth, one.bought}};
    for (int loads = 0; loads < 3; ++loads) {
      PlayerFactory::CreatePlayer(profile);
      const auto& stats = player().squad.Stats;
      EXPECT_EQ(stats.GetStatLevel(data::BaseStat::MaxHealth), one.level) << one.bought;
      EXPECT_GE(stats.GetBuffForStat(data::BaseStat::MaxHealth), std::pow(1.05, one.bought)) << one.bought;
      profile = saved();
      // The player may have a second phone without the update. It reads the profile, and saves it as it is.
      EXPECT_EQ(profile.Progress.SquadUpgradeStats.back().Upgrades, 4 * one.level);
    }
  }
}

TEST_F(RemoteProfile, AProfileWithoutMonstersIsRefused) {
  const auto before = Binder::GameState.Player;
  auto nobodyFights = newPlayer();
  nobodyFights.Monsters.clear();
  EXPECT_THROW(PlayerFactory::CreatePlayer(nobodyFights), std::runtime_error);
  EXPECT_EQ(Binder::GameState.Player, before);
}

TEST_F(RemoteProfile, PetsResourcesAndUnlocksSurviveLoadingAndSaving) {
  using data::PotionType, data::ResourceType;
  CmdGainPet("comet");
  const auto& pet = player().collection.PetCollection.front();
  const std::string petId = pet.Id();
  player().collection.getOwnedPetById(petId)->SetLevel(7);
  player().collection.getOwnedPetById(petId)->InspectedByPlayer = true;
  player().wallet.setResourceAmount(ResourceType::Energy, 11);
  player().wallet.setResourceAmount(ResourceType::Dust, 4);
  player().wallet.setPotionAmount(PotionType::Boss, 3);
  player().wallet.EnergyTimestamp = 990'000;
  player().collection.Materials["scales"] = 5;
  player().progress.PendingSkillUnlocks = {data::SkillType::Whirlwind};
  player().progress.DungeonExplored = {"2"};
  player().settings.Name = "Mo";
  const auto isNew = [this](const char* id) -> bool& {
    return player().collection.GetOwnedMonsterById(id)->IsNewSummon;
  };
  player().collection.GetOwnedMonsterById("gorilla")->Summon();
  auto kept = saved();
  // The server has granted this monster, but the game ended before it received the answer.
  kept.Monsters.push_back({.ID = "moth", .Level = {1, 1}});
  PlayerFactory::CreatePlayer(kept);
  EXPECT_TRUE(isNew("gorilla") && isNew("moth")) << "new monsters stay new until the player has seen them";
  EXPECT_FALSE(isNew("dino"));
  EXPECT_EQ(player().collection.getOwnedPetById(petId)->Level, 7);
  EXPECT_TRUE(player().collection.getOwnedPetById(petId)->InspectedByPlayer);
  EXPECT_EQ(player().wallet.getResourceAmount(ResourceType::Energy), 11);
  EXPECT_EQ(player().wallet.getResourceAmount(ResourceType::Dust), 4);
  EXPECT_EQ(player().wallet.getPotionAmount(PotionType::Boss), 3);
  EXPECT_EQ(player().wallet.EnergyTimestamp, 990'000);
  EXPECT_EQ(player().collection.Materials["scales"], 5);
  EXPECT_EQ(player().progress.PendingSkillUnlocks.size(), 1u);
  EXPECT_TRUE(player().progress.hasExploredDungeon("2"));
  EXPECT_EQ(player().settings.Name, "Mo");

  // A future time, saved while the device's clock was wrong. Loading must replace it by the present time.
  const int64_t wrong = serverTime() + 1'000'000;
  player().wallet.EnergyTimestamp = player().wallet.BoostStartTimestamps[data::BoostType::Midas] = wrong;
  PlayerFactory::CreatePlayer(saved());
  EXPECT_EQ(player().wallet.EnergyTimestamp, serverTime());
  EXPECT_EQ(player().wallet.BoostStartTimestamps.at(data::BoostType::Midas), serverTime());
}

// Old profiles name the monsters that are new to the player. Today's profiles name those that he has seen.
TEST_F(RemoteProfile, NewMonstersStayMarkedAfterAnUpdateOfTheGame) {
  auto profile = newPlayer();
  profile.Monsters.push_back({.ID = "gorilla", .Level = {1, 1}});
  profile.Monsters.push_back({.ID = "moth", .Level = {1, 1}});
  profile.User.LifetimeStats.JsonDump = R"({"Possessions":{"NewMonsters":["moth"]}})";
  for (int starts = 0; starts < 2; ++starts) {
    PlayerFactory::CreatePlayer(profile);
    for (auto& monster : player().collection.MonsterCollection)
      EXPECT_EQ(monster.IsNewSummon, monster.Id() == "moth") << monster.Id();
    profile = saved();
  }
}

TEST_F(RemoteProfile, AllMonstersStayNewIfThePlayerHasLookedAtNone) {
  dino().IsNewSummon = true;
  for (int starts = 0; starts < 2; ++starts) {
    PlayerFactory::CreatePlayer(saved());
    EXPECT_TRUE(dino().IsNewSummon) << "start " << starts;
  }
}

TEST_F(RemoteProfile, DamagedPartsOfAProfileDoNotDestroyTheRest) {
  auto profile = newPlayer();
  profile.User.LifetimeStats.JsonDump =
      R"({"CoinsEarned":"many","MonstersKilled":488,"Possessions":{"Items":5,"Potions":{"Boss":3}}})";
  profile.Progress.GameProgressStats.JsonDump = "{\"Coins";
  profile.User.PrestigeBuffStore = "nonsense";
  PlayerFactory::CreatePlayer(profile);
  EXPECT_EQ(player().progress.CumulativeHeroStats->CoinsEarned, 0);
  EXPECT_EQ(player().progress.CumulativeHeroStats->MonstersKilled, 488);
  EXPECT_EQ(player().wallet.getPotionAmount(data::PotionType::Boss), 3);
  EXPECT_EQ(player().collection.Items.size(), 3u) << "the player has the items of a new player";
  EXPECT_EQ(loggedErrors("GameProgressStats:1:2: the text does not end"), 1);
  EXPECT_EQ(loggedErrors("PrestigeBuffStore:1:1: a value is missing"), 1);
}

TEST_F(RemoteProfile, UnknownMonstersAreSavedAgainUnchanged) {
  auto profile = newPlayer();
  profile.Monsters.push_back({.ID = "unicorn", .Level = {9, 3}, .Wallet = {1, 2, 3, 4, 5}});
  profile.Progress.MonsterSquadData = {{"unicorn", "gorilla", "dino"}, 2};
  PlayerFactory::CreatePlayer(profile);
  EXPECT_EQ(player().squad.ActiveCharacterIndex, 1u) << "the dinosaur still leads";
  EXPECT_EQ(toJson(saved().Monsters.back()).text(), toJson(profile.Monsters.back()).text());
}
}  // namespace
}  // namespace GameLogic
