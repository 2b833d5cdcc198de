#pragma once
#include "engine/screens/image.h"
#include "ui/widgets/badge.h"

namespace GameLogic {
class MonsterInstanceData;
}

namespace PlayerView {
// A skill as a monster's menus show it. It says that there is something to learn.
class SkillHudButton : public Component {
 public:
  Ref<SceneObject> BorderSelected, BorderUnselected, BackingColorSelected, BackingColorUnselected;
  Ref<::Image> Image;
  Ref<Badge> m_badge;
  FIELDS(BorderSelected, BorderUnselected, BackingColorSelected, BackingColorUnselected, Image, m_badge)

  void Initialise(const GameLogic::MonsterInstanceData&, int skill);
  void SetSelectedSkillMenu(bool);  // its tree is open
  void Refresh();                   // what it has to say

 private:
  std::string m_badgeID;
  COMPONENT(SkillHudButton)
};
}  // namespace PlayerView
