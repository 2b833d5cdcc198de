#include "view/cutscenes/basic_timeline_controller.h"

#include <stdexcept>

#include "engine/content/resources.h"
#include "engine/scene/scene.h"
#include "view/binder.h"
#include "view/characters/character_animation.h"
#include "view/characters/character_view.h"
#include "view/events.h"
#include "view/room/room_view.h"

namespace PlayerView {
BasicTimelineController::BasicTimelineController(std::string_view name, Vector3 at, Quaternion facing,
                                                 float size)
    : m_stage(resources().instantiate("Prefabs/VFX/Timelines/" + std::string(name),
                                      Binder::RoomView->object(), false)) {
  if (!m_stage) throw std::runtime_error("there is no cutscene Prefabs/VFX/Timelines/" + std::string(name));
  m_stage->setPosition(at);
  m_stage->setRotation(facing);
  m_stage->setLocalScale({size, size, size});
  m_timeline = m_stage->findWithin<Timeline>(true);
  m_stage->setActive(true);
}

BasicTimelineController::~BasicTimelineController() {
  // Destroy the scene at once: destroy() would leave its camera on until the frame ends.
  if (m_stage) m_stage->destroyNow();
}

void BasicTimelineController::SetCharacter(const std::string& role, GameLogic::Fighter actor) {
  const auto view = Binder::RoomView->getCharacterViewForCharacter(actor);
  if (!view) return;
  // Run the first updates now: a character that was created in this frame is not ready before them.
  view->scene().updateNewComponents(view->object());
  // A new boss must not be seen growing in the sky before it falls.
  view->finishScaling();
  m_timeline->bindActor(role, view->object());
  view->IsHidden = false;
  m_holds.push_back(actor->ExternallyControlled.hold());
  view->Animation->SendState(CharacterAnimationState::IDLE);
  view->Animation->setEnabled(false);
  m_holds.emplace_back([view] {
    if (view && view->Animation) view->Animation->setEnabled(true);
  });
}

void BasicTimelineController::hideAllCharacters() {
  viewEvents().CutsceneStarted();
  m_holds.emplace_back([] { viewEvents().CutsceneEnded(); });
}

const SceneObject* BasicTimelineController::place(std::string_view name) const {
  return m_stage->findDescendant(name);
}

Wait BasicTimelineController::play() const {
  m_timeline->play();
  return until([timeline = m_timeline] { return !timeline || !timeline->isPlaying(); });
}
}  // namespace PlayerView
