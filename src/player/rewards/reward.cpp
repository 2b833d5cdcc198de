#include "player/rewards/reward.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "data/economy/rewards.h"
#include "data/economy/shared_rules.h"
#include "data/enums/potion_type.h"
#include "data/enums/resource_type.h"
#include "data/enums/reward_source_type.h"
#include "online/records/reward_parts.h"
#include "player/profile/district_utils.h"
#include "player/rewards/coins.h"
#include "player/tables/database.h"

namespace GameLogic {
using data::PotionType, data::ResourceType;

namespace {
// The currencies that isEmpty() looks at and clearContent() removes.
constexpr ResourceType clearedCurrencies[] = {ResourceType::Coin, ResourceType::Diamond,
                                              ResourceType::PrestigeCurrency, ResourceType::Crown,
                                              ResourceType::Dust};
}  // namespace

Reward::Reward(const data::RewardsData& row, const std::string& monsterId, data::RewardSourceType source,
               const std::string& petId)
    : RewardSource(source),
      RewardID(row.m_id),
      PremiumPackId(row.m_premiumPackId),
      CommonBuffCount(row.m_common_buff_count),
      EpicBuffCount(row.m_epic_buff_count) {
  for (auto& part : online::rewardParts()) {
    if (part.inTable) add(part, row.*part.inTable);
  }
  AddSquadStatsEnemyCountToCoins(row.m_currencySquadStatsEnemyCount,
                                 DistrictUtils::getRewardDistrict(source));

  const auto materials = [&](const std::string& id) {
    addMonsterEvoMaterialDrop(id, row.m_monsterMaterialType, row.m_monsterMaterialCount);
  };
  if (!row.m_monsterId.empty()) materials(row.m_monsterId);
  if (!monsterId.empty() &&
      MonsterReward{{}, row.m_monsterMaterialType, row.m_monsterMaterialCount}.IsEvoMaterial())
    materials(monsterId);
  const auto petMaterials = [&](const std::string& id) {
    addPetEvoMaterialDrop(id, row.m_petMaterialType, row.m_petMaterialCount);
  };
  if (!row.m_petId.empty()) petMaterials(row.m_petId);
  if (!petId.empty() && PetReward{{}, row.m_petMaterialType, row.m_petMaterialCount}.IsEvoMaterial())
    petMaterials(petId);
}

void Reward::add(const online::RewardPart& part, double amount) {
  if (const auto* currency = std::get_if<ResourceType>(&part.kind))
    addResourceDrop(*currency, amount);
  else if (amount > 0)
    addPotionDrop(std::get<PotionType>(part.kind), static_cast<int>(amount));
}

double Reward::amount(const online::RewardPart& part) const {
  const auto* currency = std::get_if<ResourceType>(&part.kind);
  return currency ? total(*currency) : potions(std::get<PotionType>(part.kind));
}

void Reward::addResourceDrop(ResourceType type, double amount) {
  const bool isIgnored = type == ResourceType::Energy || type == ResourceType::DailyDiamond;
  if (amount > 0 && !isIgnored) m_drops[type].push_back(amount);
}

void Reward::setResourceDrops(ResourceType type, std::vector<double> amounts) {
  m_drops[type] = std::move(amounts);
}

double Reward::total(ResourceType type) const {
  return std::accumulate(drops(type).begin(), drops(type).end(), 0.0);
}

void Reward::addMonsterEvoMaterialDrop(const std::string& monsterId, data::EvoMaterialType tier, int count) {
  const auto same = [&](const MonsterReward& m) {
    return m.MonsterId == monsterId && m.EvoMaterialID == tier;
  };
  const auto held = std::ranges::find_if(Monsters, same);
  if (held == Monsters.end())
    Monsters.push_back({monsterId, tier, count});
  else
    held->EvoMaterialCount += count;
}

void Reward::addPetEvoMaterialDrop(const std::string& petId, data::EvoMaterialType tier, int count) {
  Pets.push_back({petId, tier, count});
}

void Reward::AddSquadStatsEnemyCountToCoins(int enemies, int district) {
  if (enemies <= 0) return;
  const double bonus = data::isAlwaysPaidToStory(RewardSource) ? coinFactorForStoryRewards(player())
                                                               : coinFactorWithoutSkillEffects(player());
  addResourceDrop(ResourceType::Coin, data::coinsOfDefenders(*Binder::Databases, district, enemies, bonus));
}

void Reward::MigrateValues(const Reward& added) {
  for (auto& [type, drops] : added.m_drops) {
    for (const double amount : drops) {
      if (m_drops[type].empty())
        m_drops[type].push_back(amount);
      else
        m_drops[type].front() += amount;
    }
  }
  if (PremiumPackId.empty()) PremiumPackId = added.PremiumPackId;
  for (auto& [type, count] : added.m_potions) m_potions[type] += count;
  for (auto& monster : added.Monsters)
    addMonsterEvoMaterialDrop(monster.MonsterId, monster.EvoMaterialID, monster.EvoMaterialCount);
  std::ranges::copy(added.Pets, std::back_inserter(Pets));
}

bool Reward::isEmpty() const {
  return std::ranges::all_of(clearedCurrencies, [this](auto type) { return drops(type).empty(); }) &&
         std::ranges::all_of(m_potions, [](auto& held) { return held.second == 0; }) && Pets.empty() &&
         ItemDrops.empty() && RunestoneDrops.empty() && CharacterSkinIds.empty() && ShopEntryDrops.empty() &&
         Boost == data::BoostType::UNSPECIFIED;
}

int Reward::getNumberOfItems() const {
  const auto currencies = std::ranges::count_if(m_drops, [](auto& held) { return !held.second.empty(); });
  const auto potions = std::ranges::count_if(
      m_potions, [](auto& held) { return held.first != PotionType::Boss && held.second > 0; });
  return static_cast<int>(currencies + potions + std::ssize(Monsters) + std::ssize(Pets));
}

int Reward::GetItemAmount() const {
  double amount = 0;
  for (auto& [type, drops] : m_drops) amount += std::floor(std::accumulate(drops.begin(), drops.end(), 0.0));
  for (auto& [type, count] : m_potions) amount += type == PotionType::Boss ? 0 : count;
  amount += GetMonsterMaterialAmount() + static_cast<double>(Pets.size());
  return static_cast<int>(std::min(amount, double(std::numeric_limits<int>::max())));
}

int Reward::GetMonsterMaterialAmount() const {
  int materials = 0;
  for (auto& monster : Monsters) materials += monster.EvoMaterialCount;
  return materials;
}

int Reward::getTotalPetAmount(std::string_view petId) const {
  int amount = 0;
  for (auto& pet : Pets) amount += pet.PetId == petId ? pet.Amount : 0;
  return amount;
}

void Reward::clearContent() {
  for (const auto type : clearedCurrencies) m_drops[type].clear();
  m_potions = {};
  Pets.clear();
  ItemDrops.clear();
  RunestoneDrops.clear();
  CharacterSkinIds.clear();
  ShopEntryDrops.clear();
  Boost = {};
}

std::string Reward::GetFirstMonsterSummonId() const {
  const auto whole = std::ranges::find(Monsters, false, &MonsterReward::IsEvoMaterial);
  return whole == Monsters.end() ? "" : whole->MonsterId;
}

Reward GenerateReward(std::string_view id, const std::string& monsterId, data::RewardSourceType source) {
  const auto* row = tableRow<data::RewardsDatabase>(id);
  return row ? Reward(*row, monsterId, source) : Reward();
}
}  // namespace GameLogic
