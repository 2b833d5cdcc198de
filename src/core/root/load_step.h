#pragma once
#include "engine/fields/fields.h"

namespace App {
// The steps of the game's start, in order. Each part of the start reports its steps with SetLoadStep().
ENUM(LoadStep, Boot, InitialiseContexts, InitialiseGameLogicContext, WaitForConnection, InitializingServices,
     ConnectingToTrivane, ConnectingToServer, DownloadingData, CreateObjectPools, InitialiseDebugViewContext,
     InitialiseServiceContext, InitialisePlayerViewContext, InitialiseAiViewContext, InitialiseAppContext,
     CreatePlayer, InitializePostPlayerLoaded, StartUpServices, InitialiseGameState,
     PlayerPostDeserialiseInitialisation, InitialiseOwnedMonsters, LoadTutorial, SignalGamestateInitialised,
     MenuSystemInitialisation, SignalGameStart, GameStartRoutine, SpawnBuildings, SpawnSpawnpoints,
     InitialisePathfinding, MAX)

// Writes the step into the trace, moves the progress bar of the splash, and raises EventBus::LoadStepReached.
void SetLoadStep(LoadStep);
// Returns the step that was last passed to SetLoadStep(), even if that was before a restart of the game.
LoadStep GetLoadStep();

// Returns how much of the game's start is done at a step, from 0 to 1.
constexpr float progressAt(LoadStep step) { return float(step) / float(LoadStep::MAX); }

// Why the game is loaded: it starts or restarts, or the player enters or leaves a boss hunt.
ENUM(GameLoadType, InitGame, SwitchToBossHunt, SwitchToStory)
}  // namespace App
