#include "view/extras/cloak_rig.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/fields/numbers.h"
#include "engine/scene/scene.h"
#include "fight/characters/character_instance.h"
#include "fight/dungeon/active_dungeon.h"
#include "player/game_state.h"
#include "view/extras/moving_states.h"

namespace PlayerView {
DEFINE_COMPONENT(DynamicCloakRig)

namespace {
constexpr Vector3 overTarget{0, 2.25f, 0};
// How quickly the cape turns and moves after its wearer. A higher value is quicker.
constexpr float turningInFight = 30, turningOutsideFight = 35, movingInFight = 35;
// Distance in metres. A cape that is farther behind its wearer catches up faster.
constexpr float leash = 0.22f;
// Number of points at the start of each row that gatherBehindWearer() leaves in place.
constexpr size_t collar = 3;

}  // namespace

void DynamicCloakRig::created() {
  if (!TargetTm)
    throw std::runtime_error(object().name +
                             " has a DynamicCloakRig without a TargetTm, the object that wears the cloak");
  object().setLocalPosition(overTarget);
  std::vector<SceneObject*> found{TargetTm.get()};
  for (size_t i = 0; i < found.size(); ++i) {
    for (auto& child : found[i]->children()) found.push_back(child.get());
  }
  for (auto* one : found) addIfCapePart(*one);
}

void DynamicCloakRig::addIfCapePart(SceneObject& part) {
  constexpr std::array<std::string_view, 3> prefixes = {"CapeLow", "CapeMid", "CapeHigh"};
  for (size_t row = 0; row < prefixes.size(); ++row) {
    if (!part.name.starts_with(prefixes[row])) continue;
    int number = 0;
    if (!parseNumber(std::string_view(part.name).substr(prefixes[row].size()), number))
      throw std::runtime_error(part.name + " needs a number at its end, such as CapeLow0");
    auto& controller = object().addChild("Controller" + std::string(prefixes[row]) + std::to_string(number));
    controller.setPosition({part.position().x, object().position().y, part.position().z});
    m_rows[row].push_back({.controller = controller,
                           .part = part,
                           .initial = controller.local().position,
                           .hangs = controller.position().y - part.position().y});
  }
}

void DynamicCloakRig::enabled() {
  on(GameLogic::gameplayEvents().GameplayStarted, &DynamicCloakRig::onGameplayStarted);
  on(GameLogic::gameplayEvents().GameplayEnded, &DynamicCloakRig::onGameplayEnded);
  on(GameLogic::combatEvents().CharacterMeleeAttackContact, &DynamicCloakRig::onMeleeContact);
}
void DynamicCloakRig::onGameplayStarted(Ref<GameLogic::ActiveDungeon>) {
  suppressed = false;
  m_following = turningInFight;
}
void DynamicCloakRig::onGameplayEnded(Ref<GameLogic::ActiveDungeon>) {
  suppressed = false;
  m_following = turningOutsideFight;
}

// Turns the cape round at each melee hit by the player's side, so that it whirls.
void DynamicCloakRig::onMeleeContact(const GameLogic::MeleeAttack& attack) {
  if (attack.source && attack.source->IsPlayerCharacter)
    object().setLocalRotation(object().local().rotation * Quaternion::euler({0, 180, 0}));
}

void DynamicCloakRig::fixedStep() {
  const float time = float(clock().delta);
  const Vector3 left = followWearerAndGetLag(time);
  spreadAndLift(dot(TargetTm->local().rotation, object().local().rotation), length(left));
  if (suppressed) gatherBehindWearer();
  for (auto& row : m_rows) {
    for (auto& point : row)
      point.part->setPosition(point.controller->position() - Vector3{0, point.hangs, 0});
  }
}

// Moves the cape after its wearer. Returns a vector towards the wearer, at most `leash` long.
Vector3 DynamicCloakRig::followWearerAndGetLag(float time) {
  const Placement& target = TargetTm->local();
  object().setLocalRotation(
      slerp(object().local().rotation, target.rotation, std::min(1.f, m_following * time)));
  const Vector3 place = target.position + overTarget;
  const float share = GameLogic::activeRoom() ? std::min(1.f, movingInFight * time) : 1;
  object().setLocalPosition(lerpAroundOrigin(object().local().position, place, share));
  Vector3 left = target.position - object().local().position;
  left.y = 0;
  if (length(left) <= leash) return left;
  left = normalised(left) * leash;
  object().setLocalPosition(object().local().position + left);
  return left;
}

void DynamicCloakRig::spreadAndLift(float alignmentWithWearer, float metresBehindWearer) {
  const float now = float(clock().time);
  m_separation = 0.08f * std::clamp(1 - std::abs(alignmentWithWearer), 0.f, 0.02f) + 0.92f * m_separation;
  const auto swinging = [&](Row row, float breath, float width, float lift, float wobble, float back) {
    for (size_t i = 0; i < m_rows[row].size(); ++i) {
      Point& point = m_rows[row][i];
      const float phase = float(i);
      const float spread =
          std::clamp((m_separation + breath + breath * std::sin(2 * now + phase)) * width, 0.f, 2.f);
      const Vector3 aside = point.initial + normalised(point.controller->local().position) * spread;
      const float swings = std::sin(now * WobbleFrequency + phase) * wobble;
      point.controller->setLocalPosition(
          aside + Vector3{0, metresBehindWearer * (lift + swings), -metresBehindWearer * back});
    }
  };
  swinging(Low, 0.003f, 20, LiftLowFactor, WobbleLowFactor, 0.5f * LiftLowFactor);
  swinging(Middle, 0.006f, 5, LiftMidFactor, WobbleMidFactor, 0);
  for (auto& point : m_rows[High]) {
    point.controller->setLocalPosition(point.initial + Vector3{0, metresBehindWearer * LiftHightFactor,
                                                               metresBehindWearer * TranslateHighZFactor});
  }
}

void DynamicCloakRig::gatherBehindWearer() {
  for (const Row row : {Middle, Low}) {
    for (size_t i = collar; i < m_rows[row].size(); ++i) {
      m_rows[row][i].controller->setLocalPosition(Vector3{0, 0, -1} * length(m_rows[row][i].initial));
    }
  }
}
}  // namespace PlayerView
