/*
 * Plays a run through the districts in a single street: one Room serves them all, while each
 * district gets a new ActiveDungeon. play() loads the scene, gathers the squad and then loops:
 * enterDistrict() announces the run, RoomCompleted ends the wait, and the end condition decides
 * whether the squad goes on or is gathered again. On a boss floor callBoss() runs beside this
 * loop, and the change to BOSS_START, whoever caused it, leads to presentBoss().
 */
#include "logic/dungeon/training_ground.h"

#include <algorithm>

#include "engine/content/scenes.h"
#include "engine/space/navigation.h"
#include "logic/binder.h"
#include "logic/characters/physics_body.h"
#include "logic/combat/berserk_system.h"
#include "logic/combat/character_spawning_system.h"
#include "logic/combat/death_system.h"
#include "logic/commands/death.h"
#include "logic/commands/gameplay.h"
#include "logic/commands/switch_character.h"
#include "logic/dungeon/active_dungeon.h"
#include "logic/dungeon/districts.h"
#include "logic/dungeon/markers.h"
#include "logic/dungeon/queries.h"
#include "logic/events/combat_events.h"
#include "logic/events/gameplay_events.h"
#include "logic/player/player.h"

namespace GameLogic {
namespace {
constexpr double breath = 2;      // seconds between two districts
constexpr double patience = 15;   // of a boss whom nobody calls
constexpr double entrance = 1.5;  // and for a boss to arrive
constexpr float neighbours = 9;   // units: who stands no farther away is connected

// Sorts each neighbour into a direction by the longer of its x and z distances; if they are equal,
// x decides. A point at x 3, z -5 from here is South. Of several in one direction the one with the
// highest index stays.
void connect(std::vector<Spawnpoint>& points) {
  using enum data::CardinalDirectionType;
  for (auto& from : points) {
    for (size_t i = 0; i < points.size(); ++i) {
      const Vector3 way = points[i].WorldPt - from.WorldPt;
      if (&points[i] == &from || length(way) > neighbours) continue;
      const auto direction =
          std::abs(way.z) > std::abs(way.x) ? (way.z > 0 ? North : South) : (way.x > 0 ? East : West);
      from.ConnectedSpawnpoints[size_t(direction)] = int(i);
    }
  }
}

int nearestPoint(const Room& room, Vector3 place) {
  const auto& points = room.CharacterSpawnpoints;
  return int(
      std::ranges::min_element(points, {}, [&](auto& point) { return distance(point.WorldPt, place); }) -
      points.begin());
}

// Everybody stands again, and the first one fights.
void gatherSquad(Squad& squad, const Spawnpoint& point) {
  squad.ActiveCharacterIndex = 0;
  for (auto& member : squad.CharacterInstances) {
    // The place is handed over through PositionAtTimeOfDeath, so it is written before the revive.
    member->PositionAtTimeOfDeath = point.WorldPt;
    CmdReviveCharacter(*member, 1);
    member->PhysicsBody->object().setRotation(point.WorldRot);
    member->PhysicsBody->object().setActive(member == squad.ActiveCharacter());
  }
  combatEvents().PlayerActiveCharacterChanged(squad.ActiveCharacter());
}
// Against a boss all fight, side by side; afterwards only the one who leads stays.
void callSquad(const Squad& squad) {
  const auto leader = squad.ActiveCharacter();
  float side = 1;
  for (auto& member : squad.CharacterInstances) {
    if (member == leader) continue;
    const float apart = leader->Radius() + member->Radius() + 0.5f;
    // With radii 1 and 0.8 the offset is 2.3 along the leader's own x axis: the first member at
    // +2.3, the second at -2.3. A third gets the first one's side again, hence the search for an
    // empty spot.
    const Vector3 beside =
        leader->position() + leader->PhysicsBody->object().rotation() * Vector3{side * apart, 0, 0};
    side = -side;
    member->PositionAtTimeOfDeath = calculateNearestEmptySpot(leader->PhysicsBody->scene(), beside, {}, 6);
    member->PhysicsBody->object().setActive(true);
    CmdReviveCharacter(*member, 1);
  }
}

void dismissSquad(const Squad& squad) {
  for (auto& member : squad.CharacterInstances) {
    if (member != squad.ActiveCharacter()) member->PhysicsBody->object().setActive(false);
  }
}
}  // namespace

std::vector<Spawnpoint> readSpawnpoints(const SceneObject& street) {
  std::vector<Spawnpoint> points;
  for (auto& marker : street.findAllBelow<MarkerSpawnPoint>()) {
    points.push_back({.WorldPt = marker->object().position(),
                      .WorldRot = marker->object().rotation(),
                      .IsBoss = marker->IsBoss,
                      .IsPlayer = marker->IsPlayer});
  }
  // Only when the list is complete: connections are indices into it, so its order must not change
  // afterwards.
  connect(points);
  return points;
}

void TrainingGround::enabled() {
  // play() uses player(), which throws until the profile is loaded, so nothing begins before this
  // event.
  on(gameplayEvents().GameStateInitialized, &TrainingGround::begin);
  on(gameplayEvents().GameplayStateChanged, &TrainingGround::onStateChanged);
}

void TrainingGround::begin() { start(m_run, play()); }

Routine<> TrainingGround::play() {
  co_await scenesOf(scene()).loadAlone("TrainingGround");
  navigationOf(scene()).rebuild();
  m_street = std::make_shared<Room>();
  m_street->CharacterSpawnpoints = readSpawnpoints(*scenesOf(scene()).find("TrainingGround"));
  const auto& points = m_street->CharacterSpawnpoints;
  m_street->PlayerStartingSpawnpointIndex =
      int(std::ranges::find(points, true, &Spawnpoint::IsPlayer) - points.begin());
  for (auto& character : Binder::GameState.PersistentCharacters)
    m_street->ActiveCharacters.push_back(character);
  Squad& squad = player().squad;
  // Without a marker for the player find() gives the size of the list, and at() throws. Past this
  // line there is at least one point, which nearestPoint() needs for a usable index.
  gatherSquad(squad, points.at(size_t(m_street->PlayerStartingSpawnpointIndex)));

  for (;;) {
    enterDistrict();
    co_await next(gameplayEvents().RoomCompleted);
    co_await seconds(breath);
    // During a swap the active character may still change, and both dismissSquad() and hero depend
    // on who it is.
    co_await until([] { return !IsSwapping(); });
    dismissSquad(squad);
    const auto hero = squad.ActiveCharacter();
    if (m_street->EndCondition == RoomEndCondition::NORMAL_COMPLETION ||
        m_street->EndCondition == RoomEndCondition::BERSERK_COMPLETION) {
      m_street->PlayerStartingSpawnpointIndex = nearestPoint(*m_street, hero->position());
      continue;
    }
    // FAIL and BOSS_FORFEIT end up here: the street is cleared before the squad stands again at
    // the point nearest to the hero.
    Binder::DeathSystem->killAllNonPersistentCharacters(true, true);
    Binder::BerserkSystem->StopBerserk();
    gatherSquad(squad, points[size_t(nearestPoint(*m_street, hero->position()))]);
  }
}

void TrainingGround::enterDistrict() {
  const Player& player = GameLogic::player();
  const auto before = activeRun();
  // Told while GameState still holds the old run; the assignment further down may release it.
  if (before) gameplayEvents().GameplayEnded(before.get());
  const auto run = std::make_shared<ActiveDungeon>();
  run->Floor = player.progress.getCurrentFloor();
  run->DistrictData = GetMapDataForDistrict(player, run->Floor);
  run->HasCityBoss = run->isBossFloor() && DoesDistrictHaveACityBoss(player, run->Floor);
  run->BossId = GetBossIdForDistrict(player, run->Floor);
  run->ActiveRoom = m_street;
  // The Room outlives the district, so what the last one left in these fields is taken back by
  // hand.
  m_street->MainBossSummoned = m_street->CompletionTriggered = false;
  m_street->BossSummonedWith = {};
  m_street->Path.setDistrict(run->Floor);
  m_street->Path.PlayerMovementDirection = data::CardinalDirectionType::North;
  // Stored only once it is filled in, so that listeners to the events below find a complete run
  // through activeRun().
  Binder::GameState.ActiveDungeon = run;

  gameplayEvents().RoomLoaded(m_street.get());
  gameplayEvents().GameplayStarted(run.get());
  CmdChangeGameplayState(GameplayState::START_CEREMONY_STEP1);
  CmdChangeGameplayState(GameplayState::ACTION);
  if (run->isBossFloor()) start(m_boss, callBoss());
}

// Once enough of his people have fallen he waits for the player's call, but not for ever.
Routine<> TrainingGround::callBoss() {
  co_await until(
      [] { return isFighting() && activeRun()->getRemainingMinionKillsUntilFloorCompletion() == 0; });
  co_await seconds(patience);
  // Asked after the wait, because the player may have called him during these 15 seconds.
  if (!m_street->MainBossSummoned) co_await CmdStartBossFight(BossSummonMethod::Player);
}

void TrainingGround::onStateChanged(GameplayState, GameplayState to) {
  if (to == GameplayState::BOSS_START) start(m_boss, presentBoss());
}

Routine<> TrainingGround::presentBoss() {
  // The squad takes its places before the boss is summoned, and the fight waits 1.5 seconds for
  // him.
  callSquad(player().squad);
  Binder::CharacterSpawningSystem->summonActiveRoomBoss();
  co_await seconds(entrance);
  CmdChangeGameplayState(GameplayState::BOSS_FIGHT);
  CmdChangeGameplayState(GameplayState::ACTION);
}
}  // namespace GameLogic
