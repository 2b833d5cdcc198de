#pragma once
#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"
#include "ui/menus/menu.h"

namespace PlayerView {
// Shows the offline earnings as television news. The player can watch a video to double the earnings.
class WelcomeBackPopup : public MenuContent {
 public:
  Ref<SmartText> m_youEarnedText, m_detail, m_rewardQuantity, m_ticker;
  Ref<SceneObject> m_tapAnywhereButton, m_doubleEarningsButton, m_cancelDoubleEarningsButton;
  Ref<Image> Monster;
  FIELDS(m_youEarnedText, m_detail, m_rewardQuantity, m_ticker, m_tapAnywhereButton, m_doubleEarningsButton,
         m_cancelDoubleEarningsButton, Monster)

  void onPreShow() override;
  void onRefresh() override;
  void onCleanup() override;
  bool PauseGame() const override { return true; }

  void OnGetDoubleEarnings();  // starts the video

 private:
  void enabled() override;
  void update() override;
  void offer(bool canDoubleForVideo);
  Routine<> doubleEarningsForVideo();

  double m_coins = 0;    // offline earnings, including what a video has added
  double m_doubled = 0;  // the part of `m_coins` that a video has added
  RoutineHandle m_doubling;
  CALLS(OnGetDoubleEarnings, _Close)
  COMPONENT(WelcomeBackPopup)
};
}  // namespace PlayerView
