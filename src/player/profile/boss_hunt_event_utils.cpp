#include "player/profile/boss_hunt_event_utils.h"

#include "data/world/boss_hunts.h"
#include "online/game/online_service_manager.h"
#include "platform/storage/key_value_storage.h"
#include "player/binder.h"
#include "player/profile/player.h"
#include "player/tables/database.h"

namespace GameLogic::BossHuntEventUtils {
namespace {
const online::EventListModel* eventList() {
  return Binder::OnlineServiceManager ? &Binder::OnlineServiceManager->events : nullptr;
}
constexpr auto lastEnteredKey = "zqt.lastEventEntered";
}  // namespace

Hunt GetActiveBossHuntEvent() { return eventList() ? eventList()->GetActiveEvent() : nullptr; }
Hunt GetNextBossHuntEvent() { return eventList() ? eventList()->GetNextValidEvent() : nullptr; }
Hunt GetBossHuntEventById(int id) { return eventList() ? eventList()->GetEvent(id) : nullptr; }
Hunt huntOf(const Player& player) {
  return player.IsInBossHunt() ? GetBossHuntEventById(player.EventIdForProfileData) : nullptr;
}
bool isHuntOver(const Player& player) {
  const Hunt hunt = huntOf(player);
  return player.IsInBossHunt() && (!hunt || hunt->hasEnded());
}

const std::vector<Hunt>& huntsWithUnclaimedReward() {
  static const std::vector<Hunt> none;
  return eventList() ? eventList()->EventsToCollect() : none;
}

int LastEventEntered() { return platform::storage().TryGetValue<int32_t>(lastEnteredKey).value_or(0); }
void LastEventEntered(int id) { platform::storage().SetValue(lastEnteredKey, id); }

const data::BossHuntDetailsData* detailsOf(const online::BossHuntEventModel& hunt) {
  return tableRow<data::BossHuntDetailsDatabase>(hunt.Data.BossHuntId);
}

const data::BossHuntDetailsData* GetCategoryBonus(const Player& player, std::string_view family) {
  const Hunt hunt = huntOf(player);
  return hunt && hunt->Data.CategoryId == family ? detailsOf(*hunt) : nullptr;
}

std::vector<HuntMilestone> milestonesOf(const online::BossHuntEventModel& hunt) {
  return data::huntMilestones(*Binder::Databases, hunt.Data.MilestoneTargetId);
}

HuntProgress countMilestonesForPlayerRank(const online::BossHuntEventModel& hunt, int rank) {
  HuntProgress progress;
  for (auto& milestone : milestonesOf(hunt)) {
    if (rank < milestone.fromRank) continue;
    ++progress.open;
    progress.reached += hunt.LeaderboardState.UserEntry.Score >= milestone.bosses;
  }
  return progress;
}
}  // namespace GameLogic::BossHuntEventUtils
