// Tests how rewards are made, shown and paid to the player.
#include "data/economy/rewards.h"

#include "data/balance/curves.h"
#include "data/config/ui.h"
#include "data/enums/chest_type.h"
#include "data/enums/potion_type.h"
#include "data/enums/resource_type.h"
#include "data/enums/reward_source_type.h"
#include "data/localisation/localisation.h"
#include "fight/loot/loot_rolls.h"
#include "online/records/reward_parts.h"
#include "player/commands/rewards.h"
#include "player/profile/online_save_load_helper.h"
#include "player/profile/ranks.h"
#include "player/rewards/coins.h"
#include "player/rewards/remote_reward.h"
#include "profile.h"

namespace GameLogic {
namespace {
using data::ChestType, data::PotionType, data::ResourceType, data::RewardType;

struct Rewards : testing::Test, Profile {
  Rewards() { data::localisation().Initialise("English"); }

  static Reward bag(ChestType chest, std::initializer_list<double> coins,
                    std::initializer_list<double> xp = {}) {
    Reward reward(chest, RewardType::Default);
    reward.setResourceDrops(ResourceType::Coin, coins);
    reward.setResourceDrops(ResourceType::Xp, xp);
    return reward;
  }
};

// Describes rewards like this: "Boss coins=5+7 xp=3, PlayerLevel coins=1".
std::string tell(const std::vector<Reward>& rewards) {
  std::string told;
  for (auto& reward : rewards) {
    told += (told.empty() ? "" : ", ") + std::string(nameOf(reward.ChestType));
    for (auto& [name, type] : {std::pair("coins", ResourceType::Coin), {"xp", ResourceType::Xp}}) {
      std::string drops;
      for (const double drop : reward.drops(type))
        drops += (drops.empty() ? "" : "+") + std::to_string(static_cast<int>(drop));
      if (!drops.empty()) told += std::string(" ") + name + "=" + drops;
    }
    if (reward.potions(PotionType::Revive))
      told += " revives=" + std::to_string(reward.potions(PotionType::Revive));
  }
  return told;
}

// Each kind of reward goes from a row of the table through the server's format to the player, and into his
// saved profile.
TEST_F(Rewards, EachKindOfRewardReachesThePlayerAndHisProfile) {
  online::RemotePlayerData before = OnlineSaveLoadHelper::LocalDataToRemoteData(player());
  for (auto& part : online::rewardParts()) {
    if (!part.inTable || !part.inGrant) continue;
    SCOPED_TRACE(part.name);
    data::RewardsData row;
    row.*part.inTable = 3;
    const auto grant = OnlineSaveLoadHelper::LocalRewardToRemoteReward(Reward(row));
    EXPECT_EQ(grant.*part.inGrant, 3);
    const Reward reward = OnlineSaveLoadHelper::RemoteRewardToLocalReward(grant);
    EXPECT_EQ(reward.GetItemAmount(), 3);
    EXPECT_NE(PopulateDescription(reward), "");
    CmdConsumeReward(reward);
    const auto after = OnlineSaveLoadHelper::LocalDataToRemoteData(player());
    EXPECT_EQ(amountInProfile(after, part), amountInProfile(before, part) + 3);
    before = after;
  }
}

TEST_F(Rewards, PartsAreForTheGivenMonsterAndPet) {
  data::RewardsData row;
  EXPECT_TRUE(Reward(row, "dino", {}, "comet").isEmpty());
  row.m_monsterMaterialType = row.m_petMaterialType = data::EvoMaterialType::Rare;
  row.m_monsterMaterialCount = 2;
  row.m_petMaterialCount = 3;
  row.m_petId = "owl";
  const Reward reward(row, "dino", {}, "comet");
  EXPECT_EQ(reward.GetMonsterMaterialAmount(), 2);
  EXPECT_EQ(reward.getTotalPetAmount("comet"), 3);
  EXPECT_EQ(reward.getTotalPetAmount("owl"), 3);
}

TEST_F(Rewards, CoinsPromisedDuringAHuntAreThoseOfTheCity) {
  const auto& row = *tableRow<data::RewardsDatabase>("gameplay_gift_reward_soft_currency");
  const auto promised = [&row](data::RewardSourceType from) {
    return Reward(row, {}, from).total(ResourceType::Coin);
  };
  using enum data::RewardSourceType;
  Player& hunter = player();
  hunter.progress.LastCompletedDistrict = 39;
  const double atHome = promised(Mission);
  hunter.progress.DistrictInCity = 40;
  hunter.progress.LastCompletedDistrict = 4;
  hunter.EventIdForProfileData = 1;
  EXPECT_EQ(promised(Mission), atHome);
  EXPECT_LT(promised(IVI), atHome) << "a gift during the fight is paid by the hunt's districts";
  hunter.progress.CoinBonusInCity = 3 * coinFactorWithoutSkillEffects(hunter);
  EXPECT_NEAR(promised(Mission), 3 * atHome, 3) << "the city's reward uses the monster that led there";
}

TEST_F(Rewards, ARewardIsSplitIntoSingleThingsInAFixedOrder) {
  Reward boss = bag(ChestType::Boss, {5, 7}, {9});
  boss.addPotionDrop(PotionType::Revive, 2);
  EXPECT_EQ(tell(Split(boss, ChestType::Boss)), "Boss coins=5, Boss coins=7, Boss revives=2, Boss xp=9");
  EXPECT_EQ(tell(Split(bag(ChestType::PlayerLevel, {1}, {10, 20}), ChestType::PlayerLevel)),
            "PlayerLevel xp=10+20, PlayerLevel coins=1")
      << "experience is shown before the reward of the rank";

  const auto pieces = Split(boss, ChestType::Boss);
  EXPECT_EQ(pieces[2].Description, "SMELLING SALTS");
  EXPECT_EQ(pieces[3].CeremonyEntry, App::ConfigUi::CeremonyEntries::ITEM_UNLOCK);
  EXPECT_EQ(Split(bag(ChestType::EventBuff, {1, 2}), ChestType::EventBuff)[0].RewardType,
            RewardType::MilestoneBuffReward);
}

// The reward screen must show parts of a missing monster as common parts, because the player gets those.
TEST_F(Rewards, PartsOfAMonsterThatThePlayerLacksAreShownAsCommonParts) {
  Reward parts(ChestType::Gacha, RewardType::Default);
  parts.addMonsterEvoMaterialDrop("gorilla", data::EvoMaterialType::Rare, 2);
  parts.addMonsterEvoMaterialDrop("dino", data::EvoMaterialType::Rare, 2);
  const auto shown = Split(parts, ChestType::Gacha);
  ASSERT_EQ(shown.size(), 2u);
  EXPECT_EQ(shown[1].RewardType, RewardType::Default) << "parts of an owned monster stay as they are";
  ASSERT_EQ(shown[0].RewardType, RewardType::AutoCraftedMaterial);
  CmdConsumeReward(parts);
  EXPECT_EQ(player().wallet.GetMonsterEvoMaterials("gorilla", data::EvoMaterialType::Common),
            shown[0].AutocraftedMaterialsTotalEarned);
}

// Bought gems reach the player in one chest with other rewards. They must keep their `PremiumPackId` there.
TEST_F(Rewards, BoughtGemsKeepTheIdOfTheirPack) {
  data::RewardsData row{.m_currencyPremium = 300, .m_potionFrenzy = 3, .m_premiumPackId = "PremiumPack5"};
  const auto sent = OnlineSaveLoadHelper::RemoteRewardToLocalReward(
      OnlineSaveLoadHelper::LocalRewardToRemoteReward(Reward(row)));
  Reward snacks(sent.ChestType, RewardType::Default);
  snacks.addPotionDrop(PotionType::Xp, 1);
  const auto shown = ceremonyList({snacks, sent}, {});
  const auto gems =
      std::ranges::find_if(shown, [](const Reward& piece) { return piece.total(ResourceType::Diamond) > 0; });
  ASSERT_NE(gems, shown.end());
  EXPECT_EQ(gems->PremiumPackId, "PremiumPack5");
}

TEST_F(Rewards, RewardsFromTheSameKindOfChestAreCombined) {
  const auto evolution = [](ChestType chest) { return bag(chest, {}, {10}); };
  auto steps = CombineChestTypes(
      {evolution(ChestType::Evolution), evolution(ChestType::Enhancement), evolution(ChestType::Evolution)});
  EXPECT_EQ(tell(steps), "Evolution xp=30");
  EXPECT_EQ(steps[0].EnhancementCount, 3);

  const std::vector<Reward> rankAndBoss{bag(ChestType::PlayerLevel, {1}, {10}),
                                        bag(ChestType::Boss, {2}, {5, 5}), bag(ChestType::Boss, {3, 4})};
  EXPECT_EQ(tell(CombineChestTypes(rankAndBoss)), "PlayerLevel coins=1 xp=20, Boss coins=9");
  EXPECT_EQ(tell(CombineChestTypes(rankAndBoss, {ChestType::PlayerLevel})),
            "Boss coins=2, Boss coins=3+4, PlayerLevel coins=1 xp=20");
  EXPECT_EQ(tell(CombineChestTypes({bag(ChestType::EventBuff, {1}), bag(ChestType::EventBuff, {2})})),
            "EventBuff coins=1, EventBuff coins=2");

  const auto shown = ceremonyList(rankAndBoss, {.words = App::ConfigUi::CeremonyEntries::MISSION_REWARD});
  EXPECT_EQ(tell(shown), "PlayerLevel xp=20, PlayerLevel coins=1, Boss coins=9");
  EXPECT_EQ(shown[0].CeremonyEntry, App::ConfigUi::CeremonyEntries::PLAYER_LEVEL_UP);
  EXPECT_EQ(shown[2].CeremonyEntry, App::ConfigUi::CeremonyEntries::MISSION_REWARD);
}

TEST_F(Rewards, AClaimedRewardLeavesTheList) {
  auto& waiting = player().shop.UnclaimedRewards;
  waiting.push_back(bag(ChestType::RetirementTrigger, {5}));
  waiting.push_back(bag(ChestType::RetirementTrigger, {7}));
  CmdConsumeReward(waiting.front());
  ASSERT_EQ(waiting.size(), 1u);
  EXPECT_EQ(waiting.front().total(ResourceType::Coin), 7);
  EXPECT_EQ(player().wallet.getResourceAmount(ResourceType::Coin), 5);
  for (int copy = 0; copy < 2; ++copy) {
    waiting.push_back(bag(ChestType::Boss, {1}));
    waiting.back().Hash = "sent twice";
  }
  CmdConsumeReward(waiting.back());
  EXPECT_EQ(waiting.size(), 1u) << "a reward that the server has sent twice must be paid once";

  Reward special = bag(ChestType::MysterySpecialOffer, {1e9});
  CmdConvertReward(special, ChestType::Vendor);
  EXPECT_EQ(special.total(ResourceType::Coin), 1e9);
  CmdConvertReward(special, ChestType::MysteryStandard);
  EXPECT_EQ(special.ChestType, ChestType::MysteryStandard);
  EXPECT_GT(special.total(ResourceType::Coin), 0);
  EXPECT_LT(special.total(ResourceType::Coin), 1e9);
}

TEST_F(Rewards, TheRankBeforeAGainOfExperienceIsCalculated) {
  for (const int ranks : {0, 1, 3}) {
    player().progress.Rank = 2;
    player().wallet.setResourceAmount(ResourceType::Xp, 1);
    double gained = 2;
    for (int rank = 2; rank < 2 + ranks; ++rank) gained += xpCostOfNextRank(rank);
    player().progress.Rank += ranks;
    player().wallet.setResourceAmount(ResourceType::Xp, 3);
    const RankProgress before = rankProgressBefore(player(), gained);
    EXPECT_EQ(before.rank, 2) << ranks;
    EXPECT_EQ(before.experience, 1) << ranks;
  }
}

TEST_F(Rewards, RandomDropsContainOnlyWhatThePlayerCanUse) {
  LootTable bosses;
  bosses.addItem("Basic001", 1);
  EXPECT_EQ(DropTableRoll(bosses), ChestType::Basic001);
  EXPECT_EQ(DropTableRoll(bosses, "Boss"), ChestType::Boss);
  EXPECT_EQ(DropTableRoll(bosses, "NO_DROP"), ChestType::NONE);
  EXPECT_EQ(DropTableRoll(bosses, "a hat"), ChestType::NONE);
  EXPECT_EQ(loggedErrors("Cannot parse ChestType enum from boss chest loot table roll: a hat"), 1);

  LootTable boxes;
  boxes.addItem("TokenBundleLarge", 5);
  EXPECT_EQ(CmdRollDungeonBoostResourceBoxLootTable(player(), boxes), "")
      << "tokens drop only after the first prestige";
  EXPECT_EQ(loggedErrors("ResourceBox contents is not a shop entry"), 1);
  EXPECT_EQ(boxes.Items[0].Weight, 5);
  player().progress.PrestigeLevel = 1;
  EXPECT_EQ(CmdRollDungeonBoostResourceBoxLootTable(player(), boxes), "TokenBundleLarge");

  LootTable pets;
  pets.addItem("comet", 1);
  EXPECT_EQ(CmdRollPetBundleLootTable(player(), pets), App::ConfigMeta::GetRandomActivePetId());
  EXPECT_EQ(loggedErrors("No pet found for pet bundle"), 1);
}
}  // namespace
}  // namespace GameLogic
