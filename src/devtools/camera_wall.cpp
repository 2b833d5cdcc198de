#include "devtools/camera_wall.h"

#include "player/game_state.h"
#include "view/binder.h"
#include "view/extras/camera_modes.h"
#include "view/room/room_view.h"

namespace DebugView {
DEFINE_COMPONENT(CameraWall)

void CameraWall::firstFrame() {
  const auto cameras = object().findAllWithin<Camera>();
  const size_t rows = (cameras.size() + 1) / 2;
  for (size_t i = 0; i < cameras.size(); ++i) {
    cameras[i]->viewport = {float(i % 2) / 2, 1 - float(i / 2 + 1) / float(rows), 0.5f, 1 / float(rows)};
  }
}

void CameraWall::update() {
  const auto monster = GameLogic::activeMonster();
  if (!monster || !PlayerView::Binder::RoomView) return;
  const auto& room = PlayerView::Binder::RoomView->RoomCamera;
  room->MainCamera->setEnabled(false);
  room->Offset = {0, 7, 7};
  for (auto& mode : object().findAllWithin<PlayerView::ICameraMode>()) {
    if (mode->getTarget() == monster) continue;
    mode->initialize(room);
    mode->setTarget(monster);
  }
}
}  // namespace DebugView
