#include "screens/missions/mission_badges.h"

#include "data/enums/feature_type.h"
#include "data/enums/menu_content_type.h"
#include "player/events/player_events.h"
#include "player/game_state.h"
#include "player/missions/missions.h"
#include "player/profile/player.h"
#include "ui/openings/story.h"
#include "ui/widgets/feature_lock.h"

namespace PlayerView {
using namespace BadgeIDs;
using enum BadgeTypes;
using data::FeatureType;
using GameLogic::player;

namespace {
[[maybe_unused]] const bool registeredAtStart = registerBadgeRules<MissionBadges>();
}

void MissionBadges::created() {
  restoreBadge(HUD_MISSIONS_BADGE_ID, true);
  const BadgeState& missions = badge(HUD_MISSIONS_BADGE_ID);
  m_missionsInspected = missions.BadgeType == New && missions.Seen;
}

void MissionBadges::enabled() {
  BadgeRules::enabled();
  refreshAfter(GameLogic::playerEvents().ResourcesGained, GameLogic::playerEvents().FeatureUnlocked);
  on(GameLogic::playerEvents().MissionSetStarted, &MissionBadges::onMissionSetStarted);
}
void MissionBadges::onMissionSetStarted() {
  if (isUnlocked(FeatureType::Missions)) set(HUD_MISSIONS_BADGE_ID, {New});
}

void MissionBadges::RefreshMissionBadge() {
  if (!isUnlocked(FeatureType::Missions)) return clear(HUD_MISSIONS_BADGE_ID, true);
  const auto& progress = player().progress;
  BadgeState& missions = badge(HUD_MISSIONS_BADGE_ID);
  if (!progress.CurrentMissionSet || GameLogic::GetNumRewardableMissions(progress) == 0) {
    if (missions.BadgeType == Exclaimation) clear(HUD_MISSIONS_BADGE_ID);
    return;
  }
  if (!missions.IsNone()) return;
  if (GameLogic::IsFirstMissionSet(progress) && !m_missionsInspected)
    set(HUD_MISSIONS_BADGE_ID, {.type = New, .priority = 1, .overridePriority = true});
  set(HUD_MISSIONS_BADGE_ID, {Exclaimation});
  missions.SaveState();
}

void MissionBadges::onLeft(const MenuPlace& left) {
  if (left.content != menus::Missions::content && left.content != menus::MissionPrize::content) return;
  BadgeState& missions = badge(HUD_MISSIONS_BADGE_ID);
  if (missions.BadgeType == New && !std::exchange(m_missionsInspected, true)) {
    clear(HUD_MISSIONS_BADGE_ID);
    missions.Seen = true;
    missions.SaveState();
  }
  RefreshMissionBadge();
}

void MissionBadges::onEntered(const MenuPlace& entered) {
  if (entered.content == menus::Missions::content) clear(HUD_MISSIONS_BADGE_ID);
}
}  // namespace PlayerView
