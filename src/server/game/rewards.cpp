#include "server/game/rewards.h"

#include <map>
#include <set>

#include "data/characters/monsters.h"
#include "data/economy/rewards.h"
#include "data/economy/shared_rules.h"
#include "data/economy/squad.h"
#include "data/economy/squad_stats.h"
#include "data/enums/chest_type.h"
#include "data/enums/reward_source_type.h"
#include "online/records/reward_parts.h"
#include "server/game/answers.h"
#include "server/game/hunts.h"
#include "server/game/prices.h"
#include "server/game/profiles.h"
#include "server/game/shops.h"

namespace server {
namespace {
using data::isOnlyClaimedInSameCampaign;
// An answer lists at most this many rewards for bosses, milestones and videos. A request can claim at most
// this many rewards of any kind. The way back after a prestige brings up to 100 chests: if the player had to
// claim them in parts, he would see each kind of prize several times.
constexpr int maxAtOnce = 150;

// Exchanges rarer materials for common ones until there are enough common ones to summon the monster. Call
// this only if the monster is not summoned yet.
void breakDownMaterials(ServerContext& context, RemoteMonster& monster) {
  data::EvoMaterials materials;
  for (const auto tier : data::EvoMaterials::tiers) materials[tier] = materialsOf(monster, tier);
  materials = data::breakDownForSummoning(context.tables, materials);
  for (const auto tier : data::EvoMaterials::tiers) materialsOf(monster, tier) = materials[tier];
}

void grantMonsterReward(Visit& visit, const RemoteRewardData& reward) {
  auto* owned = visit.findMonsterOrParts(reward.MonsterID);
  if (!owned) {
    owned = &visit.profile().Monsters.emplace_back(newMonster(reward.MonsterID));
    owned->Level.Enhancements = 0;  // 0 means not summoned: materials alone do not summon a monster
  }
  if (reward.MonsterEvoMaterialCount > 0) {
    addToCount(materialsOf(*owned, reward.MonsterEvoMaterialID), reward.MonsterEvoMaterialCount);
    if (owned->Level.Enhancements == 0 && reward.MonsterEvoMaterialID > data::EvoMaterialType::Common)
      breakDownMaterials(visit.context, *owned);
  } else if (owned->Level.Enhancements == 0) {
    owned->Level.Enhancements = 1;
    auto& squad = visit.profile().Progress.MonsterSquadData.SquadIDs;
    if (squad.size() < data::squadSize) squad.push_back(reward.MonsterID);
  }
}

// Adds the pets among the rewards, unless the player has them already. Returns whether there are new ones.
bool addPets(RemotePlayerData& profile, const Rewards& rewards) {
  std::set<std::string> won;
  for (auto& reward : rewards) {
    if (!reward.PetID.empty() && reward.PetEvoMaterialCount == 0) won.insert(reward.PetID);
  }
  if (won.empty()) return false;
  auto& text = profile.User.LifetimeStats.JsonDump;
  Json notes = parseStatistics(text);
  Json& possessions = notes[possessionsKey];  // the game client writes this, so it may have any type
  if (!possessions.as<Json::Object>()) possessions = Json::Object();
  Json& pets = possessions["Pets"];
  if (!pets.as<Json::List>()) pets = Json::List();
  auto& all = *pets.as<Json::List>();
  for (auto& pet : all) {
    if (const auto id = pet.get<std::string>("Id")) won.erase(*id);
  }
  for (auto& id : won) all.push_back(Json::Object{{"Id", id}});
  if (!won.empty()) text = notes.text();
  return !won.empty();
}

// Adds the reward's coins and energy if `coinsAndEnergy` is true; otherwise its other amounts, such as gems
// and potions.
void addCoinsAndEnergyOrRest(RemotePlayerData& profile, const RemoteRewardData& reward, bool coinsAndEnergy) {
  for (auto& part : rewardParts()) {
    if (part.inGrant && isPerCampaign(part) == coinsAndEnergy)
      setAmountInProfile(profile, part, amountInProfile(profile, part) + std::max(reward.*part.inGrant, 0));
  }
}

// Returns the factor for the coins in some rewards. It is the coin bonus of the player's monster, which the
// game has stored in the profile.
double coinFactorOf(const RemotePlayerData& profile, bool isPaidToStory) {
  const Json notes = parseStatistics(profile.User.LifetimeStats.JsonDump);
  const double factor = notes.get<double>(coinBonusKey).value_or(1);
  // Coins for the story have their own factor: the monster that fights in a hunt must not affect them.
  return std::clamp(isPaidToStory ? notes.get<double>(storyCoinBonusKey).value_or(factor) : factor, 1.0,
                    100.0);
}

// Pays the coins of a reward whose worth is given as a number of defeated enemies.
void payCoinsForEnemyCount(Visit& visit, RemoteRewardData& reward, RemotePlayerData& run, double factor) {
  const bool isFarAway = visit.event() != 0 && isAlwaysPaidToStory(reward.Source);
  // The coins depend on the story's district, which the game may not know during a hunt: send it with the
  // reward.
  if (isFarAway && reward.WonInDistrict == 0) reward.WonInDistrict = districtOf(run) + 1;
  const int district = reward.WonInDistrict > 0 ? reward.WonInDistrict - 1 : districtOf(run);
  run.Wallet.SoftCurrency +=
      data::coinsOfDefenders(visit.context.tables, district, reward.CurrencySquadStatsEnemyCount, factor);
}

// Pays the coins and energy of those rewards that always go to the story's profile. If `toStory` is false,
// pays those of all other rewards instead.
void payCoinsAndEnergy(Visit& visit, Rewards& rewards, bool toStory) {
  std::vector<RemoteRewardData*> paid;
  bool asksFactor = false;
  for (auto& reward : rewards) {
    const bool hasDefenders = reward.CurrencySquadStatsEnemyCount > 0;
    const bool pays = reward.CurrencySquadStats > 0 || reward.CurrencySquadPerks > 0 || hasDefenders;
    if (!pays || isAlwaysPaidToStory(reward.Source) != toStory) continue;
    paid.push_back(&reward);
    asksFactor |= hasDefenders;
  }
  if (paid.empty()) return;
  const auto pay = [&](RemotePlayerData& run) {
    const double factor = asksFactor ? coinFactorOf(run, toStory) : 1;
    for (auto* reward : paid) {
      addCoinsAndEnergyOrRest(run, *reward, true);
      if (reward->CurrencySquadStatsEnemyCount > 0) payCoinsForEnemyCount(visit, *reward, run, factor);
    }
  };
  toStory ? changeStoryProfile(visit, pay) : pay(visit.profile());
}

// Removes the unclaimed rewards with these hashes, and returns them. If there are buff cards among them, the
// player gets their buffs at once.
Rewards takePending(Visit& visit, const std::vector<FreeText>& hashes) {
  Rewards taken;
  for (const std::string_view hash : hashes) {
    // The + makes SQLite search by hash, and not through all rewards of the account.
    auto found = visit.context.database.query("SELECT reward FROM rewards WHERE hash = ? AND +account = ?",
                                              hash, visit.account.id);
    if (!found.next()) continue;
    auto reward = visit.context.parseStored<RemoteRewardData>(found.text(0), "A reward", visit.account.id);
    if (!reward) continue;
    taken.push_back(std::move(*reward));
    visit.context.database.run("DELETE FROM rewards WHERE hash = ? AND +account = ?", hash, visit.account.id);
  }
  const auto cards = claimCards(visit, taken);
  // Clear the hashes: otherwise the game would claim these rewards again.
  for (auto& reward : taken) {
    // Hunt cards keep their hash, because the game finds a card's picture by it.
    if (!cards.contains(reward.Hash)) reward.Hash.clear();
  }
  return taken;
}
}  // namespace

int& materialsOf(RemoteMonster& monster, data::EvoMaterialType tier) {
  if (!std::ranges::count(data::EvoMaterials::tiers, tier))
    throw Refusal("there is no tier " + std::to_string(int(tier)) + " of parts");
  return monster.Wallet[tier];
}

RemoteRewardData rewardOf(ServerContext& context, std::string_view id, const RewardUse& use) {
  const auto* row = context.table<data::RewardsDatabase>().GetDefinitionByStringId(id);
  if (!row) throw Refusal("there is no reward " + std::string(id));
  RemoteRewardData reward;
  reward.RewardID = row->m_id;
  reward.RewardType = nameOf(use.type);
  reward.Source = use.source;
  for (auto& part : rewardParts()) {
    if (part.inTable && part.inGrant) reward.*part.inGrant = row->*part.inTable;
  }
  reward.CurrencySquadStatsEnemyCount = row->m_currencySquadStatsEnemyCount;
  const bool hasMaterials = row->m_monsterMaterialCount > 0;
  reward.MonsterID = !row->m_monsterId.empty() ? std::string_view(row->m_monsterId)
                     : hasMaterials            ? use.monster
                                               : std::string_view();
  reward.MonsterEvoMaterialID = row->m_monsterMaterialType;
  reward.MonsterEvoMaterialCount = row->m_monsterMaterialCount;
  reward.PetID = row->m_petId;
  reward.PetEvoMaterialID = row->m_petMaterialType;
  reward.PetEvoMaterialCount = row->m_petMaterialCount;
  reward.PremiumPackId = row->m_premiumPackId;
  return reward;
}

void grantWithRankRewards(Visit& visit, Rewards& rewards) {
  if (rewards.empty()) return;
  for (size_t i = 0; i < rewards.size(); ++i) {
    addCoinsAndEnergyOrRest(visit.profile(), rewards[i], false);
    if (!rewards[i].MonsterID.empty()) grantMonsterReward(visit, rewards[i]);
    const data::DatabaseSystem& tables = visit.context.tables;
    PlayerLevelData& level = visit.profile().Level;
    while (data::hasExperienceForNextRank(tables, level.Level, level.XP)) {
      const auto* rank = visit.context.table<data::PlayerLevelDatabase>().GetDefinitionByIndex(level.Level);
      level.XP -= data::experienceForNextRank(tables, level.Level);
      ++level.Level;
      if (rank->m_rewardId.empty()) continue;
      rewards.push_back(rewardOf(visit.context, rank->m_rewardId,
                                 {data::ChestType::PlayerLevel, data::RewardSourceType::PlayerLevel}));
    }
  }
  const bool hasNewPet = addPets(visit.profile(), rewards);
  for (const bool toStory : {true, false}) payCoinsAndEnergy(visit, rewards, toStory);
  if (hasNewPet) replaceUselessGoods(visit);
}

bool ownsPet(const RemotePlayerData& profile, std::string_view id) {
  const Json notes = parseStatistics(profile.User.LifetimeStats.JsonDump);
  const Json* possessions = notes.find(possessionsKey);
  const Json* pets = possessions ? possessions->find("Pets") : nullptr;
  const auto* all = pets ? pets->as<Json::List>() : nullptr;
  return all &&
         std::ranges::any_of(*all, [id](auto& pet) { return pet.template get<std::string>("Id") == id; });
}

std::string addPendingReward(Visit& visit, RemoteRewardData reward) {
  Database& database = visit.context.database;
  database.run("INSERT INTO rewards (account, hash, reward) VALUES (?, '', '')", visit.account.id);
  const int64_t id = database.lastInsertedId();
  // The time keeps hashes apart if an older database is restored, which gives the same ids again.
  reward.Hash =
      std::to_string(visit.account.id) + "-" + std::to_string(id) + "-" + std::to_string(visit.context.now());
  database.run("UPDATE rewards SET hash = ?, reward = ? WHERE id = ?", std::string_view(reward.Hash),
               Bytes{toMessagePack(reward)}, id);
  const int event = visit.event();
  if (event != 0 && isOnlyClaimedInSameCampaign(reward.Source))
    database.run("INSERT INTO spoils VALUES (?, ?)", id, event);
  return reward.Hash;
}

namespace {
struct Waiting {
  int64_t id = 0;
  RemoteRewardData reward;
};
// Returns the rewards that can be claimed in this hunt, or in the story if `event` is 0, and that `isWanted`
// accepts.
template <class Wanted>
std::vector<Waiting> findPending(Visit& visit, int event, Wanted isWanted) {
  std::vector<Waiting> all;
  auto found = visit.context.database.query(
      "SELECT id, rewards.reward, coalesce(event, 0) FROM rewards LEFT JOIN spoils ON spoils.reward = id "
      "WHERE account = ? ORDER BY id",
      visit.account.id);
  while (found.next()) {
    auto reward = visit.context.parseStored<RemoteRewardData>(found.text(1), "A reward", visit.account.id);
    // Some rewards, such as those for bosses, can only be claimed in the hunt or story where they were won.
    const bool isHere = reward && (found.number(2) == event || !isOnlyClaimedInSameCampaign(reward->Source));
    if (isHere && isWanted(std::as_const(*reward))) all.push_back({found.number(0), std::move(*reward)});
  }
  return all;
}
}  // namespace

Rewards pendingRewards(Visit& visit) {
  int chests = 0;
  const auto isTold = [&](auto& reward) {
    return !isOnlyClaimedInSameCampaign(reward.Source) || chests++ < maxAtOnce;
  };
  Rewards pending;
  for (auto& [id, reward] : findPending(visit, visit.event(), isTold)) pending.push_back(std::move(reward));
  std::ranges::stable_partition(pending,
                                [](auto& reward) { return !isOnlyClaimedInSameCampaign(reward.Source); });
  return pending;
}

void removeCoinsFromBossChests(Visit& visit) {
  const auto isFull = [](auto& chest) {
    return chest.Source == data::RewardSourceType::Boss &&
           (chest.CurrencySquadStats || chest.CurrencySquadStatsEnemyCount || chest.CurrencySquadPerks);
  };
  for (auto& [id, chest] : findPending(visit, visit.event(), isFull)) {
    chest.CurrencySquadStats = chest.CurrencySquadStatsEnemyCount = chest.CurrencySquadPerks = 0;
    visit.context.database.run("UPDATE rewards SET reward = ? WHERE id = ?", Bytes{toMessagePack(chest)}, id);
  }
}

Rewards takeUnopenedRewards(Visit& visit, int event) {
  Rewards spoils;
  for (auto& [id, reward] :
       findPending(visit, event, [](auto& one) { return isOnlyClaimedInSameCampaign(one.Source); })) {
    visit.context.database.run("DELETE FROM rewards WHERE id = ?", id);
    spoils.push_back(std::move(reward));
  }
  return spoils;
}

void sendPendingRewards(Visit& visit) {
  visit.addNews(packets::PendingRewards, {.Successful = true, .Rewards = pendingRewards(visit)});
}

namespace {
std::set<std::string, std::less<>> claimedPresents(Visit& visit) {
  std::set<std::string, std::less<>> claimed;
  auto found = visit.context.database.query("SELECT gift FROM presents WHERE account = ?", visit.account.id);
  while (found.next()) claimed.emplace(found.text(0));
  return claimed;
}
}  // namespace

void sendClaimedPresentIds(Visit& visit) {
  OneOffOfferRewardStateResponseData presents;
  const auto claimed = claimedPresents(visit);
  int number = 0;
  for (auto& present : visit.context.table<data::OneOffRewardDatabase>()) {
    ++number;
    if (claimed.contains(present.m_id)) presents.ids.push_back(number);
  }
  visit.addNews(packets::OneOffRewardStateRefresh, presents);
}

namespace {
// Returns the presents that a new version has removed from the map: the id and the district of each.
std::map<std::string, int> removedPresents() {
  std::map<std::string, int> all{{"first", 3},    {"second", 8},     {"third", 13}, {"fifth", 24},
                                 {"seventh", 29}, {"eighth", 32},    {"tenth", 34}, {"eleventh", 35},
                                 {"twelfth", 36}, {"thirteenth", 37}};
  const auto add = [&all](int district) { all["road_" + std::to_string(district)] = district; };
  for (const int district : {39, 45, 48, 50, 51, 56, 62, 65}) add(district);
  for (int district = 77; district < 600; district += 12) add(district);
  return all;
}
}  // namespace

void payForRemovedPresents(Visit& visit) {
  constexpr std::string_view paid = "removed";  // stored like a claimed present
  const auto claimed = claimedPresents(visit);
  if (claimed.contains(paid)) return;
  visit.context.database.run("INSERT INTO presents VALUES (?, ?)", visit.account.id, paid);
  const int reached = visit.profile().User.LifetimeStats.HighestFloorReached;
  int gems = 0;
  for (auto& [id, district] : removedPresents()) {
    if (district < reached && !claimed.contains(id)) gems += district < 70 ? 50 : 100;
  }
  if (gems == 0) return;
  addPendingReward(visit, {.RewardType = std::string(nameOf(data::ChestType::RoadReward)),
                           .CurrencyPremium = gems,
                           .Source = data::RewardSourceType::Inbox});
}

namespace {
// Claims one reward. The answer must not contain it, or the game would take it for a new unclaimed reward.
RewardResponseData claimReward(const requests::ClaimReward& request, Visit& visit) {
  Rewards rewards = takePending(visit, {request.Hash});
  grantWithRankRewards(visit, rewards);
  return {.Successful = true, .Rewards = {}};
}

RewardResponseData claimRewards(const requests::ClaimRewards& request, Visit& visit) {
  if (std::ssize(request.Hashes) > maxAtOnce)
    throw Refusal("at most " + std::to_string(maxAtOnce) + " rewards can be claimed at once");
  Rewards rewards = takePending(visit, request.Hashes);
  grantWithRankRewards(visit, rewards);
  sendPendingRewardsAndHunts(visit);  // there may be more unclaimed rewards than the client knows
  return {.Successful = true, .Rewards = std::move(rewards)};
}

// Subtracts potions that the player has used. Despite the request's name, he gets nothing.
void removeUsedPotions(const requests::ClaimPotion& request, Visit& visit) {
  if (request.PotionType == 0) return;  // a potion whose amount only changes with the next save
  const RewardPart* potion = findPotionByNumber(request.PotionType);
  if (!potion) throw Refusal("there is no potion with the number " + std::to_string(request.PotionType));
  setAmountInProfile(visit.profile(), *potion,
                     amountInProfile(visit.profile(), *potion) - std::max(request.Amount, 0));
}

void getUnclaimedRewards(const requests::GetUnclaimedRewards&, Visit& visit) { sendPendingRewards(visit); }

RewardResponseData claimOneOffReward(const requests::ClaimOneOffReward& request, Visit& visit) {
  ServerContext& context = visit.context;
  const auto& presents = context.table<data::OneOffRewardDatabase>();
  const auto* present =
      request.RewardIndex < 1 ? nullptr : presents.GetDefinitionByIndex(request.RewardIndex - 1);
  if (!present) throw Refusal("there is no present " + std::to_string(request.RewardIndex));
  const std::string_view id = present->m_id;
  if (context.database.has("SELECT 1 FROM presents WHERE account = ? AND gift = ?", visit.account.id, id))
    throw Refusal("the present " + std::string(id) + " has been claimed already");
  context.database.run("INSERT INTO presents VALUES (?, ?)", visit.account.id, id);
  Rewards rewards{
      rewardOf(context, present->m_rewardId, {data::ChestType::RoadReward, data::RewardSourceType::Inbox})};
  grantWithRankRewards(visit, rewards);
  sendClaimedPresentIds(visit);
  return {.Successful = true, .Rewards = std::move(rewards)};
}

const Answers registeredAtStart{claimReward, claimRewards, removeUsedPotions, getUnclaimedRewards,
                                claimOneOffReward};
}  // namespace
}  // namespace server
