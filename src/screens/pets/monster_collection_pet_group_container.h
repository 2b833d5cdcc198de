#pragma once
#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"

namespace PlayerView {
// Shows the squad's pet, or else the player's pet with the highest level. If he has none, says so.
class MonsterCollectionPetGroupContainer : public Component {
 public:
  Ref<Image> Pet;
  Ref<SmartText> Name, Does;
  FIELDS(Pet, Name, Does)

 private:
  void created() override;
  void enabled() override;
  COMPONENT(MonsterCollectionPetGroupContainer)
};
}  // namespace PlayerView
