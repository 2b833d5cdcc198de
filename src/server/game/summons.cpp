#include "data/economy/summons.h"

#include "data/economy/prices.h"
#include "data/enums/chest_type.h"
#include "data/enums/reward_source_type.h"
#include "server/game/answers.h"
#include "server/game/prices.h"
#include "server/game/rewards.h"

namespace server {
namespace {
using data::EvoMaterialType, data::GachaBracketType;
constexpr RewardUse gacha{data::ChestType::Gacha, data::RewardSourceType::Gacha};

RemoteRewardData wholeMonster(std::string_view id) {
  return {
      .RewardType = std::string(nameOf(gacha.type)), .MonsterID = std::string(id), .Source = gacha.source};
}

// The machine's monsters that the player does not have yet.
std::vector<std::string> newcomers(Visit& visit) {
  std::vector<std::string> pool;
  for (auto& monster : visit.world.table<data::GachaContentsMonstersDatabase>()) {
    if (monster.m_isUsed && !visit.isSummoned(monster.m_id)) pool.push_back(monster.m_id);
  }
  return pool;
}

RemoteRewardData materials(World& world, GachaBracketType bracket) {
  const auto& row = world.any(world.summonedMaterials.Definitions());
  const auto& [reward, monster] =
      bracket == GachaBracketType::Rare   ? std::tie(row.m_rareRewardId, row.m_rareMonsterId)
      : bracket == GachaBracketType::Epic ? std::tie(row.m_epicRewardId, row.m_epicMonsterId)
                                          : std::tie(row.m_legendaryRewardId, row.m_legendaryMonsterId);
  return rewardOf(world, reward, {gacha.type, gacha.source, monster});
}

// A jackpot is somebody new, as long as there is anybody.
void draw(Visit& visit, GachaBracketType bracket, Rewards& prizes) {
  const auto pool = bracket == GachaBracketType::Jackpot ? newcomers(visit) : std::vector<std::string>();
  Rewards prize{pool.empty() ? materials(visit.world, bracket) : wholeMonster(visit.world.any(pool))};
  grant(visit, prize);
  std::ranges::move(prize, std::back_inserter(prizes));
}

// The first summon of each kind is the tutorial's, and everybody gets the same from it.
Rewards tutorialPrizes(Visit& visit, const std::vector<data::OnlineConfig::GachaNUFData>& prizes) {
  Rewards rewards;
  for (auto& prize : prizes) {
    if (prize.NewMonster && visit.isSummoned(prize.m_monsterId)) continue;
    rewards.push_back(wholeMonster(prize.m_monsterId));
    rewards.back().MonsterEvoMaterialID = prize.MonsterMaterialType;
    rewards.back().MonsterEvoMaterialCount = prize.MonsterMaterialAmount;
  }
  grant(visit, rewards);
  return rewards;
}

// Counts it, and says whether it is the first one.
bool isFirst(Visit& visit, const char* countUp, const char* count) {
  visit.world.database.run(countUp, visit.account.id);
  auto found = visit.world.database.ask(count, visit.account.id);
  return found.next() && found.number(0) == 1;
}

// The client does not say whether it pays: the draw is free when the time for it has come.
ClaimGachaResponseData getGachaReward(const requests::GetGachaReward&, Visit& visit) {
  World& world = visit.world;
  double& nextFree = visit.profile().User.NextGachaTimeStamp;
  if (nextFree < static_cast<double>(world.now()))
    nextFree = static_cast<double>(world.now() + world.config.m_gachaRefreshDelay);
  else
    payGems(visit, data::summonPrice);

  Rewards prizes;
  if (isFirst(visit, "UPDATE accounts SET draws = draws + 1 WHERE id = ?",
              "SELECT draws FROM accounts WHERE id = ?"))
    prizes = tutorialPrizes(visit, world.config.m_setSingleNUFGachaData);
  const auto& steps = world.table<data::GachaBracketDatabase>().Definitions();
  if (prizes.empty()) draw(visit, world.any(steps).m_gachaBracket, prizes);
  return {.Successful = true, .Rewards = std::move(prizes), .NextGachaTimeStamp = nextFree};
}

ClaimGachaResponseData getMultiGachaReward(const requests::GetMultiGachaReward&, Visit& visit) {
  World& world = visit.world;
  payGems(visit, data::manySummonsPrice);
  Rewards prizes;
  if (isFirst(visit, "UPDATE accounts SET big_draws = big_draws + 1 WHERE id = ?",
              "SELECT big_draws FROM accounts WHERE id = ?"))
    prizes = tutorialPrizes(visit, world.config.m_setMultiNUFGachaData);
  const size_t given = prizes.size();
  size_t step = 0;
  for (auto& bracket : world.table<data::GachaBracketDatabase>()) {
    if (step++ >= given) draw(visit, bracket.m_gachaBracket, prizes);
    if (bracket.m_gachaBracket == GachaBracketType::Jackpot) break;
  }
  return {.Successful = true,
          .Rewards = std::move(prizes),
          .NextGachaTimeStamp = visit.profile().User.NextGachaTimeStamp};
}

const Answers answers{getGachaReward, getMultiGachaReward};
}  // namespace
}  // namespace server
