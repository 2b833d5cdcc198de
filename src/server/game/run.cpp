#include "server/game/run.h"

#include "data/economy/costs.h"
#include "data/economy/prestige.h"
#include "data/economy/shared_rules.h"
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

// Returns the index of the district that the player has reached, even if he has not saved there yet.
int currentDistrict(Visit& visit) {
  int district = districtOf(visit.profile());
  // Add the districts won since the last save: the profile does not contain them yet.
  addToCount(district,
             visit.context.database.number("SELECT floors FROM accounts WHERE id = ?", visit.account.id));
  return district;
}

// Returns the campaign to which a district belongs for this player: a hunt, the tutorial or the story.
data::Campaign campaignOf(Visit& visit, int district) {
  if (visit.event() != 0) return data::Campaign::BossHunt;
  const auto& user = visit.profile().User;
  const bool knowsEverything = std::ranges::count(user.CompletedTutorials, "Unlock Everything") > 0;
  return visit.context.tables.isTutorialDistrict(district, user.LifetimeStats.TotalPrestiges > 0,
                                                 knowsEverything)
             ? data::Campaign::Tutorial
             : data::Campaign::Story;
}

// Returns the id of the reward for the boss in this district; empty if the district has no boss.
std::string_view bossReward(Visit& visit, int district) {
  const auto campaign = campaignOf(visit, district);
  const data::DatabaseSystem& tables = visit.context.tables;
  const auto& maps = tables.GetMapDatabase(campaign);
  const auto* map = maps.GetNextMap(district);
  if (!map || !map->m_isBossLevel) return {};
  return data::nextBoss(tables, campaign, maps.bossesBefore(district)).m_bossRewardId;
}

// Returns how many more unclaimed rewards the player can get before he reaches the limit.
int64_t rewardsUntilLimit(Visit& visit) {
  // A player with this many unclaimed rewards gets no more boss chests: they could fill the disk or slow down
  // the server.
  constexpr int maxRewards = 2000;
  return maxRewards -
         visit.context.database.number("SELECT count(*) FROM rewards WHERE account = ?", visit.account.id);
}

void addBossChest(Visit& visit, int district) {
  auto chest =
      rewardOf(visit.context, bossReward(visit, district), {ChestType::Boss, RewardSourceType::Boss});
  chest.WonInDistrict = district + 1;
  addPendingReward(visit, std::move(chest));
}

void storeLastRewardedDistrict(Visit& visit, int district) {
  visit.context.database.run("INSERT OR REPLACE INTO bosses VALUES (?, ?, ?)", visit.account.id,
                             visit.event(), district);
}
}  // namespace

bool grantBossRewards(Visit& visit) {
  // One request rewards the bosses of at most this many districts. Players do not win more between two
  // requests.
  constexpr int farthest = 300;
  const int won = currentDistrict(visit) - 1, event = visit.event();
  auto last = visit.context.database.query("SELECT district FROM bosses WHERE account = ? AND event = ?",
                                           visit.account.id, event);
  const int paid = last.next() ? static_cast<int>(last.number(0)) : won - 1;
  int district = std::max(paid, won - farthest);
  int64_t room = district < won ? rewardsUntilLimit(visit) : 0;
  bool isAny = false;
  while (district < won) {
    if (!bossReward(visit, district + 1).empty()) {
      // In a hunt, do not count victories that come too fast: they may be forged. A later request can still
      // count them.
      if (event != 0 && !countBossUnlessTooEarly(visit, district + 1)) break;
      if (room-- > 0) addBossChest(visit, district + 1);
      isAny = true;
    }
    ++district;
  }
  if (district > paid) storeLastRewardedDistrict(visit, district);
  return isAny;
}

void grantChestsAtLogin(Visit& visit) {
  // Without a row for this player, begin at his present district: bosses of earlier districts bring no
  // chests.
  visit.context.database.run("INSERT OR IGNORE INTO bosses VALUES (?, ?, ?)", visit.account.id, visit.event(),
                             districtOf(visit.profile()) - 1);
  grantBossRewards(visit);
}

namespace {
std::vector<int> endedHuntsWithUnfinishedFrenzy(Visit& visit) {
  std::vector<int> hunts;
  auto rages = visit.context.database.query("SELECT event FROM rages WHERE account = ? AND event <> 0",
                                            visit.account.id);
  while (rages.next()) {
    const int event = static_cast<int>(rages.number(0));
    if (!isRunning(visit.context, hunt(visit.context, event))) hunts.push_back(event);
  }
  return hunts;
}
}  // namespace

void moveFrenzyTimeToStory(Visit& visit) {
  const int64_t account = visit.account.id;
  if (visit.event() != 0) return;
  for (const int event : endedHuntsWithUnfinishedFrenzy(visit)) {
    visit.context.database.run("UPDATE OR REPLACE rages SET event = 0 WHERE account = ? AND event = ?",
                               account, event);
    const RemotePlayerData hunt = readProfile(visit.context, account, event);
    const double seconds =
        parseStatistics(hunt.Progress.GameProgressStats.JsonDump).get<double>(frenzySecondsKey).value_or(0);
    if (seconds <= 0) continue;
    auto& text = visit.profile().Progress.GameProgressStats.JsonDump;
    Json notes = parseStatistics(text);
    notes[frenzySecondsKey] = notes.get<double>(frenzySecondsKey).value_or(0) + seconds;
    text = notes.text();
  }
}

namespace {
RemoteRewardData prestigeReward(Visit& visit) {
  const data::DatabaseSystem& tables = visit.context.tables;
  const int district = data::districtMilestone(tables, currentDistrict(visit));
  const int missions =
      data::missionMilestone(tables, visit.profile().Progress.GameProgressStats.MissionsCompleted);
  const auto& reached = visit.context.table<data::PrestigeDistrictMilestoneDatabase>().Definitions().at(
      static_cast<size_t>(district));
  auto reward =
      rewardOf(visit.context, reached.m_rewardId, {ChestType::Prestige, RewardSourceType::Prestige});
  reward.CurrencyPrestige = static_cast<int>(data::prestigeTokens(tables, district, missions));
  return reward;
}

// Counts a district that the player has won, and gives him the boss chests that are due.
RewardResponseData completeFloor(const requests::CompleteFloor&, Visit& visit) {
  // Do not set the new district in the profile here: the game saves it together with the player's coins.
  visit.context.database.run("UPDATE accounts SET floors = floors + 1 WHERE id = ?", visit.account.id);
  grantBossRewards(visit);
  sendPendingRewardsAndHunts(visit);
  // The game ignores rewards in this answer, so the boss's chest is sent with the unclaimed rewards.
  return {.Successful = true, .Rewards = {}};
}

// Begins or continues a frenzy. The game itself subtracts the frenzy potion, so the server must not.
RequestResult startBerserk(const requests::StartBerserk&, Visit& visit) {
  const int64_t account = visit.account.id;
  const int event = visit.event();
  Database& database = visit.context.database;
  const bool goesOn = database.has("SELECT 1 FROM rages WHERE account = ? AND event = ?", account, event);
  if (!goesOn && visit.profile().Items.FrenzyPotions < 1) return {.Successful = false};
  database.run("INSERT OR REPLACE INTO rages VALUES (?, ?)", account, event);
  return {.Successful = true};
}

// Ends the frenzy in the story or hunt that the player is in.
void endFrenzy(Visit& visit) {
  const int64_t ended = visit.context.database.run("DELETE FROM rages WHERE account = ? AND event = ?",
                                                   visit.account.id, visit.event());
  // Refuse a request that ends no frenzy: it may be meant for a hunt that the player has left.
  if (ended == 0) throw Refusal("no frenzy has begun in this run", ErrorCode::SaveDataForIncorrectMode);
}

void finishBerserk(const requests::FinishBerserk& request, Visit& visit) {
  endFrenzy(visit);
  RemotePlayerData& profile = visit.profile();
  profile.Progress.CurrentFloor = std::max(request.NewFloor, 1);
  profile.Progress.Perks = request.Perks.record;
  profile.Progress.SquadUpgradeStats = request.Upgrades.record;
  profile.Wallet = request.Wallet.record;
  visit.context.database.run("UPDATE accounts SET floors = 0 WHERE id = ?", visit.account.id);
  grantBossRewards(visit);
  sendPendingRewardsAndHunts(visit);
}

PrestigeResponseData prestige(const requests::Prestige&, Visit& visit) {
  Rewards rewards{prestigeReward(visit)};
  resetProgressAndCoins(visit.profile());
  removeCoinsFromBossChests(visit);
  storeLastRewardedDistrict(visit, -1);
  addToCount(visit.profile().User.LifetimeStats.TotalPrestiges, 1);
  grantWithRankRewards(visit, rewards);
  visit.context.database.run("UPDATE accounts SET floors = 0 WHERE id = ?", visit.account.id);
  sendPendingRewards(visit);
  return {.Successful = true, .Reward = rewards.front()};
}

RequestResult buyPrestigeBuff(const requests::BuyPrestigeBuff& request, Visit& visit) {
  ServerContext& context = visit.context;
  if (!data::isBoostLevelForSale(context.tables, request.BuffId, request.Level))
    throw Refusal("there is no boost '" + request.BuffId + "' of level " + std::to_string(request.Level));
  if (visit.event() != 0) throw Refusal("boosts can only be bought in the story");
  const int price = context.table<data::PrestigeBuffCostDatabase>().tokens(
      request.Level, context.table<data::CostDatabase>());
  subtractDownToZero(visit.profile().Wallet.PrestigeCurrency, price);
  visit.profile().User.PrestigeBuffs.push_back({request.BuffId, request.Level});
  return {.Successful = true};
}

const Answers registeredAtStart{completeFloor, startBerserk, finishBerserk, prestige, buyPrestigeBuff};
}  // namespace
}  // namespace server
