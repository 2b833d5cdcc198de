#include "ui/menus/menu.h"

namespace PlayerView {
// Holds nothing yet.
class DailyDungeonMiniPopupContent : public MenuContent {
 public:
  FIELDS()
  std::string title() const override { return "DAILY DUNGEONS"; }
  COMPONENT(DailyDungeonMiniPopupContent)
};
DEFINE_COMPONENT(DailyDungeonMiniPopupContent)
}  // namespace PlayerView
