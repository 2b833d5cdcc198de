// Whatever the player buys for his monsters: done, refused, too dear, or the program ends before the answer.
#include "logic/commands/growth.h"

#include "logic/commands/crafting.h"
#include "logic/commands/resources.h"
#include "logic/commands/skill_trees.h"
#include "logic/commands/summons.h"
#include "logic/events/collection_events.h"
#include "logic/player/monsters.h"
#include "logic/player/summons.h"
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
std::string newcomer() { return GetCurrentGachaPool(player()).front(); }

const Deed deeds[] = {
    {"level", "monster/level", [] { return RoutineBody(CmdBuyMonsterLevel(first())); }},
    {"enhance", "monster/enhance", [] { return RoutineBody(CmdBuyMonsterEvo(first(), 1)); }},
    {"evolve", "monster/evo",
     [] {
       const auto& monster = player().collection.MonsterCollection.front();
       return RoutineBody(
           CmdBuyMonsterEvo(first(), affordableEnhancements(player(), monster).timesToEnhance));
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

struct Growth : ReturningPlayer, testing::WithParamInterface<Deed> {
  // What the player owns, without his statistics.
  std::string belongings() {
    auto all = LocalDataToRemoteData(me());
    all.User = {};
    all.Progress.GameProgressStats = {};
    return toJson(all).text();
  }
  // With the free draw gone and two skill points in a tree.
  void becomeRich() {
    me().progress.Rank = 20;
    me().shop.NextGachaTimeStamp = utc + 9999;
    CmdGainResources(ResourceType::Diamond, 3000);
    CmdGainPotions(PotionType::Xp, 500);
    for (const auto tier : {Common, Rare, Epic}) CmdGainEvoMaterials(first(), tier, 60);
    const std::string id = newcomer();
    me().collection.MonsterCollection.emplace_back(*tableRow<data::MonsterDatabase>(id));
    CmdGainEvoMaterials(id, Common, GetSummoningCost());
    auto& monster = me().collection.MonsterCollection.front();
    monster.Level = 5;
    monster.SkillPoints = 5;
    monster.HasUsedRespec = true;
    EXPECT_TRUE(CmdUpgradeSkillNode(first(), 0, 0));
    EXPECT_TRUE(CmdUpgradeSkillNode(first(), 0, 0));
    save();
  }
  bool wasAsked() const { return log.find(GetParam().request) != std::string::npos; }
};

TEST_P(Growth, LeavesGameAndServerWithTheSame) {
  becomeRich();
  const std::string before = belongings();
  run(GetParam().run());
  const std::string after = belongings();
  EXPECT_NE(after, before);
  begin();  // without a save
  EXPECT_EQ(belongings(), after);
}

TEST_P(Growth, GivesBackWhatARefusedOneCost) {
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

TEST_P(Growth, AsksNobodyWithoutThePrice) {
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

TEST_P(Growth, IsThereAfterARestartThoughTheAnswerWasNotHeard) {
  becomeRich();
  const auto way = road;
  bool arrived = false;
  road = [&](const HttpRequest& request, const online::Reply&) {
    arrived = true;
    home->answer(request, [](const HttpResponse&) {});
  };
  const auto running = execute(GetParam().run());
  waitFor([&] { return arrived; });
  road = way;
  begin();
  const std::string after = belongings();
  save();
  begin();
  EXPECT_EQ(belongings(), after);
  EXPECT_TRUE(wasAsked());
}
INSTANTIATE_TEST_SUITE_P(All, Growth, testing::ValuesIn(deeds), [](const auto& test) {
  std::string name = test.param.name;
  std::erase(name, ' ');
  return name;
});
}  // namespace
}  // namespace GameLogic
