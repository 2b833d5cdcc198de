#pragma once
#include "engine/scene/event.h"
#include "engine/scene/ref.h"
#include "logic/characters/fighter.h"
#include "logic/gameplay/gameplay_state.h"

namespace GameLogic {
class ActiveDungeon;
class Room;
enum class FrenzyEndReason : int;

// A run through the districts: its beginning, its phases, its end, and the time in which it passes.
struct GameplayEvents {
  Event<> PlayerInitialized;             // his monsters stand; now lessons say what is open to him
  Event<> GameStateInitialized;          // the profile stands, monsters included
  Event<> PreApplicationQuitPlayerSave;  // last chance to write into the profile

  // ---- a run
  Event<Ref<ActiveDungeon>> GameplayLoadingStarted;
  Event<Ref<Room>> RoomLoaded;
  ListEvent<Ref<ActiveDungeon>> GameplayStarted;
  Event<Ref<ActiveDungeon>> GameplayEndingStarted;
  ListEvent<Ref<ActiveDungeon>> GameplayEnded;

  // Each change is told to everybody before the next one that it causes.
  QueuedEvent<GameplayState /*from*/, GameplayState /*to*/> GameplayStateChangeStarted, GameplayStateChanged;

  // ---- in a district
  Event<> EnemyGroupKilled;           // the next one comes
  Event<Ref<Room>> AllEnemiesKilled;  // as many as the boss asks for
  Event<Ref<Room>> RoomCompleted;
  Event<Fighter, const std::string& /*dungeonId*/> DungeonExplored;

  // ---- when a monster cannot be stopped
  Event<> BerserkStart, BerserkEnd;
  Event<> PauseBerserk, ResumeBerserk;  // its timer waits for a transition or the tutorial
  Event<> FrenzyActivated;
  Event<FrenzyEndReason> FrenzyDeactivated;
  Event<int /*charges*/> BossTrainStarted;
  Event<int /*charges*/, int /*bosses killed*/> BossTrainEnded;

  // ---- how fast time runs
  Event<float /*scale*/> TimescaleChangeStarted, TimescaleChanged;  // just before and after
  Event<bool /*begins*/> PauseToggled;                              // for each reason on its own
  Event<bool /*begins*/> GameplayTimeSlowdownToggled;
};
GameplayEvents& gameplayEvents();
}  // namespace GameLogic
