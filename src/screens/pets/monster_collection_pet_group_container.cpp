#include "screens/pets/monster_collection_pet_group_container.h"

#include "screens/pets/pet_details.h"
#include "ui/widgets/monster_visuals.h"
#include "ui/widgets/words.h"

namespace PlayerView {
DEFINE_COMPONENT(MonsterCollectionPetGroupContainer)

void MonsterCollectionPetGroupContainer::created() {
  if (SmartText::showsSamples) setEnabled(false);
}

void MonsterCollectionPetGroupContainer::enabled() {
  const auto pets = ownedPetsByLevelDescending();
  const std::string pet = activePetId().empty() && !pets.empty() ? pets.front() : activePetId();
  Name->object().setActive(!pet.empty());
  Pet->grey = pet.empty() ? 1 : 0;
  say(*Does, pet.empty() ? "PET_NONE" : "FTO_PET_FUNCTION");
  if (pet.empty()) return;
  Pet->sprite = lookOfPet(pet).picture;
  MonsterVisualUtils::showPetName(*Name, pet);
}
}  // namespace PlayerView
