#include "data/economy/items.h"

#include <stdexcept>

namespace data {
void ItemData::checkContent() const {
  if (m_name.empty() || m_spriteId.empty()) throw std::runtime_error("an item needs m_name and m_spriteId");
}
}  // namespace data
