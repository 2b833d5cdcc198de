#pragma once
#include "engine/screens/image.h"
#include "ui/widgets/badge.h"

namespace GameLogic {
class MonsterInstanceData;
}

namespace PlayerView {
// A skill's button in the menus of a monster. Its badge says that there is something to learn.
class SkillHudButton : public Component {
 public:
  Ref<SceneObject> BorderSelected, BorderUnselected, BackingColorSelected, BackingColorUnselected;
  Ref<::Image> Image;
  Ref<Badge> m_badge;
  FIELDS(BorderSelected, BorderUnselected, BackingColorSelected, BackingColorUnselected, Image, m_badge)

  void Initialise(const GameLogic::MonsterInstanceData&, int skill);
  void SetSelectedSkillMenu(bool);  // marks the skill whose tree is shown
  void Refresh();                   // updates the badge

 private:
  std::string m_badgeID;
  COMPONENT(SkillHudButton)
};
}  // namespace PlayerView
