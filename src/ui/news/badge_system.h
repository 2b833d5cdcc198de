#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "ui/widgets/badge.h"
#include "ui/widgets/badge_ids.h"

namespace PlayerView {
// What is known of one badge. Whoever shows it and whoever decides about it hold the same record.
struct BadgeState : Referable {
  int BadgeID = 0;  // the stableHash of its id
  BadgeTypes BadgeType{};
  std::string Text;   // a text key, for a Custom one
  int Priority = 0;   // a lower one does not replace it
  bool Seen = false;  // the player has looked at what it points to

  bool IsNone() const { return BadgeType == BadgeTypes::None; }
  void SaveState() const;
};
BadgeState loadBadge(int badgeId);  // as it was saved

struct BadgeChange {
  BadgeTypes type{};
  std::string text = {};  // empty: the old one stays
  int priority = 0;
  bool overridePriority = false;
  bool seen = false;
};

// Keeps all badges of the game, over restarts too.
class BadgeSystem : public Component {
 public:
  Event<const BadgeState&> BadgeStateUpdated;  // its type or priority
  Event<bool> BadgingEnabled;                  // the tutorial hides them all, and shows them again

  BadgeState& GetBadgeState(std::string_view id);
  void SetBadgeState(BadgeState&, const BadgeChange&);
  void ClearBadge(BadgeState&, bool keepsSeen = false);
  void EnableBadging(bool);
  bool isBadgingEnabled() const { return !m_nufDisableBadges; }

 private:
  std::map<int, std::unique_ptr<BadgeState>> m_badgeStates;
  bool m_nufDisableBadges = false;
};

// Shows a badge on what stands beside it: a Badge or a SuperButton. Of several ids the first that has
// something to say.
class ZQTBadge : public Component {
 public:
  std::vector<FreeText> ids;
  WORDS(ids)
  FIELDS(ids)

  void tellOf(const SceneObject& panel);  // that hides badges of its own while it is closed

 private:
  void enabled() override;
  void onUpdated(const BadgeState&) { show(); }
  void onEnabled(bool) { show(); }
  void show();
  COMPONENT(ZQTBadge)
};
}  // namespace PlayerView
