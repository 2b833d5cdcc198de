#pragma once
#include "engine/screens/image.h"
#include "engine/screens/text.h"

namespace PlayerView {
// Shows the squad's pet, or else the player's pet with the highest level. If he has none, says so.
class PetPage : public Component {
 public:
  Ref<Image> Pet;
  Ref<Text> Name, Does;
  FIELDS(Pet, Name, Does)

 private:
  void created() override;
  void enabled() override;
  COMPONENT(PetPage)
};
}  // namespace PlayerView
