#pragma once
#include "engine/scene/component.h"
#include "engine/system/token.h"
#include "online/records/account.h"
#include "online/records/answers.h"

namespace backend {
struct User;
}

namespace GameLogic {
// Updates the player's data when a server sends changes, such as new rewards.
class ServerAnswers : public Component {
  void enabled() override;
  void holdFightOfOutdatedGame();  // called when this version of the game is too old for the server
  void applyName(const backend::User&);
  void syncUnclaimedRewards(const online::RewardResponseData&);
  void addUnclaimedRewards(const online::RewardResponseData&);
  void applyClaimedGiftIds(const online::OneOffOfferRewardStateResponseData&);
  void applyNextGachaTime(const online::ClaimGachaResponseData&);
  void applyVideoGiftState(const online::UserIVIStateData&);
  void applyStore(const online::UserFOMOStateData&);
  void applyStorePurchase(const online::ClaimFOMORewardResponseData&);

  Token m_fightWaits;
};
}  // namespace GameLogic
