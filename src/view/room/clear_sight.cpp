#include "view/room/clear_sight.h"

#include <algorithm>

#include "engine/picture/cameras/camera_rig.h"
#include "engine/picture/drawn_in_front.h"
#include "engine/scene/scene.h"
#include "engine/space/space.h"
#include "fight/characters/physics_body.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/boss_fight.h"
#include "fight/dungeon/queries.h"
#include "fight/squad/switch_character.h"
#include "player/game_state.h"
#include "view/binder.h"
#include "view/characters/character_view.h"
#include "view/room/room_camera.h"
#include "view/room/room_view.h"
#include "view/room/virtual_camera_controller.h"

namespace PlayerView {
DEFINE_COMPONENT(ClearSight)

namespace {
constexpr double betweenLooks = 0.1;
// Seconds for which a foot soldier stays hidden after it was right before the camera. It runs past the
// camera, and must be seen before it reaches the monster.
constexpr double soldierLingers = 0.1;
// Seconds after a camera cut or a fast movement in which objects become transparent at once, without a fade.
constexpr double noFadeAfterCut = 0.2;
constexpr float fade = 0.1f;
// Distance in metres. If the camera moves farther in one frame, the view has cut to another camera.
constexpr float leap = 1.5f;
// Metres a second. While the camera is faster, as when it flies round the monster, a fade would end too late.
constexpr float fast = 12;
// In metres.
constexpr float aside = 0.8f;  // objects this near to the line of sight hide a monster or boss
// Objects in the first part of the way to the monster would fill half of the picture. So they must be farther
// from the line of sight. Both values are shares of the camera's distance from the monster.
constexpr float firstPart = 0.45f, asideInFirstPart = 0.12f;
// Objects this near to the line of sight to a defender, in metres, become transparent. With a higher value,
// cars beside the defender would also become transparent.
constexpr float hardlyAside = 0.2f;
// From a character's feet to the lowest point of its body that must be visible. Things that hide only the
// feet can stay opaque.
constexpr Vector3 overTheGround{0, 1, 0};
// Distance from the monster, in metres, within which defenders are kept visible. Bosses are kept visible
// everywhere.
constexpr float near = 8;
// In a boss fight, the legs of both fighters must be visible, too: how high they are, as a share of the
// height.
constexpr float legs = 0.35f;
// Both arms of a boss must be visible, too: how high they are, as a share of its height, and how far they
// reach to each side, as a multiple of its radius.
constexpr float shoulders = 0.6f, armsReach = 1.6f;
// Distances in metres from the camera within which small things are hidden, and houses in a boss fight.
constexpr float beforeLens = 3, houseBeforeLens = 6;
// Distance in metres from the camera within which foot soldiers are hidden. Some stand there to shoot at a
// small monster, and would fill the lower half of the picture.
constexpr float soldierBeforeLens = 3.5f;
constexpr int maxDefenders = 12;  // how many defenders are kept visible at most

// Whether the camera shows the end of a boss fight: the winner and the fallen.
bool isEndOfBossFight() {
  return Binder::RoomView->RoomCamera->VirtualCameraController->isDeathCameraActive();
}
}  // namespace

void ClearSight::lateUpdate() {
  const auto camera = object().findHere<Camera>();
  if (!camera || !camera->isEnabled()) return;
  const Vector3 eye = object().position();
  const float moved = distance(std::exchange(m_eye, eye), eye);
  m_isCut = moved > leap;
  if (m_isCut || moved > fast * float(clock().delta)) m_leapt = clock().time;
  if (clock().time >= m_nextLook || hasCameraJustLeapt()) {
    m_nextLook = clock().time + betweenLooks;
    clearView();
    showObjectsOutOfTheWay();
  }
  clearSmallThingsBeforeLens();
  moveMonsterToFront();
}

bool ClearSight::hasCameraJustLeapt() const { return clock().time - m_leapt < noFadeAfterCut; }

// Whether the view is that of a cutscene, and not of a camera that follows the fight.
bool ClearSight::isCutscene() const {
  const auto rig = object().findHere<CameraRig>();
  const auto& cameras = *Binder::RoomView->RoomCamera->VirtualCameraController;
  return rig && rig->liveCamera() != cameras.ActiveVirtualCamera();
}

// Makes objects transparent that hide the camera's target, the active monster, a boss or defenders near the
// monster.
void ClearSight::clearView() {
  const auto monster = GameLogic::activeMonster();
  const bool hasMonster = monster && monster->PhysicsBody;
  m_monsterDistance = hasMonster ? distance(m_eye, monster->position()) : 0;
  const auto rig = object().findHere<CameraRig>();
  if (rig && rig->liveCamera() && rig->liveCamera()->lookAt)
    clearViewTo(rig->liveCamera()->lookAt->position(), aside);
  if (!hasMonster) return;
  const auto camera = object().findHere<Camera>();
  const bool isFightingBoss = GameLogic::isBossFight() && !isCutscene() && !isEndOfBossFight();
  const auto lookAtAll = [this, isFightingBoss](GameLogic::Fighter who) {
    clearViewTo(who->position() + overTheGround, aside);
    const auto view = Binder::RoomView->getCharacterViewForCharacter(who);
    if (!view) return;
    clearViewTo(view->top(), aside);
    if (isFightingBoss) clearViewTo(lerp(who->position(), view->top(), legs), who->Radius());
  };
  lookAtAll(monster);
  if (const auto view = Binder::RoomView->getCharacterViewForCharacter(monster)) {
    const Vector3 heart = lerp(monster->position(), view->top(), 0.5f);
    clearViewTo(lerp(m_eye, heart, firstPart), asideInFirstPart * distance(m_eye, heart));
  }
  clearDefendersBefore(monster->position());
  if (isEndOfBossFight())
    clearStage();
  else if (isFightingBoss)
    clearHousesBehindButtons();
  int left = maxDefenders;
  for (auto& other : GameLogic::allCharacters()) {
    if (!other || other->IsPlayerCharacter || other->IsDead || !other->PhysicsBody) continue;
    if (other->IsBoss) {
      lookAtAll(other);
      if (const auto view = Binder::RoomView->getCharacterViewForCharacter(other)) {
        const Vector3 middle = lerp(other->position(), view->top(), shoulders),
                      side = camera->right() * (other->Radius() * armsReach);
        for (const Vector3 arm : {middle - side, middle + side}) clearViewTo(arm, aside);
        if (isCutscene()) clearWholeViewTo(middle, length(side));
      }
    } else if (left > 0 && distance(other->position(), monster->position()) <= near) {
      clearViewTo(other->position() + overTheGround, hardlyAside);
      --left;
    }
  }
}

// Draws the player's monster over everything before it during a fight: effects, defenders and the arms of a
// boss cross its view all the time. While the camera shows a fallen boss or a winning one, nothing is drawn
// over that boss.
void ClearSight::moveMonsterToFront() {
  const auto monster = GameLogic::activeMonster();
  const auto view = monster ? Binder::RoomView->getCharacterViewForCharacter(monster) : nullptr;
  const bool isShown = GameLogic::isFighting() && !isEndOfBossFight();
  drawnInFront() = view && isShown ? &view->object() : nullptr;
}

void ClearSight::clearViewTo(Vector3 target, float radius) {
  // Lamps, trees and ruins may hide the feet of fighters only while they fight.
  const bool alsoLow = isCutscene() || isEndOfBossFight();
  const Vector3 way = target - m_eye;
  for (auto& hit : spaceOf(scene()).sweepBall(m_eye, normalised(way), length(way), radius,
                                              maskOf(Layer::CameraOccluders))) {
    const auto occluder = hit.collider->object().findHereOrAbove<CameraOccluder>();
    if (!occluder || (occluder->IsLow && !alsoLow)) continue;
    clear(*occluder, hit.distance < m_monsterDistance);
  }
}

// Hides everything before a fighter, also before its feet: when a boss arrives or falls, the camera is so
// near to the ground that a lamp or a ruin would cover half of it. `radius` is that of the fighter with its
// arms.
void ClearSight::clearWholeViewTo(Vector3 fighter, float radius) {
  clearViewTo(fighter + normalised(m_eye - fighter) * radius, radius);
}

// Hides everything before and beside the squad and the boss at the end of their fight, so that the player
// sees the fall and the cheers whole.
void ClearSight::clearStage() {
  constexpr float reach = 0.75f;  // to each side, also of a boss that lies, as a share of the height
  for (auto& fighter : GameLogic::allCharacters()) {
    const bool isShown = fighter && fighter->PhysicsBody && (fighter->IsBoss || fighter->IsPlayerCharacter);
    const auto view = isShown ? Binder::RoomView->getCharacterViewForCharacter(fighter) : nullptr;
    if (!view) continue;
    const float height = view->heightAt(view->size());
    clearWholeViewTo(fighter->position() + Vector3{0, height / 2, 0}, reach * height);
  }
}

// Hides small things right before the camera, such as an object that falls from the roof of a house beside
// it. That object would fill half of the picture before clearView() looks again. In a boss fight, hides
// houses there, too: the camera stands at the side of the street, and swings past their roofs.
void ClearSight::clearSmallThingsBeforeLens() {
  const bool isBossFight = GameLogic::isBossFight();
  const float within = isBossFight ? houseBeforeLens : beforeLens;
  for (Collider* thing : spaceOf(scene()).inSphere(m_eye, within, maskOf(Layer::CameraOccluders))) {
    const auto occluder = thing->object().findHereOrAbove<CameraOccluder>();
    if (occluder && (occluder->IsSmall || isBossFight)) clear(*occluder, true);
  }
}

// Hides machines that stand in the first part of the way along the ground from the camera to the monster, or
// behind the buttons, and foot soldiers right before the camera. There they fill the lower half of the
// picture, even if they hide nothing of the monster.
void ClearSight::clearDefendersBefore(Vector3 monster) {
  constexpr float buttons = 0.3f;  // share of the screen's height, from below, that the buttons cover
  const Camera& camera = *object().findHere<Camera>();
  const Vector3 ahead = GameLogic::groundDirection(m_eye, monster);
  const float hidden = firstPart * GameLogic::groundDistance(m_eye, monster);
  for (auto& other : GameLogic::allCharacters()) {
    const auto* defender = other && !other->IsBoss ? other->Character->EnemyData : nullptr;
    const auto view = defender ? Binder::RoomView->getCharacterViewForCharacter(other) : nullptr;
    const auto occluder = view ? view->object().findHere<CameraOccluder>() : nullptr;
    if (!occluder) continue;
    if (!defender->isMachine()) {
      if (distance(m_eye, view->top()) < soldierBeforeLens) clear(*occluder, true, soldierLingers);
      continue;
    }
    const bool isNear = dot(other->position() - m_eye, ahead) - other->Radius() < hidden;
    if (isNear || camera.toViewport(view->top()).y < buttons) clear(*occluder, true);
  }
}

// Hides the houses that stand between the camera and the arena of a boss fight. They hide no fighter, but
// would fill the lower part of the picture, behind the buttons.
void ClearSight::clearHousesBehindButtons() {
  // Of the buttons, and of the squad's portraits above them, as shares of the screen's height, from below.
  constexpr float buttons = 0.2f, portraits = 0.33f;
  const Camera& camera = *object().findHere<Camera>();
  for (const float height : {buttons, portraits}) {
    for (const float x : {0.1f, 0.3f, 0.5f, 0.7f, 0.9f}) {
      const Vector3 way = camera.toWorld({x, height, 1}) - m_eye;
      if (way.y < 0) clearViewTo(m_eye + way * (m_eye.y / -way.y), aside);
    }
  }
}

// Makes the object transparent or invisible until it has been out of the way for `lasts` seconds.
void ClearSight::clear(CameraOccluder& occluder, bool isBeforeMonster, double lasts) {
  const auto known = std::ranges::find(m_inTheWay, &occluder, [](auto& thing) { return thing.what.get(); });
  if (known == m_inTheWay.end())
    m_inTheWay.push_back({occluder, clock().time, lasts});
  else
    known->last = clock().time;
  makeSeeThrough(occluder, isBeforeMonster);
}

void ClearSight::makeSeeThrough(CameraOccluder& occluder, bool isBeforeMonster) const {
  if (isBeforeMonster) occluder.IsBeforeMonster = true;
  if (occluder.IsTransparent()) return;
  if (hasCameraJustLeapt() || !CameraOccluder::canDrawTransparent())
    occluder.setTransparent(true);
  else if (!occluder.IsAnimating())
    occluder.animateToTransparent(fade, Easing::Function::SMOOTHSTEP);
}

void ClearSight::showObjectsOutOfTheWay() {
  std::erase_if(m_inTheWay, [this](const InTheWay& thing) {
    if (thing.what && !m_isCut && clock().time - thing.last < thing.lasts) return false;
    if (!thing.what) return true;
    if (m_isCut && thing.last == clock().time) return false;
    thing.what->IsBeforeMonster = false;
    if (m_isCut || !CameraOccluder::canDrawTransparent())
      thing.what->setTransparent(false);
    else
      thing.what->animateToOpaque(fade, Easing::Function::SMOOTHSTEP);
    return true;
  });
}
}  // namespace PlayerView
