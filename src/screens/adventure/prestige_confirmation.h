#pragma once
#include "engine/screens/smart_text.h"
#include "ui/menus/menu.h"

namespace PlayerView {
// Asks the player to confirm a prestige. Shows the tokens and potions that he gets, what he loses and what he
// keeps.
class PrestigeConfirmationPopupContent : public MenuContent {
 public:
  Ref<SmartText> m_prestigeRewardText, m_potionRewardText, m_districtText;
  Ref<SceneObject> m_potions, m_energy;
  FIELDS(m_prestigeRewardText, m_potionRewardText, m_districtText, m_potions, m_energy)

  void enabled() override;
  void onPreShow() override { onRefresh(); }
  void onRefresh() override;
  std::string title() const override;
  void _ExecutePrestige();

 private:
  CALLS(_ExecutePrestige)
  COMPONENT(PrestigeConfirmationPopupContent)
};
}  // namespace PlayerView
