#pragma once
#include "engine/screens/text.h"
#include "ui/menus/menu.h"
#include "ui/openings/story.h"

namespace PlayerView {
// What the player gets for beginning anew, what he leaves behind and what comes along, before he does so.
class PrestigeConfirmationPopupContent : public Shows<menus::Prestige> {
 public:
  Ref<Text> m_prestigeRewardText, m_potionRewardText, m_districtText;
  Ref<SceneObject> m_potions, m_energy;
  FIELDS(m_prestigeRewardText, m_potionRewardText, m_districtText, m_potions, m_energy)

  void onPreShow() override;
  std::string title() const override;
  void _ExecutePrestige();

 private:
  CALLS(_ExecutePrestige)
  COMPONENT(PrestigeConfirmationPopupContent)
};
}  // namespace PlayerView
