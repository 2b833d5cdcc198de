#pragma once
#include "engine/motion/tween.h"
#include "screens/hunts/guest.h"
#include "ui/menus/menu.h"
#include "ui/openings/hunts.h"

namespace PlayerView {
// Shows the player's result and prize at the end of a hunt.
class BossHuntEndPopup : public Shows<menus::BossHuntEnd> {
 public:
  Ref<SmartText> m_milestonesText, m_bossPointsText, m_playerRankText, m_rewardAmountText, m_rewardRarityText,
      m_rewardLogoIcon;
  Ref<Image> m_rewardMaterialRarityIcon, m_rewardDnaIcon, Guest;
  Ref<SceneObject> Laurel, Prize;
  FIELDS(m_milestonesText, m_bossPointsText, m_playerRankText, m_rewardAmountText, m_rewardRarityText,
         m_rewardMaterialRarityIcon, m_rewardDnaIcon, m_rewardLogoIcon, Guest, Laurel, Prize)

  void onPreShow() override;
  void onCleanup() override;
  std::string title() const override;

 private:
  void showPartialResult(float share, int bosses, int reachedMilestones, int unlockedMilestones);
  void showPrize(const online::BossHuntEventModel&);
  Tween m_count;
  COMPONENT(BossHuntEndPopup)
};
}  // namespace PlayerView
