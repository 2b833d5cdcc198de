#pragma once
// Helper functions for transitions. Some return a token, and hide or close something while that token lives.
#include "core/root/binder.h"
#include "engine/screens/touch_input.h"
#include "fight/characters/action_scale.h"
#include "fight/characters/physics_body.h"
#include "fight/combat/character_spawning_system.h"
#include "fight/combat/death_system.h"
#include "fight/commands/character_control.h"
#include "fight/commands/gameplay.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/queries.h"
#include "fight/events/flow_events.h"
#include "fight/squad/squad.h"
#include "player/binder.h"
#include "player/events/gameplay_events.h"
#include "player/profile/player.h"
#include "player/profile/save_service.h"
#include "ui/hud/dungeon_hud.h"
#include "ui/menus/input_system.h"
#include "ui/stage/district_transition_effect.h"
#include "ui/stage/screen_transition_effect.h"
#include "ui/stage/stage_screen.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"
#include "view/cutscenes/basic_timeline_controller.h"
#include "view/room/room_camera.h"
#include "view/room/room_view.h"

namespace PlayerView {
inline constexpr Colour dark{0.08f, 0.05f, 0.14f, 1};

inline ScreenTransitionEffect& screenTransition() { return *Binder::System<ScreenTransitionEffect>; }
inline DistrictTransitionEffect& districtTransition() { return *Binder::System<DistrictTransitionEffect>; }
inline DistrictTransitionEffect& berserkTransition() {
  return *Binder::System<BerserkDistrictTransitionEffect>;
}
inline StageScreen& stageScreen() { return *Binder::System<StageScreen>; }
inline DungeonHud& hud() { return *Binder::DungeonHud; }
inline RoomCamera& camera() { return *Binder::RoomView->RoomCamera; }
[[nodiscard]] inline Token disableInput() {
  return Binder::System<InputSystem>->disable(InputSystem::Layer::GameplayTransition);
}
// Loads the defenders of the district `first` and of the next one in the background. Otherwise the game would
// stutter when they appear.
void preloadDefendersOfTwoDistricts(int first);
// Closes the HUD's bottom panel while the token lives.
[[nodiscard]] inline Token closeBottomPanel() {
  hud().OpenCloseBottomPanel(false, 0.2);
  return Token([] {
    if (Binder::DungeonHud) hud().OpenCloseBottomPanel(true, 0.2);
  });
}
// Hides the counters at the top of the HUD while the token lives.
[[nodiscard]] inline Token closeTopPanel() {
  hud().openCloseTopPanel(false, 0.2);
  return Token([] {
    if (Binder::DungeonHud) hud().openCloseTopPanel(true, 0.2);
  });
}
// Hides the counters and the districts at the top of the HUD while the token lives.
[[nodiscard]] inline Token hideTopOfHud() {
  hud().setElementVisibility(false, false);
  return Token([] {
    if (Binder::DungeonHud) hud().setElementVisibility(true, false);
  });
}
// Stops the character, and turns it at once.
inline void turnAtOnce(GameLogic::Fighter character, Quaternion rotation) {
  // Turn the body, too. Outside a fight, the AI sets `Facing` to the direction in which the body looks, and
  // so would undo a change of `Facing` alone.
  character->PhysicsBody->object().setRotation(rotation);
  GameLogic::CmdSetCharacterVelocityAndFacing(*character, {}, rotation * Vector3{0, 0, 1});
}
// Stops the character, and turns it along the street, towards the camera. Returns its new rotation.
inline Quaternion MakePlayerFaceCamera(GameLogic::CharacterInstance& actor) {
  // Turn only along the street: if the character looked sideways, the cutscene's camera in front of it would
  // stand inside a house.
  const Vector3 way{0, 0, camera().MainCamera->object().position().z < actor.position().z ? -1.f : 1.f};
  const Quaternion facing = Quaternion::looking(way);
  turnAtOnce(actor, facing);
  return facing;
}
// Hides the character's health bar while the token lives.
[[nodiscard]] inline Token hideHealthBar(GameLogic::Fighter actor) {
  hud().setCharacterHpIndicatorVisibility(actor, false);
  return Token([actor] {
    if (actor && Binder::DungeonHud) hud().setCharacterHpIndicatorVisibility(actor, true);
  });
}
}  // namespace PlayerView
