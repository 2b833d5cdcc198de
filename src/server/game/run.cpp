#include "server/game/run.h"

#include "data/economy/costs.h"
#include "data/economy/prestige.h"
#include "data/enums/chest_type.h"
#include "data/enums/reward_source_type.h"
#include "data/world/maps.h"
#include "server/game/answers.h"
#include "server/game/hunt_calendar.h"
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
  change(district, visit.world.database.number("SELECT floors FROM accounts WHERE id = ?", visit.account.id));
  return district;
}

// Whoever still learns finds gems for his summons in the first chests.
data::Campaign campaignOf(Visit& visit, int district) {
  if (visit.event() != 0) return data::Campaign::BossHunt;
  const auto& user = visit.profile().User;
  const bool knowsEverything = std::ranges::count(user.CompletedTutorials, "Unlock Everything") > 0;
  return visit.world.tables.isTutorialDistrict(district, user.LifetimeStats.TotalPrestiges > 0,
                                               knowsEverything)
             ? data::Campaign::Tutorial
             : data::Campaign::Story;
}

// What the district's boss leaves; empty if there was none.
std::string_view bossReward(Visit& visit, int district) {
  const auto campaign = campaignOf(visit, district);
  const data::DatabaseSystem& tables = visit.world.tables;
  const auto& maps = tables.GetMapDatabase(campaign);
  const auto* map = maps.GetNextMap(district);
  if (!map || !map->m_isBossLevel) return {};
  const int before = maps.bossesBefore(district);
  const auto& cities = tables.GetCitiesDatabase(campaign);
  const auto* city = cities.GetCitiesDataForBossKills(before);
  if (city && cities.IsCityBossDistrict(before)) return city->m_bossRewardId;
  return tables.getBossListDatabase(campaign)
      .GetNextBoss(before - cities.GetCitiesCompleted(before))
      .m_bossRewardId;
}

// Nobody leaves so many unopened but who wants to fill the disk, or to have them read again and again.
int64_t roomForChests(Visit& visit) {
  constexpr int most = 2000;
  return most -
         visit.world.database.number("SELECT count(*) FROM rewards WHERE account = ?", visit.account.id);
}

void leaveChest(Visit& visit, int district) {
  auto chest = rewardOf(visit.world, bossReward(visit, district), {ChestType::Boss, RewardSourceType::Boss});
  chest.WonInDistrict = district + 1;
  addPending(visit, std::move(chest));
}

void rememberBoss(Visit& visit, int district) {
  visit.world.database.run("INSERT OR REPLACE INTO bosses VALUES (?, ?, ?)", visit.account.id, visit.event(),
                           district);
}
}  // namespace

bool grantBossRewards(Visit& visit) {
  constexpr int farthest = 300;  // nobody wins more before the server hears of it
  const int won = currentDistrict(visit) - 1, event = visit.event();
  auto last = visit.world.database.ask("SELECT district FROM bosses WHERE account = ? AND event = ?",
                                       visit.account.id, event);
  const int paid = last.next() ? static_cast<int>(last.number(0)) : won - 1;
  int district = std::max(paid, won - farthest);
  int64_t room = district < won ? roomForChests(visit) : 0;
  bool isAny = false;
  while (district < won) {
    if (!bossReward(visit, district + 1).empty()) {
      if (event != 0 && !countBoss(visit, district + 1)) break;  // he is owed until he can have fallen
      if (room-- > 0) leaveChest(visit, district + 1);
      isAny = true;
    }
    ++district;
  }
  if (district > paid) rememberBoss(visit, district);
  return isAny;
}

void beginRun(Visit& visit) {
  visit.world.database.run("INSERT OR IGNORE INTO bosses VALUES (?, ?, ?)", visit.account.id, visit.event(),
                           districtOf(visit.profile()) - 1);
  grantBossRewards(visit);
}

namespace {
std::vector<int> endedHuntsWithFrenzy(Visit& visit) {
  std::vector<int> hunts;
  auto rages =
      visit.world.database.ask("SELECT event FROM rages WHERE account = ? AND event <> 0", visit.account.id);
  while (rages.next()) {
    const int event = static_cast<int>(rages.number(0));
    if (!runs(visit.world, hunt(visit.world, event))) hunts.push_back(event);
  }
  return hunts;
}
}  // namespace

void moveFrenzyToStory(Visit& visit) {
  const int64_t account = visit.account.id;
  if (visit.event() != 0) return;
  for (const int event : endedHuntsWithFrenzy(visit)) {
    visit.world.database.run("UPDATE OR REPLACE rages SET event = 0 WHERE account = ? AND event = ?", account,
                             event);
    const RemotePlayerData hunt = readProfile(visit.world, account, event);
    const double seconds = numberIn(notesIn(hunt.Progress.GameProgressStats.JsonDump), rageLeft);
    if (seconds <= 0) continue;
    auto& text = visit.profile().Progress.GameProgressStats.JsonDump;
    Json notes = notesIn(text);
    notes[rageLeft] = numberIn(notes, rageLeft) + seconds;
    text = notes.text();
  }
}

namespace {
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
  visit.world.database.run("UPDATE accounts SET floors = floors + 1 WHERE id = ?", visit.account.id);
  grantBossRewards(visit);
  tellOfChests(visit);
  return {.Successful = true, .Rewards = {}};
}

// The player's telephone takes the potion, and the next save tells of it. A frenzy that the end of his
// program has cut off goes on without one.
RequestResult startBerserk(const requests::StartBerserk&, Visit& visit) {
  const int64_t account = visit.account.id;
  const int event = visit.event();
  Database& database = visit.world.database;
  const bool goesOn = database.has("SELECT 1 FROM rages WHERE account = ? AND event = ?", account, event);
  if (!goesOn && visit.profile().Items.FrenzyPotions < 1) return {.Successful = false};
  database.run("INSERT OR REPLACE INTO rages VALUES (?, ?)", account, event);
  return {.Successful = true};
}

// A frenzy ends in the run where it began. In any other it would overwrite district and purse.
void endRage(Visit& visit) {
  const int64_t before = visit.world.database.changes();
  visit.world.database.run("DELETE FROM rages WHERE account = ? AND event = ?", visit.account.id,
                           visit.event());
  if (visit.world.database.changes() == before)
    throw Refusal("nobody rages here", ErrorCode::SaveDataForIncorrectMode);
}

void finishBerserk(const requests::FinishBerserk& request, Visit& visit) {
  endRage(visit);
  RemotePlayerData& profile = visit.profile();
  profile.Progress.CurrentFloor = std::max(request.NewFloor, 1);
  profile.Progress.Perks = request.Perks.record;
  profile.Progress.SquadUpgradeStats = request.Upgrades.record;
  profile.Wallet = request.Wallet.record;
  visit.world.database.run("UPDATE accounts SET floors = 0 WHERE id = ?", visit.account.id);
  grantBossRewards(visit);
  tellOfChests(visit);
}

PrestigeResponseData prestige(const requests::Prestige&, Visit& visit) {
  Rewards rewards{prestigeReward(visit)};
  resetProgress(visit.profile());
  emptyBossChests(visit);
  rememberBoss(visit, -1);
  change(visit.profile().User.LifetimeStats.TotalPrestiges, 1);
  grant(visit, rewards);
  visit.world.database.run("UPDATE accounts SET floors = 0 WHERE id = ?", visit.account.id);
  sendPendingRewards(visit);
  return {.Successful = true, .Reward = rewards.front()};
}

RequestResult buyPrestigeBuff(const requests::BuyPrestigeBuff& request, Visit& visit) {
  World& world = visit.world;
  const bool known = world.table<data::PrestigeBuffOrderDatabase>().GetDefinitionByStringId(request.BuffId);
  if (!known || request.Level < 1) throw Refusal("there is no such buff");
  if (visit.event() != 0) throw Refusal("boosts are sold in the city alone");
  const int price =
      world.table<data::PrestigeBuffCostDatabase>().tokens(request.Level, world.table<data::CostDatabase>());
  spend(visit.profile().Wallet.PrestigeCurrency, price);
  visit.profile().User.PrestigeBuffs.push_back({request.BuffId, request.Level});
  return {.Successful = true};
}

const Answers answers{completeFloor, startBerserk, finishBerserk, prestige, buyPrestigeBuff};
}  // namespace
}  // namespace server
