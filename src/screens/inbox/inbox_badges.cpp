// Shows a badge on the buttons that lead to the inbox, for new letters and unclaimed gifts.
#include <algorithm>

#include "data/enums/menu_content_type.h"
#include "online/game/online_service_manager.h"
#include "player/binder.h"
#include "screens/inbox/letters.h"
#include "services/binder.h"
#include "services/inbox/inbox_system.h"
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
  void onAllMenusClosed() override { RefreshInboxBadge(); }
  void OnMenuContentTabChanged(data::MenuContentType content, int, int) override {
    if (content == menus::Options::content) RefreshInboxBadge();
  }
  void RefreshInboxBadge();
};
[[maybe_unused]] const bool registeredAtStart = registerBadgeRules<InboxBadges>();

// Whether the player has not seen the letter yet, or has not claimed its gift. Always false for an expired
// letter.
bool isUnseenOrUnclaimed(const online::UserMessageData& letter) {
  const auto inbox = Service::Binder::System<Service::InboxSystem>;
  const bool isGift = letter.MessageType == online::UserMessageType::Gift ||
                      letter.MessageType == online::UserMessageType::ExternalLinkAndGift;
  return !hasExpired(letter) && ((inbox && !inbox->IsSeen(letter.GUID)) || (isGift && !letter.IsRead));
}

void InboxBadges::RefreshInboxBadge() {
  const auto& servers = GameLogic::Binder::OnlineServiceManager;
  const bool waits = servers && std::ranges::any_of(servers->inbox.UserInbox(), isUnseenOrUnclaimed);
  set(HUD_INBOX_BADGE_ID, {waits ? Exclaimation : None});
}
}  // namespace
}  // namespace PlayerView
