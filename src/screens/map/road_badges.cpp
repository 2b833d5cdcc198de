// Shows a badge while the player can claim a present on the road, the map of all cities.
#include "player/events/gameplay_events.h"
#include "player/events/player_events.h"
#include "player/events/shop_events.h"
#include "player/game_state.h"
#include "player/profile/player.h"
#include "player/profile/roadmap_utils.h"
#include "ui/news/badge_rules.h"

namespace PlayerView {
using GameLogic::player;

namespace {
class RoadBadges : public BadgeRules {
  void enabled() override {
    BadgeRules::enabled();
    auto& run = GameLogic::gameplayEvents();
    refreshAfter(run.GameplayStarted, run.BerserkStart, run.BerserkEnd,
                 GameLogic::shopEvents().ClaimedRoadMapGiftsUpdated,
                 GameLogic::playerEvents().TutorialCompleted);
  }
  void refresh() override {
    const bool isSeen = !player().IsInBossHunt() && !player().squad.BerserkActive &&
                        player().progress.hasCompletedTutorial("Road");
    const bool waits = isSeen && GameLogic::RoadmapUtils::GetFirstUnclaimedOneOffPresent(player()).number > 0;
    set(BadgeIDs::HUD_ROAD_BADGE_ID, {waits ? BadgeTypes::Exclaimation : BadgeTypes::None});
  }
};
[[maybe_unused]] const bool registeredAtStart = registerBadgeRules<RoadBadges>();
}  // namespace
}  // namespace PlayerView
