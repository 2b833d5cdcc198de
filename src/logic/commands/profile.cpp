#include "logic/commands/profile.h"

#include "core/root/load_step.h"
#include "logic/characters/character_resources.h"
#include "logic/commands/spawn_character.h"
#include "logic/events/gameplay_events.h"
#include "logic/player/feature_locker.h"
#include "logic/player/remote_profile.h"
#include "logic/tables/database.h"
#include "online/game/online_service_manager.h"

namespace GameLogic {
using App::LoadStep, App::SetLoadStep;

void CmdInitializeGameState() {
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

  SetLoadStep(LoadStep::SignalGamestateInitialised);
  gameplayEvents().GameStateInitialized();
}

Routine<> CmdSavePlayerDataToOnlineStorage() {
  const auto player = Binder::GameState.Player;
  if (!Binder::Online || !Binder::FeatureLocker->IsFeatureUnlocked(data::FeatureType::AutoSaving)) co_return;
  online::requests::Save save{.Profile = {LocalDataToRemoteData(*player)}};
  if (player->IsInBossHunt()) save.EventId = player->EventIdForProfileData;
  co_await Binder::Online->server.Send(save);
}
}  // namespace GameLogic
