#pragma once
#include <vector>

#include "data/config/ui.h"
#include "engine/motion/tween.h"
#include "player/profile/ranks.h"
#include "player/rewards/reward.h"
#include "ui/ceremonies/menu_treasure_chest.h"
#include "ui/ceremonies/rank_gain.h"
#include "ui/menus/menu.h"
#include "ui/openings/ceremonies.h"
#include "ui/widgets/prizes.h"

namespace PlayerView {
// Shows prizes one after the other, and gives them to the player unless he has them already. A tap completes
// the entrance of a prize, and the next one sends it to the HUD.
class RewardCeremonyMenu : public Shows<menus::Rewards> {
 public:
  Ref<SceneObject> TitleCanvasGroup, ChestsRemaining;
  Ref<MenuTreasureChest> Chest;
  Ref<SmartText> Title, Header, Subheader, ChestsRemainingText, Hint;
  Ref<Image> BackgroundOverlay, Ray1, Ray2;
  Ref<RenownGainController> m_renownReward;
  FIELDS(TitleCanvasGroup, ChestsRemaining, Chest, Title, Header, Subheader, ChestsRemainingText, Hint,
         BackgroundOverlay, Ray1, Ray2, m_renownReward)

  void enabled() override;
  void onPreShow() override;
  void onCleanup() override;
  bool onBackButtonClicked() override {
    OnTap();
    return true;
  }
  void OnTap() { m_tapped = true; }

 private:
  struct Page {
    RewardVisualInformation prize;
    App::ConfigUi::CeremonyEntries words{};
    bool isForRank = false;
    // What the card shows after the prize; can be empty. For example, a monster's parts are followed by the
    // monster itself.
    RewardVisualInformation becomes{};
    size_t rewardsWithIt = 0;  // how many rewards the player has seen completely after this page
  };
  void grantRewardsUpTo(size_t count);
  void grantRewards() { grantRewardsUpTo(m_shown.rewards.size()); }
  Routine<> showEachPageThenClose();
  void PrepareForReward(size_t page);
  void writeTexts(const Page&);
  void SetRayColors(const data::RewardItemResource&);
  std::vector<Ref<SceneObject>> elements() const;
  void grow(SceneObject&, float from, double seconds, Easing::Function);
  Routine<> showPrize(Page);
  Routine<> AnimateIn(Page);
  void AnimateInInstant(const RewardVisualInformation&);
  Routine<> AnimateOut();
  Routine<> showExperience(Page);
  Routine<> Finalise();
  Wait untilTapOr(std::function<bool()>);
  Wait untilTap();

  std::vector<Page> m_pages;
  size_t m_granted = 0;  // how many rewards the player has got, and seen fly to the HUD
  RoutineHandle m_showing;
  std::vector<Tween> m_growing;
  // The player's rank and experience before the rewards, plus the experience that the ceremony has already
  // shown.
  GameLogic::RankProgress m_standing;
  bool m_showsRank = false;  // whether the ceremony also shows the player's experience and rank
  bool m_tapped = false;
  CALLS(OnTap)
  COMPONENT(RewardCeremonyMenu)
};
}  // namespace PlayerView
