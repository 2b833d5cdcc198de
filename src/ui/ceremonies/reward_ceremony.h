#pragma once
#include <vector>

#include "data/config/ui.h"
#include "engine/motion/animator.h"
#include "engine/motion/tween.h"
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
// Shows prizes, and gives them to the player unless he has them already. Everyday prizes of a chest appear
// together for a moment, and so does all that a victory brings, except new monsters. Other prizes appear one
// after the other. A tap shows all that are left together. The last ones stay until the player taps.
// The ceremony is shorter for kinds of chests that the player has often opened: their everyday prizes all
// appear together, and disappear without a tap.
class RewardCeremony : public Shows<menus::Rewards> {
 public:
  Ref<SceneObject> TitleCanvasGroup, DescriptionCanvasGroup, ChestsRemaining, Chest;
  Ref<SceneObject> Together;  // two rows of small cards, for several prizes at once
  Ref<Text> Title, Header, Subheader, ChestsRemainingText, Hint, QuantityText, Name;
  Ref<Image> BackgroundOverlay, Ray1, Ray2, ItemImageHandler;
  Ref<RenownGainController> m_renownReward;
  Ref<Animator> Fountain;  // small pictures of the prize that fly out of the chest
  FIELDS(TitleCanvasGroup, DescriptionCanvasGroup, ChestsRemaining, Chest, Together, Title, Header, Subheader,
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
    std::vector<Prize> prizes;  // small cards if there are several, otherwise a large one
    App::ConfigUi::CeremonyEntries words{};
    data::ChestType chest{};
    // What the card shows after the prize; can be empty. For example, a monster's parts are followed by the
    // monster itself.
    Prize becomes{};
    bool isKnown = false;  // whether the player has often opened this kind of chest
    // A chest can fill several pages. Whether this is its first page, and whether it is its last one.
    bool isFirst = true, isLast = true;

    const Prize& prize() const { return prizes.front(); }
    bool isForVictory() const;
    bool isEveryday() const;
    bool hasSmallCards() const;
    bool canAlsoShow(const Page& next) const;
  };
  void addPage(const Page&);
  void grantRewards();
  Routine<> showEachPageThenClose();
  void gatherPagesAfter(size_t shown);
  void countPrizesAfter(size_t shown);
  Routine<> turnCardInto(Prize);
  void writeTexts(const Page&);
  double secondsToRead(const Page&) const;
  void colourRays(const data::RewardItemResource&);
  void applyPrizeLook(const std::vector<Prize>&);
  // Writes the amount and the name of the prize on its card.
  void label(const std::string& amount, const std::string& name);
  Routine<> showPrizes(Page);
  Routine<> putChestAway();
  Routine<> showLargeCard(Page, bool hasWords);
  Routine<> throwSmallCards(std::vector<Prize>);
  Routine<> showExperience(Page);
  Routine<> shrinkAndHide(Ref<SceneObject>);
  Wait untilTapOr(std::function<bool()>);
  Routine<> untilRead(double seconds);

  std::vector<Page> m_pages;
  RoutineHandle m_showing;
  std::vector<Tween> m_flights;  // of small cards that fly out of the chest
  // The player's rank and experience before the rewards, plus the experience that the ceremony has already
  // shown.
  GameLogic::RankProgress m_standing;
  bool m_showsRank = false;       // whether the ceremony also shows the player's experience and rank
  bool m_hasRankPresent = false;  // whether a new rank brings more than gems and snacks
  bool m_hasChestFallen = false;  // once in a ceremony, even if it has several chests
  bool m_tapped = false, m_isLastPage = false;
  bool m_waitsForTap = false;  // whether the page stays until the player taps
  CALLS(OnTap)
  COMPONENT(RewardCeremony)
};
}  // namespace PlayerView
