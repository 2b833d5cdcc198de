#include "fight/dungeon/boss_arena.h"

#include "engine/loop/trace.h"
#include "engine/scene/scene.h"
#include "engine/space/navigation.h"
#include "fight/characters/physics_body.h"
#include "fight/dungeon/queries.h"
#include "fight/events/flow_events.h"
#include "player/events/gameplay_events.h"

namespace GameLogic {
DEFINE_COMPONENT(BossArenaBoundary)

namespace {
constexpr float maxDistanceFromStreet = 1;
}

void BossArenaBoundary::enabled() {
  on(flowEvents().ShowBossArena, &BossArenaBoundary::onShowBossArena);
  on(gameplayEvents().GameplayStateChanged, &BossArenaBoundary::onGameplayStateChanged);
  on(gameplayEvents().RoomCompleted, &BossArenaBoundary::onRoomCompleted);
  m_colliders->setActive(false);
}
void BossArenaBoundary::disabled() { hideBoundaryIfShown(); }

bool BossArenaBoundary::isShown() const { return m_colliders && m_colliders->isSwitchedOn(); }

// Closes the street round the boss, and moves all characters inside. Walls beyond the end of the street are
// not needed, and are switched off.
void BossArenaBoundary::onShowBossArena(Vector3 location) {
  hide();
  m_colliders->setPosition(location);
  Navigation& navigation = navigationOf(scene());
  for (auto& wall : m_colliders->children())
    wall->setActive(navigation.nearest(wall->position(), maxDistanceFromStreet).has_value());
  m_colliders->setActive(true);
  navigation.rebuildWalkGrid();
  moveAllToWalkableGround();
  trace("BossArenaShown", {{"z", double(location.z)}});
}

void BossArenaBoundary::moveAllToWalkableGround() {
  const auto walkable = [this](Vector3 place) {
    return navigationOf(scene()).nearest(place, maxDistanceFromStreet) ? place
                                                                       : nearestWalkablePoint(scene(), place);
  };
  for (auto& who : allCharacters()) {
    if (!who || !who->PhysicsBody) continue;
    who->PhysicsBody->object().setPosition(walkable(who->position()));
    who->PositionAtTimeOfDeath = walkable(who->PositionAtTimeOfDeath);
  }
}

void BossArenaBoundary::onGameplayStateChanged(GameplayState, GameplayState to) {
  if (to == GameplayState::ENDED) hide();
}

// Hides the walls at the end of a fight, but not after a defeat: the squad can be revived and fight on.
void BossArenaBoundary::onRoomCompleted(Ref<Room> room) {
  if (room->EndCondition != RoomEndCondition::FAIL) hide();
}

// Removes the walls, and moves characters that stand beside the street back to it. At the end of a street,
// the arena has ground of its own: once that is gone, a character there could never walk again.
void BossArenaBoundary::hide() {
  if (!hideBoundaryIfShown()) return;
  navigationOf(scene()).rebuildWalkGrid();
  moveAllToWalkableGround();
}

bool BossArenaBoundary::hideBoundaryIfShown() {
  if (!isShown()) return false;
  m_colliders->setActive(false);
  trace("BossArenaGone");
  return true;
}
}  // namespace GameLogic
