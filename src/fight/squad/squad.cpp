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
// After a boss fight, two other members stand side by side in front of the leader, so that all fit on a
// narrow screen. Both values are shares of distanceToOthers(): how far each of them stands from the middle,
// and how far they stand ahead.
constexpr float othersAside = 0.55f, othersAhead = 0.84f;

float minDistance(const CharacterInstance& leader, const CharacterInstance& member) {
  return leader.Radius() + member.Radius() + 0.5f;
}

// Places the other members to the left and right of the point `middle`. `aside`: factor for their distance.
void placeHealedOthersBeside(Vector3 middle, float aside) {
  const Squad& squad = player().squad;
  const auto leader = squad.ActiveCharacter();
  float side = aside;
  for (auto& member : squad.CharacterInstances) {
    if (member == leader) continue;
    const Vector3 beside = middle + Vector3{side * minDistance(*leader, *member), 0, 0};
    side = -side;
    member->PositionAtTimeOfDeath = nearestWalkablePoint(leader->PhysicsBody->scene(), beside);
    member->PhysicsBody->object().setActive(true);
    restore(*member);
  }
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

void placeHealedOthersBesideLeader() {
  // The members must stand beside the leader. If they stood in front or behind, they could block the camera.
  placeHealedOthersBeside(player().squad.ActiveCharacter()->position(), 1);
}

Vector3 middleOfSquadAfterVictory(const CharacterInstance& boss, Vector3 direction) {
  const auto leader = activeMonster();
  const float free = std::max(0.f, streetWidth / 2 - distanceToOthers());
  Vector3 place = boss.position() + direction * minDistance(*leader, boss);
  place.x = std::clamp(place.x, -free, free);
  return nearestWalkablePoint(leader->PhysicsBody->scene(), place);  // the street may end before that place
}

// Interrupts all members first: a member that still uses a skill could not cheer after the victory.
void placeHealedSquadInFrontOf(const CharacterInstance& boss, Vector3 direction) {
  const auto& all = player().squad.CharacterInstances;
  for (auto& member : all) CmdInterruptCharacter(*member, true);
  const auto leader = activeMonster();
  const float distance = distanceToOthers();
  const Vector3 middle = middleOfSquadAfterVictory(boss, direction);
  // A squad of two stands side by side, each as far from the middle as the others of a squad of three.
  const bool isPair = all.size() == 2;
  const Vector3 place = middle - Vector3{isPair ? othersAside * distance : 0, 0, 0};
  leader->PositionAtTimeOfDeath = place;
  restore(*leader);
  if (isPair)
    placeHealedOthersBeside(place, 2 * othersAside);
  else
    placeHealedOthersBeside(middle + direction * (othersAhead * distance), othersAside);
  for (auto& member : all) {
    member->Facing = direction;
    member->PhysicsBody->object().setRotation(Quaternion::looking(direction));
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
