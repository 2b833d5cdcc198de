#pragma once
#include "ui/news/badge_rules.h"

namespace GameLogic {
class ActiveDungeon;
}
namespace PlayerView {
// Shows a "new" badge on the hunts' button until the player has looked at the hunt that he has joined.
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
  void OnMenuContentTabChanged(data::MenuContentType, int current, int previous) override;
  int64_t m_eventID = 0;
};
}  // namespace PlayerView
