#pragma once
#include <algorithm>
#include <string>
#include <vector>

#include "data/enums/perk_type.h"
#include "data/skills/upgrades.h"
#include "player/characters/perk_instance.h"

namespace GameLogic {
class Player;

// Upgrades that the player buys once with tokens. Each of them gives a perk. The game does not sell any yet.
class PlayerAugmentations {
 public:
  std::vector<FreeText> Instances;  // ids of the augmentations that the player owns

  void addAugmentation(const std::string& id);
  bool hasAugmentation(std::string_view id) const;
  bool canBuy(const Player&, std::string_view id) const;
  // Removes augmentations that the table no longer has. Only tests call it yet.
  void removeUnknown();
  // Returns the perks of the player's augmentations, in the order of the table, and after them the temporary
  // perks.
  PerkContainer perks() const;

  void AddTemporaryPerk(data::PerkType type) { m_temporary.push_back({type, 0}); }
  // Removes the newest perk of this type that AddTemporaryPerk() has added. Only tests use it yet.
  void RemoveTemporaryPerk(data::PerkType);

  // Adds up to `maxCount` augmentations. With `doClear`, first removes all old ones. Only tests use it yet.
  void cheatAddAugmentations(bool doClear, int maxCount);

 private:
  PerkContainer m_temporary;
};
// Returns the types of perks in the table, in its order and each only once. Only tests use it yet.
template <class Table>
std::vector<data::PerkType> getUsedPerkTypes(const Table& table) {
  std::vector<data::PerkType> types;
  for (const data::PricedPerk& row : table) {
    const bool isNew = row.m_perkType != data::PerkType::NONE && !std::ranges::count(types, row.m_perkType);
    if (isNew) types.push_back(row.m_perkType);
  }
  return types;
}
}  // namespace GameLogic
