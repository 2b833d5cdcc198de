#include "view/room/room_view.h"

#include <stdexcept>

#include "core/root/binder.h"
#include "core/root/splash.h"
#include "data/config/app.h"
#include "data/enums/audio_source_type.h"
#include "engine/content/resources.h"
#include "engine/device/screen.h"
#include "engine/scene/scene_object.h"
#include "engine/screens/touch_input.h"
#include "engine/space/navigation.h"
#include "engine/system/random.h"
#include "fight/characters/physics_body.h"
#include "fight/commands/character_control.h"
#include "fight/dungeon/active_dungeon.h"
#include "player/game_state.h"
#include "player/profile/player.h"
#include "view/audio/audio_system.h"

namespace PlayerView {
void RoomView::created() {
  constexpr auto camera = "JDW/Prefabs/RoomCamera";
  SceneObject* made = resources().instantiate(camera, object());
  if (!made) throw std::runtime_error(std::string("there is no template ") + camera);
  RoomCamera = made->findHere<PlayerView::RoomCamera>();
  CharacterViewManager = object().add<PlayerView::CharacterViewManager>();
}

void RoomView::enabled() {
  on(GameLogic::gameplayEvents().GameplayStarted, &RoomView::onGameplayStarted);
  if (App::Binder::Touch) on(App::Binder::Touch->touched, &RoomView::sendMonsterToTouchedGround);
}

void RoomView::HideRoomCamera(bool hideLights) {
  RoomCamera->MainCamera->setEnabled(false);
  RoomCamera->Light->sunShines = !hideLights;
}
void RoomView::ShowRoomCamera() {
  RoomCamera->MainCamera->setEnabled(true);
  RoomCamera->Light->sunShines = true;
}

void RoomView::onGameplayStarted(Ref<GameLogic::ActiveDungeon> run) {
  // From now on the fight is visible, so the splash screen is no longer needed.
  if (App::Binder::Splash) App::Binder::Splash->AnimateHide();
  start(m_gameplayStart, gameplayStartRoutine(run));
}

// Turns the monster to the camera. If the run has just begun, also creates the enemies' views before they
// appear.
Routine<> RoomView::gameplayStartRoutine(Ref<GameLogic::ActiveDungeon> run) {
  static Random chance(16);
  constexpr float aside = 30;  // the monster looks past the camera by up to this many degrees
  if (const auto monster = GameLogic::activeMonster(); monster && monster->PhysicsBody) {
    const Token keepsStill = monster->ExternallyControlled.hold();
    const Vector3 eye = RoomCamera->MainCamera->object().position();
    const Vector3 facing = Quaternion::euler({0, chance.between(-aside, aside), 0}) *
                           GameLogic::groundDirection(monster->position(), eye);
    GameLogic::CmdSetCharacterVelocityAndFacing(*monster, {}, facing);
    co_await nextFrame();
  }
  if (!run || run->SeamlessTransition) co_return;
  const bool atOnce = App::ConfigDevice::DeviceQuality() > App::DeviceQualityType::Low;
  for (const auto kind : CharacterViewManager->defenderPrefabsOfDistrict(run->Floor)) {
    CharacterViewManager->WarmUpCharacterView(kind);
    if (!atOnce) co_await nextFrame();
  }
}

void RoomView::sendMonsterToTouchedGround(Ref<SceneObject> touchedUi) {
  const Camera& camera = *RoomCamera->MainCamera;
  if (touchedUi || !camera.isEnabled()) return;
  const Vector2 at = App::Binder::Touch->at();
  const Vector3 eye = camera.object().position();
  const Vector3 way = camera.toWorld({at.x / float(screen().width), at.y / float(screen().height), 1}) - eye;
  if (way.y < 0) onGroundClick(eye + way * (eye.y / -way.y));
}

void RoomView::onGroundClick(Vector3 contactPos) {
  const auto run = GameLogic::activeRun();
  const auto monster = GameLogic::activeMonster();
  if (!run || !monster || run->CurrentGameplayState != GameLogic::GameplayState::ACTION) return;
  // A tap on a house sends the monster to the nearest point of the street, at most this many metres away.
  constexpr float anywhere = 1000;
  GameLogic::CmdSetCharacterTarget(*monster, {},
                                   navigationOf(scene()).nearest(contactPos, anywhere).value_or(contactPos));
  playSound(data::AudioSourceType::SfxUi_ButtonGeneric);
}
}  // namespace PlayerView
