#include "logic/commands/profile.h"

#include "core/root/load_step.h"
#include "data/localisation/texts.h"
#include "logic/binder.h"
#include "logic/characters/character_resources.h"
#include "logic/commands/spawn_character.h"
#include "logic/events/gameplay_events.h"
#include "logic/events/player_events.h"
#include "logic/player/feature_locker.h"
#include "logic/player/player.h"
#include "logic/player/save_service.h"

namespace GameLogic {
using App::LoadStep, App::SetLoadStep;

void CmdInitializeGameState() {
  SetLoadStep(LoadStep::PlayerPostDeserialiseInitialisation);
  if (Binder::FeatureLocker->UnlockDistricts.empty()) Binder::FeatureLocker->UnlockAll();  // nobody teaches

  SetLoadStep(LoadStep::InitialiseOwnedMonsters);
  Squad& squad = player().squad;
  player().collection.CharacterSkins.unlockAutomaticOnes();
  for (auto& id : squad.Loadout.MonsterIds) {
    SpawningData data;
    data.Character = Binder::CharacterResources->getResource(id);
    data.IsPlayerCharacter = data.IsMonster = data.IsPersistent = true;
    squad.CharacterInstances.push_back(CmdSpawnCharacter(data));
  }

  SetLoadStep(LoadStep::LoadTutorial);
  gameplayEvents().PlayerInitialized();
  SetLoadStep(LoadStep::SignalGamestateInitialised);
  gameplayEvents().GameStateInitialized();
}

void CmdRenamePlayer(const std::string& typed) {
  const std::string name = data::cleanName(typed);
  if (name.empty()) return;
  Settings& settings = player().settings;
  settings.HeroNamingCount += name != settings.Name;
  settings.Name = name;
  settings.HasGivenCustomName = true;
  settings.ShowInLocalLeaderboards = name != data::L("HERO_CHAMPION");
  saveSoon();
  playerEvents().PlayerRenamed();
}
}  // namespace GameLogic
