#include "logic/player/hunts.h"

#include "logic/binder.h"
#include "online/game/online_service_manager.h"

namespace GameLogic {
namespace {
const online::EventListModel* told() {
  return Binder::OnlineServiceManager ? &Binder::OnlineServiceManager->events : nullptr;
}
}  // namespace

Hunt activeHunt() { return told() ? told()->GetActiveEvent() : nullptr; }
Hunt nextHunt() { return told() ? told()->GetNextValidEvent() : nullptr; }
Hunt findHunt(int id) { return told() ? told()->GetEvent(id) : nullptr; }

const std::vector<Hunt>& huntsToReward() {
  static const std::vector<Hunt> none;
  return told() ? told()->EventsToCollect() : none;
}
}  // namespace GameLogic
