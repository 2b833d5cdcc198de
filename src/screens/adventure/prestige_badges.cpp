// Rules for the badges that tell the player that he can afford a boost.
#include <utility>

#include "data/enums/feature_type.h"
#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "data/enums/resource_type.h"
#include "player/events/player_events.h"
#include "player/events/shop_events.h"
#include "player/game_state.h"
#include "player/prestige/prestige_utils.h"
#include "player/profile/player.h"
#include "ui/news/badge_rules.h"
#include "ui/openings/story.h"
#include "ui/widgets/feature_lock.h"

namespace PlayerView {
using namespace BadgeIDs;
using enum BadgeTypes;
using data::FeatureType, data::ResourceType;
using GameLogic::player;

namespace {
class PrestigeBadges : public BadgeRules {
  void enabled() override {
    BadgeRules::enabled();
    refreshAfter(GameLogic::shopEvents().PrestigeBuffPurchased);
    on(GameLogic::playerEvents().ResourcesGained, &PrestigeBadges::onResourcesGained);
  }
  void onResourcesGained(const GameLogic::ResourceGain& gain) {
    if (gain.type == ResourceType::PrestigeCurrency) refresh();
  }
  void refresh() override {
    m_prestigeBoost = GameLogic::PrestigeUtils::canBuyBoost(player());
    RefreshPrestigeBadge();
  }
  void onLeft(const MenuPlace& left) override {
    if (left.menu == menus::Story::menu) clear(PRESTIGE_BOOSTS_TAB_BADGE_ID);
  }
  void onEntered(const MenuPlace& entered) override {
    if (entered.menu != menus::Story::menu) return;
    badge(PRESTIGE_BOOSTS_TAB_BADGE_ID).Seen = true;
    RefreshPrestigeBadge();
  }
  void OnMenuContentTabChanged(data::MenuContentType content, int current, int previous) override {
    if (content == data::MenuContentType::CampaignContent && current != previous)
      badge(PRESTIGE_BOOSTS_TAB_BADGE_ID).Seen = true;
  }
  void RefreshPrestigeBadge();
  bool m_prestigeBoost = false;
};
[[maybe_unused]] const bool registeredAtStart = registerBadgeRules<PrestigeBadges>();

// Shows the badge for affordable boosts on the campaign's button or, while its menu is open, on the tab with
// boosts.
void PrestigeBadges::RefreshPrestigeBadge() {
  if (!isUnlocked(FeatureType::Campaign)) return;
  if (player().IsInBossHunt()) return clear(HUD_PRESTIGE_BADGE_ID);
  const bool isLookedAt = badge(PRESTIGE_BOOSTS_TAB_BADGE_ID).Seen;
  if (isLookedAt) clear(HUD_PRESTIGE_BADGE_ID);
  const std::string_view where = isLookedAt ? PRESTIGE_BOOSTS_TAB_BADGE_ID : HUD_PRESTIGE_BADGE_ID;
  if (m_prestigeBoost)
    set(where, {.type = Tick, .seen = isLookedAt});
  else
    clear(where, isLookedAt);
}
}  // namespace
}  // namespace PlayerView
