#pragma once
#include "engine/scene/event.h"
#include "engine/scene/ref.h"
#include "player/characters/fighter.h"
#include "player/events/gameplay_state.h"

namespace GameLogic {
class ActiveDungeon;
class Room;
enum class FrenzyEndReason : int;

// Events of the game and its runs, such as the start and end of a run.
struct GameplayEvents {
  // Raised when the squad exists. TutorialManager then unlocks the features of completed lessons.
  Event<> PlayerInitialized;
  Event<> GameStateInitialized;  // the profile and the squad can be used
  // Raised when the game ends or goes into the background, before the profile is saved.
  Event<> PreApplicationQuitPlayerSave;

  // ---- Start, phases and end of a run
  Event<Ref<ActiveDungeon>> GameplayLoadingStarted;
  Event<Ref<Room>> RoomLoaded;
  ListEvent<Ref<ActiveDungeon>> GameplayStarted;
  Event<Ref<ActiveDungeon>> GameplayEndingStarted;
  ListEvent<Ref<ActiveDungeon>> GameplayEnded;

  // Each event calls all its listeners before it is raised again, even if one of them changes the phase of
  // the run.
  QueuedEvent<GameplayState /*from*/, GameplayState /*to*/> GameplayStateChangeStarted, GameplayStateChanged;

  // ---- Progress in districts and dungeons
  Event<> EnemyGroupKilled;           // despite its name: the next group of defenders is due
  Event<Ref<Room>> AllEnemiesKilled;  // despite its name: enough defenders have died to call the boss
  Event<Ref<Room>> RoomCompleted;
  Event<Fighter, const std::string& /*dungeonId*/> DungeonExplored;

  // ---- Frenzies (Berserk), and boss trains, which lead from one boss straight to the next
  Event<> BerserkStart, BerserkEnd;
  // Raised when a transition or a lesson stops the time of a frenzy, and when that time goes on.
  Event<> PauseBerserk, ResumeBerserk;
  // Raised for a second kind of frenzy, which nothing in the game starts yet. The usual frenzy raises
  // BerserkStart.
  Event<> FrenzyActivated;
  Event<FrenzyEndReason> FrenzyDeactivated;
  Event<int /*charges*/> BossTrainStarted;
  Event<int /*charges*/, int /*bosses killed*/> BossTrainEnded;

  // ---- The speed of time
  Event<float /*scale*/> TimescaleChangeStarted, TimescaleChanged;  // just before and just after the change
  // Raised when a pause of one PauseType begins or ends, except PauseType::RequestManager. The event does not
  // say which type it was.
  Event<bool /*begins*/> PauseToggled;
  Event<bool /*begins*/> GameplayTimeSlowdownToggled;
};
GameplayEvents& gameplayEvents();
}  // namespace GameLogic
