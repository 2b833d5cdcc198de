#include "fight/buffs/boost_system.h"

#include <algorithm>

#include "data/balance/boosts.h"
#include "fight/buffs/boosts.h"
#include "fight/buffs/buff_system.h"
#include "fight/dungeon/active_dungeon.h"
#include "player/binder.h"
#include "player/events/player_events.h"
#include "player/profile/player.h"
#include "player/time/server_time.h"

namespace GameLogic {
using data::BoostType;

namespace {
std::map<BoostType, int64_t>& boostStartTimes() { return player().wallet.BoostStartTimestamps; }
}  // namespace

double getRemainingBoostSeconds(BoostType type) {
  const auto found = boostStartTimes().find(type);
  if (found == boostStartTimes().end()) return 0;
  return std::max(0., data::boost(type).DurationSeconds - double(serverTime() - found->second));
}

void BoostSystem::enabled() { on(playerEvents().BoostActivated, &BoostSystem::endBuffOfBoost); }

// If the boost was already running, ends its buff. fixedStep() then starts a new buff with the full time.
void BoostSystem::endBuffOfBoost(BoostType type, const std::string&) {
  const auto monster = activeMonster();
  const auto buff = monster ? getBuffFromBoost(*monster, type) : nullptr;
  if (buff) Binder::BuffSystem->endBuff(*buff);
}

void BoostSystem::fixedStep() {
  if (!isFighting() || boostStartTimes().empty()) return;
  const auto monster = activeMonster();
  for (auto& boost : data::timedBoosts()) {
    if (!boostStartTimes().contains(boost.m_id)) continue;
    const double left = getRemainingBoostSeconds(boost.m_id);
    if (left <= 0) {
      CmdStopBoost(boost.m_id);
    } else if (monster && !getBuffFromBoost(*monster, boost.m_id)) {
      Binder::BuffSystem->startBuff(*monster, {.FromBoost = boost.m_id,
                                               .BaseStat1 = boost.BaseStat1,
                                               .BaseStat2 = boost.BaseStat2,
                                               .Modifier = boost.Modifier,
                                               .DurationSeconds = boost.DurationSeconds,
                                               .TimeRemaining = float(left),
                                               .HudSprite = boost.Icon});
    }
  }
}
}  // namespace GameLogic
