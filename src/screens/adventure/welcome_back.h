#pragma once
#include "engine/screens/image.h"
#include "engine/screens/text.h"
#include "ui/menus/menu.h"

namespace PlayerView {
// Three for each of the player's own days: a month goes by before one comes again.
std::string headlines(double now);

// The television tells what the monsters did while the player was away. He gets it when he has seen it, and
// twice as much for watching a video.
class WelcomeBackContent : public MenuContent {
 public:
  Ref<Text> m_youEarnedText, m_detail, m_rewardQuantity, m_ticker, m_doubleText;
  Ref<SceneObject> m_cancelDoubleEarningsButton;
  Ref<Image> Monster;
  FIELDS(m_youEarnedText, m_detail, m_rewardQuantity, m_ticker, m_doubleText, m_cancelDoubleEarningsButton,
         Monster)

  void onPreShow() override;
  void onRefresh() override;
  void onCleanup() override;
  bool PauseGame() const override { return true; }

  void OnGetDoubleEarnings();  // or leaves, where there is nothing to double

 private:
  void enabled() override;
  void update() override;
  void offer(bool video);
  Routine<> doubleEarnings();

  double m_coins = 0;    // that stand there
  double m_doubled = 0;  // that a video has added
  bool m_canDouble = false;
  RoutineHandle m_doubling;
  CALLS(OnGetDoubleEarnings, _Close)
  COMPONENT(WelcomeBackContent)
};
}  // namespace PlayerView
