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
  return std::max(
      0., App::ConfigBoosts::SHARED_DATA(type).DurationSeconds - double(serverTime() - found->second));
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
  for (const auto type : App::ConfigBoosts::ALL_BOOSTS) {
    if (!boostStartTimes().contains(type)) continue;
    const double left = getRemainingBoostSeconds(type);
    if (left <= 0) {
      CmdStopBoost(type);
    } else if (monster && !getBuffFromBoost(*monster, type)) {
      const auto& boost = App::ConfigBoosts::SHARED_DATA(type);
      Binder::BuffSystem->startBuff(*monster, {.FromBoost = type,
                                               .BaseStat1 = boost.BaseStat1,
                                               .BaseStat2 = boost.BaseStat2,
                                               .Modifier = boost.Modifier,
                                               .DurationSeconds = boost.DurationSeconds,
                                               .TimeRemaining = float(left),
                                               .HudSprite = boost.Sprite});
    }
  }
}
}  // namespace GameLogic
