#pragma once
#include "engine/screens/image.h"
#include "engine/screens/text.h"
#include "ui/menus/menu.h"

namespace PlayerView {
namespace menus {
using data::MenuType, data::MenuContentType;
struct Video {
  static constexpr auto menu = MenuType::FullscreenAdMenu;
  static constexpr auto content = MenuContentType::NONE;
  std::shared_ptr<bool> watched = std::make_shared<bool>(false);
};
}  // namespace menus

// Some gifts are paid for by watching a video. True if the player has seen it to its end.
bool isVideoAvailable();
Routine<bool> watchVideo();

// As long as no provider of videos is built in, the city's own television fills the time.
class FullscreenAd : public MenuContent {
 public:
  static constexpr double length = 5;  // seconds
  Ref<Image> Fill;
  Ref<Text> Seconds;
  FIELDS(Fill, Seconds)

  void onPreShow(const std::any&) override;
  void onCleanup() override;

 private:
  void update() override;
  menus::Video m_shown;
  double m_ends = 0;
  Token m_quiet;
  CALLS(_Close)
  COMPONENT(FullscreenAd)
};
}  // namespace PlayerView
