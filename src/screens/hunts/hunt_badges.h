#pragma once
#include "ui/news/badge_rules.h"

namespace GameLogic {
class ActiveDungeon;
}
namespace PlayerView {
// The hunts' button and tab, as long as the player has not looked at a new one.
class HuntBadges : public BadgeRules {
 public:
  bool CheckForNewBossHuntEvent();
  void RefreshBossHuntBadges();

 private:
  void created() override;
  void enabled() override;
  void refresh() override { RefreshBossHuntBadges(); }
  void onGameplayStarted(Ref<GameLogic::ActiveDungeon>) { CheckForNewBossHuntEvent(); }
  void onLeft(const MenuPlace&) override;
  void onEntered(const MenuPlace&) override;
  void onTab(data::MenuContentType, int current, int previous) override;
  int64_t m_eventID = 0;
};
}  // namespace PlayerView
