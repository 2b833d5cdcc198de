#pragma once
#include <algorithm>
#include <string>
#include <vector>

#include "data/enums/perk_type.h"
#include "data/skills/upgrades.h"
#include "logic/characters/perk_instance.h"

namespace GameLogic {
class Player;

// Upgrades that are bought once, for tokens, and each give a perk. The game sells none yet.
class PlayerAugmentations {
 public:
  std::vector<FreeText> Instances;  // by their ids

  void addAugmentation(const std::string& id);
  bool hasAugmentation(std::string_view id) const;
  bool canBuy(const Player&, std::string_view id) const;
  void forgetUnknown();         // after loading: some may have left the table
  PerkContainer perks() const;  // of those that are owned, in the order of the table, and of those for a time

  void AddTemporaryPerk(data::PerkType type) { m_temporary.push_back({type, 0}); }
  void RemoveTemporaryPerk(data::PerkType);  // the last one

  void cheatAddAugmentations(bool doClear, int maxCount);  // the next ones that are not owned

 private:
  PerkContainer m_temporary;
};
// Each that some upgrade gives, once, in the order of the table.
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
