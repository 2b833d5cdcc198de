#include "view/characters/character_view.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "data/characters/enemies.h"
#include "engine/picture/quality.h"
#include "engine/scene/scene.h"
#include "fight/characters/physics_body.h"
#include "player/characters/character.h"
#include "player/game_state.h"
#include "player/profile/player.h"
#include "view/binder.h"
#include "view/characters/worn_looks.h"
#include "view/effects/effect_system.h"
#include "view/room/room_view.h"

namespace PlayerView {
namespace {
constexpr float flashStrength = 0.09f, flashSeconds = 0.14f;
// Without a pause between flashes, many shots would keep the character bright.
constexpr float secondsBetweenFlashes = 0.35f;
// The characters have very large heads: the top of the head is this many times as high above the ground as
// the neck.
constexpr float headOverNeck = 1.85f;
constexpr float fastest = 12;  // highest speed in metres a second, except for pushes, skills and teleports
// The farthest that a push can move a body in one frame, in metres. A body that moves farther was teleported.
constexpr float farthestPush = 3;
// How quickly a character's model follows its body after a push. A higher value is quicker.
constexpr float makingRoom = 12;
// Returns the height of the top of the model's head; without a head, the height of the whole model.
float heightOf(Model& model) {
  const ModelFile* file = model.data();
  const int head = file ? file->part("head") : -1;
  const float scale = model.object().local().scale.x;
  if (head >= 0) return file->placementOfPart(file->restPose(), head).position.y * headOverNeck * scale;
  return file ? file->bounds.high.y * scale : 1;
}

// Returns how high the crown on a monster's head reaches above the ground, at size 1; 0 if the crown has no
// model.
float heightOfCrown(const SceneObject& view, const SceneObject& crown) {
  const auto shape = crown.findWithin<Model>(true);
  const ModelFile* file = shape ? shape->data() : nullptr;
  if (!file) return 0;
  const Placement inView = shape->object().world().relativeTo(view.world());
  return inView.toParent({0, file->bounds.high.y, 0}).y;
}

// Whether the character is a defender that is neither a machine nor a boss.
bool isSoldier(const GameLogic::CharacterInstance& character) {
  const auto* defender = character.IsBoss ? nullptr : character.Character->EnemyData;
  return defender && !defender->isMachine();
}
}  // namespace

void CharacterView::postAwake(data::CharacterPrefab prefab) {
  CharacterPrefab = prefab;
  m_model = object().findWithin<Model>(true);
  m_heroRoot = object().child("HeroRoot");
  if (m_heroRoot) m_rootScale = m_heroRoot->local().scale;
  CharacterTrail = object().findWithin<Trail>(true);
  DropLight = object().findWithin<PlayerView::DropLight>(true);
  m_effects = object().findAllWithin<Effect>(true);
  Animation = object().findHere<CharacterAnimation>();
  if (Animation) Animation->Initialize(*this);
  m_height = heightOf(*m_model);
  m_hasFeet = m_model->data() && m_model->data()->part("footL") >= 0;
  for (auto& trophy : object().findAllWithin<Trophy>(true)) {
    SceneObject* crown = trophy->object().child("Crown");
    if (!crown) continue;
    m_crown = crown;
    m_crownHeight = heightOfCrown(object(), *crown);
  }
}

Vector3 CharacterView::top() const { return object().position() + Vector3{0, m_height * size(), 0}; }
Vector3 CharacterView::topOfMovingHead() {
  const ModelFile* file = m_model ? m_model->data() : nullptr;
  const int head = file ? file->part("head") : -1;
  if (head < 0) return top();
  const float neck = file->placementOfPart(file->restPose(), head).position.y;
  return m_model->worldPlacementOfBone("head").toParent({0, file->bounds.high.y - neck, 0});
}

Vector3 CharacterView::placeOfBar() const {
  // Minimum distance between the crown that a monster wears and the health bar above it, in metres for a
  // monster of size 1.
  constexpr float gap = 0.4f;
  const bool isCrowned = m_crown && m_crown->active();
  float height = isCrowned ? std::max(m_height, m_crownHeight + gap) : m_height;
  // The bar of a boss is wide. Place it above the whole model: otherwise it would lie on ears, or on the face
  // of the alarm clock.
  const ModelFile* model = m_model ? m_model->data() : nullptr;
  if (model && Character && Character->IsBoss)
    height = std::max(height, model->bounds.high.y * m_model->object().local().scale.x);
  return object().position() + Vector3{0, height * size(), 0};
}

bool CharacterView::blocksView(Vector3 eye, Vector3 place) {
  const ModelFile* model = m_model ? m_model->data() : nullptr;
  if (!model) return false;
  const Placement body = m_model->object().world();
  return model->bounds.isCrossedBy(body.toLocal(eye), body.toLocal(place));
}

void CharacterView::initialize(GameLogic::Fighter character, bool isMenuView) {
  Character = character;
  IsMenuView = isMenuView;
  if (character) m_place = character->position();
  const bool isDefender = character && !character->IsBoss && character->Character->EnemyData;
  // The shadows of a crowd take half the time of drawing. So small defenders have only a dark spot in a
  // frenzy, and below the highest quality; machines have only a spot where both is true.
  const auto isShadowWorthIt = [&] {
    const bool isBest = quality().shade >= 1, isCrowded = GameLogic::player().squad.BerserkActive;
    return isSoldier(*character) ? isBest && !isCrowded : isBest || !isCrowded;
  };
  if (m_model) {
    m_model->shadow = !isDefender || isShadowWorthIt();
    m_model->spot = isDefender;
  }
  if (DropLight) DropLight->setVisible(character && !isMenuView);
}

void CharacterView::cleanUpForReuse() {
  initialize({}, false);
  m_scaling.kill();
  m_moving.kill();
  m_turning.kill();
  m_squashing.kill();
  m_squashed = 1;
  Strain = 0;
  showStrain();
  showShape();
  // Reset the animation: an interrupted attack would leave its own speed in it.
  if (Animation) Animation->Reset();
  m_aside = m_behind = {};
  m_hop = m_rise = 0;
  m_currentScale = -1;
  m_flash = -1;
  m_posesFor = m_posed = 0;
  IsHidden = false;
  TierInMenu = 0;
  if (!m_model) return;
  Silhouette = 0;
  showSilhouette();
  m_model->looks = {};
  m_model->material = nullptr;
  m_model->shadow = true;
}

void CharacterView::setVisibility(bool visible) {
  IsVisible = visible;
  if (m_model) m_model->setEnabled(visible);
  if (CharacterTrail) CharacterTrail->emits = false;
  for (auto& effect : m_effects) visible ? effect->play() : effect->stop();
  if (Character && Binder::EffectSystem)
    Binder::EffectSystem->setFollowParticleSystemsVisibility(Character, visible);
  if (!visible && Animation) Animation->Reset();
}

void CharacterView::scale(float target, float seconds) {
  if (target == m_currentScale) return;
  m_currentScale = target;
  const bool isPet = Character && Character->IsPet;
  if (!isPet && !(Character && (Character->IsMonster || Character->IsBoss))) return;
  m_scaling.kill();
  Sequence growing;
  if (isPet) {
    growing.then(tweenPositionTo(*m_heroRoot, {0, target, 0}, seconds, Easing::Function::OUT_BACK));
  } else {
    growing.then(scaleTo(object(), target, seconds, Easing::Function::OUT_BACK));
  }
  m_scaling = growing.start(object(), RunsOn::RealTime);
  if (seconds <= 0) m_scaling.complete();
}

void CharacterView::repaint(const Material& material) {
  m_model->material = std::make_shared<Material>(material);
}

// Gives the body and its trophies, which are models of their own, the look that `Silhouette` asks for.
void CharacterView::showSilhouette() {
  if (std::exchange(m_shownSilhouette, Silhouette) == Silhouette) return;
  const Colour none{0, 0, 0, 0};
  const auto darken = [&](Model& model) {
    model.looks.shade = Silhouette;
    model.looks.emission = lerp(none, Colour::named("ink"), Silhouette);
    model.looks.fresnelTint = lerp(none, Colour::named("gold"), Silhouette);
  };
  darken(*m_model);
  for (auto& trophy : object().findAllWithin<Trophy>(true))
    for (auto& part : trophy->object().findAllWithin<Model>(true)) darken(*part);
}

// Shows how much a boss strains: the edges of its model shine, and the model swells.
void CharacterView::showStrain() {
  if (std::exchange(m_shownStrain, Strain) == Strain) return;
  if (m_model) m_model->looks.fresnelTint = lerp({0, 0, 0, 0}, Colour::named("gold"), Strain);
  showShape();
}

void CharacterView::showShape() {
  constexpr float swells = 0.14f;
  if (!m_heroRoot) return;
  const float wide = 1 / std::sqrt(m_squashed);  // a squashed body keeps its volume
  m_heroRoot->setLocalScale(m_rootScale * Vector3{wide, m_squashed, wide} * (1 + swells * Strain));
}

void CharacterView::flash() {
  if (m_flash <= flashSeconds - secondsBetweenFlashes) m_flash = flashSeconds;
}

void CharacterView::playCheer() {
  constexpr float aWhile = 1.5f;
  if (!Animation) return;
  Animation->Send(AnimationTriggerEvent::HERO_CHEER);
  m_posesFor = aWhile;
}

// Lets the view follow the character's body. The view of a dead character stays where it fell.
void CharacterView::lateUpdate() {
  m_flash = std::max(-1.f, m_flash - float(clock().unscaledDelta));
  if (m_model) {
    m_model->looks.flash = flashStrength * std::max(0.f, m_flash) / flashSeconds;
    showSilhouette();
  }
  showStrain();
  if (IsMenuView || !Character) return;
  const SceneObject& body = Character->PhysicsBody->object();
  const bool appears = body.active() && !IsVisible;
  if ((body.active() && !IsHidden) != IsVisible) setVisibility(!IsVisible);
  if (Character->IsDead) {
    // End the hop: the character may have died in the air.
    updateHop(0, float(clock().delta));
  } else {
    if (appears) m_place = body.position();
    followBody(body);
  }
  constexpr float trembles = 0.08f, tremblesPerSecond = 70;
  const Vector3 trembling = object().rotation() * Vector3{trembles, 0, 0} *
                            (Strain * Strain * size() * std::sin(float(clock().time) * tremblesPerSecond));
  object().setPosition(m_place + m_aside + m_behind + trembling + Vector3{0, m_hop, 0});
  if (CharacterTrail) CharacterTrail->emits = IsVisible && Character->IsExecutingMovement;
}

void CharacterView::followBody(const SceneObject& body) {
  const float time = std::max(float(clock().delta), 1e-4f);
  const Vector3 place = body.position();
  const float way = GameLogic::groundDistance(m_place, place);
  m_speed = way / time;
  // The game logic pushes characters aside at once. Let the view follow slowly, or they would seem to jump.
  const bool isPushed = m_speed > fastest && way < farthestPush && !Character->ExternallyControlled.on();
  m_behind = (m_behind + (isPushed ? m_place - place : Vector3{})) * std::max(0.f, 1 - time * makingRoom);
  m_place = place;
  // A model that stands beside or above its body, as after a throw, comes back when the body walks.
  if (Character->Velocity != Vector3{} && !m_moving.running())
    m_aside = m_aside * std::max(0.f, 1 - time * makingRoom);
  const Quaternion before = object().rotation();
  object().setRotation(rotationFor(body, time));
  // Characters hop when they turn fast. While they walk, only the squad's monsters do so: the others turn too
  // often.
  const bool takesSteps = !Character->IsMonster && Character->Velocity != Vector3{};
  updateHop(takesSteps ? 0 : angleBetween(before, object().rotation()) / time, time);
}

// Returns the rotation of the body, or one that looks into the camera while the character cheers.
Quaternion CharacterView::rotationFor(const SceneObject& body, float secondsSinceLastFrame) {
  constexpr float turnsFor = 0.3f;
  m_posesFor = std::max(0.f, m_posesFor - secondsSinceLastFrame);
  const float turned = (m_posesFor > 0 ? secondsSinceLastFrame : -secondsSinceLastFrame) / turnsFor;
  m_posed = std::clamp(m_posed + turned, 0.f, 1.f);
  if (m_posed <= 0) return body.rotation();
  const Vector3 eye = Binder::RoomView->RoomCamera->MainCamera->object().position();
  return slerp(body.rotation(), Quaternion::looking(GameLogic::groundDirection(body.position(), eye)),
               m_posed);
}
}  // namespace PlayerView
