#pragma once
#include "engine/motion/animator.h"
#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"
#include "ui/widgets/prizes.h"

namespace PlayerView {
// The card that shows one prize in a reward ceremony, with small pictures of the prize that fly around it.
class MenuTreasureChest : public Component {
 public:
  Ref<Image> Light, Card, ItemImageHandler;
  Ref<SmartText> QuantityText, Name;
  Ref<Animator> Fountain;
  FIELDS(Light, Card, ItemImageHandler, QuantityText, Name, Fountain)

  // Shows the prize with its amount and this name. Without a name, the amount is centred in the lower part of
  // the card.
  void initialize(const RewardVisualInformation&, const std::string& name);
  void onShow() { Fountain->play("Throws"); }  // lets the small pictures fly
  // Replaces monster parts by the monster, and shows how many of its parts the player has.
  Routine<> AnimateAutocrafting(RewardVisualInformation monster);

 private:
  void label(const std::string& amount, const std::string& name);
  COMPONENT(MenuTreasureChest)
};
}  // namespace PlayerView
