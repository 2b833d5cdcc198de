#pragma once
#include "engine/fields/fields.h"

namespace App {
// The steps of the game's start, in their order.
ENUM(LoadStep, Boot, InitialiseContexts, InitialiseGameLogicContext, WaitForConnection, InitializingServices,
     ConnectingToTrivane, ConnectingToServer, DownloadingData, CreateObjectPools, InitialiseDebugViewContext,
     InitialiseServiceContext, InitialisePlayerViewContext, InitialiseAiViewContext, InitialiseAppContext,
     CreatePlayer, InitializePostPlayerLoaded, StartUpServices, InitialiseGameState,
     PlayerPostDeserialiseInitialisation, InitialiseOwnedMonsters, LoadTutorial, SignalGamestateInitialised,
     MenuSystemInitialisation, SignalGameStart, GameStartRoutine, SpawnBuildings, SpawnSpawnpoints,
     InitialisePathfinding, MAX)

// Reports that the game's start has reached this step.
void SetLoadStep(LoadStep);
// Returns the step that the latest start of the game has reached.
LoadStep GetLoadStep();

// Returns how much of the game's start is done at a step, from 0 to 1.
constexpr float progressAt(LoadStep step) { return float(step) / float(LoadStep::MAX); }

// Why the game is being loaded.
ENUM(GameLoadType, InitGame, SwitchToBossHunt, SwitchToStory)
}  // namespace App
