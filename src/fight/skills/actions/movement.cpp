#include <algorithm>

#include "data/config/skills.h"
#include "fight/characters/action_scale.h"
#include "fight/characters/physics_body.h"
#include "fight/commands/character_control.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/queries.h"
#include "fight/skills/actions/actions.h"
#include "fight/skills/skill_movement_utility.h"

namespace GameLogic {
namespace {
constexpr float minDashSpeed = 5;  // metres per second; a slower dash ends, unless it leads to a fixed place
// A dash pushes aside only enemies within this distance, in metres.
constexpr float pushAsideDistance = 1;
constexpr float shareOfSpeed = 0.5f, dragOfPushed = 8;

// Lets a skill move the character. While a Dash exists, the character does not walk by itself, and other
// characters do not block its way.
struct Dash {
  Fighter mover;
  Token control;
  explicit Dash(Fighter who) : mover(who), control(who->ExternallyControlled.hold()) {
    mover->IsExecutingMovement = true;
    mover->PhysicsBody->object().layer = Layer::IgnoreCharacters;
  }
  Dash(const Dash&) = delete;
  ~Dash() {
    if (!mover) return;
    mover->IsExecutingMovement = false;
    mover->Velocity = {};
    // When the whole scene is destroyed, the body can be gone before its character.
    if (mover->PhysicsBody) mover->assignToDefaultLayer();
  }
  void go(Vector3 velocity, Vector3 facing) const {
    CmdSetCharacterVelocityAndFacing(*mover, mover->Stunned() ? Vector3{} : velocity, facing);
  }
  bool canMove() const { return mover && !mover->IsDead; }
};

Vector3 directionOf(data::CardinalDirectionType direction, const SceneObject& body) {
  const Vector3 east = body.rotation() * Vector3{1, 0, 0};
  switch (direction) {
    case data::CardinalDirectionType::North: return body.forward();
    case data::CardinalDirectionType::East: return east;
    case data::CardinalDirectionType::West: return -east;
    case data::CardinalDirectionType::South: return -body.forward();
    default: return {};
  }
}

void pushAside(const CharacterInstance& mover, float speed) {
  if (!mover.IsMonster && !mover.IsBoss) return;
  for (auto& enemy : getEnemiesWithinRadius(mover, mover.position(), pushAsideDistance)) {
    if (!enemy->ExternallyControlled.on())
      SkillMovementUtility::Move(mover.position(), *enemy, shareOfSpeed * speed, dragOfPushed);
  }
}

Fighter findTarget(const data::SkillAction_MoveSelf& move, const CharacterInstance& mover) {
  const GroundArea round{.centre = mover.position(), .radius = move.range};
  auto found = getCharactersWithin(round, mover, move.who);
  sortByPattern(found, move.pattern, mover);
  return found.empty() ? nullptr : found.front();
}
}  // namespace

Routine<> run(data::SkillAction_MoveSelf move, Ref<ActiveAbility> ability) {
  const Fighter mover = ability->Caster();
  if (!mover || !activeRoom()) co_return;
  const SceneObject& body = mover->PhysicsBody->object();
  Vector3 direction = directionOf(move.direction, body);
  const Fighter target = move.autoTarget ? findTarget(move, *mover) : nullptr;
  if (target) direction = groundDirection(mover->position(), target->position());

  const Dash dash(mover);
  const Clock& clock = mover->PhysicsBody->clock();
  if (target && move.direct) {
    const Vector3 place = target->position();
    const auto left = [&] { return PhysicsUtil::DistBetween(*mover, place) - mover->Radius(); };
    const float speed = left() / std::max(move.seconds, 0.01f);
    // Give up after this time: the caster may be unable to reach the place.
    const double ends = clock.fixedTime + move.seconds;
    while (dash.canMove() && left() > mover->Radius() && clock.fixedTime < ends) {
      const Vector3 way = groundDirection(mover->position(), place);
      dash.go(way * std::min(speed, left() / float(clock.fixedDelta)), way);
      co_await nextFixedStep();
    }
    co_return;
  }
  Vector3 velocity = direction * (actionSizeFactorOf(mover) * move.amount);
  while (dash.canMove() && length(velocity) > minDashSpeed) {
    dash.go(velocity, normalised(velocity));
    co_await nextFixedStep();
    PhysicsUtil::ApplyDrag(velocity, move.drag, float(clock.delta));
    if (dash.canMove()) pushAside(*mover, length(velocity));
  }
}

void run(const data::SkillAction_MoveTargetsRelativeToPosition& move, ActiveAbility& ability) {
  constexpr auto& pull = App::ConfigSkills::Implosion;
  const Vector3 centre = ability.TargetPositon;
  for (auto& target : ability.targets(move.group)) {
    if (move.movement != data::MovementType::Pull) {
      SkillMovementUtility::Move(centre, *target, move.amount, move.drag);
      continue;
    }
    // Pull targets harder the farther away they are, so that all of them arrive in the middle at the same
    // time.
    const float strength =
        std::clamp((PhysicsUtil::DistBetween(*target, centre) - target->Radius()) / pull.Radius, 0.f, 1.f);
    SkillMovementUtility::Move(centre, *target, -pull.DrawForceMax * strength, move.drag);
  }
}

void run(const data::SkillAction_MoveTargetsRelativeToSource& move, ActiveAbility& ability) {
  const auto caster = ability.Caster();
  if (!caster) return;
  SkillMovementUtility::MoveGroup(caster->position(), ability.targets(move.group), move.amount, move.drag);
}
}  // namespace GameLogic
