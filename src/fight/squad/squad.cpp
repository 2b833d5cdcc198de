#include "fight/squad/squad.h"

#include <algorithm>

#include "fight/characters/physics_body.h"
#include "fight/combat/death.h"
#include "fight/commands/character_control.h"
#include "fight/dungeon/queries.h"
#include "fight/dungeon/spawn_path.h"
#include "fight/dungeon/street.h"
#include "fight/events/combat_events.h"
#include "player/profile/player.h"

namespace GameLogic {
namespace {
// Heals or revives the member, and moves it to its PositionAtTimeOfDeath. Only a revival raises
// CharacterRevived.
void restore(CharacterInstance& member) {
  if (member.IsDead)
    CmdReviveCharacter(member, 1);
  else
    CmdRestoreWithoutEvent(member, 1);
}
}  // namespace

void replaceDeadLeader() {
  Squad& squad = player().squad;
  const auto leader = squad.ActiveCharacter();
  if (!leader || leader->IsDead) squad.ActiveCharacterIndex = 0;
}

void respawnSquad(const Spawnpoint& point) {
  Squad& squad = player().squad;
  replaceDeadLeader();
  for (auto& member : squad.CharacterInstances) {
    member->PositionAtTimeOfDeath = point.WorldPt;
    restore(*member);
    member->PhysicsBody->object().setRotation(point.WorldRot);
    member->PhysicsBody->object().setActive(member == squad.ActiveCharacter());
  }
  // Put the pet behind the monster. Otherwise the pet would fly there from its old position, past the
  // monster's face.
  constexpr Vector3 behind{0, 0, -2};
  if (const auto pet = squad.ActivePet) {
    SceneObject& body = pet->PhysicsBody->object();
    body.setPosition(calculateNearestEmptySpot(body.scene(), point.WorldPt + point.WorldRot * behind, {}, 6));
    body.setRotation(point.WorldRot);
  }
  combatEvents().PlayerActiveCharacterChanged(squad.ActiveCharacter());
}

namespace {
float minDistance(const CharacterInstance& leader, const CharacterInstance& member) {
  return leader.Radius() + member.Radius() + 0.5f;
}
}  // namespace

float distanceToOthers() {
  const auto leader = activeMonster();
  float distance = 0;
  for (auto& member : player().squad.CharacterInstances) {
    if (member != leader) distance = std::max(distance, minDistance(*leader, *member));
  }
  return distance;
}

// The members must stand beside the leader. If they stood in front or behind, they could block the camera.
void placeHealedOthersBesideLeader() {
  const Squad& squad = player().squad;
  const auto leader = squad.ActiveCharacter();
  float side = 1;
  for (auto& member : squad.CharacterInstances) {
    if (member == leader) continue;
    const Vector3 beside = leader->position() + Vector3{side * minDistance(*leader, *member), 0, 0};
    side = -side;
    member->PositionAtTimeOfDeath = nearestWalkablePoint(leader->PhysicsBody->scene(), beside);
    member->PhysicsBody->object().setActive(true);
    restore(*member);
  }
}

void hideSquadExceptLeader() {
  const Squad& squad = player().squad;
  for (auto& member : squad.CharacterInstances) {
    if (member != squad.ActiveCharacter()) member->PhysicsBody->object().setActive(false);
  }
}

void healAndReviveSquad() {
  const Squad& squad = player().squad;
  for (auto& member : squad.CharacterInstances) {
    if (member->IsDead) {
      member->PositionAtTimeOfDeath = squad.ActiveCharacter()->position();
      CmdReviveCharacter(*member, 1);
      if (member != squad.ActiveCharacter()) member->PhysicsBody->object().setActive(false);
    }
    member->CurrentHp = member->MaxLife();
  }
}

Token keepHealthShare(Fighter who) {
  return Token([who, share = who->CurrentHpNormalized()] {
    if (who) who->CurrentHp = who->MaxLife() * share;
  });
}

void changeStatsKeepingHealthShares(const std::function<void()>& change) {
  std::vector<Token> wounds;
  for (auto& member : player().squad.CharacterInstances) {
    if (member) wounds.push_back(keepHealthShare(member));
  }
  change();
}
}  // namespace GameLogic
