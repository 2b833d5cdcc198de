#pragma once
#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"
#include "ui/menus/menu.h"
#include "ui/openings/skills.h"
#include "ui/widgets/super_button.h"

namespace PlayerView {
// Asks whether to reset a monster's skills, and shows the price. A reset returns the monster's skill points.
class SkillPanelReSpecPopupContent : public Shows<menus::SkillRespec> {
 public:
  Ref<SmartText> m_msgText;
  Ref<Image> Portrait;
  Ref<SceneObject> Free;
  Ref<SuperButton> m_respecButton;
  FIELDS(m_msgText, Portrait, Free, m_respecButton)

  void onPreShow() override;
  std::string title() const override;
  void _OnRespec();

 private:
  Routine<> resetMonsterSkillsAndClose();
  RoutineHandle m_asking;
  CALLS(_OnRespec)
  COMPONENT(SkillPanelReSpecPopupContent)
};
}  // namespace PlayerView
