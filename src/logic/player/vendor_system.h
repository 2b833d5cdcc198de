#pragma once
#include "engine/scene/component.h"

namespace GameLogic {
// Keeps the vendors' tables in order, and the store of prestige buffs full.
class VendorSystem : public Component {
  void enabled() override;
  void onGameStateInitialized();
  void onBuffPurchased(const std::string& buffId, int level);
};
}  // namespace GameLogic
