#include "server/game/answers.h"

// Nobody writes to players yet.
namespace server {
void answer(const requests::RefreshInbox&, Visit& visit) {
  InboxData inbox;
  inbox.OfferInbox.emplace();
  visit.tell(packets::RefreshInbox, inbox);
}

RewardResponseData answer(const requests::CollectMessageReward&, Visit&) {
  throw Refusal("there is no such message");
}
void answer(const requests::MarkMessageRead&, Visit&) { throw Refusal("there is no such message"); }
}  // namespace server
