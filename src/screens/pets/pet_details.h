#pragma once
#include "screens/items/thing.h"
#include "ui/widgets/super_button.h"

namespace GameLogic {
class PetInstanceData;
struct Character;
}  // namespace GameLogic

namespace PlayerView {
// Returns the player's pet, or null if he does not have it.
const GameLogic::PetInstanceData* ownedPet(const std::string& id);
std::string activePetId();                   // id of the pet in the squad; empty: none
ThingLook lookOfPet(const std::string& id);  // how a grid shows the pet; grey if the player does not own it

// Returns the ids of the player's pets, the highest level first.
std::vector<std::string> ownedPetsByLevelDescending();

// Shows all about a pet: its progress, attack, perks and skins, and the button that takes it into the squad.
class PetDetails : public Component {
 public:
  Ref<SmartText> InfoTitle, InfoProgressBarText, AttackText, About;
  Ref<Image> Avatar, InfoProgressBarFill;
  Ref<SceneObject> InfoStars, PerksTitle, Perks, Skins;
  Ref<SuperButton> EquipButton;
  bool canUnequip = true;  // false: the button of the squad's pet is disabled
  FIELDS(InfoTitle, InfoProgressBarText, AttackText, About, Avatar, InfoProgressBarFill, InfoStars,
         PerksTitle, Perks, Skins, EquipButton, canUnequip)

  void show(const std::string& petId);
  void _Equip();  // takes the pet into the squad, or out of it; opens the shop if the player has no such pet
  void _Tooltip();  // opens a tooltip that says how perks unlock
  CALLS(_Equip, _Tooltip)

 private:
  void showDescription(const GameLogic::Character&);
  void showPerks(const GameLogic::Character&);
  void showSkins();
  void wearSkinIfOwned(SceneObject& tooltipAnchor, int index);  // `index` -1: the pet's original look

  std::string m_pet;
  // Index of the skin that was tapped last, even if the player does not own it; -1: the original look.
  int m_skin = -1;
  bool m_hasChosen = false;
  COMPONENT(PetDetails)
};
}  // namespace PlayerView
