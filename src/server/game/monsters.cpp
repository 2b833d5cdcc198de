#include "data/characters/monsters.h"

#include "data/economy/prices.h"
#include "data/economy/shared_rules.h"
#include "data/enums/chest_type.h"
#include "data/enums/reward_source_type.h"
#include "server/game/answers.h"
#include "server/game/prices.h"
#include "server/game/profiles.h"
#include "server/game/rewards.h"
#include "server/game/shops.h"

namespace server {
namespace {
using data::ChestType, data::EvoMaterialType, data::RewardSourceType;

void spendMaterials(RemoteMonster& monster, EvoMaterialType tier, int count) {
  if (count > 0) addToCount(materialsOf(monster, tier), -count);
}

RewardResponseData buyEvolutionSteps(Visit& visit, std::string_view monsterId, int64_t steps) {
  const auto& evolution = visit.context.table<data::MonsterEvoDatabase>();
  RemoteMonster& monster = visit.monster(monsterId);
  if (monster.Level.Enhancements < 1)
    throw Refusal("the player has parts of " + monster.ID + ", but has not summoned it yet");
  if (steps < 1) throw Refusal(std::to_string(steps) + " steps of evolution cannot be bought");
  Rewards rewards;
  for (int i = 0; i < steps; ++i) {
    if (evolution.isFullyEvolved(monster.Level.Enhancements))
      throw Refusal(monster.ID + " has reached its last tier, and cannot evolve further");
    const auto [tier, count] = data::costOfNextStep(visit.context.tables, monster.Level.Enhancements);
    spendMaterials(monster, tier, count);
    const auto& before = evolution.step(monster.Level.Enhancements);
    const auto& now = evolution.step(++monster.Level.Enhancements);
    const bool isNewTier = now.EvoTier() > before.EvoTier();
    if (isNewTier && monster.SkillData) monster.SkillData->SkillResets = 1;
    if (now.m_rewardId.empty()) continue;
    rewards.push_back(
        rewardOf(visit.context, now.m_rewardId,
                 {isNewTier ? ChestType::Evolution : ChestType::Enhancement,
                  isNewTier ? RewardSourceType::EvoMonster : RewardSourceType::EnhanceMonster, monsterId}));
  }
  grantWithRankRewards(visit, rewards);
  if (visit.isFullyEvolved(monsterId)) replaceUselessGoods(visit);
  return {.Successful = true, .Rewards = std::move(rewards)};
}

RewardResponseData evolveMonster(const requests::EvolveMonster& request, Visit& visit) {
  return buyEvolutionSteps(visit, request.MonsterId, int64_t{request.ExtraEnhances} + 1);
}
RewardResponseData enhanceMonster(const requests::EnhanceMonster& request, Visit& visit) {
  return buyEvolutionSteps(visit, request.MonsterId, request.Enhances);
}

RewardResponseData summonMonster(const requests::SummonMonster& request, Visit& visit) {
  ServerContext& context = visit.context;
  const auto* species = context.table<data::MonsterDatabase>().GetDefinitionByStringId(request.MonsterId);
  if (!species || !species->m_canBeOwned || !species->m_isUsed)
    throw Refusal("no player can own the monster '" + request.MonsterId + "'");
  if (visit.isSummoned(request.MonsterId))
    throw Refusal("the player already has the monster '" + request.MonsterId + "'");

  Rewards rewards{{.RewardType = std::string(nameOf(ChestType::NONE)),
                   .MonsterID = request.MonsterId,
                   .Source = RewardSourceType::SummonMonster}};
  grantWithRankRewards(visit, rewards);
  spendMaterials(visit.monster(request.MonsterId), EvoMaterialType::Common,
                 data::costOfNextStep(context.tables, 0).count);
  return {.Successful = true, .Rewards = std::move(rewards)};
}

RewardResponseData levelMonster(const requests::LevelMonster& request, Visit& visit) {
  const data::DatabaseSystem& tables = visit.context.tables;
  RemoteMonster& monster = visit.monster(request.MonsterId);
  const int level = monster.Level.Level - 1;  // the profile counts levels from 1, the tables from 0
  if (data::isHighestLevel(tables, level)) throw Refusal(monster.ID + " has the highest level already");
  // The saved rank can be too low, because the player may have gained ranks since his last save.
  constexpr int mostUnsavedRanks = 5;
  if (const int rank = visit.profile().Level.Level; data::isCappedByRank(level, rank + mostUnsavedRanks))
    throw Refusal(monster.ID + " is too strong for a player of rank " + std::to_string(rank));
  addToCount(visit.profile().Items.XPPotions, -data::potionsForLevel(tables, level + 1));
  ++monster.Level.Level;
  if (monster.SkillData) addToCount(monster.SkillData->AvailablePoints, data::skillPointsPerLevel);
  if (data::isHighestLevel(tables, level + 1)) replaceUselessGoods(visit);
  return {.Successful = true, .Rewards = {}};
}

void craftMaterial(const requests::CraftMaterial& request, Visit& visit) {
  ServerContext& context = visit.context;
  const auto value = enumValue(namesOf(EvoMaterialType{}), request.MaterialTier);
  const auto tier = static_cast<EvoMaterialType>(value.value_or(0));
  const auto result = static_cast<EvoMaterialType>(value.value_or(0) + (request.Craft ? 1 : -1));
  const auto recipe = value ? data::Crafting(context.tables).GetCraftingCost(tier, request.Craft)
                            : data::Crafting::Exchange();
  if (recipe.made == 0)
    throw Refusal("parts of the tier '" + request.MaterialTier + "' cannot be " +
                  (request.Craft ? "crafted into better ones" : "broken down"));
  RemoteMonster& monster = visit.monster(request.MonsterId);
  spendMaterials(monster, tier, recipe.taken);
  subtractDownToZero(visit.profile().Wallet.PremiumCurrency, recipe.gems);
  addToCount(materialsOf(monster, result), recipe.made);
}

void respecMonster(const requests::RespecMonster& request, Visit& visit) {
  RemoteMonster& monster = visit.monster(request.MonsterId);
  if (!monster.SkillData) monster.SkillData.emplace();
  auto& [freeResets, points, trees] = *monster.SkillData;
  if (freeResets > 0)
    --freeResets;
  else
    subtractPrice(visit, data::respecPrice);
  for (auto& tree : trees) tree.Level = 0;
  points = (std::max(monster.Level.Level, 1) - 1) * data::skillPointsPerLevel;  // the first level brings none
}

const Answers registeredAtStart{evolveMonster, enhanceMonster, summonMonster,
                                levelMonster,  craftMaterial,  respecMonster};
}  // namespace
}  // namespace server
