#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "ui/widgets/badge.h"
#include "ui/widgets/badge_ids.h"

namespace PlayerView {
// The state of one badge. The rules that set it and the buttons that show it use the same object.
struct BadgeState : Referable {
  int BadgeID = 0;  // stableHash of the badge's id, for example of "HUD/Inbox"
  BadgeTypes BadgeType{};
  std::string Text;  // a text key; only badges of the type Custom show this text
  // A badge with a lower priority replaces this one only if BadgeChange::overridePriority is set.
  int Priority = 0;
  bool Seen = false;  // whether the badge counts as noticed, for example after its screen was opened

  bool IsNone() const { return BadgeType == BadgeTypes::None; }
  void SaveState() const;
};
BadgeState GetBadgeFromHashCode(int badgeId);  // returns the saved state

struct BadgeChange {
  BadgeTypes type{};
  std::string text = {};  // the badge's new text; empty: the old text stays
  int priority = 0;
  bool overridePriority = false;
  bool seen = false;
};

// Holds the state of all badges. A badge's state is lost when the game ends, unless BadgeState::SaveState()
// was called.
class BadgeSystem : public Component {
 public:
  Event<const BadgeState&> BadgeStateUpdated;  // raised when the type or the priority may have changed
  // Raised when a lesson hides all badges (false) or shows them again (true). No lesson does so yet.
  Event<bool> BadgingEnabled;

  BadgeState& GetBadgeState(std::string_view id);
  void SetBadgeState(BadgeState&, const BadgeChange&);
  void ClearBadge(BadgeState&, bool keepsSeen = false);
  void EnableBadging(bool);
  bool isBadgingEnabled() const { return !m_nufDisableBadges; }

 private:
  std::map<int, std::unique_ptr<BadgeState>> m_badgeStates;
  bool m_nufDisableBadges = false;
};

// Marks a button with the first badge in `ids` that is set. Works only for a SuperButton, or for a button
// with a Badge.
class ZQTBadge : public Component {
 public:
  std::vector<FreeText> ids;
  WORDS(ids)
  FIELDS(ids)

 private:
  void enabled() override;
  void onUpdated(const BadgeState&) { show(); }
  void onBadgingEnabled(bool) { show(); }
  void show();
  COMPONENT(ZQTBadge)
};
}  // namespace PlayerView
