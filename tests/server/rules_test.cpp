// Tests what the game server grants and removes, with the game's own tables.
#include "data/characters/monsters.h"
#include "data/economy/costs.h"
#include "data/economy/prestige.h"
#include "data/economy/prices.h"
#include "data/economy/rewards.h"
#include "data/economy/soft_currency.h"
#include "data/economy/squad.h"
#include "data/economy/summons.h"
#include "data/enums/reward_source_type.h"
#include "data/localisation/string_tables.h"
#include "data/tables/archive.h"
#include "engine/system/files.h"
#include "home.h"
#include "server/database.h"

using namespace online;

namespace {
struct ServerRules : ServerTest {
  data::DatabaseSystem tables{resources()};
  RemotePlayerData before;

  ServerRules() {
    player.logIn();
    before = player.profile();
    before.Items.XPPotions = 100;
    before.Wallet = {1000, 5000, 300, 50};
    for (auto& monster : before.Monsters) monster.Wallet = {500, 500, 500, 500, 500};
    player.save(before);
  }
  static const RemoteMonster& monster(const RemotePlayerData& profile, std::string_view id) {
    return *std::ranges::find_if(profile.Monsters, [&](auto& m) { return m.ID == id; });
  }
  // Sends a request twice with the same transaction ID. The second one must change nothing and get the same
  // answer.
  template <class R>
  void expectOnce(const R& asked) {
    const auto first = player.send(player.request(asked, "the same"));
    const auto after = toJson(player.profile());
    EXPECT_EQ(player.send(player.request(asked, "the same")).body, first.body);
    EXPECT_EQ(toJson(player.profile()), after);
  }
};

int experience(const std::vector<RemoteRewardData>& rewards) {
  int sum = 0;
  for (auto& reward : rewards) sum += reward.PlayerXP;
  return sum;
}
}  // namespace

TEST_F(ServerRules, MonstersAreLevelledAndEvolvedForAPrice) {
  before.Level = {4, 0};  // the next rank brings a prize
  player.save(before);
  player.ask(requests::LevelMonster{"dino"});
  auto now = player.profile();
  EXPECT_EQ(monster(now, "dino").Level.Level, 2);
  EXPECT_EQ(monster(now, "dino").SkillData->AvailablePoints, 1);
  EXPECT_LT(now.Items.XPPotions, 100);

  // A new tier of a monster gives the player experience. A new player rank brings an extra reward.
  EXPECT_TRUE(player.ask(requests::EnhanceMonster{"dino", 3}).Rewards.empty());
  const auto evolved = player.ask(requests::EvolveMonster{"dino", 1}).Rewards;
  EXPECT_GT(experience(evolved), 0);
  EXPECT_TRUE(std::ranges::count(evolved, "Evolution", [](auto& r) { return std::string(r.RewardType); }));
  const auto rank =
      std::ranges::find(evolved, data::RewardSourceType::PlayerLevel, &RemoteRewardData::Source);
  ASSERT_NE(rank, evolved.end());
  EXPECT_EQ(rank->RewardType, "PlayerLevel");
  EXPECT_GT(rank->CurrencyPremium, 0);
  for (auto& reward : evolved) EXPECT_EQ(reward.Hash, "");
  now = player.profile();
  EXPECT_EQ(monster(now, "dino").Level.Enhancements, 6);
  EXPECT_LT(monster(now, "dino").Wallet.Material1Upgrades, 500);
  EXPECT_GT(now.Level.Level, before.Level.Level);

  player.refused(requests::EnhanceMonster{"dino", 100});
  player.refused(requests::EnhanceMonster{"dino", -3});
  player.refused(requests::EnhanceMonster{"nobody", 1});
  EXPECT_EQ(toJson(player.profile()), toJson(now));
  expectOnce(requests::LevelMonster{"moth"});

  player.ask(requests::RespecMonster{"dino"});
  EXPECT_EQ(player.profile().Wallet.PremiumCurrency, now.Wallet.PremiumCurrency)
      << "after a new tier, the skills can be reset for free";
  player.ask(requests::RespecMonster{"dino"});
  EXPECT_LT(player.profile().Wallet.PremiumCurrency, now.Wallet.PremiumCurrency) << "but only once";
}

// The server may not know the player's last ranks yet. Monsters of old profiles may be far above his rank.
TEST_F(ServerRules, MonstersStayNearThePlayersRank) {
  before.Level.Level = 20;
  for (const auto& [level, isAllowed] : {std::pair(19, true), {21, true}, {40, false}}) {
    for (auto& monster : before.Monsters) monster.Level.Level = level;
    player.save(before);
    if (isAllowed)
      player.ask(requests::LevelMonster{"dino"});
    else
      player.refused(requests::LevelMonster{"dino"});
    EXPECT_EQ(monster(player.profile(), "dino").Level.Level, level + isAllowed);
  }
}

TEST_F(ServerRules, MaterialsAreCraftedAndBrokenDown) {
  player.ask(requests::CraftMaterial{"dino", "Common", true});
  auto wallet = monster(player.profile(), "dino").Wallet;
  EXPECT_LT(wallet.Material1Upgrades, 500);
  EXPECT_EQ(wallet.Material2Upgrades, 501);
  player.ask(requests::CraftMaterial{"dino", "Rare", false});
  wallet = monster(player.profile(), "dino").Wallet;
  EXPECT_EQ(wallet.Material2Upgrades, 500);
  for (auto [tier, up] :
       {std::pair("Mythic", true), {"Common", false}, {"None", true}, {"Max", false}, {"Gold", true}})
    player.refused(requests::CraftMaterial{"dino", tier, up});
}

TEST_F(ServerRules, SummonsBringMonstersAndMaterials) {
  const auto summoned = player.ask(requests::SummonMonster{"yeti"}).Rewards;
  ASSERT_EQ(summoned.size(), 1);
  EXPECT_EQ(summoned[0].MonsterID, "yeti");
  EXPECT_EQ(monster(player.profile(), "yeti").Level.Enhancements, 1);
  player.refused(requests::SummonMonster{"yeti"});

  // A player's first summon is free.
  const auto free = player.ask(requests::GetGachaReward{});
  EXPECT_EQ(free.Rewards.size(), 1);
  EXPECT_GT(free.NextGachaTimeStamp, utc);
  EXPECT_EQ(player.profile().Wallet.PremiumCurrency, 5000);
  player.save(before);  // a save that arrives late must not make the next summon free again
  EXPECT_EQ(player.ask(requests::GetGachaReward{}).NextGachaTimeStamp, free.NextGachaTimeStamp);
  const auto* price = tables.GetDatabase<data::CostDatabase>().GetDefinitionByStringId(data::summonPrice);
  EXPECT_EQ(player.profile().Wallet.PremiumCurrency, 5000 - price->m_currencyPremium);

  const double gems = player.profile().Wallet.PremiumCurrency;
  for (int i = 0; i < 12; ++i) {
    const auto prizes = player.ask(requests::GetMultiGachaReward{}).Rewards;
    EXPECT_EQ(std::ranges::count(prizes, "Gacha", [](auto& r) { return std::string(r.RewardType); }), 10);
    for (auto& prize : prizes) EXPECT_EQ(prize.MonsterID.empty(), prize.RewardType != "Gacha");
  }
  EXPECT_LT(player.profile().Wallet.PremiumCurrency, gems);
  EXPECT_EQ(player.profile().Monsters.size(),
            tables.GetDatabase<data::GachaContentsMonstersDatabase>().GetDefinitionIds().size())
      << "jackpots must bring all monsters in the end";
  expectOnce(requests::GetMultiGachaReward{});
}

// Compares thousands of summons with the odds that the game shows to players.
TEST_F(ServerRules, SummonsKeepToTheirOdds) {
  const auto& steps = tables.GetDatabase<data::GachaBracketDatabase>();
  std::map<data::GachaBracketType, int> drawn;
  std::map<data::GachaBracketType, double> promised;
  const auto counted = [&](const char* what) {
    const Json kept = readJson(player.profile().User.LifetimeStats.JsonDump);
    return static_cast<int>(kept.find(what)->nearestWholeNumber().value_or(-1));
  };
  constexpr int pulls = 10'000;
  int misses = 0;
  for (int i = 0; i < pulls; ++i) {
    if (i % 1000 == 0) {
      auto rich = player.profile();
      rich.Wallet.PremiumCurrency = 1e9;
      player.save(rich);
    }
    const bool isWritten = i < 4;
    if (!isWritten) {
      const auto next = data::possibleResultsOfSingleSummon(steps, misses);
      for (const auto bracket : next) promised[bracket] += 1.0 / double(next.size());
    }
    const auto prizes = player.ask(requests::GetGachaReward{}).Rewards;
    const auto material = prizes.front().MonsterEvoMaterialID;
    const bool jackpot = data::isJackpot(material);
    EXPECT_TRUE(jackpot || misses < data::MAX_SUMMONS_WITHOUT_JACKPOT);
    misses = jackpot ? 0 : misses + 1;
    if (i % 500 == 0) EXPECT_EQ(counted("GachasSinceLastJackpot"), misses);
    if (isWritten) continue;
    ++drawn[jackpot                                   ? data::GachaBracketType::Jackpot
            : material == data::EvoMaterialType::Epic ? data::GachaBracketType::Epic
                                                      : data::GachaBracketType::Rare];
  }
  EXPECT_EQ(counted("GatchasOpened"), pulls);
  for (auto& [bracket, expected] : promised) {
    EXPECT_NEAR(drawn[bracket], expected, 150) << nameOf(bracket);
    RecordProperty(std::string(nameOf(bracket)), drawn[bracket]);
  }
}

// The game must not give parts for fully evolved monsters while other monsters can still evolve.
TEST_F(ServerRules, PartsAreOnlyForMonstersThatCanEvolve) {
  const int grown = tables.GetDatabase<data::MonsterEvoDatabase>().GetEnhancementLevelForEvoTier(5);
  RemotePlayerData rich = player.profile();
  rich.Monsters.clear();
  for (auto& species : tables.GetDatabase<data::MonsterDatabase>()) {
    if (species.m_canBeOwned)
      rich.Monsters.push_back({.ID = species.m_id, .Level = {.Level = 1, .Enhancements = grown}});
  }
  rich.Wallet.PremiumCurrency = 1e6;
  rich.Level.Level = 75;  // at this player rank, each set in FomoStoreDatabase contains monster parts
  std::set<std::string> fromSummons, fromShop;
  const auto summonAndRefreshShop = [&] {
    player.save(rich);
    fromSummons.clear();
    fromShop.clear();
    for (int i = 0; i < 20; ++i) {
      for (auto& prize : player.ask(requests::GetMultiGachaReward{}).Rewards)
        fromSummons.insert(prize.MonsterID);
      utc += 5 * 60 * 60;
      player.logIn();
      std::set<std::string> goods;
      for (auto& good : player.ask(requests::RefreshFOMOState{}).StoreItems) {
        fromShop.insert(good.MonsterId);
        goods.insert(good.RewardId);
      }
      EXPECT_EQ(goods.size(), 4u) << "a shelf must have four different goods";
      const auto present = player.ask(requests::RefreshIVIState{});
      EXPECT_NE(std::string(present.StoreRewardID), "");
      fromShop.insert(present.StoreMonsterID);
    }
    fromSummons.erase("");
    fromShop.erase("");
  };
  summonAndRefreshShop();  // skips the player's first summons, whose results are fixed
  summonAndRefreshShop();
  EXPECT_GT(fromSummons.size(), 2u) << "if no monster can evolve, parts may be for any";
  EXPECT_EQ(fromShop, (std::set<std::string>())) << "the shop must sell other goods then";
  for (auto& monster : rich.Monsters) {
    if (monster.ID == "blob" || monster.ID == "moth") monster.Level.Enhancements = grown - 1;
  }
  summonAndRefreshShop();
  EXPECT_EQ(fromSummons, (std::set<std::string>{"blob", "moth"}));
  EXPECT_EQ(fromShop, fromSummons);

  // When a monster becomes fully evolved, the shop must replace the parts for this monster by other goods.
  for (const char* id : {"blob", "moth"}) {
    // If the request is sent again, its answer must also contain the new goods.
    for (int i = 0; i < 2; ++i)
      player.answer = player.send(player.request(requests::EvolveMonster{id, 0}, id));
    const auto shelf = player.findPacket(packets::RefreshUserFomoStateRequest);
    const auto videos = player.findPacket(packets::RefreshUserIVIStateRequest);
    ASSERT_TRUE(shelf && videos);
    EXPECT_EQ(shelf->StoreItems.size(), 4u);
    for (auto& good : shelf->StoreItems) EXPECT_NE(std::string(good.MonsterId), id);
    EXPECT_NE(std::string(videos->StoreMonsterID), id);
  }
}

TEST_F(ServerRules, XpPotionsAreOnlyOfferedWhileMonstersCanLevelUp) {
  const auto isXpPotion = [&](std::string_view reward) {
    const auto* row = tables.GetDatabase<data::RewardsDatabase>().GetDefinitionByStringId(reward);
    return row && row->m_potionXp > 0;
  };
  int xpPotions = 0;
  const auto see = [&] {
    xpPotions = 0;
    for (int i = 0; i < 20; ++i) {
      utc += 5 * 60 * 60;
      player.logIn();
      const auto shelf = player.ask(requests::RefreshFOMOState{}).StoreItems;
      for (auto& good : shelf) xpPotions += isXpPotion(good.RewardId);
      EXPECT_EQ(shelf.size(), 4u);
      const auto videos = player.ask(requests::RefreshIVIState{});
      for (auto* gift : {&videos.StoreRewardID, &videos.BundleRewardID, &videos.SingleRewardID}) {
        EXPECT_NE(std::string(*gift), "");
        xpPotions += isXpPotion(*gift);
      }
    }
  };
  RemotePlayerData rich = player.profile();
  rich.Level.Level = tables.GetDatabase<data::PlayerLevelDatabase>().Levels();
  rich.Items.XPPotions = 1'000'000;
  for (auto& monster : rich.Monsters)
    monster.Level.Level = tables.GetDatabase<data::MonsterLevelDatabase>().Levels() - 1;
  player.save(rich);
  see();
  EXPECT_GT(xpPotions, 0);

  // Raise all monsters to the last level. Nobody needs XP potions then, so the shop must not sell any.
  for (auto& monster : rich.Monsters) player.ask(requests::LevelMonster{monster.ID});
  const auto shelf = player.findPacket(packets::RefreshUserFomoStateRequest);
  ASSERT_TRUE(shelf);
  for (auto& good : shelf->StoreItems) EXPECT_FALSE(isXpPotion(good.RewardId)) << std::string(good.RewardId);
  see();
  EXPECT_EQ(xpPotions, 0);
}

TEST_F(ServerRules, ShelfSellsAPetUntilThePlayerHasIt) {
  RemotePlayerData rich = player.profile();
  rich.Level.Level = 110;
  rich.Wallet.PremiumCurrency = 1e6;
  player.save(rich);
  const auto findPet = [&](int shelves) {
    for (int i = 0; i < shelves; ++i) {
      utc += 5 * 60 * 60;
      player.logIn();
      const auto shelf = player.ask(requests::RefreshFOMOState{});
      const auto pet = std::ranges::find(shelf.StoreItems, "fomo_comet", &online::UserFOMOItemData::RewardId);
      if (pet != shelf.StoreItems.end()) return std::optional(std::pair(pet->SlotIndex, shelf.SetID));
    }
    return std::optional<std::pair<int, FreeText>>();
  };
  const auto offered = findPet(20);
  ASSERT_TRUE(offered);
  EXPECT_EQ(player.ask(requests::ClaimFOMO{offered->first, offered->second}).Rewards.front().PetID, "comet");
  EXPECT_FALSE(findPet(20));
}

TEST_F(ServerRules, FirstSummonsHaveFixedResults) {
  auto alone = player.profile();
  std::erase_if(alone.Monsters, [](auto& one) { return one.ID != "dino"; });
  player.save(alone);
  const auto next = [&] { return player.ask(requests::GetGachaReward{}).Rewards.front(); };
  EXPECT_EQ(next().MonsterID, "gorilla");
  const auto common = next(), epic = next();
  EXPECT_EQ(common.MonsterID + " " + std::to_string(common.MonsterEvoMaterialCount), "gorilla 5");
  EXPECT_EQ(common.MonsterEvoMaterialID, data::EvoMaterialType::Common);
  EXPECT_EQ(epic.MonsterEvoMaterialID, data::EvoMaterialType::Epic);
  EXPECT_EQ(next().MonsterID, "tortoise");
}

TEST_F(ServerRules, WonDistrictsGrantTheirBossChestsOnce) {
  RemotePlayerData profile = before;
  int chests = 0;
  for (int floor = 1; floor <= 8; ++floor) {
    player.ask(requests::CompleteFloor{});
    chests = static_cast<int>(player.findPacket(packets::PendingRewards)->Rewards.size());
  }
  ASSERT_GT(chests, 0);
  EXPECT_EQ(player.profile().Progress.CurrentFloor, 1) << "only a save says where the player is";
  const auto pending = player.profile().UnclaimedRewards;
  ASSERT_EQ(std::ssize(pending), chests);
  EXPECT_EQ(pending[0].RewardType, "Boss");
  EXPECT_EQ(pending[0].Source, data::RewardSourceType::Boss);
  EXPECT_FALSE(pending[0].Hash.empty());

  player.save(profile);
  EXPECT_EQ(std::ssize(player.profile().UnclaimedRewards), chests) << "a save must not remove the chests";
  for (int floor = 1; floor <= 8; ++floor) player.ask(requests::CompleteFloor{});
  EXPECT_EQ(std::ssize(player.profile().UnclaimedRewards), chests)
      << "districts that are won again must grant no second chest";
  const int potions = player.profile().Items.XPPotions;
  EXPECT_TRUE(player.ask(requests::ClaimReward{pending[0].Hash}).Rewards.empty());
  EXPECT_TRUE(player.ask(requests::ClaimReward{pending[0].Hash}).Rewards.empty());
  EXPECT_EQ(player.profile().Items.XPPotions, potions + pending[0].PotionXP);
  EXPECT_EQ(std::ssize(player.profile().UnclaimedRewards), chests - 1);

  TestPlayer thief{[this](const HttpRequest& request) { return ask(request); }, connection};
  thief.logIn();
  player.ask(requests::CompleteFloor{});
  const auto left = player.profile().UnclaimedRewards;
  ASSERT_FALSE(left.empty());
  EXPECT_TRUE(thief.ask(requests::ClaimRewards{{left[0].Hash}}).Rewards.empty());
  EXPECT_EQ(player.profile().UnclaimedRewards.size(), left.size());
}

TEST_F(ServerRules, MissionsPayOnceAndEndWithTheDay) {
  const auto missions = player.ask(requests::RefreshMissions{});
  EXPECT_EQ(toJson(missions), toJson(before.MissionCollection));
  const int count = static_cast<int>(missions.Missions.size());
  player.refused(requests::ClaimMission{missions.SetId, 0});
  player.finishMissions();
  // The main mission can be claimed only after all others.
  player.refused(requests::ClaimMission{missions.SetId, count - 1});
  for (int i = 0; i < count; ++i) {
    const auto claimed = player.ask(requests::ClaimMission{missions.SetId, i});
    EXPECT_EQ(claimed.Rewards.front().RewardType, "Mission");
    EXPECT_EQ(claimed.ExpireTimeStamp, missions.RefreshTimeStamp);
    EXPECT_EQ(claimed.TimerDuration, missions.CollectionDuration);
  }
  player.refused(requests::ClaimMission{missions.SetId, 0});
  player.refused(requests::ClaimMission{missions.SetId, count});
  player.refused(requests::ClaimMission{"another", 0});
  player.save(before);  // a save that arrives late must not undo the claims
  player.finishMissions();
  player.refused(requests::ClaimMission{missions.SetId, 0});
  const auto stats = player.profile().User.LifetimeStats;
  EXPECT_EQ(stats.MissionsCompleted, count);
  EXPECT_EQ(stats.TotalMissionSetsCompleted, 1);

  utc += 90000;
  const auto next = player.ask(requests::RefreshMissions{});
  EXPECT_NE(next.SetId, missions.SetId);
  EXPECT_GT(next.RefreshTimeStamp, utc);

  // After a new rank, the player must get other missions, and not the same ones with harder goals.
  auto risen = player.profile();
  risen.Level.Level = 20;
  player.save(risen);
  utc += 90000;
  EXPECT_FALSE(player.ask(requests::RefreshMissions{}).SetId.starts_with(next.SetId));
}

// An update of the game can remove missions. The index of the remaining ones then changes, but they must
// still be paid.
TEST_F(ServerRules, MissionsArePaidAlthoughTheirIndexHasChanged) {
  player.finishMissions();
  const auto& id = before.MissionCollection.SetId;
  player.ask(requests::ClaimMission{id, 1});
  auto updated = player.profile();
  auto& missions = updated.MissionCollection.Missions;
  missions.erase(missions.begin());
  player.save(updated);
  player.refused(requests::ClaimMission{id, 1});
  EXPECT_FALSE(player.ask(requests::ClaimMission{id, 2}).Rewards.empty());
}

TEST_F(ServerRules, PrestigePaysForDistrictsAndResetsTheRun) {
  before.Progress.CurrentFloor = 62;
  before.Progress.GameProgressStats.MissionsCompleted = 10;
  before.Progress.Perks = {{"perk", 2}};
  player.save(before);
  const auto reward = player.ask(requests::Prestige{}).Reward;
  // The districts pay 85 tokens. Ten finished missions add half of that.
  EXPECT_EQ(reward->CurrencyPrestige, 127);
  const auto now = player.profile();
  EXPECT_EQ(now.Wallet.PrestigeCurrency, 427);
  EXPECT_EQ(now.Wallet.SoftCurrency, 0);
  EXPECT_EQ(now.Wallet.PremiumCurrency, 5000);
  EXPECT_EQ(now.Progress.CurrentFloor, 1);
  EXPECT_TRUE(now.Progress.Perks.empty());
  EXPECT_EQ(now.Progress.MonsterSquadData.SquadIDs, before.Progress.MonsterSquadData.SquadIDs);
  EXPECT_EQ(now.User.LifetimeStats.TotalPrestiges, 1);

  player.ask(requests::BuyPrestigeBuff{"buff_attack_damage", 1});
  EXPECT_EQ(player.profile().User.PrestigeBuffs.size(), 1);
  EXPECT_LT(player.profile().Wallet.PrestigeCurrency, 427);
  player.refused(requests::BuyPrestigeBuff{"buff_everything", 1});
  for (auto& boost : tables.GetDatabase<data::PrestigeBuffOrderDatabase>()) {
    if (boost.m_maxCount == 0) continue;
    player.ask(requests::BuyPrestigeBuff{boost.m_id, boost.m_maxCount});
    player.refused(requests::BuyPrestigeBuff{boost.m_id, boost.m_maxCount + 1});
  }
}

TEST_F(ServerRules, FrenzyNeedsAPotionAndKeepsItsProgress) {
  auto sober = player.profile();
  sober.Items.FrenzyPotions = 0;
  player.save(sober);
  EXPECT_FALSE(player.ask(requests::StartBerserk{}).Successful);
  sober.Items.FrenzyPotions = 1;
  player.save(sober);
  EXPECT_TRUE(player.ask(requests::StartBerserk{}).Successful);
  player.ask(requests::FinishBerserk{.NewFloor = 12,
                                     .Revives = 0,
                                     .Perks = {{{"perk", 3}}},
                                     .Upgrades = {{{data::SquadUpgradeStatType::MaxHealth, 9}}},
                                     .Wallet = {{1, 2, 3, 4}}});
  const auto now = player.profile();
  EXPECT_EQ(now.Progress.CurrentFloor, 12);
  EXPECT_EQ(now.Progress.Perks[0].Level, 3);
  EXPECT_EQ(now.Progress.SquadUpgradeStats[0].Upgrades, 9);
  EXPECT_EQ(now.Wallet.PerkCurrency, 4);
}

TEST_F(ServerRules, OneOffRewardsCanBeClaimedOnce) {
  EXPECT_EQ(player.ask(requests::ClaimOneOffReward{1}).Rewards.size(), 1);
  EXPECT_EQ(player.findPacket(packets::OneOffRewardStateRefresh)->ids, std::vector{1});
  player.refused(requests::ClaimOneOffReward{1});
  player.refused(requests::ClaimOneOffReward{0});
  player.refused(requests::ClaimOneOffReward{1000});
  player.profile();
  EXPECT_EQ(player.findPacket(packets::OneOffRewardStateRefresh)->ids, std::vector{1});
}

// An older version had more presents on the map. A player must not lose those that he had reached.
TEST_F(ServerRules, PresentsRemovedFromTheMapArePaidOnce) {
  before.User.LifetimeStats.HighestFloorReached = 9;
  player.save(before);
  testServer.reset();
  {
    server::Database database(folder / "server.sqlite");
    database.run("DELETE FROM presents");
    database.run("INSERT INTO presents VALUES (1, 'first')");
  }
  start();
  for (int i = 0; i < 2; ++i) {
    const auto rewards = player.profile().UnclaimedRewards;
    ASSERT_EQ(rewards.size(), 1u);
    EXPECT_EQ(rewards[0].CurrencyPremium, 50) << "the present in district 8";
  }
}

TEST_F(ServerRules, ExperienceCanFillSeveralRanks) {
  const auto& ranks = tables.GetDatabase<data::PlayerLevelDatabase>();
  before.Level = {
      3, 1. + ranks.GetDefinitionByIndex(3)->m_xpRequired + ranks.GetDefinitionByIndex(4)->m_xpRequired};
  player.save(before);
  const auto rewards = player.ask(requests::ClaimOneOffReward{1}).Rewards;
  const auto hasPrize = [&](int rank) { return !ranks.GetDefinitionByIndex(rank)->m_rewardId.empty(); };
  EXPECT_EQ(std::ranges::count(rewards, data::RewardSourceType::PlayerLevel, &RemoteRewardData::Source),
            hasPrize(3) + hasPrize(4));
  const PlayerLevelData now = player.profile().Level;
  EXPECT_EQ(now.Level, 5);
  EXPECT_EQ(now.XP, 1 + experience(rewards));
}

TEST_F(ServerRules, ShopsAndVideosHaveSomethingNewEveryFewHours) {
  const auto window = player.ask(requests::RefreshFOMOState{});
  ASSERT_FALSE(window.StoreItems.empty());
  EXPECT_GT(window.NextRefreshTimeStamp, utc);
  const auto bought = player.ask(requests::ClaimFOMO{0, window.SetID});
  EXPECT_EQ(bought.Rewards.front().RewardType, "FomoStore");
  EXPECT_TRUE(bought.FOMOData.StoreItems[0].IsClaimed);
  const auto* price =
      tables.GetDatabase<data::CostDatabase>().GetDefinitionByStringId(window.StoreItems[0].CostId);
  EXPECT_EQ(player.profile().Wallet.PremiumCurrency, 5000 - price->m_currencyPremium)
      << "each item has its own price";
  player.refused(requests::ClaimFOMO{0, window.SetID});

  const auto videos = player.ask(requests::RefreshIVIState{});
  for (int64_t refresh :
       {videos.BundleNextRefreshTimeStamp, videos.StoreNextRefreshTimeStamp, videos.CounterRefreshTimeStamp})
    EXPECT_GT(refresh, utc);
  EXPECT_FALSE(videos.SingleRewardID.empty() || videos.BundleRewardID.empty() ||
               videos.StoreRewardID.empty());
  EXPECT_EQ(player.ask(requests::ClaimIVI{false, requests::IVIType::Single}).TotalClaimedCount, 1);
  EXPECT_EQ(player.ask(requests::ClaimIVI{true, requests::IVIType::Store}).TotalClaimedCount, 1);

  EXPECT_TRUE(player.ask(requests::ClaimIVI{false, requests::IVIType::Store}).StoreRewardID.empty());
  player.refused(requests::ClaimIVI{false, requests::IVIType::Store});
  EXPECT_EQ(player.ask(requests::RefreshFOMOState{}).SetID, window.SetID);
  utc += 4 * 60 * 60 + 1;
  EXPECT_FALSE(player.ask(requests::RefreshIVIState{}).StoreRewardID.empty());
  const auto next = player.ask(requests::RefreshFOMOState{});
  EXPECT_NE(next.SetID.substr(0, next.SetID.find('@')), window.SetID.substr(0, window.SetID.find('@')));
  EXPECT_FALSE(next.StoreItems[0].IsClaimed);
  player.refused(requests::ClaimFOMO{1, window.SetID});
}

TEST_F(ServerRules, LettersBringTheirGiftOnceInTheReadersLanguage) {
  const auto title = [](const char* language) {
    return data::builtInTexts().text(*data::GetLanguageInfo(language), "LETTER_WELCOME_TITLE");
  };
  player.language = "de,en;q=0.7,*;q=0.5";
  player.ask(requests::RefreshInbox{});
  const auto letters = player.findPacket(packets::RefreshInbox)->UserInbox;
  ASSERT_EQ(letters.size(), 1);
  EXPECT_EQ(letters[0].Title, title("German"));
  EXPECT_FALSE(letters[0].IsRead);
  player.ask(requests::MarkMessageRead{letters[0].GUID});
  player.language = "xx";
  player.ask(requests::RefreshInbox{});
  EXPECT_EQ(player.findPacket(packets::RefreshInbox)->UserInbox.at(0).Title, title("English"));
  EXPECT_TRUE(player.findPacket(packets::RefreshInbox)->UserInbox.at(0).IsRead);

  const int gems = tables.GetDatabase<data::RewardsDatabase>()
                       .GetDefinitionByStringId("letter_welcome")
                       ->m_currencyPremium;
  EXPECT_EQ(player.ask(requests::CollectMessageReward{letters[0].GUID}).Rewards.at(0).CurrencyPremium, gems);
  EXPECT_TRUE(player.findPacket(packets::RefreshInbox)->UserInbox.empty());
  EXPECT_EQ(player.profile().Wallet.PremiumCurrency, 5000 + gems);
  player.refused(requests::CollectMessageReward{letters[0].GUID});
  player.refused(requests::MarkMessageRead{"unknown"});
}

TEST_F(ServerRules, LettersComeWhenTheyAreDue) {
  using Ids = std::vector<std::string>;
  const auto post = [&] {
    player.logIn();
    player.profile();
    player.ask(requests::RefreshInbox{});
    Ids ids;
    const InboxData inbox = player.findPacket(packets::RefreshInbox).value();
    for (auto& letter : inbox.UserInbox) ids.push_back(letter.GUID);
    return ids;
  };
  utc += 300 * 86400;
  player = TestPlayer([this](const HttpRequest& request) { return ask(request); }, connection);
  EXPECT_EQ(post(), Ids{"welcome"});
  utc -= 300 * 86400;
  EXPECT_EQ(post(), Ids{"welcome"}) << "after the clock was corrected, letters must come on their days";
  player.refused(requests::CollectMessageReward{"week"});
  player.refused(requests::MarkMessageRead{"jeep"});
  utc += 86400;
  EXPECT_EQ(post(), (Ids{"jeep", "welcome"})) << "the newest letter must come first";
  RemotePlayerData far = player.profile();
  far.Progress.CurrentFloor = 13;
  player.save(far);
  EXPECT_EQ(post(), (Ids{"paper", "jeep", "welcome"}));
  const auto paper = player.findPacket(packets::RefreshInbox)->UserInbox.at(0);
  EXPECT_EQ(paper.MessageType, UserMessageType::SaleLink);
  EXPECT_EQ(paper.DeepLinkLocation, MessageDeepLinkLocation::Missions);
  utc += 3 * 86400;
  EXPECT_EQ(post(), (Ids{"away", "paper", "jeep", "welcome"}));
  player.ask(requests::CollectMessageReward{"away"});
  utc += 3 * 86400;
  EXPECT_EQ(post(), (Ids{"week", "paper", "jeep", "welcome"})) << "each letter must come once";
  utc = player.findPacket(packets::RefreshInbox)->UserInbox.at(1).ExpiryTime;
  EXPECT_EQ(std::ranges::count(post(), "paper"), 0) << "an expired letter must be gone";
}

TEST_F(ServerRules, OfflineEarningsCountOnceUpToALimit) {
  before.Progress.MinionsKilledOnFloor = 4;
  player.save(before);
  utc += 7200;
  const auto earned = player.ask(requests::Login{}).OfflineEarnings;
  EXPECT_EQ(earned.NumMinionKills, 60);
  EXPECT_GT(earned.PassiveCoinReward, 60);
  EXPECT_EQ(earned.NumOverflowedMinionKills, 4) << "the player must go on where he was";
  player.save(before);
  EXPECT_EQ(player.ask(requests::Login{}).OfflineEarnings.NumMinionKills, 0);
  utc += 6 * 86400;
  EXPECT_EQ(
      player.ask(requests::Login{}).OfflineEarnings.NumMinionKills,
      tables.GetDatabase<data::DistrictSoftCurrencyDatabase>().GetTierForLevel(0)->m_offlineMaxEnemyKills)
      << "offline earnings must have a limit";
  player.save(before);
  utc -= 100'000;
  EXPECT_EQ(player.ask(requests::Login{}).OfflineEarnings.NumMinionKills, 0);
}

TEST_F(ServerRules, ShopAndVideosRefreshAfterAClockWasWrong) {
  constexpr double years = 1e8;
  utc += years;
  player.logIn();
  const std::string window = player.ask(requests::RefreshFOMOState{}).SetID;
  player.ask(requests::RefreshIVIState{});
  utc -= years;
  player.logIn();
  player.ask(requests::Login{});
  utc += 86401;
  player.logIn();
  EXPECT_NE(std::string(player.ask(requests::RefreshFOMOState{}).SetID), window);
  const auto videos = player.ask(requests::RefreshIVIState{});
  for (const int64_t next : {videos.StoreNextRefreshTimeStamp, videos.BundleNextRefreshTimeStamp,
                             videos.CounterRefreshTimeStamp}) {
    EXPECT_GT(next, utc);
    EXPECT_LE(next, utc + 86400);
  }
}

TEST_F(ServerRules, EachRequestIsAnsweredWhateverNumbersTheProfileHas) {
  const auto fill = [](void* value, const Type& type, int number, auto& self) -> void {
    if (type.kind == Type::Int) *static_cast<int*>(value) = number;
    if (type.kind == Type::Double) *static_cast<double*>(value) = number * 1e300;
    if (type.kind == Type::Record)
      eachField(type, value, [&](const Field& field) { self(field.at, *field.type, number, self); });
    for (size_t i = 0; type.kind == Type::List && i < type.count(value); ++i)
      self(type.at(value, i), *type.item, number, self);
    if (type.kind == Type::Nullable && type.count(value)) self(type.at(value, 0), *type.item, number, self);
  };
  for (const int number : {INT_MAX, INT_MIN, -1}) {
    RemotePlayerData strange = before;
    fill(&strange, typeOf<RemotePlayerData>(), number, fill);
    const auto tries = [&](const auto&... requests) {
      ((player.save(strange), player.send(player.request(requests)), player.profile()), ...);
    };
    tries(requests::CompleteFloor{}, requests::Prestige{}, requests::LevelMonster{"dino"},
          requests::EvolveMonster{"dino", number}, requests::EnhanceMonster{"dino", number},
          requests::CraftMaterial{"dino", "Common", true}, requests::RespecMonster{"dino"},
          requests::GetGachaReward{}, requests::GetMultiGachaReward{}, requests::ClaimPotion{number, number},
          requests::ClaimPotion{3, number}, requests::ClaimOneOffReward{number}, requests::RefreshMissions{},
          requests::ClaimMission{before.MissionCollection.SetId, number}, requests::RefreshFOMOState{},
          requests::RefreshIVIState{}, requests::ClaimIVI{false, requests::IVIType::Single},
          requests::BuyPrestigeBuff{"buff_max_health", number}, requests::JoinBossHunt{number},
          requests::CollectEventReward{number}, requests::BuyVendorBuff{number});
  }
}

// Pets are stored in the statistics, a text that the game writes. It can be damaged.
TEST_F(ServerRules, GrantsAPetAlthoughTheStatisticsAreDamaged) {
  for (const char* strange : {R"({"Possessions":5})", R"({"Possessions":{"Pets":5}})", "[]", "?"}) {
    RemotePlayerData profile = player.profile();
    profile.User.LifetimeStats.JsonDump = strange;
    player.save(profile);
    server::Database(folder / "server.sqlite").run("DELETE FROM offers");
    player.ask(requests::BuyOffer{"first_time_offer"});
    for (auto& reward : player.profile().UnclaimedRewards) player.ask(requests::ClaimReward{reward.Hash});
    EXPECT_NE(player.profile().User.LifetimeStats.JsonDump.find(R"("Pets":[{"Id":"comet"}])"),
              std::string::npos)
        << strange;
  }
}

// A save can claim billions of rare parts. The server must not break them down one by one.
TEST_F(ServerRules, BreaksDownBillionsOfPartsAtOnce) {
  RemotePlayerData strange = before;
  for (auto& species : tables.GetDatabase<data::MonsterDatabase>()) {
    if (std::ranges::count(strange.Monsters, species.m_id, &RemoteMonster::ID)) continue;
    strange.Monsters.push_back(
        {.ID = species.m_id, .Level = {1, 0}, .Wallet = {INT_MIN, INT_MAX, INT_MAX, INT_MAX, INT_MAX}});
  }
  for (int draw = 0; draw < 10; ++draw) {
    player.save(strange);
    player.ask(requests::GetMultiGachaReward{});
  }
  for (auto& monster : player.profile().Monsters) EXPECT_GE(monster.Wallet.Material1Upgrades, 0);
}

// The server sends tables and texts to the games. It must also use them itself, for the shop and for letters.
TEST_F(ServerRules, UsesTheTablesThatItSends) {
  const auto builtIn = [](const std::string& table) {
    return readFile(resources().file("Data/DatabaseObjects/" + table, ".txt"));
  };
  const std::string folder = "Data/DatabaseObjects/";
  writeFile(this->folder / "downloads/balancing_data-1.0.0.json",
            data::writeArchiveAsJson(
                {{folder + "CostDatabase", builtIn("CostDatabase") + "\ncheap m_currencyPremium=1\n"},
                 {folder + "FomoStoreDatabase",
                  "only m_playerLevelMin=0 m_playerLevelMax=999\n  cheap common_10\n"},
                 {folder + "LetterDatabase", builtIn("LetterDatabase") + "\nparty\n"}}));
  writeFile(this->folder / "downloads/localisation-1.0.0.json",
            data::writeArchiveAsJson(
                {{"Localisation/strings_English",
                  "LETTER_PARTY_TITLE Party\nLETTER_PARTY_TEXT Come\nLETTER_WELCOME_TITLE Hi"}}));
  start();
  player.logIn();
  utc += 100'000;
  const auto shelf = player.ask(requests::RefreshFOMOState{}).StoreItems;
  ASSERT_EQ(shelf.size(), 1u);
  EXPECT_EQ(shelf[0].CostId, "cheap");
  player.ask(requests::RefreshInbox{});
  std::set<std::string> titles;
  const InboxData inbox = player.findPacket(packets::RefreshInbox).value();
  for (auto& letter : inbox.UserInbox) titles.insert(letter.Title);
  EXPECT_TRUE(titles.contains("Party"));
  EXPECT_TRUE(titles.contains("Hi"));
}

// Older servers stored a claimed present by a number, and not by its name.
TEST_F(ServerRules, ClaimedPresentsAreStoredByName) {
  testServer.reset();
  {
    server::Database database(folder / "server.sqlite");
    constexpr int ofRemovedPresent = 1, ofSecondPresent = 6;
    for (const int number : {ofRemovedPresent, ofSecondPresent})
      database.run("INSERT INTO gifts VALUES (1, ?)", number);
  }
  start();
  player.logIn();
  player.refused(requests::ClaimOneOffReward{2});
  player.ask(requests::ClaimOneOffReward{3});
  std::string swapped = "columns m_id m_numDistricts m_rewardId\n";
  auto rows = tables.GetDatabase<data::OneOffRewardDatabase>().Definitions();
  std::swap(rows[0], rows[1]);
  for (auto& row : rows)
    swapped += "  " + row.m_id + " " + std::to_string(row.m_numDistricts) + " " + row.m_rewardId + "\n";
  writeFile(folder / "downloads/balancing_data-1.0.0.json",
            data::writeArchiveAsJson({{std::string(data::OneOffRewardDatabase::table), swapped}}));
  start();
  player.refused(requests::ClaimOneOffReward{1});
  player.ask(requests::ClaimOneOffReward{2});
}
