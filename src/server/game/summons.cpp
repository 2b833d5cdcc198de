#include "data/economy/summons.h"

#include <algorithm>
#include <span>

#include "data/characters/monsters.h"
#include "data/economy/prices.h"
#include "data/economy/shared_rules.h"
#include "data/enums/chest_type.h"
#include "data/enums/reward_source_type.h"
#include "server/game/answers.h"
#include "server/game/hunt_calendar.h"
#include "server/game/prices.h"
#include "server/game/profiles.h"
#include "server/game/rewards.h"

namespace server {
namespace {
using data::EvoMaterialType, data::GachaBracketType;
constexpr RewardUse gacha{data::ChestType::Gacha, data::RewardSourceType::Gacha};

RemoteRewardData wholeMonster(std::string_view id) {
  return {
      .RewardType = std::string(nameOf(gacha.type)), .MonsterID = std::string(id), .Source = gacha.source};
}

// One possible result of a summon: materials for the monster, or the monster itself if `reward` is empty.
struct Content {
  std::string monster, reward;
};

std::vector<Content> materialsInBracket(ServerContext& context, GachaBracketType bracket) {
  std::vector<Content> all;
  for (auto& row : context.table<data::GachaContentsMaterialsDatabase>()) {
    if (bracket == GachaBracketType::Rare) all.push_back({row.m_rareMonsterId, row.m_rareRewardId});
    if (bracket == GachaBracketType::Epic) all.push_back({row.m_epicMonsterId, row.m_epicRewardId});
    if (bracket == GachaBracketType::Jackpot)
      all.push_back({row.m_legendaryMonsterId, row.m_legendaryRewardId});
  }
  return all;
}

// Replaces parts for fully evolved monsters by parts for monsters of the player that can still evolve.
void replaceUnusableParts(Visit& visit, std::vector<Content>& all) {
  const auto& evolution = visit.context.table<data::MonsterEvoDatabase>();
  std::vector<std::string> growing;
  for (auto& monster : visit.profile().Monsters) {
    const int steps = monster.Level.Enhancements;
    if (steps > 0 && !evolution.isFullyEvolved(steps)) growing.push_back(monster.ID);
  }
  if (growing.empty()) return;
  for (Content& content : all) {
    if (visit.isFullyEvolved(content.monster)) content.monster = visit.context.pickRandom(growing);
  }
}

// During a hunt, doubles the entries of the hunt's monster family in `all`, so that this family's monsters
// and materials are drawn more often.
void doubleChanceOfHuntFamily(ServerContext& context, std::vector<Content>& all) {
  const int number = latestHunt(context);
  if (number == 0) return;  // there has been no hunt yet
  const Hunt latest = hunt(context, number);
  if (!isRunning(context, latest)) return;
  const auto& monsters = context.table<data::MonsterDatabase>();
  for (size_t i = 0, count = all.size(); i < count; ++i) {
    const auto* monster = monsters.GetDefinitionByStringId(all[i].monster);
    if (monster && monster->m_category == latest.plan->m_categoryId) all.push_back(Content(all[i]));
  }
}

void drawAndGrantPrize(Visit& visit, GachaBracketType bracket, Rewards& prizes) {
  ServerContext& context = visit.context;
  std::vector<Content> all;
  if (bracket == GachaBracketType::Jackpot) {
    const auto isHere = [&visit](auto& monster) { return visit.isSummoned(monster); };
    for (auto& monster : data::newMonstersInSummons(context.tables, isHere)) all.push_back({monster, ""});
  }
  if (all.empty()) all = materialsInBracket(context, bracket);
  replaceUnusableParts(visit, all);
  doubleChanceOfHuntFamily(context, all);
  const auto& [monster, reward] = context.pickRandom(all);
  Rewards prize{reward.empty() ? wholeMonster(monster)
                               : rewardOf(context, reward, {gacha.type, gacha.source, monster})};
  grantWithRankRewards(visit, prize);
  std::ranges::move(prize, std::back_inserter(prizes));
}

// Gives the player the fixed `prizes` of his first summons, and returns them. Leaves out monsters that he
// already has.
Rewards grantFixedPrizes(Visit& visit, std::span<const data::OnlineConfig::GachaNUFData> prizes) {
  Rewards rewards;
  for (auto& prize : prizes) {
    if (prize.NewMonster && visit.isSummoned(prize.MonsterId)) continue;
    rewards.push_back(wholeMonster(prize.MonsterId));
    rewards.back().MonsterEvoMaterialID = prize.MonsterMaterialType;
    rewards.back().MonsterEvoMaterialCount = prize.MonsterMaterialAmount;
  }
  grantWithRankRewards(visit, rewards);
  return rewards;
}

// Adds 1 to the number of times that the player has summoned ten at once, and returns the new number.
int64_t incrementTenfoldSummons(Visit& visit) {
  visit.context.database.run("UPDATE accounts SET big_draws = big_draws + 1 WHERE id = ?", visit.account.id);
  return visit.context.database.number("SELECT big_draws FROM accounts WHERE id = ?", visit.account.id);
}

// Reads and updates the summon counts in the stored profile: the game may close before it saves them itself.
class Statistics {
 public:
  explicit Statistics(Visit& visit)
      : m_kept(visit.profile().User.LifetimeStats.JsonDump), m_statistics(parseStatistics(m_kept)) {}
  // Returns MAX_SUMMONS_WITHOUT_JACKPOT if the number is unknown.
  int singleSummonsSinceJackpot() const {
    return number(sinceJackpot, data::MAX_SUMMONS_WITHOUT_JACKPOT, data::MAX_SUMMONS_WITHOUT_JACKPOT);
  }
  int summons() const { return number(opened, 0, 1'000'000'000); }
  void countSingleSummon(bool isJackpot) {
    m_statistics[sinceJackpot] = isJackpot ? 0 : singleSummonsSinceJackpot() + 1;
    countSummons(1);
  }
  void countSummons(int count) {
    m_statistics[opened] = summons() + count;
    m_kept = m_statistics.text();
  }

 private:
  static constexpr std::string_view sinceJackpot = "GachasSinceLastJackpot", opened = "GatchasOpened";
  int number(std::string_view name, int unless, int most) const {
    return static_cast<int>(std::clamp<int64_t>(m_statistics.get<int64_t>(name).value_or(unless), 0, most));
  }
  FreeText& m_kept;
  Json m_statistics;
};

// Makes a single summon, which is free if the time for a free one has come.
ClaimGachaResponseData getGachaReward(const requests::GetGachaReward&, Visit& visit) {
  ServerContext& context = visit.context;
  double& nextFree = visit.profile().User.NextGachaTimeStamp;
  if (nextFree < static_cast<double>(context.now()))
    nextFree = static_cast<double>(context.now() + context.config.m_gachaRefreshDelay);
  else
    subtractPrice(visit, data::summonPrice);

  Statistics statistics(visit);
  Rewards prizes;
  const auto isHere = [&visit](auto& monster) { return visit.isSummoned(monster); };
  if (const auto* written = context.config.tutorialSummon(statistics.summons(), isHere))
    prizes = grantFixedPrizes(visit, {written, 1});
  else
    drawAndGrantPrize(
        visit,
        context.pickRandom(data::possibleResultsOfSingleSummon(context.table<data::GachaBracketDatabase>(),
                                                               statistics.singleSummonsSinceJackpot())),
        prizes);
  statistics.countSingleSummon(data::isJackpot(prizes.front().MonsterEvoMaterialID));
  return {.Successful = true, .Rewards = std::move(prizes), .NextGachaTimeStamp = nextFree};
}

ClaimGachaResponseData getMultiGachaReward(const requests::GetMultiGachaReward&, Visit& visit) {
  ServerContext& context = visit.context;
  subtractPrice(visit, data::manySummonsPrice);
  Rewards prizes;
  if (incrementTenfoldSummons(visit) == 1)
    prizes = grantFixedPrizes(visit, context.config.m_setMultiNUFGachaData);
  const auto& steps = context.table<data::GachaBracketDatabase>();
  const auto brackets =
      data::resultsOfMultiSummon(steps, context.pickRandom(data::possibleResultsOfSingleSummon(steps, 0)));
  for (size_t i = prizes.size(); i < brackets.size(); ++i) drawAndGrantPrize(visit, brackets[i], prizes);
  Statistics(visit).countSummons(static_cast<int>(brackets.size()));
  return {.Successful = true,
          .Rewards = std::move(prizes),
          .NextGachaTimeStamp = visit.profile().User.NextGachaTimeStamp};
}

const Answers registeredAtStart{getGachaReward, getMultiGachaReward};
}  // namespace
}  // namespace server
