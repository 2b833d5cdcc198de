#include "data/economy/prestige.h"
#include "data/enums/chest_type.h"
#include "data/enums/reward_source_type.h"
#include "data/world/maps.h"
#include "server/game/answers.h"
#include "server/game/hunts.h"
#include "server/game/prices.h"
#include "server/game/profiles.h"
#include "server/game/rewards.h"

namespace server {
namespace {
using data::ChestType, data::RewardSourceType;

// Districts that the player has won since his last save count here. The save says where he is; until then
// nothing is changed for good, since a restart would lead to a later district without the coins of those
// before.
int currentDistrict(Visit& visit) {
  int district = districtOf(visit.profile());
  auto found = visit.world.database.ask("SELECT floors FROM accounts WHERE id = ?", visit.account.id);
  if (found.next()) change(district, found.number(0));
  return district;
}

// Whoever still learns finds gems for his summons in the first chests.
data::Campaign campaignOf(Visit& visit, int district) {
  if (playedEvent(visit.world, visit.account.id) != 0) return data::Campaign::BossHunt;
  const auto& user = visit.profile().User;
  const bool learns = user.LifetimeStats.TotalPrestiges == 0 &&
                      std::ranges::count(user.CompletedTutorials, "Unlock Everything") == 0 &&
                      district < visit.world.tables.GetMapDatabase(data::Campaign::Tutorial).Count();
  return learns ? data::Campaign::Tutorial : data::Campaign::Story;
}

// What the district's boss leaves; empty if there was none.
std::string_view bossReward(Visit& visit, int district) {
  const auto campaign = campaignOf(visit, district);
  const data::DatabaseSystem& tables = visit.world.tables;
  const auto& maps = tables.GetMapDatabase(campaign);
  const auto* map = maps.GetNextMap(district);
  if (!map || !map->m_isBossLevel) return {};
  const int before = maps.BossesBefore(district);
  const auto& cities = tables.GetCitiesDatabase(campaign);
  const auto* city = cities.GetCitiesDataForBossKills(before);
  if (city && cities.IsCityBossDistrict(before)) return city->m_bossRewardId;
  return tables.GetBossListDatabase(campaign)
      .GetNextBoss(before - cities.GetCitiesCompleted(before))
      .m_bossRewardId;
}

// Who is cut off before his next save fights the same boss again, and finds the chest that already waits.
bool isFirstVictory(Visit& visit, int district) {
  const int event = playedEvent(visit.world, visit.account.id);
  auto last = visit.world.database.ask("SELECT district FROM bosses WHERE account = ? AND event = ?",
                                       visit.account.id, event);
  if (last.next() && last.number(0) >= district) return false;
  visit.world.database.run("INSERT OR REPLACE INTO bosses VALUES (?, ?, ?)", visit.account.id, event,
                           district);
  return true;
}

void leaveChest(Visit& visit, int district) {
  const auto id = bossReward(visit, district);
  if (id.empty() || !isFirstVictory(visit, district)) return;
  auto chest = rewardOf(visit.world, id, {ChestType::Boss, RewardSourceType::Boss});
  chest.WonInDistrict = district + 1;
  addPending(visit, std::move(chest));
  if (playedEvent(visit.world, visit.account.id) != 0) countBoss(visit);
}

// Nothing of the old run's coins and energy outlives a new beginning.
void emptyBossChests(Visit& visit) {
  Database& database = visit.world.database;
  std::vector<std::pair<int64_t, RemoteRewardData>> chests;
  auto found = database.ask("SELECT id, reward FROM rewards WHERE account = ?", visit.account.id);
  while (found.next()) {
    auto chest = fromMessagePack<RemoteRewardData>(found.text(1));
    if (chest.Source == RewardSourceType::Boss) chests.emplace_back(found.number(0), std::move(chest));
  }
  for (auto& [id, chest] : chests) {
    chest.CurrencySquadStats = chest.CurrencySquadStatsEnemyCount = chest.CurrencySquadPerks = 0;
    database.run("UPDATE rewards SET reward = ? WHERE id = ?", Bytes{toMessagePack(chest)}, id);
  }
}

// As many tokens as the game shows: by the district and the missions of this run.
RemoteRewardData prestigeReward(Visit& visit) {
  const auto& districts = visit.world.table<data::PrestigeDistrictMilestoneDatabase>();
  const auto& missions = visit.world.table<data::PrestigeMissionMilestoneDatabase>();
  const int district = currentDistrict(visit);
  const int done = visit.profile().Progress.GameProgressStats.MissionsCompleted;
  const auto& reached = districts.Definitions().at(
      milestoneLevel(districts, &data::PrestigeDistrictMilestoneData::m_districtRequired, district));
  const auto& factor = missions.Definitions().at(
      milestoneLevel(missions, &data::PrestigeMissionMilestoneData::m_missionsRequired, done));
  auto reward = rewardOf(visit.world, reached.m_rewardId, {ChestType::Prestige, RewardSourceType::Prestige});
  reward.CurrencyPrestige =
      static_cast<int>(static_cast<float>(reward.CurrencyPrestige) * factor.m_prestigeRewardMultiplier);
  return reward;
}

// The boss's chest comes among the rewards that wait; those of the answer itself are not looked at.
RewardResponseData completeFloor(const requests::CompleteFloor&, Visit& visit) {
  const int district = currentDistrict(visit);
  visit.world.database.run("UPDATE accounts SET floors = floors + 1 WHERE id = ?", visit.account.id);
  leaveChest(visit, district);
  if (playedEvent(visit.world, visit.account.id) != 0) tellOfHunts(visit);
  tellOfPending(visit);
  return {.Successful = true, .Rewards = {}};
}

// The player's telephone takes the potion, and the next save tells of it. Bosses count from here on: the
// districts of a frenzy are only told at its end, and saves move on meanwhile.
RequestResult startBerserk(const requests::StartBerserk&, Visit& visit) {
  if (visit.profile().Items.FrenzyPotions < 1) return {.Successful = false};
  visit.world.database.run("INSERT OR IGNORE INTO bosses VALUES (?, ?, ?)", visit.account.id,
                           playedEvent(visit.world, visit.account.id), currentDistrict(visit) - 1);
  return {.Successful = true};
}

// Those who fell in the frenzy leave their chests like all others. It ends in a district that is not won yet.
void leaveChestsOfFrenzy(Visit& visit, int lastWon) {
  constexpr int farthest = 300;  // nobody rages through more
  const int event = playedEvent(visit.world, visit.account.id);
  auto last = visit.world.database.ask("SELECT district FROM bosses WHERE account = ? AND event = ?",
                                       visit.account.id, event);
  if (!last.next()) return;
  const auto first = static_cast<int>(last.number(0)) + 1;
  for (int district = std::max(first, lastWon - farthest); district <= lastWon; ++district)
    leaveChest(visit, district);
}

void finishBerserk(const requests::FinishBerserk& request, Visit& visit) {
  leaveChestsOfFrenzy(visit, std::max(request.NewFloor, 1) - 2);
  RemotePlayerData& profile = visit.profile();
  profile.Progress.CurrentFloor = std::max(request.NewFloor, 1);
  profile.Progress.Perks = request.Perks.record;
  profile.Progress.SquadUpgradeStats = request.Upgrades.record;
  profile.Wallet = request.Wallet.record;
  visit.world.database.run("UPDATE accounts SET floors = 0 WHERE id = ?", visit.account.id);
  if (playedEvent(visit.world, visit.account.id) != 0) tellOfHunts(visit);
  tellOfPending(visit);
}

PrestigeResponseData prestige(const requests::Prestige&, Visit& visit) {
  Rewards rewards{prestigeReward(visit)};
  beginAgain(visit.profile());
  emptyBossChests(visit);
  visit.world.database.run("DELETE FROM bosses WHERE account = ? AND event = ?", visit.account.id,
                           playedEvent(visit.world, visit.account.id));
  change(visit.profile().User.LifetimeStats.TotalPrestiges, 1);
  grant(visit, rewards);
  visit.world.database.run("UPDATE accounts SET floors = 0 WHERE id = ?", visit.account.id);
  tellOfPending(visit);
  return {.Successful = true, .Reward = rewards.front()};
}

RequestResult buyPrestigeBuff(const requests::BuyPrestigeBuff& request, Visit& visit) {
  World& world = visit.world;
  const bool known = world.table<data::PrestigeBuffOrderDatabase>().GetDefinitionByStringId(request.BuffId);
  if (!known || request.Level < 1) throw Refusal("there is no such buff");
  const int price =
      world.table<data::PrestigeBuffCostDatabase>().tokens(request.Level, world.table<data::CostDatabase>());
  spend(visit.profile().Wallet.PrestigeCurrency, price);
  visit.profile().User.PrestigeBuffs.push_back({request.BuffId, request.Level});
  return {.Successful = true};
}

const Answers answers{completeFloor, startBerserk, finishBerserk, prestige, buyPrestigeBuff};
}  // namespace
}  // namespace server
