// The letters' button.
#include "data/enums/menu_content_type.h"
#include "logic/binder.h"
#include "online/game/online_service_manager.h"
#include "ui/news/badge_rules.h"
#include "ui/openings/options.h"

namespace PlayerView {
using namespace BadgeIDs;
using enum BadgeTypes;

namespace {
class InboxBadges : public BadgeRules {
  void enabled() override {
    BadgeRules::enabled();
    if (const auto& servers = GameLogic::Binder::OnlineServiceManager) refreshAfter(servers->inbox.OnChanged);
  }
  void refresh() override { RefreshInboxBadge(); }
  void onFight() override { RefreshInboxBadge(); }
  void onTab(data::MenuContentType content, int, int) override {
    if (content == menus::Options::content) RefreshInboxBadge();
  }
  void RefreshInboxBadge();
};
[[maybe_unused]] const bool known = registerBadges<InboxBadges>();

// A letter that the player has not seen, or a gift that waits in one.
void InboxBadges::RefreshInboxBadge() {
  const auto& servers = GameLogic::Binder::OnlineServiceManager;
  const bool waits = servers && servers->inbox.GetNumMessagesToInteractWith() > 0;
  set(HUD_INBOX_BADGE_ID, {waits ? Exclaimation : None});
}
}  // namespace
}  // namespace PlayerView
