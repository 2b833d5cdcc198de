#pragma once
#include <vector>

#include "data/config/ui.h"
#include "engine/motion/animator.h"
#include "player/profile/ranks.h"
#include "player/rewards/reward.h"
#include "ui/ceremonies/rank_gain.h"
#include "ui/menus/menu.h"
#include "ui/openings/ceremonies.h"
#include "ui/widgets/prizes.h"

namespace data {
enum class ChestType : int;
}

namespace PlayerView {
// Shows prizes, one after the other, and gives them to the player unless he has them already. A tap shows the
// next prize sooner. The last one stays until the player taps.
class RewardCeremony : public Shows<menus::Rewards> {
 public:
  Ref<SceneObject> TitleCanvasGroup, DescriptionCanvasGroup, ChestsRemaining, Chest;
  Ref<Text> Title, Header, Subheader, ChestsRemainingText, Hint, QuantityText, Name;
  Ref<Image> Ray1, Ray2, ItemImageHandler;
  Ref<RenownGainController> m_renownReward;
  Ref<Animator> Fountain;  // small pictures of the prize that fly out of the chest
  FIELDS(TitleCanvasGroup, DescriptionCanvasGroup, ChestsRemaining, Chest, Title, Header, Subheader,
         ChestsRemainingText, Hint, QuantityText, Name, Ray1, Ray2, ItemImageHandler, m_renownReward,
         Fountain)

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
    Prize prize;
    App::ConfigUi::CeremonyEntries words{};
    data::ChestType chest{};
    // What the card shows after `prize`; can be empty. For example, a monster's parts are followed by the
    // monster itself.
    Prize becomes{};
    // `isFirst`: the prize is the first one of its chest. `isLast`: it is the last one.
    bool isFirst = true, isLast = true;
  };
  void grantRewards();
  Routine<> showEachPrizeThenClose();
  Routine<> turnCardInto(Prize);
  void applyPrizeLook(const Prize&);
  // Writes the amount and the name of the prize on its card.
  void label(const std::string& amount, const std::string& name);
  Routine<> showPrize(Page);
  Routine<> showExperience(Page);
  Routine<> shrinkAndHide(Ref<SceneObject>);
  Wait untilTapOr(std::function<bool()>);
  Routine<> untilRead(double seconds);

  std::vector<Page> m_pages;
  RoutineHandle m_showing;
  // The player's rank and experience before the rewards, plus the experience that the ceremony has already
  // shown.
  GameLogic::RankProgress m_standing;
  bool m_tapped = false, m_isLastPage = false;
  CALLS(OnTap)
  COMPONENT(RewardCeremony)
};
}  // namespace PlayerView
