#pragma once
#include "engine/screens/image.h"
#include "engine/screens/text.h"
#include "ui/menus/menu.h"

namespace PlayerView {
// The television tells what the monsters did while the player was away. He gets it when he has seen it.
class WelcomeBackContent : public MenuContent {
 public:
  Ref<Text> m_detail, m_rewardQuantity, m_ticker;
  Ref<Image> Monster;
  FIELDS(m_detail, m_rewardQuantity, m_ticker, Monster)

  void onPreShow(const std::any&) override;
  void onCleanup() override;
  bool PauseGame() const override { return true; }

 private:
  void update() override;
  CALLS(_Close)
  COMPONENT(WelcomeBackContent)
};
}  // namespace PlayerView
