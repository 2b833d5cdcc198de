// Tests summons and improvements of monsters, skills and pets, also if the server refuses or its answer is
// lost.
#include "player/monsters/growth.h"

#include "data/characters/pets.h"
#include "data/economy/summons.h"
#include "data/enums/potion_type.h"
#include "data/enums/resource_type.h"
#include "fight/squad/switch_character.h"
#include "player/commands/pets.h"
#include "player/commands/resources.h"
#include "player/events/collection_events.h"
#include "player/monsters/crafting.h"
#include "player/monsters/monster_utils.h"
#include "player/monsters/skill_trees.h"
#include "player/monsters/summon_commands.h"
#include "player/monsters/zqt_gacha_utils.h"
#include "player/profile/hero_stats.h"
#include "player/profile/online_save_load_helper.h"
#include "returning_player.h"

namespace GameLogic {
namespace {
using enum data::EvoMaterialType;
using data::PotionType, data::ResourceType;

struct Deed {
  const char *name, *request;
  RoutineBody (*run)();
};
std::string first() { return player().collection.MonsterCollection.front().Id(); }
std::string newcomer() { return ZQTGachaUtils::GetCurrentGachaPool(player()).front(); }

const Deed deeds[] = {
    {"level", "monster/level", [] { return RoutineBody(CmdBuyMonsterLevel(first())); }},
    {"enhance", "monster/enhance", [] { return RoutineBody(CmdBuyMonsterEvo(first(), 1)); }},
    {"evolve", "monster/evo",
     [] {
       const auto& monster = player().collection.MonsterCollection.front();
       return RoutineBody(
           CmdBuyMonsterEvo(first(), MonsterUtils::affordableEnhancements(player(), monster).timesToEnhance));
     }},
    {"craft", "monster/craft", [] { return RoutineBody(CmdCraftMonsterMaterial(first(), Common, true)); }},
    {"break down", "monster/craft",
     [] {
       return RoutineBody(CmdExecuteBreakdownSteps(first(), {{Epic, 1}, {Rare, 1}}));
     }},
    {"summon", "monster/summon", [] { return RoutineBody(CmdSummonMonster(newcomer())); }},
    {"draw", "user/gacha", [] { return RoutineBody(CmdBuyGacha(false, false)); }},
    {"ten draws", "user/multi_gacha", [] { return RoutineBody(CmdBuyGacha(true, false)); }},
    {"respec", "monster/respec", [] { return RoutineBody(CmdRespecMonsterSkillTrees(first())); }},
};

struct RichPlayer : ReturningPlayer {
  // Returns the player's profile as text, without `User` and the statistics.
  std::string belongings() {
    auto all = OnlineSaveLoadHelper::LocalDataToRemoteData(me());
    all.User = {};
    all.Progress.GameProgressStats = {};
    return toJson(all).text();
  }
  // Gives the player what the purchases in these tests need, and makes him wait for his next free summon.
  void becomeRich() {
    me().progress.Rank = 20;
    me().shop.NextGachaTimeStamp = utc + 9999;
    CmdGainResources(ResourceType::Diamond, 3000);
    CmdGainPotions(PotionType::Xp, 500);
    for (const auto tier : {Common, Rare, Epic}) CmdGainEvoMaterials(first(), tier, 60);
    const std::string id = newcomer();
    me().collection.MonsterCollection.emplace_back(*tableRow<data::MonsterDatabase>(id));
    CmdGainEvoMaterials(id, Common, MonsterUtils::GetSummoningCost());
    auto& monster = me().collection.MonsterCollection.front();
    monster.Level = 5;
    monster.SkillPoints = 5;
    monster.HasUsedRespec = true;
    EXPECT_TRUE(CmdUpgradeSkillNode(first(), 0, 0));
    EXPECT_TRUE(CmdUpgradeSkillNode(first(), 0, 0));
    save();
  }
};
struct MonsterPurchase : RichPlayer, testing::WithParamInterface<Deed> {
  bool wasAsked() const { return log.find(GetParam().request) != std::string::npos; }
};

TEST_P(MonsterPurchase, LeavesTheSameProfileInGameAndServer) {
  becomeRich();
  const std::string before = belongings();
  run(GetParam().run());
  const std::string after = belongings();
  EXPECT_NE(after, before);
  begin();  // restarts the game, as if it had been killed before it could save
  EXPECT_EQ(belongings(), after);
}

TEST_P(MonsterPurchase, ReturnsThePriceAfterARefusal) {
  becomeRich();
  const std::string before = belongings();
  faults = {{GetParam().request, "refuse"}};
  start();
  log.clear();
  run(GetParam().run());
  EXPECT_TRUE(wasAsked());
  EXPECT_EQ(belongings(), before);
  begin();
  EXPECT_EQ(belongings(), before);
}

TEST_P(MonsterPurchase, SendsNoRequestIfThePlayerCannotPay) {
  becomeRich();
  for (auto& monster : me().collection.MonsterCollection) me().wallet.MonsterEvoMaterials[monster.Id()] = {};
  me().wallet.setResourceAmount(ResourceType::Diamond, 4);
  me().wallet.setPotionAmount(PotionType::Xp, 0);
  const std::string before = belongings();
  log.clear();
  run(GetParam().run());
  EXPECT_FALSE(wasAsked());
  EXPECT_EQ(belongings(), before);
}

TEST_P(MonsterPurchase, CountsAfterARestartIfTheAnswerWasLost) {
  becomeRich();
  const auto way = sendToServer;
  bool arrived = false;
  sendToServer = [&](const HttpRequest& request, const online::Reply&) {
    arrived = true;
    testServer->answer(request, [](const HttpResponse&) {});
  };
  const auto running = execute(GetParam().run());
  waitFor([&] { return arrived; });
  sendToServer = way;
  begin();
  const std::string after = belongings();
  save();
  begin();
  EXPECT_EQ(belongings(), after);
  EXPECT_TRUE(wasAsked());
}
INSTANTIATE_TEST_SUITE_P(All, MonsterPurchase, testing::ValuesIn(deeds), [](const auto& test) {
  std::string name = test.param.name;
  std::erase(name, ' ');
  return name;
});

TEST_F(RichPlayer, KeepsHisSkillNodesAndCanResetATree) {
  becomeRich();
  auto& monster = me().collection.MonsterCollection.front();
  EXPECT_FALSE(CmdUpgradeSkillNode(first(), 0, 1)) << "this node needs the next tier";
  monster.SetEvoLevel(2);
  EXPECT_TRUE(CmdUpgradeSkillNode(first(), 0, 1));
  EXPECT_TRUE(CmdUpgradeSkillNode(first(), 1, 0));
  EXPECT_EQ(monster.SkillPoints, 1);
  save();
  begin();
  auto& again = me().collection.MonsterCollection.front();
  EXPECT_EQ(again.SkillTreeProgress[0].Nodes[0].UnlockedLevelIndex, 2);
  EXPECT_EQ(again.SkillTreeProgress[0].Nodes[1].UnlockedLevelIndex, 1);

  // Resetting one skill tree returns only the points of that tree.
  run(CmdRespecMonsterSkillTrees(first(), 0));
  EXPECT_EQ(again.SkillPoints, 4);
  EXPECT_FALSE(again.SkillTreeProgress[0].Nodes[0].Unlocked);
  EXPECT_EQ(again.SkillTreeProgress[1].Nodes[0].UnlockedLevelIndex, 1);
  again.SkillPoints = 0;
  EXPECT_FALSE(CmdUpgradeSkillNode(first(), 1, 0));
}

TEST_F(RichPlayer, PaysForASummonThatIsNotFreeYet) {
  becomeRich();
  me().progress.CompletedTutorials.push_back("Gacha 3");
  const auto gems = [&] { return me().wallet.getResourceAmount(ResourceType::Diamond); };
  const double before = gems();
  int drawn = 0;
  const auto hold = collectionEvents().MonsterGachaRewarded.connect([&](auto& prizes, bool) {
    ++drawn;
    EXPECT_FALSE(prizes.empty());
  });
  // The device's clock is ahead: the game believes that the summon is free, but the server does not.
  clock.utc += 10'000;
  EXPECT_TRUE(ZQTGachaUtils::CanClaimGacha(me()));
  run(CmdBuyGacha(false, true));
  EXPECT_EQ(gems(), before - ZQTGachaUtils::GetGachaCost(false).resources[data::ResourceType::Diamond]);
  utc += 10'000;
  run(CmdBuyGacha(false, true));
  EXPECT_EQ(gems(), before - ZQTGachaUtils::GetGachaCost(false).resources[data::ResourceType::Diamond])
      << "now the summon must be free";
  EXPECT_EQ(drawn, 2);
}

TEST_F(RichPlayer, GetsAJackpotAfterManySummonsWithoutOne) {
  becomeRich();
  CmdGainResources(ResourceType::Diamond, 10'000);
  constexpr int written = 4;  // a player's first 4 single summons can have fixed prizes
  for (int i = 0; i < written; ++i) run(CmdBuyGacha(false, false));
  int& misses = me().progress.CumulativeHeroStats->GachasSinceLastJackpot;
  misses = data::MAX_SUMMONS_WITHOUT_JACKPOT;
  save();
  bool isJackpot = false;
  const auto hold =
      collectionEvents().MonsterGachaRewarded.connect([&](auto&, bool jackpot) { isJackpot = jackpot; });
  run(CmdBuyGacha(false, false));
  EXPECT_TRUE(isJackpot);
  EXPECT_EQ(misses, 0);
}

TEST_F(RichPlayer, CannotLevelPetsBeyondTheirLastLevel) {
  const std::string id = database<data::PetDatabase>().Definitions().front().m_id;
  me().collection.PetCollection.clear();
  std::string heard;
  auto& events = collectionEvents();
  const auto gained = events.PetGained.connect([&](auto&) { heard += "gained "; });
  const auto selected = events.PetSelected.connect([&](auto pet) { heard += pet ? "selected " : "none "; });
  CmdSelectPet(id);
  CmdGainPet(id);
  CmdGainPet(id);
  CmdGainPet("nobody");
  CmdSelectPet(id);
  CmdSelectPet("");
  EXPECT_EQ(heard, "gained gained selected none ");
  ASSERT_EQ(me().collection.PetCollection.size(), 1u);
  for (int i = 0; i < 9; ++i) CmdLevelUpPet(id);
  EXPECT_EQ(me().collection.PetCollection.front().Level, 5);
}
}  // namespace
}  // namespace GameLogic
