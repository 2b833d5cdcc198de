#pragma once
#include "engine/fields/fields.h"

namespace App {
// How far the game has come up. Layers, the first command and the first district record their own steps.
ENUM(LoadStep, Boot, InitialiseContexts, InitialiseGameLogicContext, WaitForConnection, InitializingServices,
     ConnectingToTrivane, ConnectingToServer, DownloadingData, CreateObjectPools, InitialiseDebugViewContext,
     InitialiseServiceContext, InitialisePlayerViewContext, InitialiseAiViewContext, InitialiseAppContext,
     CreatePlayer, InitializePostPlayerLoaded, StartUpServices, InitialiseGameState,
     PlayerPostDeserialiseInitialisation, InitialiseOwnedMonsters, LoadTutorial, SignalGamestateInitialised,
     MenuSystemInitialisation, SignalGameStart, GameStartRoutine, SpawnBuildings, SpawnSpawnpoints,
     InitialisePathfinding, MAX)

// Traces the step, moves the splash and tells EventBus::LoadStepReached.
void SetLoadStep(LoadStep);
LoadStep GetLoadStep();  // the last one; a hard reset leaves it until the next is reached

// 0 to 1: how much of the way to MAX lies behind a step.
constexpr float shareOf(LoadStep step) { return float(step) / float(LoadStep::MAX); }

// What a boot is for.
ENUM(GameLoadType, InitGame, SwitchToBossHunt, SwitchToStory)
}  // namespace App
