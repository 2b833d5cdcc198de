#include "data/characters/monsters.h"
#include "data/economy/prestige.h"
#include "data/economy/shared_rules.h"
#include "data/economy/squad.h"
#include "data/enums/potion_type.h"
#include "data/enums/resource_type.h"
#include "player/commands/ask.h"
#include "player/commands/resources.h"
#include "player/commands/store.h"
#include "player/monsters/crafting.h"
#include "player/monsters/growth.h"
#include "player/monsters/monster_utils.h"
#include "player/monsters/skill_trees.h"
#include "player/monsters/summon_commands.h"
#include "player/monsters/zqt_gacha_utils.h"
#include "player/prestige/prestige_buffs.h"
#include "player/prestige/prestige_command.h"
#include "player/prestige/prestige_utils.h"
#include "player/profile/boss_hunt_event_utils.h"
#include "player/profile/online_save_load_helper.h"
#include "returning_player.h"
#include "server/database.h"

namespace GameLogic {
namespace {
using data::EvoMaterials, data::ResourceType;

// The game pays the price that it shows, and the server takes its own price from the stored profile. Both
// must have the same left after each purchase, before the game saves.
struct ShownPrices : ReturningPlayer {
  static std::string amountsIn(online::RemotePlayerData profile) {
    for (auto& monster : profile.Monsters)
      monster.SkillData = {};  // a summon gives trees only to the game's monster
    return toJson(profile.Wallet).text() + toJson(profile.Items).text() + toJson(profile.Level).text() +
           toJson(profile.Monsters).text();
  }
  void buy(const std::string& what, RoutineBody purchase) {
    const std::string before = amountsIn(OnlineSaveLoadHelper::LocalDataToRemoteData(me()));
    run(std::move(purchase));
    const std::string after = amountsIn(OnlineSaveLoadHelper::LocalDataToRemoteData(me()));
    EXPECT_NE(after, before) << what << " was not bought";
    server::Database database(folder / "server.sqlite");
    auto stored = database.query("SELECT profile FROM profiles ORDER BY rowid DESC");
    ASSERT_TRUE(stored.next());
    EXPECT_EQ(amountsIn(fromMessagePack<online::RemotePlayerData>(stored.text(0))), after) << what;
  }
  template <class Request>
  static Routine<> ask(Request request) {
    co_await sendInBackground(std::move(request));
  }
  // Lets the player have plenty of everything, on the server too. After this, the game saves no more.
  void becomeRich(int rank) {
    m_noSaves.release();
    me().progress.Rank = rank;
    me().shop.NextGachaTimeStamp = utc + 1e6;  // no summon is free
    for (const auto type : {ResourceType::Diamond, ResourceType::PrestigeCurrency})
      me().wallet.setResourceAmount(type, 1e9);
    me().wallet.setPotionAmount(data::PotionType::Xp, 1'000'000);
    for (auto& monster : me().collection.MonsterCollection) {
      for (const auto tier : EvoMaterials::tiers)
        me().wallet.MonsterEvoMaterials[monster.Id()][tier] = 10'000;
    }
    save();
    m_noSaves = Binder::SaveService->Waits.hold();
  }

 private:
  Token m_noSaves;
};

TEST_F(ShownPrices, AreTheSameInGameAndServer) {
  const std::string dino = me().collection.MonsterCollection.front().Id();
  const auto& monster = *me().collection.GetOwnedMonsterById(dino);
  becomeRich(1);
  while (!monster.IsMaxEvo())  // brings experience, and so new ranks
    buy("step of evolution " + std::to_string(monster.EvoEnhancement() + 1), CmdBuyMonsterEvo(dino, 1));
  EXPECT_GT(me().progress.Rank, 1);

  becomeRich(database<data::PlayerLevelDatabase>().Levels());
  while (!MonsterUtils::IsLevelCapped(monster.Level, me().progress.Rank))
    buy("level " + std::to_string(monster.Level + 1), CmdBuyMonsterLevel(dino));
  for (const auto tier : EvoMaterials::tiers) {
    const std::string name(nameOf(tier));
    if (tier != EvoMaterials::tiers.back())
      buy("crafting " + name, CmdCraftMonsterMaterial(dino, tier, true));
    if (tier != EvoMaterials::tiers.front())
      buy("breaking down " + name, CmdCraftMonsterMaterial(dino, tier, false));
  }
  run(CmdRespecMonsterSkillTrees(dino));  // the first one in each tier is free
  buy("resetting skills", CmdRespecMonsterSkillTrees(dino));
  const std::string boost = database<data::PrestigeBuffOrderDatabase>().Definitions().front().m_id;
  for (int level = 1; isBuffLevelInTables({boost, level}); ++level)  // the other boosts cost the same
    buy(boost + " " + std::to_string(level), CmdBuyPrestigeBuff(boost, level));
  for (const std::string& id : ZQTGachaUtils::GetCurrentGachaPool(me())) {
    if (!me().collection.GetOwnedMonsterById(id))
      me().collection.MonsterCollection.emplace_back(*tableRow<data::MonsterDatabase>(id));
  }
  becomeRich(me().progress.Rank);
  for (const std::string& id : ZQTGachaUtils::GetCurrentGachaPool(me()))
    buy("summoning " + id, CmdSummonMonster(id));
  buy("a summon", CmdBuyGacha(false, false));
  buy("ten summons", CmdBuyGacha(true, false));

  run(ask(online::requests::RefreshFOMOState{}));
  const online::UserFOMOStateData shelf = me().shop.FOMOState;
  for (auto& item : shelf.StoreItems) buy(item.RewardId, CmdBuyFromShelf(shelf.SetID, item.SlotIndex));

  const int hunt = BossHuntEventUtils::GetActiveBossHuntEvent()->Data.EventID;
  run(ask(online::requests::JoinBossHunt{hunt}));
  begin();
  me().EventIdForProfileData = hunt;
  becomeRich(me().progress.Rank);
  for (int pack = 0; !isFree(huntPack(pack).price); ++pack)
    buy("hunt pack " + std::to_string(pack), CmdBuyHuntPack(pack));
}

TEST_F(ShownPrices, APrestigePaysTheTokensThatTheGameShows) {
  for (const int district : {0, 12, 30, 75, 200, 1000}) {
    me().progress.LastCompletedDistrict = district - 1;
    me().progress.CompletedZQTMissions = district / 3;
    PrestigeUtils::CalculateMilestoneLevels(me());
    const double tokens = me().wallet.getResourceAmount(ResourceType::PrestigeCurrency);
    const double shown = PrestigeUtils::getPrestigeReward(me()).tokens;
    run(CmdPrestige());
    EXPECT_EQ(me().wallet.getResourceAmount(ResourceType::PrestigeCurrency), tokens + shown) << district;
  }
}
}  // namespace
}  // namespace GameLogic
