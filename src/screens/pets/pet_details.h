#pragma once
#include "screens/items/thing.h"
#include "ui/widgets/super_button.h"

namespace GameLogic {
class PetInstanceData;
struct Character;
}  // namespace GameLogic

namespace PlayerView {
const GameLogic::PetInstanceData* ownedPet(const std::string& id);  // or none
std::string activePet();                                            // none: nobody goes along
ThingLook lookOfPet(const std::string& id);                         // as it lies in a grid

// The player's pets, the highest level first.
std::vector<std::string> petsInOrder();

// All about a pet: how far it has come, what it does, what each star adds, and what it can wear.
class PetDetails : public Component {
 public:
  Ref<Text> InfoTitle, InfoProgressBarText, AttackText, About;
  Ref<Image> Avatar, InfoProgressBarFill;
  Ref<SceneObject> InfoStars, PerksTitle, Perks, Skins;
  Ref<SuperButton> EquipButton;
  FIELDS(InfoTitle, InfoProgressBarText, AttackText, About, Avatar, InfoProgressBarFill, InfoStars,
         PerksTitle, Perks, Skins, EquipButton)

  void show(const std::string& petId);
  void _Equip();    // it goes along, or stays at home
  void _Tooltip();  // when the next perk comes
  CALLS(_Equip, _Tooltip)

 private:
  void tellAbout(const GameLogic::Character&);
  void showPerks(const GameLogic::Character&);
  void showSkins();
  void chooseSkin(SceneObject& button, int index);  // -1: its own look

  std::string m_pet;
  int m_skin = -1;  // that was tapped last, also one that the player does not own
  bool m_hasChosen = false;
  COMPONENT(PetDetails)
};
}  // namespace PlayerView
