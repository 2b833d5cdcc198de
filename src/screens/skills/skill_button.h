#pragma once
#include "engine/screens/image.h"
#include "ui/widgets/badge.h"

namespace GameLogic {
class MonsterInstanceData;
}

namespace PlayerView {
// The button of one skill in a monster's profile and skill trees. Despite its name, it is not in the HUD.
class SkillHudButton : public Component {
 public:
  Ref<SceneObject> BorderSelected, BorderUnselected, BackingColorSelected, BackingColorUnselected;
  Ref<::Image> Image;
  Ref<Badge> m_badge;
  FIELDS(BorderSelected, BorderUnselected, BackingColorSelected, BackingColorUnselected, Image, m_badge)

  void Initialise(const GameLogic::MonsterInstanceData&, int skill);
  void SetSelectedSkillMenu(bool isSelected);
  void Refresh();  // updates the badge

 private:
  std::string m_badgeID;
  COMPONENT(SkillHudButton)
};
}  // namespace PlayerView
