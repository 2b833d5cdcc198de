#include "data/config/perks.h"

#include <cstdlib>

#include "core/numbers/hash.h"
#include "data/config/gameplay.h"
#include "data/config/runestones.h"
#include "data/enums/ai_behaviour_type.h"
#include "data/tables/find.h"
#include "engine/content/check.h"
#include "engine/content/resources.h"
#include "engine/system/random.h"

namespace App::ConfigPerks {
namespace {
using Pool = std::vector<PerkType>;

struct Pools {
  static constexpr std::string_view resource = "Data/Config/PerkPools";
  std::map<ItemType, Pool> RANDOM_ITEM_PERK_TYPES;
  std::map<AiBehaviourType, Pool> BOSS_AI_PERK_POOLS;
  std::map<PerkType, FreeText> PERK_BOUND_CHARACTERIDS;
  FIELDS(RANDOM_ITEM_PERK_TYPES, BOSS_AI_PERK_POOLS, PERK_BOUND_CHARACTERIDS)
};
const Pools& pools() {
  static const auto pools = resources().load<Pools>(Pools::resource);
  return pools;
}

const bool registeredAtStart =
    registerTableToCheck<SharedData>(SharedData::table) && registerRecordToCheck<Pools>(Pools::resource);

// Returns all perks in the order of PerkType. A perk without a row has default values.
std::vector<SharedData> readPerks() {
  std::vector<SharedData> perks(namesOf(PerkType{}).size());
  for (auto& perk : resources().table<SharedData>(SharedData::table)) perks.at(size_t(perk.m_id)) = perk;
  for (auto& runestone : ConfigRunestones::RUNESTONES()) {
    SharedData& perk = perks.at(size_t(runestone.Perk));
    perk.LinkedToRunestone = runestone.Id;
    perk.LinkedToSkill = runestone.LinkedToSkill;
  }
  return perks;
}
}  // namespace

const SharedData& SHARED_DATA(PerkType perk) {
  static const auto perks = readPerks();
  return perks.at(size_t(perk));
}

float SharedData::randomModifierForPet(std::string_view pet, float defaultModifier) const {
  const auto* range = findBy(OverridesForPets, &PetModifier::Pet, pet);
  return range ? gameRandom().between(range->Min, range->Max) : defaultModifier;
}

float GetBestModifier(PerkType type) {
  const SharedData& perk = SHARED_DATA(type);
  return perk.ModifierMax >= 0 ? perk.ModifierMax : perk.ModifierMin;
}
float rollModifier(PerkType type) {
  const SharedData& perk = SHARED_DATA(type);
  return gameRandom().between(perk.ModifierMin, perk.ModifierMax);
}

std::string_view PERK_BOUND_CHARACTERID(PerkType perk) {
  const auto& bound = pools().PERK_BOUND_CHARACTERIDS;
  const auto found = bound.find(perk);
  return found == bound.end() ? std::string_view() : std::string_view(found->second);
}

bool ItemTypeSupportsPerk(ItemType item, PerkType perk) {
  return std::ranges::count(pools().RANDOM_ITEM_PERK_TYPES.at(item), perk);
}

PerkType rollNewRandomItemPerk(ItemType item, const std::function<bool(const SharedData&)>& mayTake) {
  const Pool& pool = pools().RANDOM_ITEM_PERK_TYPES.at(item);
  for (int tries = 0; tries < 1000; ++tries) {
    const PerkType perk = pool[gameRandom().whole(0, int(pool.size()))];
    if (mayTake(SHARED_DATA(perk))) return perk;
  }
  return pool.front();
}

PerkType GetBossPerkType(PerkType fixed, AiBehaviourType behaviour, std::string_view bossId,
                         int heroesRetired) {
  return ConfigGameplay::USE_RANDOMIZED_BOSS_PERKS ? bossPerkAfterPrestiges(behaviour, bossId, heroesRetired)
                                                   : fixed;
}
PerkType bossPerkAfterPrestiges(AiBehaviourType behaviour, std::string_view bossId, int heroesRetired) {
  const Pool& pool = pools().BOSS_AI_PERK_POOLS.at(behaviour);
  return pool[(std::abs(int64_t(stableHash(bossId))) + heroesRetired) % pool.size()];
}
}  // namespace App::ConfigPerks
