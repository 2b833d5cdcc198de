#pragma once
#include <vector>

#include "data/config/ui.h"
#include "engine/motion/animator.h"
#include "player/profile/ranks.h"
#include "player/rewards/reward.h"
#include "ui/ceremonies/menu_treasure_chest.h"
#include "ui/ceremonies/rank_gain.h"
#include "ui/menus/menu.h"
#include "ui/openings/ceremonies.h"
#include "ui/widgets/prizes.h"

namespace data {
enum class ChestType : int;
}

namespace PlayerView {
// Shows prizes one after the other, and gives them to the player unless he has them already. Each prize stays
// until he taps. A tap before that completes its appearance.
class RewardCeremonyMenu : public Shows<menus::Rewards> {
 public:
  Ref<SceneObject> TitleCanvasGroup, DescriptionCanvasGroup, ChestsRemaining;
  Ref<MenuTreasureChest> Chest;
  Ref<SmartText> Title, Header, Subheader, ChestsRemainingText, Hint, QuantityText, Name;
  Ref<Image> BackgroundOverlay, Ray1, Ray2, ItemImageHandler;
  Ref<RenownGainController> m_renownReward;
  Ref<Animator> Fountain;  // small pictures of the prize that fly out of the chest
  FIELDS(TitleCanvasGroup, DescriptionCanvasGroup, ChestsRemaining, Chest, Title, Header, Subheader,
         ChestsRemainingText, Hint, QuantityText, Name, BackgroundOverlay, Ray1, Ray2, ItemImageHandler,
         m_renownReward, Fountain)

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
    data::ChestType chest{};
    // What the card shows after the prize; can be empty. For example, a monster's parts are followed by the
    // monster itself.
    RewardVisualInformation becomes{};
    // A chest can contain several prizes. Whether this is its first one, and whether it is its last one.
    bool isFirst = true, isLast = true;
  };
  void grantRewards();
  Routine<> showEachPageThenClose();
  void countPrizesAfter(size_t shown);
  Routine<> turnCardInto(RewardVisualInformation);
  void writeTexts(const Page&);
  void colourRays(const data::RewardItemResource&);
  void applyPrizeLook(const RewardVisualInformation&);
  // Writes the amount and the name of the prize on its card.
  void label(const std::string& amount, const std::string& name);
  Routine<> showPrize(Page);
  Routine<> putChestAway();
  Routine<> showLargeCard(Page, bool hasWords);
  Routine<> showExperience(Page);
  Routine<> shrinkAndHide(Ref<SceneObject>);
  Wait untilTapOr(std::function<bool()>);
  Wait untilTap();

  std::vector<Page> m_pages;
  RoutineHandle m_showing;
  // The player's rank and experience before the rewards, plus the experience that the ceremony has already
  // shown.
  GameLogic::RankProgress m_standing;
  bool m_showsRank = false;       // whether the ceremony also shows the player's experience and rank
  bool m_hasChestFallen = false;  // once in a ceremony, even if it has several chests
  bool m_tapped = false;
  CALLS(OnTap)
  COMPONENT(RewardCeremonyMenu)
};
}  // namespace PlayerView
