#include "logic/commands/profile.h"

#include "core/root/load_step.h"
#include "engine/content/resources.h"
#include "logic/binder.h"
#include "logic/characters/character_resources.h"
#include "logic/commands/spawn_character.h"
#include "logic/events/gameplay_events.h"
#include "logic/player/feature_locker.h"
#include "logic/player/player.h"

namespace GameLogic {
using App::LoadStep, App::SetLoadStep;

void CmdInitializeGameState() {
  SetLoadStep(LoadStep::PlayerPostDeserialiseInitialisation);
  // What new players may not do yet, the tutorial opens. As long as there is none, everything is open.
  if (!resources().has("Data/NUF")) Binder::FeatureLocker->UnlockAll();

  SetLoadStep(LoadStep::InitialiseOwnedMonsters);
  Squad& squad = Binder::GameState.Player->squad;
  const auto enter = [](const std::string& id, bool isPet) {
    SpawningData data{.Character = Binder::CharacterResources->getResource(id)};
    data.IsPlayerCharacter = data.IsPersistent = true;
    data.IsMonster = !isPet;
    data.IsPet = isPet;
    return Ref(CmdSpawnCharacter(data));
  };
  for (auto& id : squad.Loadout.MonsterIds) squad.CharacterInstances.push_back(enter(id, false));
  for (auto& pet : Binder::GameState.Player->collection.PetCollection)
    squad.ActivePet = enter(pet.Id(), true);

  SetLoadStep(LoadStep::LoadTutorial);
  SetLoadStep(LoadStep::SignalGamestateInitialised);
  gameplayEvents().GameStateInitialized();
}

}  // namespace GameLogic
