#include "data/economy/offers.h"

#include "data/enums/chest_type.h"
#include "data/enums/reward_source_type.h"
#include "server/game/answers.h"
#include "server/game/rewards.h"

namespace server {
namespace {
RemoteRewardData goodsOf(ServerContext& context, std::string_view offer) {
  RewardUse use{data::ChestType::MysterySpecialOffer, data::RewardSourceType::Fomo};
  if (const auto* own = context.table<data::LocalOfferDatabase>().GetDefinitionByStringId(offer)) {
    use.monster = own->m_monsterId;
    return rewardOf(context, own->m_rewardId, use);
  }
  const auto* timed = context.table<data::LimitedTimeOfferDatabase>().GetDefinitionByStringId(offer);
  if (!timed) throw Refusal("there is no offer " + std::string(offer));
  return rewardOf(context, timed->m_rewardId, use);
}

// Gives the player the goods of an offer that he has bought, but only once.
void buyOffer(const requests::BuyOffer& request, Visit& visit) {
  Database& database = visit.context.database;
  const RemoteRewardData goods = goodsOf(visit.context, request.OfferId);
  const std::string_view offer = request.OfferId;
  const bool hasIt =
      database.has("SELECT 1 FROM offers WHERE account = ? AND offer = ?", visit.account.id, offer);
  if (!hasIt) {
    database.run("INSERT INTO offers VALUES (?, ?)", visit.account.id, offer);
    addPendingReward(visit, goods);
  }
  // Also answer a repeated request: the first answer may have been lost.
  sendPendingRewards(visit);
}

const Answers registeredAtStart{buyOffer};
}  // namespace
}  // namespace server
