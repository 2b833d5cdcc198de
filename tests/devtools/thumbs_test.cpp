#include "../view/menu_fight.h"
#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "data/localisation/localisation.h"
#include "devtools/tap_bot.h"
#include "flow/transition_system.h"
#include "player/prestige/prestige_utils.h"
#include "player/profile/feature_locker.h"
#include "screens/adventure/story_panel.h"
#include "ui/news/badge_system.h"

namespace DebugView {
namespace {
using PlayerView::SlidingStoryPanel;

struct TapBotTest : testing::Test, MenuFight {
  TapBotTest() {
    monster("dino");
    GameLogic::Binder::FeatureLocker = std::make_shared<GameLogic::FeatureLocker>();
    GameLogic::Binder::FeatureLocker->UnlockAll();
    View::System<PlayerView::BadgeSystem> = make<PlayerView::BadgeSystem>();
    View::System<PlayerView::TransitionSystem> = make<PlayerView::TransitionSystem>();
    data::localisation().Initialise("English");
    bystander();
  }
  ~TapBotTest() override { GameLogic::Binder::FeatureLocker = {}; }

  void tap(std::optional<Vector2> at) {
    ASSERT_TRUE(at);
    input().pressed(*at), frames(2);
    input().released(*at), frames(20);
  }
};

TEST_F(TapBotTest, FindsThePrestigeButton) {
  player.progress.LastCompletedDistrict = 38;
  GameLogic::PrestigeUtils::CalculateMilestoneLevels(player);
  TapBot thumbs({.restarts = true});
  PlayerView::openOrClosePanel({data::MenuType::Story, data::MenuContentType::CampaignContent, 0});
  frames(20);
  const auto& panel = dynamic_cast<SlidingStoryPanel&>(*menus->topmostActiveMenu()->activeContentObject());
  tap(positionOfVisibleObject("Row/Boosts"));
  ASSERT_EQ(panel.ActiveTabIndex(), SlidingStoryPanel::MAIN_TAB_BOOST_STORE_INDEX);
  tap(thumbs.next(0));
  EXPECT_EQ(panel.ActiveTabIndex(), SlidingStoryPanel::MAIN_TAB_ADVENTURE_INDEX);
  tap(thumbs.next(1));
  EXPECT_EQ(menus->topmostActiveMenuType(), data::MenuType::ThinPopupMenu)
      << "the question before a prestige is open";
}
}  // namespace
}  // namespace DebugView
