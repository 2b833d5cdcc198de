#pragma once
#include "engine/scene/component.h"

namespace GameLogic {
// Refills the store of boosts when the player has bought one. At the start of the game it removes goods that
// the vendor cannot sell any more.
class VendorSystem : public Component {
  void enabled() override;
  void onGameStateInitialized();
  void onBuffPurchased(const std::string& buffId, int level);
};
}  // namespace GameLogic
