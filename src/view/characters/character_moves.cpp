// Movements of a character's view that are no animation clips, such as jumps, hops and throws.
#include <cmath>
#include <numbers>

#include "engine/scene/scene.h"
#include "engine/space/space.h"
#include "fight/characters/physics_body.h"
#include "fight/dungeon/boss_fight.h"
#include "view/binder.h"
#include "view/characters/character_view.h"
#include "view/room/room_view.h"

namespace PlayerView {
namespace {
// throwBackwards() looks for walls at this height, and stops the character this far from them. In metres.
constexpr float chest = 0.8f;

// Returns a number from 0 to 1 that depends on the character's id, so that characters are thrown in different
// ways.
float randomShareFromId(const CharacterView& view) {
  return float(std::hash<std::string>{}(view.Character ? view.Character->Id : "") % 1000) / 1000;
}

// Returns where a character is during a jump or throw from one place to another. `share`: from 0 at the start
// to 1 at the end. `height`: how far the path rises in the middle.
Vector3 pointOnArc(Vector3 from, Vector3 to, float height, float share) {
  return lerp(from, to, share) + Vector3{0, 4 * height * share * (1 - share), 0};
}

// Returns the direction along the ground from this place to the camera of the fight.
Vector3 directionToCamera(Vector3 place) {
  return GameLogic::groundDirection(place, Binder::RoomView->RoomCamera->MainCamera->object().position());
}

// Returns how far something of this height can fly from `place` towards the camera, in metres, until it fills
// a fifth of the screen's height.
float roomBeforeCamera(Vector3 place, float height) {
  constexpr float largest = 0.2f;
  const Camera& camera = *Binder::RoomView->RoomCamera->MainCamera;
  const float nearest =
      height / (2 * largest * std::tan(camera.verticalFieldOfView() * degreesToRadians / 2));
  return std::max(0.f, GameLogic::groundDistance(place, camera.object().position()) - nearest);
}
}  // namespace

// Lets the character jump up and land within `seconds`. Does nothing during another jump or a throw.
void CharacterView::leap(float seconds, float height) {
  // The character is back on the ground after this share of leap()'s `seconds`.
  constexpr float landing = 0.83f;
  if (m_moving.running()) return;
  const auto rise = [this, height](float share) {
    m_aside = pointOnArc({}, {}, height, std::min(1.f, share / landing));
  };
  m_moving = Sequence().then(progress(seconds, rise)).start(object());
}

// Lets the character hop while it turns fast: on the ground, its feet would slide.
void CharacterView::updateHop(float degreesTurnedPerSecond, float secondsSinceLastFrame) {
  constexpr float fast = 250, gravity = 30, strength = 3.5f;
  if (m_hop <= 0) m_rise = m_hasFeet && degreesTurnedPerSecond > fast ? strength * std::sqrt(size()) : 0;
  m_hop = std::max(0.f, m_hop + m_rise * secondsSinceLastFrame);
  m_rise -= gravity * secondsSinceLastFrame;
}

// Makes the character hop away from its attacker, and then back to its place. In a boss fight, it hops mostly
// away from the camera: monster and boss fill the width of the screen, and would leave it.
void CharacterView::playHopBackAndReturn(Vector3 attacker, float metres) {
  constexpr double back = 0.12, forward = 0.3;
  constexpr float steepness = 0.25f, sidewaysBesideBoss = 0.3f;
  if (m_moving.running()) return;
  const Vector3 place = object().position();
  Vector3 way = GameLogic::groundDirection(attacker, place);
  if (GameLogic::isBossFight()) way = normalised(way * sidewaysBesideBoss - directionToCamera(place));
  way = way * metres;
  const auto hopTo = [this, high = metres * steepness](Vector3 from, Vector3 to) {
    return [=, this](float share) { m_aside = pointOnArc(from, to, high, share); };
  };
  m_moving =
      Sequence().then(progress(back, hopTo({}, way))).then(progress(forward, hopTo(way, {}))).start(object());
}

void CharacterView::squash(float share) {
  constexpr double seconds = 0.5;
  constexpr float swings = 2;
  if (!m_heroRoot) return;
  const auto spring = [this, share](float passed) {
    const float left = (1 - passed) * (1 - passed);
    m_squashed = 1 - share * left * std::cos(2 * std::numbers::pi_v<float> * swings * passed);
    showShape();
  };
  m_squashing.kill();
  m_squashing = Sequence().then(progress(seconds, spring)).start(object(), RunsOn::RealTime);
}

bool CharacterView::throwBackwards(Vector3 attacker, float metres, bool mayFlyToCamera) {
  constexpr double seconds = 0.6;
  constexpr float steepness = 0.5f, scatter = 50, turning = 0.12f;
  constexpr float intoLens = 0.5f;  // the cosine of 60 degrees, to either side of the camera
  const float chance = randomShareFromId(*this);
  const Vector3 from = object().position();
  const Vector3 straight = GameLogic::groundDirection(attacker, from);
  Vector3 way = Quaternion::euler({0, (chance - 0.5f) * scatter, 0}) *
                (straight == Vector3{} ? -object().forward() : straight);
  const Vector3 toCamera = directionToCamera(from);
  bool fliesToCamera = dot(way, toCamera) > intoLens;
  if (fliesToCamera && !mayFlyToCamera) {
    fliesToCamera = false;
    const Vector3 aside{toCamera.z, 0, -toCamera.x};
    way = aside * (dot(way, aside) < 0 ? -1.f : 1.f);
  }
  metres *= lerp(0.75f, 1.2f, chance);
  const auto wall = spaceOf(scene()).ray(from + Vector3{0, chest, 0}, way, metres, ObstacleLayerMask);
  if (wall) metres = std::max(0.f, wall->distance - chest);
  const float room = roomBeforeCamera(from, top().y - from.y);
  const float high = room > 0 ? metres * steepness : 0;
  if (fliesToCamera) metres = std::min(metres, room);
  Vector3 to = m_aside + way * metres;
  to.y = 0;  // the ground: the character may have died in the air
  m_turning = Sequence()
                  .then(turnTo(object(), Quaternion::looking(-way), turning, Easing::Function::LINEAR))
                  .start(object());
  const auto fly = [this, start = m_aside, to, high](float share) {
    m_aside = pointOnArc(start, to, high, share);
  };
  m_moving = Sequence().then(progress(seconds, fly)).start(object());
  return fliesToCamera;
}

// Flattens a character that was stepped on.
void CharacterView::flatten() {
  // Cancel the death animation and the throw: a character that was trodden flat neither falls over nor flies
  // away.
  if (Animation && Animation->animator()) Animation->animator()->resetAllTriggers();
  m_moving.kill();
  m_turning.kill();
  m_aside.y = m_hop = m_rise = 0;
  object().setLocalScale(object().local().scale * Vector3{1.3f, 0.12f, 1.3f});
}

void CharacterView::turnTowardsCamera() {
  constexpr float seconds = 0.6f;
  const Quaternion turned = Quaternion::looking(directionToCamera(object().position()));
  m_turning =
      Sequence().then(turnTo(object(), turned, seconds, Easing::Function::SMOOTHSTEP)).start(object());
}

void CharacterView::shrinkAway(float seconds) {
  m_scaling = Sequence().then(scaleTo(object(), 0.01f, seconds, Easing::Function::IN_BACK)).start(object());
}
}  // namespace PlayerView
