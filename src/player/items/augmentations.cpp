#include "player/items/augmentations.h"

#include <algorithm>

#include "data/balance/progression.h"
#include "data/enums/perk_type.h"
#include "data/enums/resource_type.h"
#include "player/profile/player.h"
#include "player/tables/database.h"

namespace GameLogic {
using data::AugmentationDatabase, data::PerkType;

void PlayerAugmentations::addAugmentation(const std::string& id) { Instances.emplace_back(id); }

bool PlayerAugmentations::hasAugmentation(std::string_view id) const {
  return std::ranges::any_of(Instances, [&](auto& one) { return one == id; });
}

void PlayerAugmentations::removeUnknown() {
  std::erase_if(Instances, [](auto& id) { return !tableRow<AugmentationDatabase>(id); });
}

bool PlayerAugmentations::canBuy(const Player& player, std::string_view id) const {
  const auto* row = tableRow<AugmentationDatabase>(id);
  return row && !hasAugmentation(id) &&
         App::ConfigMeta::GetAugmentationPrice(*row) <=
             player.wallet.getResourceAmount(data::ResourceType::PrestigeCurrency);
}

PerkContainer PlayerAugmentations::perks() const {
  PerkContainer perks;
  for (auto& row : database<AugmentationDatabase>()) {
    if (row.m_perkType != PerkType::NONE && hasAugmentation(row.m_id))
      perks.push_back({row.m_perkType, row.m_perkModifier});
  }
  std::ranges::copy(m_temporary, std::back_inserter(perks));
  return perks;
}

void PlayerAugmentations::RemoveTemporaryPerk(PerkType type) {
  for (size_t i = m_temporary.size(); i-- > 0;) {
    if (m_temporary[i].Type == type) return void(m_temporary.erase(m_temporary.begin() + int(i)));
  }
}

void PlayerAugmentations::cheatAddAugmentations(bool doClear, int maxCount) {
  if (doClear) Instances.clear();
  for (auto& row : database<AugmentationDatabase>()) {
    if (maxCount <= 0) return;
    if (hasAugmentation(row.m_id)) continue;
    addAugmentation(row.m_id);
    --maxCount;
  }
}
}  // namespace GameLogic
