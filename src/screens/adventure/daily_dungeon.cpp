#include "ui/menus/menu.h"

namespace PlayerView {
// An empty popup for daily dungeons, which the game does not have yet.
class DailyDungeonMiniPopupContent : public MenuContent {
 public:
  FIELDS()
  std::string title() const override { return "DAILY DUNGEONS"; }
  COMPONENT(DailyDungeonMiniPopupContent)
};
DEFINE_COMPONENT(DailyDungeonMiniPopupContent)
}  // namespace PlayerView
