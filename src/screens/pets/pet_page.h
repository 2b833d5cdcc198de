#pragma once
#include "engine/screens/image.h"
#include "engine/screens/text.h"

namespace PlayerView {
// Beside the player's monsters: the pet that flies along and what it does, or that there is none yet.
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
