#pragma once
#include "ui/news/badge_rules.h"

namespace PlayerView {
// Shows a badge on the missions' button when there are new missions, or a reward can be claimed.
class MissionBadges : public BadgeRules {
 public:
  void RefreshMissionBadge();

 private:
  void created() override;
  void enabled() override;
  void refresh() override { RefreshMissionBadge(); }
  void onMissionSetStarted();
  void onLeft(const MenuPlace&) override;
  void onEntered(const MenuPlace&) override;
  bool m_missionsInspected = false;
};
}  // namespace PlayerView
