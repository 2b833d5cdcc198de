#include "server/game/hunts.h"

#include "server/game/answers.h"
#include "server/game/profiles.h"

namespace server {
void tellOfHunts(Visit& visit) {
  visit.tell(packets::Events, {});
  visit.tell(packets::EventUserState, {});
  visit.tell(packets::EventMetaData, {});
  visit.tell(packets::EventProgressEventID, playedEvent(visit.world, visit.account.id));
  visit.tell(packets::EventLeaderboardState, {});
}

void endHuntIfOver(Visit& visit) {
  visit.world.database.run("UPDATE accounts SET event = 0 WHERE id = ? AND event <> 0", visit.account.id);
}

void answer(const requests::FetchEventData&, Visit& visit) { tellOfHunts(visit); }
void answer(const requests::JoinBossHunt&, Visit&) { throw Refusal("there is no hunt now"); }
void answer(const requests::SwitchToBossHunt&, Visit&) { throw Refusal("there is no hunt now"); }
void answer(const requests::SwitchToStoryMode&, Visit& visit) { tellOfHunts(visit); }
RewardResponseData answer(const requests::CollectEventReward&, Visit&) {
  throw Refusal("there is no such hunt");
}
RewardResponseData answer(const requests::BuyVendorBuff&, Visit&) { throw Refusal("there is no hunt now"); }
}  // namespace server
