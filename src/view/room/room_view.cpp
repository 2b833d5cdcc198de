#include "view/room/room_view.h"

#include <stdexcept>

#include "core/root/binder.h"
#include "core/root/splash.h"
#include "engine/content/resources.h"
#include "engine/scene/scene_object.h"
#include "logic/characters/character_instance.h"
#include "logic/game_state.h"
#include "logic/player/player.h"
#include "logic/rewards/reward.h"

namespace PlayerView {
void RoomView::created() {
  constexpr auto camera = "JDW/Prefabs/RoomCamera";
  SceneObject* made = resources().instantiate(camera, object());
  if (!made) throw std::runtime_error(std::string("there is no ") + camera);
  RoomCamera = made->find<PlayerView::RoomCamera>();
  CharacterViewManager = object().add<PlayerView::CharacterViewManager>();
}

void RoomView::enabled() {
  on(GameLogic::gameplayEvents().GameplayStarted, &RoomView::onGameplayStarted);
  on(GameLogic::collectionEvents().MonsterEvoUp, &RoomView::onEvolved);
  on(GameLogic::collectionEvents().MonsterEvoTierUp, &RoomView::onEvolved);
}

void RoomView::onEvolved(Ref<GameLogic::MonsterInstanceData> monster, const std::vector<GameLogic::Reward>&) {
  for (auto& member : GameLogic::player().squad.CharacterInstances) {
    if (member && member->MonsterInstanceData == monster)
      CharacterViewManager->SetCharacterScale(member, false);
  }
}

void RoomView::HideRoomCamera(bool hideLights) {
  RoomCamera->MainCamera->setEnabled(false);
  RoomCamera->Light->sunShines = !hideLights;
}
void RoomView::ShowRoomCamera() {
  RoomCamera->MainCamera->setEnabled(true);
  RoomCamera->Light->sunShines = true;
}

// The first run lies ready behind the splash.
void RoomView::onGameplayStarted(Ref<GameLogic::ActiveDungeon>) {
  if (App::Binder::Splash) App::Binder::Splash->AnimateHide();
}
}  // namespace PlayerView
