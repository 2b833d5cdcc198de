#include "player/profile/player_factory.h"

#include "data/balance/achievements.h"
#include "data/balance/shops.h"
#include "data/enums/chest_type.h"
#include "data/localisation/localisation_utility.h"
#include "player/binder.h"
#include "player/prestige/prestige_utils.h"
#include "player/profile/hero_stats.h"
#include "player/profile/online_save_load_helper.h"
#include "player/profile/player.h"
#include "player/profile/possessions.h"
#include "player/rewards/remote_reward.h"

namespace GameLogic::PlayerFactory {
namespace {
// Gives the player the three items with which everybody starts. restoreProfileExtras() may replace them.
void giveStartingItems(Player& player) {
  size_t slot = 0;
  for (const char* id : {"Weapon001", "Armor001", "Cloak001"}) {
    if (const Item item = findItem(id); item.Data) {
      ItemInstance& worn = player.collection.Items.emplace_back(item);
      worn.Unlocked = worn.InspectedByPlayer = true;
      player.squad.Items.at(slot) = worn;
    }
    ++slot;
  }
}

// The first tier of each achievement counts as claimed from the start, and the player is not told about it.
void claimFirstTiers(HeroStats& stats) {
  for (auto& achievement : App::ConfigAchievements::SHARED_DATA()) {
    stats.AchievementTiers.try_emplace(achievement.m_id, 1);
    stats.NotifiedTiers.try_emplace(achievement.m_id, 1);
  }
}

void stockVendor(Vendor& vendor) {
  const auto* coins = App::ConfigShops::GetShopEntry("FixedSizeCoinBundleB");
  vendor.Inventory.assign(3, {.ShopEntry = coins, .PrerolledChestType = data::ChestType::Vendor});
}
}  // namespace

void CreatePlayer(const online::RemotePlayerData& remote) {
  using namespace OnlineSaveLoadHelper;
  const auto player = std::make_shared<Player>();
  player->UserID = remote.User.UserID;
  LoadPlayerWallet(player->wallet, remote);
  LoadMonsters(*player, remote.Monsters);
  LoadMonsterSquad(*player, remote.Progress);
  giveStartingItems(*player);
  stockVendor(player->shop.Vendor);
  const Json statistics = lifetimeStatisticsOf(remote);
  LoadPlayerGameProgress(player->progress, remote, statistics);
  claimFirstTiers(*player->progress.CumulativeHeroStats);
  LoadPlayerData(*player, remote.User);
  player->settings.Name = data::L("HERO_CHAMPION");  // a default, until the player chooses a name
  if (const Json* owned = statistics.find(online::possessionsKey)) restoreProfileExtras(*player, *owned);
  GenerateNewPrestigeBuffOffers(*player);
  PrestigeUtils::CalculateMilestoneLevels(*player);

  player->Saves = {lastChangeIdOf(remote)};
  player->Deeds = {lastChangeIdOf(remote, online::transactionKey)};

  // From here on player() returns the new player: the worth of the rewards below depends on his monsters.
  Binder::GameState.Player = player;
  for (auto& reward : remote.UnclaimedRewards) {
    player->shop.UnclaimedRewards.push_back(RemoteRewardToLocalReward(reward));
  }
}
}  // namespace GameLogic::PlayerFactory
