#include "devtools/clumsy_finger.h"

#include <stdexcept>

#include "core/root/binder.h"
#include "devtools/tap_bot.h"
#include "engine/device/input.h"
#include "engine/device/screen.h"
#include "engine/loop/script.h"
#include "engine/loop/trace.h"
#include "engine/scene/scene.h"
#include "engine/screens/canvas.h"
#include "engine/screens/controls.h"
#include "engine/screens/touch_input.h"
#include "engine/system/random.h"
#include "ui/menus/menu_system.h"
#include "view/binder.h"

namespace DebugView {
namespace {
ENUM(Slip, Lies, Leaves, ComesBack, EndsElsewhere, HasCompany, GoesBack, IsTurned, IsPutAway)

Routine<> moveTo(Vector2 from, Vector2 to) {
  constexpr int steps = 6;
  for (int i = 1; i <= steps; ++i) {
    input().moved(lerp(from, to, float(i) / steps));
    co_await nextFrame();
  }
}

// Gives the screen another size for half a second, while the finger is down.
Routine<> resizeScreenBriefly(Ref<Script> script) {
  const std::string width = std::to_string(screen().width), height = std::to_string(screen().height);
  co_await script->playLineOrQuit({0, {"size", "1080", "2520"}});
  co_await unscaledSeconds(0.5);
  co_await script->playLineOrQuit({0, {"size", width, height}});
}

void checkControls() {
  if (!App::Binder::Touch || App::Binder::Touch->isDown()) return;
  for (Canvas* canvas : enabledCanvasesFromBack())
    for (auto& control : canvas->object().findAllWithin<Selectable>())
      if (control->state() == Selectable::State::Pressed)
        throw std::runtime_error(control->object().name +
                                 " still looks pressed, though no finger touches it");
}
}  // namespace

Routine<> touchClumsily(Ref<Script> script, Vector2 place) {
  const auto slip = Slip(gameRandom().whole(0, int(namesOf(Slip{}).size())));
  const Vector2 aside = place + Vector2{0, place.y > float(screen().height) / 2 ? -1.f : 1.f} *
                                    float(screen().height) * 0.25f,
                other = randomControlPosition().value_or(aside);
  trace("Slips", {{"how", nameOf(slip)}, {"x", place.x}, {"y", place.y}});
  input().pressed(place);
  co_await nextFrame();
  Vector2 end = place;
  switch (slip) {
    case Slip::Lies: co_await unscaledSeconds(3); break;
    case Slip::Leaves: co_await moveTo(place, end = aside); break;
    case Slip::ComesBack:
      co_await moveTo(place, aside);
      co_await moveTo(aside, place);
      break;
    case Slip::EndsElsewhere: co_await moveTo(place, end = other); break;
    case Slip::HasCompany:
      // The second finger must not buy anything.
      if (const auto control = controlAt(other); control && control->spends) break;
      input().pressed({other, 1});
      co_await nextFrame();
      input().released({other, 1});
      co_await nextFrame();
      break;
    // Press the back key only in menus: elsewhere it could give up a boss fight.
    case Slip::GoesBack:
      if (PlayerView::Binder::System<PlayerView::MenuSystem>->IsInMenu())
        co_await script->playLineOrQuit({0, {"key", "back"}});
      break;
    case Slip::IsTurned: co_await resizeScreenBriefly(script); break;
    case Slip::IsPutAway: co_await script->playLineOrQuit({0, {"away", "20"}});
  }
  input().released(end);
  co_await nextFrame();
  // TutorialSystem releases the button of a lesson only after all updates of the frame.
  co_await frameEnd();
  checkControls();
}
}  // namespace DebugView
