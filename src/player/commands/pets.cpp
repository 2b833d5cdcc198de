#include "player/commands/pets.h"

#include "data/characters/pets.h"
#include "data/config/gameplay.h"
#include "engine/system/log.h"
#include "player/events/collection_events.h"
#include "player/profile/player.h"
#include "player/profile/save_service.h"
#include "player/tables/database.h"

namespace GameLogic {
void CmdGainPet(const std::string& petId) {
  Collection& collection = player().collection;
  const auto* species = tableRow<data::PetDatabase>(petId);
  if (!species) return logWarning("there is no pet \"" + petId + "\" in PetDatabase");
  if (!collection.getOwnedPetById(petId)) collection.PetCollection.emplace_back(*species);
  saveSoon();
  collectionEvents().PetGained(petId);
}

void CmdLevelUpPet(const std::string& petId) {
  auto* pet = player().collection.getOwnedPetById(petId);
  if (!pet) return logWarning("Trying to level up pet that player doesn't own: " + petId);
  if (pet->Level >= App::ConfigGameplay::PET_MAX_LEVEL)
    return logWarning("Trying to level up pet past level cap, skipping..");
  pet->SetLevel(pet->Level + 1);
  saveSoon();
  collectionEvents().PetLevelUpped(petId);
}

void CmdInspectPet(const std::string& petId) {
  auto* pet = player().collection.getOwnedPetById(petId);
  if (!pet) return;
  pet->InspectedByPlayer = true;
  saveSoon();
  collectionEvents().PetInspected(petId);
}

void CmdGainCharacterSkin(const std::string& skinId) {
  CharacterSkins& skins = player().collection.CharacterSkins;
  const auto& all = Binder::CharacterSkinResources;
  if (!all || !all->getResource(skinId) || skins.contains(skinId)) return;
  skins.Instances.push_back(skinId);
  saveSoon();
  collectionEvents().CharacterSkinGained(skinId);
}

void CmdSelectPetCharacterSkin(const std::string& petId, const std::string& skinId) {
  auto* pet = player().collection.getOwnedPetById(petId);
  if (!pet || pet->ActiveCharacterSkinId == skinId) return;
  if (!skinId.empty() && !player().collection.CharacterSkins.contains(skinId)) return;
  pet->ActiveCharacterSkinId = skinId;
  saveSoon();
  collectionEvents().PetCharacterSkinSelected(petId, skinId);
}
}  // namespace GameLogic
