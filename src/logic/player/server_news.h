#pragma once
#include "engine/scene/component.h"
#include "engine/system/token.h"
#include "online/records/account.h"
#include "online/records/answers.h"

namespace backend {
struct User;
}

namespace GameLogic {
// Gives the player what the game server tells on its own account. Before there is a player, the profile
// brings it.
class ServerNews : public Component {
  void enabled() override;
  void stopFight();  // this version of the game is too old to go on
  void takeName(const backend::User&);
  void takeUnclaimedRewards(const online::RewardResponseData&);
  void addUnclaimedRewards(const online::RewardResponseData&);
  void takeClaimedPresents(const online::OneOffOfferRewardStateResponseData&);
  void takeNextGacha(const online::ClaimGachaResponseData&);
  void takeVideoRewards(const online::UserIVIStateData&);
  void takeStore(const online::UserFOMOStateData&);
  void takeBoughtFromStore(const online::ClaimFOMORewardResponseData&);

  Token m_fightWaits;
};
}  // namespace GameLogic
