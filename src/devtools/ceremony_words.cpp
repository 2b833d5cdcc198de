#include "engine/device/input.h"
#include "engine/loop/script.h"
#include "engine/scene/scene.h"
#include "engine/screens/touch_input.h"
#include "ui/ceremonies/reward_ceremony_menu.h"
#include "ui/menus/menu_system.h"
#include "view/binder.h"

namespace DebugView {
using namespace PlayerView;

namespace {
// The command "through" taps until a reward ceremony closes; "through rank" taps until the ceremony counts
// the player's experience.
Routine<> tapThroughCeremony(Ref<Script>, ScriptLine line) {
  const auto& menus = PlayerView::Binder::System<MenuSystem>;
  const bool toRank = line.words.size() > 1;
  const auto isRunning = [] {
    return PlayerView::Binder::System<MenuSystem>->menuTypeInActiveStack(data::MenuType::RewardCeremonyMenu);
  };
  constexpr double longest = 10;  // seconds to wait for the ceremony to begin: the server has to answer first
  for (const double end = menus->clock().unscaledTime + longest; !isRunning(); co_await nextFrame())
    if (menus->clock().unscaledTime > end) throw std::runtime_error("no ceremony has begun within 10 s");
  while (isRunning()) {
    const auto& shown = menus->topmostActiveMenu()->object().findWithin<RewardCeremonyMenu>();
    if (toRank && shown && shown->m_renownReward->object().isSwitchedOn()) co_return;
    if (const auto place = positionOfVisibleObject("TapAnywhereButton")) {
      input().pressed(*place);
      co_await nextFrame();
      input().released(*place);
    }
    co_await unscaledSeconds(0.6);
  }
}
[[maybe_unused]] const bool registeredAtStart = addCommands(
    {{"through", "[rank]", "taps until the ceremony is over; with 'rank', until it counts experience",
      tapThroughCeremony}});
}  // namespace
}  // namespace DebugView
