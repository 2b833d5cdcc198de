// Tests with many random commands, over a network that loses and delays requests and answers.
#include <set>

#include "data/config/ui.h"
#include "data/enums/potion_type.h"
#include "data/enums/resource_type.h"
#include "data/enums/reward_source_type.h"
#include "data/skills/skill_tables.h"
#include "engine/system/random.h"
#include "fight/squad/squad_perk_system.h"
#include "fight/squad/squad_strength.h"
#include "player/commands/ask.h"
#include "player/commands/claims.h"
#include "player/commands/missions.h"
#include "player/commands/resources.h"
#include "player/monsters/crafting.h"
#include "player/monsters/growth.h"
#include "player/monsters/skill_trees.h"
#include "player/monsters/summon_commands.h"
#include "player/prestige/prestige_buffs.h"
#include "player/prestige/prestige_command.h"
#include "player/profile/online_save_load_helper.h"
#include "returning_player.h"
#include "server/database.h"

namespace GameLogic {
namespace {
using App::ConfigUi::CeremonyEntries;
using data::PotionType, data::ResourceType;

bool rages = false;  // whether the server knows of a frenzy
// Tells the server that a frenzy begins, but starts no frenzy in the game.
Routine<> startFrenzy() {
  const auto begun = sendInBackground(online::requests::StartBerserk{});
  co_await begun;
  if (begun.IsSuccessful() && begun.Data().Successful) rages = true;
}
Routine<> endFrenzy() {
  co_await WaitForRequestPipeline();
  // If no frenzy has begun, send nothing: the server would refuse the request, and the game would stop
  // saving.
  if (!std::exchange(rages, false)) co_return;
  co_await sendInBackground(online::requests::FinishBerserk{
      .NewFloor = player().progress.LastCompletedDistrict + 2,
      .Perks = {},
      .Upgrades = {},
      .Wallet = {OnlineSaveLoadHelper::LocalWalletToRemoteWallet(player().wallet)}});
}

struct ThousandCommands : ReturningPlayer {
  Random chance{11};
  std::map<ResourceType, double> resources;  // expected amounts, calculated from the events ResourcesGained
  std::map<PotionType, int> potions;

  ThousandCommands() {
    m_heard.push_back(playerEvents().ResourcesGained.connect(
        [this](const ResourceGain& gain) { resources[gain.type] += gain.amount; }));
    m_heard.push_back(playerEvents().PotionsGained.connect(
        [this](PotionType type, int amount) { potions[type] += amount; }));
    Binder::SquadPerkSystem = make<SquadPerkSystem>();
    countPurse();
    rages = false;
  }
  void countPurse() {
    for (auto& [name, type] : namesOf(ResourceType{}))
      resources[ResourceType(type)] = me().wallet.getResourceAmount(ResourceType(type));
    for (auto& [name, type] : namesOf(PotionType{}))
      potions[PotionType(type)] = me().wallet.getPotionAmount(PotionType(type));
  }
  void expectSameInPurse() {
    for (auto& [type, amount] : resources)
      EXPECT_EQ(me().wallet.getResourceAmount(type), amount) << nameOf(type);
    for (auto& [type, amount] : potions) EXPECT_EQ(me().wallet.getPotionAmount(type), amount) << nameOf(type);
  }

  // Makes the network lose or delay requests to the game server, and lose, delay or damage the answers.
  void makeNetworkBad() {
    sendToServer = [this](const HttpRequest& request, const online::Reply& reply) {
      const HttpResponse silence{.error = "the line is dead"};
      const int luck = request.address.find("/zqt/") == std::string::npos ? 9 : chance.whole(0, 10);
      if (luck == 0) return reply(silence);
      if (luck == 3)
        return void(m_late.emplace_back(chance.whole(1, 30), [=, this] { answer(request, reply); }));
      answer(request, [&](HttpResponse response) {
        if (luck == 1) return reply(silence);
        if (luck == 2) response.body = "?" + response.body;
        if (luck > 5) return reply(response);
        m_late.emplace_back(chance.whole(1, 30), [reply, response] { reply(response); });
      });
    };
  }
  void deliverLateAnswers() {
    for (auto& [frames, arrive] : std::exchange(m_late, {})) {
      if (frames > 0)
        m_late.emplace_back(frames - 1, arrive);
      else
        arrive();
    }
    pass(1);
  }
  template <class T>
  T any(const std::vector<T>& list) {
    return list[size_t(chance.whole(0, int(list.size())))];
  }
  void runRandomCommand();
  void runServerCommand();  // runs a random command that needs the server
  template <class Do>
  void runCommands(int count, Do doOne) {
    for (; count > 0; --count) {
      doOne();
      for (int frames = chance.whole(0, 4); frames > 0; --frames) deliverLateAnswers();
    }
  }

  // Returns the gems, tokens, potions, experience and monsters in the stored profile, as text.
  std::string storedAmounts() {
    server::Database memory(folder / "server.sqlite");
    auto found = memory.query("SELECT profile FROM profiles");
    if (!found.next()) return "";
    auto profile = fromMessagePack<online::RemotePlayerData>(found.text(0));
    // Leave out the skill trees, because a save by the game may change them.
    for (auto& monster : profile.Monsters) monster.SkillData = {};
    return std::to_string(profile.Wallet.PremiumCurrency) + " " +
           std::to_string(profile.Wallet.PrestigeCurrency) + toJson(profile.Items).text() +
           toJson(profile.Level).text() + toJson(profile.Monsters).text();
  }
  bool onlyServerGives = false;

 private:
  void answer(const HttpRequest& request, const online::Reply& reply) {
    const bool isSave = onlyServerGives && request.address.ends_with("user/save");
    const std::string before = isSave ? storedAmounts() : "";
    testServer->answer(request, reply);
    if (isSave) EXPECT_EQ(storedAmounts(), before) << "a save has taken or doubled something";
  }

  std::vector<Subscription> m_heard;
  std::vector<std::pair<int, std::function<void()>>> m_late;
};

void ThousandCommands::runServerCommand() {
  Player& player = me();
  auto& missions = player.progress.CurrentMissionSet->Instances;
  auto& monsters = player.collection.MonsterCollection;
  const auto& monster = monsters[size_t(chance.whole(0, int(monsters.size())))];
  const auto material = static_cast<data::EvoMaterialType>(chance.whole(1, 6));
  switch (chance.whole(0, 17)) {
    case 0: {
      const auto& offer = any(player.shop.PrestigeBuffOffers);
      return void(execute(CmdBuyPrestigeBuff(offer.BuffId, offer.Level)));
    }
    case 1: {
      MissionInstance& mission = missions[size_t(chance.whole(0, int(missions.size())))];
      if (chance.whole(0, 2)) mission.StartValue = -1e6;
      return void(execute(CmdEndMission(mission)));
    }
    case 2: return void(execute(CmdStartMissionSet()));
    case 3: return void(game->server.Send(online::requests::CompleteFloor{}));
    case 4:
      return void(
          execute(CmdClaimRewards(data::RewardSourceType::Boss, {.words = CeremonyEntries::BOSS_VICTORY})));
    // Claim one of the player's waiting rewards. It must not contain experience: a new rank would bring
    // another reward.
    case 5: {
      auto& waiting = player.shop.UnclaimedRewards;
      const auto one = std::ranges::find(waiting, 0, [](auto& r) { return r.total(ResourceType::Xp); });
      if (one != waiting.end()) CmdConsumeReward(*one);
      return;
    }
    case 6: return void(execute(CmdBuyMonsterLevel(monster.Id())));
    case 7: return void(execute(CmdBuyMonsterEvo(monster.Id(), chance.whole(1, 4))));
    case 8: return void(execute(CmdCraftMonsterMaterial(monster.Id(), material, chance.whole(0, 2) == 0)));
    case 9: return void(execute(CmdSummonMonster(monster.Id())));
    case 10: return void(execute(CmdBuyGacha(chance.whole(0, 4) == 0, chance.whole(0, 2) == 0)));
    case 11: return void(execute(CmdRespecMonsterSkillTrees(monster.Id())));
    case 12: return void(execute(CmdClaimPresent(chance.whole(1, 30))));
    case 13: return void(execute(CmdClaimLetter("welcome")));
    case 14: return void(execute(startFrenzy()));
    case 15: return void(execute(endFrenzy()));
    case 16: return void(execute(CmdSavePlayerDataToOnlineStorage()));
  }
}

void ThousandCommands::runRandomCommand() {
  Player& player = me();
  auto& monsters = player.collection.MonsterCollection;
  const auto& monster = monsters[size_t(chance.whole(0, int(monsters.size())))];
  switch (chance.whole(0, 25)) {
    case 0: return CmdGainResources(ResourceType::Coin, chance.whole(1, 5000));
    case 1: return CmdGainResources(ResourceType::Perk, chance.whole(1, 20));
    case 2:
      return void(
          CmdRankUpSquadStats(any(std::vector(data::squadStats.begin(), data::squadStats.end())).stat));
    case 3: {
      const auto& perks = database<data::PerkSkillDatabase>().Definitions();
      return void(CmdBuySquadPerkUpgrade(any(std::vector(perks.begin(), perks.end())).m_id));
    }
    case 4: {
      const auto type = any(std::vector{PotionType::Revive, PotionType::Frenzy, PotionType::Xp});
      if (player.wallet.getPotionAmount(type) > 0) CmdGainPotions(type, -1);
      return;
    }
    case 5: return void(CmdClaimAchievement(getFirstCompletableAchievement(player.progress)));
    case 6: return void(CmdUpgradeSkillNode(monster.Id(), size_t(chance.whole(0, 3)), 0));
    case 7:
      return CmdGainEvoMaterials(monster.Id(), static_cast<data::EvoMaterialType>(chance.whole(1, 6)),
                                 chance.whole(1, 9));
    case 8: return CmdGainResources(ResourceType::Diamond, chance.whole(1, 300));
    default: return runServerCommand();
  }
}

TEST_F(ThousandCommands, LeaveTheSameProfileInGameAndServer) {
  CmdGainResources(ResourceType::PrestigeCurrency, 500);
  makeNetworkBad();
  runCommands(1000, [this] { runRandomCommand(); });
  for (int i = 0; i < 5000 && !game->server.idle(); ++i) deliverLateAnswers();
  ASSERT_TRUE(game->server.idle());
  expectSameInPurse();

  sendToServer = sendWithoutLosses();
  save();
  const std::string left = profile();
  begin();
  EXPECT_EQ(profile(), left);
  expectSameInPurse();
}

// Commands such as a purchase change the profile on the server. A later save by the game must not undo these
// changes.
TEST_F(ThousandCommands, AreNotUndoneByASave) {
  CmdGainResources(ResourceType::Diamond, 20'000);
  CmdGainResources(ResourceType::PrestigeCurrency, 2000);
  save();
  onlyServerGives = true;
  makeNetworkBad();
  runCommands(
      2000, [this] { chance.whole(0, 60) ? runServerCommand() : void(execute(RoutineBody(CmdPrestige()))); });
}

// However often the game is killed, the player must not own the same level of a boost twice.
TEST_F(ThousandCommands, BuyNoBoostLevelTwiceAfterRestarts) {
  CmdGainResources(ResourceType::Xp, 100);
  save();
  for (int life = 0; life < 25; ++life) {
    CmdGainResources(ResourceType::PrestigeCurrency, 100);
    makeNetworkBad();
    runCommands(40, [this] { runRandomCommand(); });
    sendToServer = sendWithoutLosses();
    begin();
    for (auto& [id, levels] : me().collection.PrestigeBuffs) {
      std::set<int> different;
      for (auto& level : levels) EXPECT_TRUE(different.insert(level.Level).second) << id << life;
    }
  }
  EXPECT_FALSE(me().collection.PrestigeBuffs.empty());
  EXPECT_GT(me().progress.Rank, 1) << "a rank from before must stay";
}
}  // namespace
}  // namespace GameLogic
