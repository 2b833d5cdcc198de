#include "data/economy/items.h"

#include <stdexcept>

#include "data/config/perks.h"

namespace data {
void ItemData::checkContent() const {
  if (m_name.empty() || m_spriteId.empty()) throw std::runtime_error("an item needs m_name and m_spriteId");
  if (m_rarityGroup >= std::ssize(App::ConfigPerks::NUM_RANDOM_PERKS_PER_ITEM_RARITY))
    throw std::runtime_error("there is no rarity for m_rarityGroup=" + std::to_string(m_rarityGroup));
}
}  // namespace data
