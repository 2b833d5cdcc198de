#include "view/room/room_view.h"

#include <stdexcept>

#include "core/root/binder.h"
#include "core/root/splash.h"
#include "engine/content/resources.h"
#include "engine/scene/scene_object.h"

namespace PlayerView {
void RoomView::created() {
  constexpr auto camera = "JDW/Prefabs/RoomCamera";
  SceneObject* made = resources().instantiate(camera, object());
  if (!made) throw std::runtime_error(std::string("there is no ") + camera);
  RoomCamera = made->find<PlayerView::RoomCamera>();
  CharacterViewManager = object().add<PlayerView::CharacterViewManager>();
}

void RoomView::enabled() { on(GameLogic::gameplayEvents().GameplayStarted, &RoomView::onGameplayStarted); }

// The first run lies ready behind the splash.
void RoomView::onGameplayStarted(Ref<GameLogic::ActiveDungeon>) {
  if (App::Binder::Splash) App::Binder::Splash->AnimateHide();
}
}  // namespace PlayerView
