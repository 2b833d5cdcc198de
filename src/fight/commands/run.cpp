#include "fight/commands/run.h"

#include <algorithm>

#include "core/root/binder.h"
#include "core/root/load_step.h"
#include "engine/content/resources.h"
#include "engine/content/scenes.h"
#include "engine/space/navigation.h"
#include "engine/system/log.h"
#include "engine/system/random.h"
#include "fight/characters/physics_body.h"
#include "fight/combat/death_system.h"
#include "fight/combat/projectile.h"
#include "fight/commands/character_control.h"
#include "fight/commands/gameplay.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/dungeon_boost.h"
#include "fight/dungeon/markers.h"
#include "fight/dungeon/street.h"
#include "fight/skills/skill_system.h"
#include "fight/squad/squad.h"
#include "fight/squad/switch_character.h"
#include "player/binder.h"
#include "player/events/gameplay_events.h"
#include "player/items/item_instance.h"
#include "player/profile/player.h"

namespace GameLogic {
using App::LoadStep, App::SetLoadStep;

namespace {
constexpr auto street = "Street", testScene = "CityBlockTest";

// Shows on the splash how far the district has been loaded. Does nothing when the squad goes on to the next
// district.
void showLoadStep(LoadStep step) {
  if (App::GetLoadStep() < step) SetLoadStep(step);
}

// Chooses where the squad begins, and returns the index of that spawn point.
int choosePlayerSpawnpoint(Room& room, bool random) {
  constexpr float aside = -3;  // metres along the x axis by which the usual spawn point is moved
  std::vector<int> places;
  for (size_t i = 0; i < room.CharacterSpawnpoints.size(); ++i) {
    if (room.CharacterSpawnpoints[i].IsPlayer) places.push_back(int(i));
  }
  if (places.empty()) throw std::runtime_error("the district has no spawn point for the player (IsPlayer)");
  if (random && player().progress.hasCompletedTutorial("District 1 Introduction"))
    return places[size_t(gameRandom().whole(0, int(places.size())))];
  room.CharacterSpawnpoints[size_t(places[0])].WorldPt.x += aside;
  return places[0];
}

// Returns the direction in which the squad sets out: away from the edge of the district where it begins.
data::CardinalDirectionType directionInto(const data::DistrictDefinition& district, Vector3 start) {
  using enum data::CardinalDirectionType;
  const float east = float(district.m_dimensions.x - 1) * data::tileSize;
  const float north = float(district.m_dimensions.y - 1) * data::tileSize;
  if (start.x == 0 || start.x == east) return start.x > east / 2 ? West : East;
  return start.z > north / 2 ? South : North;
}

void createGroundAndBossArena(SceneObject& parent, const data::DistrictDefinition& district) {
  addWalkableGround(parent, district);
  resources().instantiate("Districts/BossArena", parent);
  navigationOf(parent.scene()).rebuildWalkGrid();
}

// Adds the squad and the pet to the loaded room, and raises RoomLoaded in the next frame.
Routine<> finishLoadingRoom(Ref<ActiveDungeon> run) {
  Room& room = *run->ActiveRoom;
  for (auto& character : Binder::GameState.PersistentCharacters) {
    if (!std::ranges::count(room.ActiveCharacters, character)) room.ActiveCharacters.push_back(character);
  }
  co_await nextFrame();
  if (!run || !run->ActiveRoom) co_return;
  gameplayEvents().RoomLoaded(run->ActiveRoom.get());
  showLoadStep(LoadStep::MAX);
}

// Fills free slots of the squad with summoned monsters.
void fillSquad(const Player& player) {
  for (auto& monster : player.collection.MonsterCollection) {
    if (player.squad.Loadout.HasAllSlotsFilled()) return;
    if (!player.squad.Loadout.contains(monster.Id())) CmdSwapWithCollection("", monster.Id());
  }
}
}  // namespace

Routine<> CmdStartGameplay(GameplayStart how) {
  const bool goesOn = how.seamlessTransition && activeRun();
  const auto run = goesOn ? Binder::GameState.ActiveDungeon : std::make_shared<ActiveDungeon>();
  const auto* bestItem = getHighestLevelItemOwned(player());
  player().squad.BestItemRank = bestItem ? bestItem->Rank : 0;
  replaceDeadLeader();  // before setDistrict(), which adapts the defenders to the leader
  run->setDistrict(how.floor);
  run->SeamlessTransition = how.seamlessTransition;
  Binder::GameState.ActiveDungeon = run;
  gameplayEvents().GameplayLoadingStarted(run.get());
  if (how.loadDistrict || !run->ActiveRoom) {
    co_await (App::Binder::LoadTestScene ? CmdLoadTestScene(how.seamlessTransition)
                                         : CmdLoadDistrict(how.seamlessTransition));
  }

  Room& room = *run->ActiveRoom;
  room.Path.seedWithDistrict(run->Floor);
  room.Path.ResetSpawnpointPathing();
  room.PlayerStartingSpawnpointIndex = choosePlayerSpawnpoint(room, how.randomPlayerSpawnpoint);
  const Spawnpoint& start = room.CharacterSpawnpoints[size_t(room.PlayerStartingSpawnpointIndex)];
  room.Path.PlayerMovementDirection = directionInto(*room.District, start.WorldPt);
  respawnSquad(start);
  gameplayEvents().GameplayStarted(run.get());
  if (!how.seamlessTransition) {
    CmdChangeGameplayState(how.isRetirement ? GameplayState::START_POST_RETIREMENT
                                            : GameplayState::START_CEREMONY_STEP1);
  }
  fillSquad(player());
}

Routine<> CmdLoadDistrict(bool keepsRoom) {
  const auto run = activeRun();
  showLoadStep(LoadStep::SpawnBuildings);
  if (run->ActiveRoom) co_await CmdCleanupRoom(run->ActiveRoom.get(), keepsRoom);
  if (!run) co_return;

  Scene& scene = Binder::CommandProcessor->scene();
  const bool inFrenzy = player().squad.BerserkActive;
  const auto before = run->ActiveRoom;
  // A frenzy has streets of its own, so load the scene again when a frenzy begins or ends.
  const bool staysHere = keepsRoom && before && before->District && before->IsForFrenzy == inFrenzy;
  if (!staysHere) co_await scenesIn(scene).loadAsOnlyScene(street);
  if (!run) co_return;
  if (!run->ActiveRoom) run->ActiveRoom = std::make_shared<Room>();
  Room& room = *run->ActiveRoom;
  if (!staysHere) {
    room.District = layoutOfDistricts(inFrenzy);
    room.IsForFrenzy = inFrenzy;
    createGroundAndBossArena(*scenesIn(scene).findLoaded(street), *room.District);
  }
  showLoadStep(LoadStep::SpawnSpawnpoints);
  room.CharacterSpawnpoints = spawnpointsOn(*room.District, inFrenzy);
  showLoadStep(LoadStep::InitialisePathfinding);
  co_await finishLoadingRoom(run.get());
}

Routine<> CmdLoadTestScene(bool keepsRoom) {
  const auto run = activeRun();
  if (run->ActiveRoom) co_await CmdCleanupRoom(run->ActiveRoom.get(), keepsRoom);
  if (!run) co_return;
  Scenes& scenes = scenesIn(Binder::CommandProcessor->scene());
  const bool staysHere = run->ActiveRoom && run->ActiveRoom->IsTest;
  if (!staysHere) co_await scenes.loadAsOnlyScene(testScene);
  if (!run) co_return;
  if (!run->ActiveRoom) run->ActiveRoom = std::make_shared<Room>();
  Room& room = *run->ActiveRoom;
  SceneObject& block = *scenes.findLoaded(testScene);
  if (!staysHere) {
    room.IsTest = true;
    room.District = std::make_shared<data::DistrictDefinition>(
        resources().load<data::DistrictDefinition>("Districts/Layouts/block"));
    createGroundAndBossArena(block, *room.District);
  }
  room.CharacterSpawnpoints = readSpawnpointsSortedByName(*block.child("SpawnPoints"));
  for (auto& point : room.CharacterSpawnpoints) point.IsPlayer = &point == &room.CharacterSpawnpoints.front();
  co_await finishLoadingRoom(run.get());
}

Routine<> CmdCleanupRoom(Ref<Room> room, bool keepsRoom) {
  co_await until([] { return !Binder::DeathSystem->ProcessingQueuedEvents(); });
  if (!room) co_return;
  destroyAllProjectiles(*room);
  const auto boxes = room->ActiveDungeonBoosts;
  for (auto& box : boxes) box->destroy();
  Binder::DeathSystem->killAllNonPersistentCharacters(true, true);
  co_await until([] { return Binder::DeathSystem->allQueuedCharactersDestroyed(); });
  if (!room) co_return;
  room->resetBossAndCompletion();
  if (keepsRoom) co_return;
  std::erase_if(room->ActiveCharacters, [](auto& character) {
    return !character || std::ranges::count(Binder::GameState.PersistentCharacters, character) > 0;
  });
  room->CharacterSpawnpoints.clear();
  room->PlayerStartingSpawnpointIndex = 0;
  if (const auto run = activeRun(); run && run->ActiveRoom.get() == room.get()) run->ActiveRoom = {};
}

Routine<> CmdEndGameplay(Ref<ActiveDungeon> finished, bool runGoesOn) {
  if (!finished) co_return;
  const auto keptRun = Binder::GameState.ActiveDungeon;  // keeps the run alive until GameplayEnded is raised
  finished->SeamlessTransition = runGoesOn;
  gameplayEvents().GameplayEndingStarted(finished);
  CmdChangeGameplayState(GameplayState::ENDED);
  if (!runGoesOn) {
    for (auto& character : Binder::GameState.PersistentCharacters) {
      if (!character) continue;
      Binder::NewSkillSystem->processor().StopCharacterSkills(*character, false);
      character->resetDynamicRuntimeData();
      CmdInterruptCharacter(*character, true);
      SceneObject& body = character->PhysicsBody->object();
      body.setPosition({});
      body.setRotation({});
    }
  }
  if (finished->ActiveRoom) co_await CmdCleanupRoom(finished->ActiveRoom.get(), runGoesOn);
  if (!finished) co_return;
  if (!runGoesOn) Binder::GameState.ActiveDungeon = {};
  gameplayEvents().GameplayEnded(finished);
}
}  // namespace GameLogic
