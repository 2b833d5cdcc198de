#include "services/hunts/boss_hunt_system.h"

#include <algorithm>

#include "data/world/boss_hunts.h"
#include "fight/commands/hunts.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/phases/time_system.h"
#include "fight/squad/squad_perk_system.h"
#include "online/game/online_service_manager.h"
#include "player/binder.h"
#include "player/commands/ask.h"
#include "player/commands/execute.h"
#include "player/events/gameplay_events.h"
#include "player/gameplay_holds.h"
#include "player/profile/boss_hunt_event_utils.h"
#include "player/profile/player.h"
#include "player/tables/database.h"
#include "player/time/server_time.h"
#include "services/binder.h"

namespace Service {
using GameLogic::player;
namespace BossHuntEventUtils = GameLogic::BossHuntEventUtils;

namespace {
bool isInHunt() { return GameLogic::Binder::GameState.Player && player().IsInBossHunt(); }
}  // namespace

void BossHuntSystem::enabled() {
  on(GameLogic::gameplayEvents().GameStateInitialized, &BossHuntSystem::onGameStateInitialized);
  if (const auto& servers = GameLogic::Binder::OnlineServiceManager)
    on(servers->events.OnChanged, &BossHuntSystem::onHuntsUpdated);
}

// Each time a profile is loaded, applies the player's hunt buffs and the rules of the hunt, such as "no
// healing": the rules are not saved.
void BossHuntSystem::onGameStateInitialized() {
  const auto hunt = BossHuntEventUtils::huntOf(player());
  const auto* details =
      hunt ? GameLogic::tableRow<data::BossHuntDetailsDatabase>(hunt->Data.EventName) : nullptr;
  if (!details) return;
  for (auto& rule : details->m_modifierIds) GameLogic::Binder::SquadPerkSystem->GainEventRuleEffect(rule);
  RebuildMilestoneBuffs();
}

void BossHuntSystem::update() {
  if (!isInHunt()) return;
  // The state of the hunt can change several times in one frame: compute the boosts only once.
  if (std::exchange(m_hasNews, false)) RebuildMilestoneBuffs();
  if (!m_ending.running() && BossHuntEventUtils::isHuntOver(player()) && GameLogic::isFighting() &&
      !GameLogic::gameplayHolds().transition.on())
    start(m_ending, leaveHuntAfterResult());
}

void BossHuntSystem::RebuildMilestoneBuffs() {
  const auto hunt = BossHuntEventUtils::huntOf(player());
  if (!hunt) return;
  const auto& values = GameLogic::database<data::BossHuntBuffValuesDatabase>();
  auto& boosts = player().collection.PrestigeBuffs;
  boosts.clear();
  if (auto buffs = hunt->allBuffs(); !buffs.empty()) m_milestoneBuffs = std::move(buffs);
  for (auto& buff : m_milestoneBuffs) {
    const auto rarity =
        buff.BuffRarity == data::BuffRarity::Common ? buff.BuffRarity : data::BuffRarity::Epic;
    boosts[buff.BuffID].push_back({buff.BuffLevel, values.GetBuffValue(buff.BuffID, rarity, buff.BuffLevel)});
  }
}

// ---- The end of a hunt

int BossHuntSystem::huntWithUnseenResult() const {
  for (auto& hunt : BossHuntEventUtils::huntsWithUnclaimedReward()) {
    if (!m_told.contains(hunt->Data.EventID)) return hunt->Data.EventID;
  }
  return 0;
}

Token BossHuntSystem::markResultSeenAndStayInHunt(int huntId) {
  m_told.insert(huntId);
  return m_showsResult.hold();
}

// Waits until the player has seen his result, then leaves the hunt.
Routine<> BossHuntSystem::leaveHuntAfterResult() {
  const auto pause = [] { return GameLogic::Binder::TimeSystem->pause(GameLogic::PauseType::Default); };
  Token timeStands = pause();
  // OnBossHuntOver closes all menus: do not raise this event while a menu shows the player's result in the
  // hunt.
  if (!m_showsResult.on()) Binder::EventBus.OnBossHuntOver();
  co_await GameLogic::WaitForRequest(online::requests::FetchEventData{});
  while (huntWithUnseenResult() != 0 || m_showsResult.on() || GameLogic::gameplayHolds().bossMustWait.on()) {
    // Do not pause while a boss arrives or a banner is shown. A pause would stop both for ever, and the
    // hunt's result can open only after them.
    const bool mustPause =
        GameLogic::isFighting() && (m_showsResult.on() || !GameLogic::gameplayHolds().bossMustWait.on());
    if (bool(timeStands) != mustPause) timeStands = mustPause ? pause() : Token();
    co_await nextFrame();
  }
  timeStands.release();
  const auto left = GameLogic::execute(GameLogic::CmdSwitchToStory());
  co_await left;
  // If the player could not leave the hunt, wait a little: update() starts this routine again.
  if (!left.Data()) co_await unscaledSeconds(5);
}

// ---- Asking for the state of hunts

void BossHuntEventRefresher::enabled() {
  if (const auto& servers = GameLogic::Binder::OnlineServiceManager)
    on(servers->events.OnChanged, &BossHuntEventRefresher::EventsChanged);
}
void BossHuntEventRefresher::EventsChanged() {
  m_activeEvent = BossHuntEventUtils::GetActiveBossHuntEvent();
  m_nextActiveEvent = BossHuntEventUtils::GetNextBossHuntEvent();
}

int64_t BossHuntEventRefresher::GetRefreshTimeStamp() const {
  if (m_refresh.running()) return 0;
  return m_lastRefreshTime + (isInHunt() ? REFRESH_INTERVAL_SEC : 2 * REFRESH_INTERVAL_SEC);
}

bool BossHuntEventRefresher::Refresh() {
  const bool isQuiet = !m_activeEvent && m_nextActiveEvent && m_nextActiveEvent->isComing();
  if (m_refresh.running() || isQuiet) return false;
  m_lastRefreshTime = GameLogic::serverTime();
  start(m_refresh, RequestEvents());
  return true;
}

Routine<> BossHuntEventRefresher::RequestEvents() {
  const auto asked = GameLogic::sendInBackground(online::requests::FetchEventData{});
  co_await asked;
}
}  // namespace Service
