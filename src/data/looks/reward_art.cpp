#include "data/looks/reward_art.h"

#include <algorithm>

#include "data/enums/resource_type.h"
#include "engine/content/check.h"
#include "engine/content/resources.h"

namespace data {
namespace {
template <class Key, class Wanted>
const RewardItemResource* findArt(const std::map<Key, RewardItemResource>& art, const Wanted& wanted) {
  const auto found = art.find(Key(wanted));
  return found == art.end() ? nullptr : &found->second;
}
const PackArt* firstMatchingPack(const std::vector<PackArt>& packs, std::string_view id) {
  const auto found = std::ranges::find_if(packs, [id](auto& pack) { return id.find(pack.id) != id.npos; });
  return found == packs.end() ? nullptr : &*found;
}

template <class Kind>
bool registerArtCheck(std::string_view kind, std::map<Kind, RewardItemResource> RewardItemResources::*all) {
  return registerNameCheck(kind, [all](std::string_view name) {
    const auto member = enumValue(namesOf(Kind{}), name);
    const auto art = resources().load<RewardItemResources>(RewardItemResources::resource);
    return member && (art.*all).contains(Kind(*member));
  });
}
const bool registeredAtStart =
    registerArtCheck(RewardItemResources::ofCurrency, &RewardItemResources::Currencies) &&
    registerArtCheck(RewardItemResources::ofPotion, &RewardItemResources::Potions);
}  // namespace

const RewardItemResource* RewardItemResources::GetResourceForCurrency(ResourceType type) const {
  return findArt(Currencies, type == ResourceType::DailyDiamond ? ResourceType::Diamond : type);
}
const RewardItemResource* RewardItemResources::GetResourceForPotion(PotionType type) const {
  return findArt(Potions, type);
}
const RewardItemResource* RewardItemResources::GetResourceForEvoMaterial(EvoMaterialType type) const {
  return findArt(EvoMaterials, type);
}
const RewardItemResource* RewardItemResources::GetResourceForMonster(std::string_view id) const {
  return findArt(Monsters, id);
}
const RewardItemResource* RewardItemResources::GetResourceForPet(std::string_view id) const {
  return findArt(Pets, id);
}
const RewardItemResource* RewardItemResources::GetResourceForBaseStat(BaseStat stat) const {
  return findArt(BaseStats, stat);
}
const RewardItemResource* RewardItemResources::getResourceForBuff(std::string_view id) const {
  return findArt(Buffs, id);
}
const PackArt* RewardItemResources::GetResourceForPremiumPack(std::string_view id) const {
  return firstMatchingPack(PremiumPacks, id);
}
const PackArt* RewardItemResources::GetResourceForMilestonePack(std::string_view id) const {
  return firstMatchingPack(MilestonePacks, id);
}
}  // namespace data
