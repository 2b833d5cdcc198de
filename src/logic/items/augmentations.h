#pragma once
#include <algorithm>
#include <string>
#include <vector>

#include "data/enums/perk_type.h"
#include "data/skills/upgrades.h"
#include "logic/characters/perk_instance.h"

namespace GameLogic {
class Player;

// Upgrades that the player buys once with tokens. Each gives a perk. The game does not sell any yet.
class PlayerAugmentations {
 public:
  std::vector<FreeText> Instances;  // ids of the upgrades that the player owns

  void addAugmentation(const std::string& id);
  bool hasAugmentation(std::string_view id) const;
  bool canBuy(const Player&, std::string_view id) const;
  void removeUnknown();  // call it after loading: the table may have lost some
  // Returns the perks of the owned upgrades, in the order of the table, and then the temporary ones.
  PerkContainer perks() const;

  void AddTemporaryPerk(data::PerkType type) { m_temporary.push_back({type, 0}); }
  void RemoveTemporaryPerk(data::PerkType);  // removes the one that was added last

  void cheatAddAugmentations(bool doClear, int maxCount);  // adds the next ones that the player does not own

 private:
  PerkContainer m_temporary;
};
// Returns each type of perk in the table once, in the order of the table.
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
