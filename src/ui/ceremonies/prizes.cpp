#include "ui/ceremonies/prizes.h"

#include <algorithm>
#include <functional>

#include "data/localisation/numbers.h"
#include "data/looks/art_resource_system.h"
#include "logic/rewards/reward.h"
#include "online/records/reward_parts.h"
#include "view/binder.h"

namespace PlayerView {
using data::ResourceType, data::PotionType;

std::string Prize::amount() const { return quantity > 1 ? "+" + data::NumberToString(quantity, 0) : ""; }

namespace {
using Amount = std::function<double(const online::RewardPart&)>;

const data::RewardItemResource* artOf(const online::RewardPart& part) {
  const auto& looks = Binder::ArtResources->RewardItems;
  const auto* currency = std::get_if<ResourceType>(&part.kind);
  return currency ? looks.GetResourceForCurrency(*currency)
                  : looks.GetResourceForPotion(std::get<PotionType>(part.kind));
}

// All but experience, in the order of their pictures.
std::vector<Prize> amounts(const Amount& amountOf) {
  std::vector<online::RewardPart> parts(online::rewardParts().begin(), online::rewardParts().end());
  std::ranges::sort(parts, {}, &online::RewardPart::picture);
  std::vector<Prize> prizes;
  for (auto& part : parts) {
    const double amount = amountOf(part);
    const auto* art = artOf(part);
    if (art && amount > 0 && part.kind != online::RewardPart::Kind(ResourceType::Xp))
      prizes.push_back({art, amount});
  }
  return prizes;
}
}  // namespace

std::vector<Prize> prizesOf(const GameLogic::Reward& reward) {
  const auto& looks = Binder::ArtResources->RewardItems;
  if (reward.RewardType == data::RewardType::Enhancement) return {{&looks.EnhancementPips}};
  if (reward.RewardType == data::RewardType::Evolution && !reward.EnhancementTargetMonsterId.empty())
    return {{looks.GetResourceForMonster(reward.EnhancementTargetMonsterId)}};

  auto prizes = amounts([&](auto& part) { return reward.amount(part); });
  const auto add = [&](const data::RewardItemResource* art, double quantity) {
    if (art && quantity > 0) prizes.push_back({art, quantity});
  };
  for (auto& monster : reward.Monsters) {
    if (monster.IsEvoMaterial())
      add(looks.GetResourceForEvoMaterial(monster.EvoMaterialID), monster.EvoMaterialCount);
    else
      add(looks.GetResourceForMonster(monster.MonsterId), 1);
  }
  for (auto& pet : reward.Pets) {
    if (pet.IsEvoMaterial())
      add(looks.GetResourceForEvoMaterial(pet.EvoMaterialID), pet.Amount);
    else
      add(looks.GetResourceForPet(pet.PetId), 1);
  }
  if (const double experience = reward.total(ResourceType::Xp); experience > 0)
    prizes.push_back({looks.GetResourceForCurrency(ResourceType::Xp), experience, true});
  return prizes;
}

std::vector<Prize> prizesOf(const data::CostData& price) {
  return amounts([&](auto& part) { return part.inPrice ? price.*part.inPrice : 0; });
}
}  // namespace PlayerView
