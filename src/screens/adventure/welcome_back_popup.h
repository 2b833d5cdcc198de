#pragma once
#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"
#include "ui/menus/menu.h"

namespace PlayerView {
// Returns today's three news headlines. They repeat after 31 days. `now` is in seconds since 1970.
std::string todaysHeadlines(double now);

// Shows the offline earnings as television news. The player can watch a video to double the earnings.
class WelcomeBackPopup : public MenuContent {
 public:
  Ref<SmartText> m_youEarnedText, m_detail, m_rewardQuantity, m_ticker, m_doubleText;
  Ref<SceneObject> m_cancelDoubleEarningsButton;
  Ref<Image> Monster;
  FIELDS(m_youEarnedText, m_detail, m_rewardQuantity, m_ticker, m_doubleText, m_cancelDoubleEarningsButton,
         Monster)

  void onPreShow() override;
  void onRefresh() override;
  void onCleanup() override;
  bool PauseGame() const override { return true; }

  void OnGetDoubleEarnings();  // starts the video, or closes the popup if the earnings cannot be doubled now

 private:
  void enabled() override;
  void update() override;
  void offer(bool canDoubleForVideo);
  Routine<> doubleEarningsForVideo();

  double m_coins = 0;    // offline earnings, including what a video has added
  double m_doubled = 0;  // the part of `m_coins` that a video has added
  bool m_canDouble = false;
  RoutineHandle m_doubling;
  CALLS(OnGetDoubleEarnings, _Close)
  COMPONENT(WelcomeBackPopup)
};
}  // namespace PlayerView
