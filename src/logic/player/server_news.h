#pragma once
#include "engine/scene/component.h"
#include "online/records/account.h"
#include "online/records/answers.h"

namespace GameLogic {
// Gives the player what the game server tells on its own account. Before there is a player, the profile
// brings it.
class ServerNews : public Component {
  void enabled() override;
  void takeUnclaimedRewards(const online::RewardResponseData&);
  void takeClaimedGifts(const online::OneOffOfferRewardStateResponseData&);
};
}  // namespace GameLogic
