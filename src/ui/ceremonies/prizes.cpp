#include "ui/ceremonies/prizes.h"

#include "data/localisation/numbers.h"
#include "data/looks/art_resource_system.h"
#include "logic/rewards/reward.h"
#include "view/binder.h"

namespace PlayerView {
using data::ResourceType, data::PotionType;

std::string Prize::amount() const { return quantity > 1 ? "+" + data::NumberToString(quantity, 0) : ""; }

std::vector<Prize> prizesOf(const GameLogic::Reward& reward) {
  const auto& looks = Binder::ArtResources->RewardItems;
  std::vector<Prize> prizes;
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
  for (const auto type : {PotionType::Revive, PotionType::Frenzy, PotionType::Xp, PotionType::Boss})
    add(looks.GetResourceForPotion(type), reward.potions(type));
  for (const auto type :
       {ResourceType::Diamond, ResourceType::PrestigeCurrency, ResourceType::Perk, ResourceType::Coin})
    add(looks.GetResourceForCurrency(type), reward.total(type));
  if (const double experience = reward.total(ResourceType::Xp); experience > 0)
    prizes.push_back({looks.GetResourceForCurrency(ResourceType::Xp), experience, true});
  return prizes;
}
}  // namespace PlayerView
