#include "player/profile/wallet.h"

#include <cmath>

#include "core/numbers/double_utils.h"

namespace GameLogic {
void Wallet::setResourceAmount(data::ResourceType type, double amount) {
  const bool isTooLittle = std::isnan(amount) || (std::isinf(amount) && amount < 0);
  m_resources[type] = isTooLittle ? 0 : DoubleUtils::clampToFinite(amount);
}

int Wallet::GetMonsterEvoMaterials(std::string_view monsterId, data::EvoMaterialType tier) const {
  const auto held = MonsterEvoMaterials.find(monsterId);
  return held == MonsterEvoMaterials.end() || tier == data::EvoMaterialType::None ? 0 : held->second[tier];
}
}  // namespace GameLogic
