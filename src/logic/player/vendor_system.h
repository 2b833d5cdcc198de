#pragma once
#include "engine/scene/component.h"

namespace GameLogic {
// When the player has bought a boost, fills the store of boosts again. When the game starts, removes from
// Shop::Vendor the goods that can no longer be sold.
class VendorSystem : public Component {
  void enabled() override;
  void onGameStateInitialized();
  void onBuffPurchased(const std::string& buffId, int level);
};
}  // namespace GameLogic
