#include "player/profile/collection.h"

namespace GameLogic {
namespace {
template <class Owned>
auto* findOwned(Owned& owned, std::string_view id) {
  for (auto& one : owned) {
    if (one.Id() == id) return &one;
  }
  return decltype(&owned.front())();
}
}  // namespace

MonsterInstanceData* Collection::GetOwnedMonsterById(std::string_view id) {
  return findOwned(MonsterCollection, id);
}
const MonsterInstanceData* Collection::GetOwnedMonsterById(std::string_view id) const {
  return findOwned(MonsterCollection, id);
}
PetInstanceData* Collection::getOwnedPetById(std::string_view id) { return findOwned(PetCollection, id); }
}  // namespace GameLogic
