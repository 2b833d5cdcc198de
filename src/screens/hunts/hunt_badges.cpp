#include "screens/hunts/hunt_badges.h"

#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "player/events/gameplay_events.h"
#include "player/game_state.h"
#include "player/profile/player.h"
#include "screens/store/store_badges.h"
#include "ui/openings/hunts.h"

namespace PlayerView {
using namespace BadgeIDs;
using enum BadgeTypes;
using GameLogic::player;

namespace {
[[maybe_unused]] const bool registeredAtStart = registerBadgeRules<HuntBadges>();
// No screen shows the badge TAB_EVENT_NEW_ID yet.
constexpr std::array both{HUD_EVENT_NEW_ID, TAB_EVENT_NEW_ID};
}  // namespace

void HuntBadges::created() {
  m_eventID = loadNumber("boss_hunt_event_id", 0);
  for (const auto id : both) restoreBadge(id, true);
}
void HuntBadges::enabled() {
  BadgeRules::enabled();
  on(GameLogic::gameplayEvents().GameplayStarted, &HuntBadges::onGameplayStarted);
}

bool HuntBadges::CheckForNewBossHuntEvent() {
  const int64_t event = player().EventIdForProfileData;
  if (event == m_eventID) return false;
  if (!player().IsInBossHunt()) {
    clear(HUD_EVENT_NEW_ID);
    clear(TAB_EVENT_NEW_ID);
    return false;
  }
  m_eventID = event;
  for (const auto id : both) markBadgeUnseen(id);
  Binder::System<StoreBadges>->markHuntPacksAsNew();
  RefreshBossHuntBadges();
  saveNumber("boss_hunt_event_id", m_eventID);
  return true;
}

void HuntBadges::RefreshBossHuntBadges() {
  const bool hunts = player().IsInBossHunt();
  for (const auto id : both) {
    if (!hunts || badge(id).Seen)
      clear(id, hunts);
    else
      set(id, {New});
    if (hunts) badge(id).SaveState();
  }
}

void HuntBadges::onLeft(const MenuPlace& left) {
  if (left.menu != menus::BossHunt::menu) return;
  for (const auto id : both) {
    if (badge(id).Seen) continue;
    clear(id);
    badge(id).Seen = true;
  }
  RefreshBossHuntBadges();
}

void HuntBadges::onEntered(const MenuPlace& entered) {
  if (entered.menu != menus::BossHunt::menu) return;
  badge(HUD_EVENT_NEW_ID).Seen = true;
  RefreshBossHuntBadges();
}

void HuntBadges::OnMenuContentTabChanged(data::MenuContentType content, int current, int previous) {
  if (content != data::MenuContentType::BossHuntContent || current == previous || previous == -1) return;
  badge(TAB_EVENT_NEW_ID).Seen = true;
  RefreshBossHuntBadges();
}
}  // namespace PlayerView
