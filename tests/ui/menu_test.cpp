#include "ui/menus/menu.h"

#include "../engine/world.h"
#include "core/root/binder.h"
#include "engine/content/resources.h"
#include "engine/screens/touch_input.h"
#include "engine/system/random.h"
#include "logic/binder.h"
#include "logic/stage.h"
#include "logic/tables/database.h"
#include "online/platform/links.h"
#include "platform/device/browser.h"
#include "platform/device/performance.h"
#include "ui/menus/dialogue.h"
#include "ui/menus/input_system.h"
#include "ui/menus/menu_contents.h"
#include "ui/menus/menu_system.h"
#include "ui/menus/menu_texts.h"
#include "ui/menus/mini_popup.h"
#include "ui/menus/openings.h"
#include "ui/menus/several_contents.h"
#include "ui/menus/tech_popup.h"
#include "ui/menus/tooltip.h"
#include "view/binder.h"

namespace PlayerView {
// How often it was prepared and not cleaned up yet.
struct CountedContent : MenuContent {
  static inline int prepared = 0;
  void onPreShow(const std::any&) override { ++prepared; }
  void onCleanup() override { --prepared; }
  FIELDS()
  COMPONENT(CountedContent)
};
DEFINE_COMPONENT(CountedContent)

namespace {
using Type = data::MenuType;

struct MenuTest : testing::Test, World {
  MenuSystem* menus = nullptr;

  MenuTest() {
    loadStyle();
    GameLogic::Binder::Databases = std::make_shared<const data::DatabaseSystem>(resources());
    App::Binder::Touch = object().add<TouchInput>();
    Binder::System<InputSystem> = object().add<InputSystem>();
    Binder::System<MenuContentResources> = object().add<MenuContentResources>();
    menus = &object().add<MenuSystem>();
    Binder::System<MenuSystem> = *menus;
  }
  ~MenuTest() { GameLogic::Binder::Databases = {}; }

  void info(const char* title) {
    openMenu(menus::Info{.title = title, .text = title, .button = {}, .picture = {}});
  }
  std::string shown() const {
    const auto top = menus->topmostActiveMenu();
    return top && top->activeContentObject() ? top->activeContentObject()->title() : "";
  }
};
}  // namespace

TEST_F(MenuTest, AHastyFingerOpensNothingTwice) {
  const auto first =
      menus->transitionToMenu(Type::ThinPopupMenu2, menus::Info::content, menus::Info{.title = "one"});
  EXPECT_TRUE(first.running());
  EXPECT_FALSE(
      menus->transitionToMenu(Type::ThinPopupMenu2, menus::Info::content, menus::Info{.title = "two"})
          .running());
  EXPECT_FALSE(menus->returnToPreviousMenu(true).running()) << "nor does it close what is still coming";
  frames(1);
  EXPECT_FALSE(App::Binder::Touch->reacts);
  frames(10);
  EXPECT_EQ(shown(), "one");
  EXPECT_TRUE(App::Binder::Touch->reacts);
  EXPECT_TRUE(GameLogic::stage().bossMustWait.on());

  EXPECT_TRUE(menus->returnToPreviousMenu(true).running());
  frames(10);
  EXPECT_FALSE(menus->IsInMenu());
  EXPECT_FALSE(GameLogic::stage().bossMustWait.on());
}

TEST_F(MenuTest, PopupsAreReadOneAfterTheOther) {
  info("one");
  info("two");
  frames(10);
  EXPECT_EQ(shown(), "one");
  menus->returnToPreviousMenu(true);
  frames(20);
  EXPECT_EQ(shown(), "two");
  menus->waitAndCloseAllMenus();
  frames(20);
  EXPECT_FALSE(menus->IsInMenu());
}

TEST_F(MenuTest, WhatHasNoTemplateLeavesTheWayFree) {
  menus->transitionToMenu(Type::MonsterCraft);
  frames(3);
  menus->transitionToMenu(Type::ThinPopupMenu, data::MenuContentType::FacebookConnectPopupContent);
  frames(3);
  EXPECT_FALSE(menus->InTransition());
  EXPECT_FALSE(menus->IsInMenu());
  EXPECT_TRUE(App::Binder::Touch->reacts);
  EXPECT_EQ(errors.size(), 2u);
  errors.clear();
}

TEST_F(MenuTest, AQuestionClosedIsANo) {
  struct Asker : Component {
    std::vector<bool> answers;
    Routine<> ask() {
      answers.push_back(co_await question({.title = "?", .text = "", .yes = "yes", .no = "no"}));
    }
    void go() { start(ask()); }
  };
  auto& asker = object().add<Asker>();
  for (const bool yes : {false, true}) {
    asker.go();
    frames(20);
    ASSERT_TRUE(menus->topmostActiveMenu());
    if (yes)
      menus->topmostActiveMenu()->activeContentObject()->call("_Yes", "");
    else
      menus->topmostActiveMenu()->onCloseButtonClicked();
    frames(20);
  }
  EXPECT_EQ(asker.answers, (std::vector{false, true}));
}

// Somebody who opens and closes at random, also in the middle of a change; with little memory too.
TEST_F(MenuTest, NoStormLeavesAMenuBehindOrTheInputOff) {
  const auto content = data::MenuContentType::CheatPopupContent;
  const std::array kinds{Type::ThinPopupMenu, Type::ThinPopupMenu2,   Type::InfoPopupMenu,
                         Type::MiniPopupMenu, Type::StackedPopupMenu, Type::TabbedPopupMenu,
                         Type::TechPopupMenu, Type::MessagePopupMenu};
  Random chance(7);
  const auto kind = [&] { return kinds[size_t(chance.whole(0, int(kinds.size())))]; };
  const auto device = platform::performance().device;
  for (int step = 0; step < 10000; ++step) {
    if (step == 8000) platform::performance().device.megabytes = 1000;
    switch (chance.whole(0, 10)) {
      case 0:
      case 1:
      case 2: menus->transitionToMenu(kind(), content, {}, chance.whole(0, 4) == 0); break;
      case 3: menus->closeMenu(kind(), chance.whole(0, 2) == 0); break;
      case 4: menus->returnToPreviousMenu(true); break;
      case 5: App::Binder::BackKey.press(); break;
      case 6: menus->waitAndTransitionToNewMenu(kind(), content, {}); break;
      case 7:
        if (auto* stack = dynamic_cast<StackedPopupMenu*>(menus->topmostActiveMenu().get()))
          stack->pushContent(content);
        break;
      default: chance.whole(0, 10) ? frames(1) : void(menus->waitAndCloseAllMenus());
    }
    frames(chance.whole(0, 4));
    if (step % 50) continue;
    while (menus->InTransition()) frames(1);
    for (const auto& menu : menus->object().findAllBelow<Menu>(true))
      EXPECT_EQ(menu->object().active(), menus->menuTypeInActiveStack(menu->MenuType));
    ASSERT_EQ(CountedContent::prepared, int(menus->object().findAllBelow<CountedContent>().size()))
        << "after step " << step;
    frames(1);
  }
  platform::performance().device = device;
  for (int calm = 0; calm < 10; ++calm) {  // what still waits for its turn comes one after the other
    if (menus->IsInMenu() || menus->InTransition()) calm = 0;
    menus->waitAndCloseAllMenus();
    frames(20);
  }
  EXPECT_EQ(CountedContent::prepared, 0);
  EXPECT_TRUE(App::Binder::Touch->reacts);
  EXPECT_EQ(errors, std::vector<std::string>{});
}

TEST_F(MenuTest, EachTabPreparesItsContentAndCleansUpTheOneBefore) {
  using enum data::MenuContentType;
  using Tabbed = TabbedPopupMenu;
  const auto open = [&](std::vector<data::MenuContentType> tabs, std::optional<int> first = {}) -> Tabbed& {
    menus->transitionToMenu(Type::TabbedPopupMenu, NONE,
                            Tabbed::InputParameters{std::move(tabs), {{}, std::string("new")}, first});
    frames(20);
    return dynamic_cast<Tabbed&>(*menus->topmostActiveMenu());
  };
  auto& menu = open({CheatPopupContent, VersionUpgradeInfoMiniPopup, OutOfEnergyMiniPopup});
  EXPECT_EQ(menu.activeContentType(), CheatPopupContent);
  EXPECT_EQ(CountedContent::prepared, 1);
  menu.call("onTabButtonClicked", "1");
  EXPECT_EQ(CountedContent::prepared, 0);
  EXPECT_EQ(menu.activeContentType(), VersionUpgradeInfoMiniPopup);
  EXPECT_EQ(menu.TabButtons[1]->Background->sprite, "button-paper");
  EXPECT_EQ(menu.TabButtons[2]->Background->sprite, "button-blue");
  EXPECT_FALSE(menu.TabButtons[3]->object().active());

  menus->returnToPreviousMenu(true);
  frames(20);
  open({CheatPopupContent, VersionUpgradeInfoMiniPopup});
  EXPECT_EQ(menu.getActiveTabIndex(), 1) << "it remembers";
  open({CheatPopupContent, VersionUpgradeInfoMiniPopup}, 0);
  EXPECT_EQ(menu.getActiveTabIndex(), 0);
  open({OutOfEnergyMiniPopup}, 4);
  EXPECT_EQ(menu.activeContentType(), OutOfEnergyMiniPopup);
  EXPECT_FALSE(menu.TabsRoot->active()) << "one needs no tab";
}

TEST_F(MenuTest, TheBackKeyTakesOneContentAfterTheOtherFromAStack) {
  using enum data::MenuContentType;
  menus->transitionToMenu(Type::StackedPopupMenu, OutOfEnergyMiniPopup);
  frames(10);
  auto& menu = dynamic_cast<StackedPopupMenu&>(*menus->topmostActiveMenu());
  menu.pushContent(CheatPopupContent);
  menu.pushContent(CheatPopupContent);
  EXPECT_EQ(CountedContent::prepared, 1) << "the second one is refused while the first still comes";
  frames(10);
  EXPECT_TRUE(menu.BackButtonRoot->active());
  App::Binder::BackKey.press();
  frames(10);
  EXPECT_EQ(menu.activeContentType(), OutOfEnergyMiniPopup);
  EXPECT_EQ(menu.activeContentObject()->object().rect->alpha, 1);
  EXPECT_EQ(CountedContent::prepared, 0);
  App::Binder::BackKey.press();
  frames(10);
  EXPECT_FALSE(menus->IsInMenu());
}

TEST_F(MenuTest, ATechnicalMessageCanAlwaysBeAnswered) {
  for (const auto kind : {Type::TechPopupMenu, Type::MessagePopupMenu}) {
    const Token busy = Binder::System<InputSystem>->disable(InputSystem::Layer::FtueTutorial);
    menus->transitionToMenu(kind, data::MenuContentType::TechPopupContent,
                            TechPopupContent::InputParameters{.Message = "No space left"});
    frames(10);
    EXPECT_EQ(App::Binder::Touch->reacts, kind == Type::TechPopupMenu);
    menus->topmostActiveMenu()->activeContentObject()->call("_Close", "");
    frames(10);
    EXPECT_FALSE(menus->IsInMenu());
    EXPECT_FALSE(App::Binder::Touch->reacts) << "what else holds the input counts again";
  }
}

TEST_F(MenuTest, WhoLikesTheGameIsLedToTheStoreAndWhoDoesNotToSupport) {
  std::vector<std::string> pages;
  platform::browser = [&](const std::string& address) { pages.push_back(address); };
  const auto answer = [&](std::vector<const char*> taps) {
    menus->transitionToMenu(Type::RatePopupMenu, data::MenuContentType::RatePopupContent);
    frames(10);
    for (const char* tap : taps) {
      if (std::string_view(tap) == "back")
        App::Binder::BackKey.press();
      else
        menus->topmostActiveMenu()->activeContentObject()->call(tap, "");
      frames(10);
    }
    EXPECT_FALSE(menus->IsInMenu());
  };
  answer({"OnThumbsUpPressed", "OnRateButtonClicked"});
  answer({"OnThumbsDownPressed", "OnContactUsClicked"});
  answer({"back", "back"});
  answer({"OnThumbsDownPressed", "OnDontContactButtonClicked"});
  platform::browser = {};
  ASSERT_EQ(pages.size(), 2u);
  EXPECT_EQ(pages[0], backend::RateGame());
  EXPECT_NE(pages[1].find("support"), std::string::npos);
}

TEST_F(MenuTest, ASmallPopupShowsWhatItsButtonAsksFor) {
  using Mini = MiniPopupMenu;
  int asked = 0;
  menus->transitionToMenu(Type::MiniPopupMenu, data::MenuContentType::OutOfEnergyMiniPopup,
                          Mini::InputParameters{.CloseCallback = [&] { ++asked; }});
  frames(10);
  auto& menu = dynamic_cast<Mini&>(*menus->topmostActiveMenu());
  const auto shown = [&](Ref<Component> part) { return part->object().active(); };
  menu.populateLayout({.DescriptionText = "one", .AdditionalDescriptionText = "two"}, false, {},
                      {.OverrideButtonSprite = "gem", .PriceStickerText = "-40%"});
  EXPECT_EQ(menu.Description->text, "one\ntwo");
  EXPECT_TRUE(shown(menu.MainButtonVisuals->Icon));
  EXPECT_FALSE(shown(menu.MainButtonVisuals->Text)) << "the picture alone";
  EXPECT_FALSE(menu.MainButton->interactable);
  EXPECT_TRUE(menu.PriceSticker->active());
  EXPECT_FALSE(menu.OldPrice->active());
  EXPECT_FALSE(menu.RewardTm->active());

  menu.onCloseButtonClicked();
  EXPECT_EQ(asked, 1);
  EXPECT_FALSE(menus->InTransition()) << "who wants to be asked closes it himself";
  menu.onBackgroundOverlayClicked();
  frames(10);
  EXPECT_FALSE(menus->IsInMenu());
}

TEST_F(MenuTest, APopupMayCloseByItselfOrInsistOnItsButton) {
  int clicked = 0;
  openMenu(menus::Info{.title = "soon", .autoCloseDuration = 1});
  frames(20);
  EXPECT_TRUE(menus->IsInMenu());
  frames(50);
  EXPECT_FALSE(menus->IsInMenu());

  openMenu(menus::Info{.title = "must", .OnClick = [&] { ++clicked; }, .hideCloseButton = true});
  frames(10);
  App::Binder::BackKey.press();
  menus->topmostActiveMenu()->onBackgroundOverlayClicked();
  frames(10);
  ASSERT_TRUE(menus->IsInMenu());
  menus->topmostActiveMenu()->activeContentObject()->call("ExecuteCTA", "");
  frames(10);
  EXPECT_FALSE(menus->IsInMenu());
  EXPECT_EQ(clicked, 1);
}

TEST(TooltipTest, StandsAboveWhatItExplainsAndInsideTheScreen) {
  const Vector2 size{680, 200}, area{1242, 2208};
  const auto above = placeBeside({0, 0}, 100, size, area);
  EXPECT_FALSE(above.below);
  EXPECT_EQ(above.at, (Vector2{0, 180}));
  const auto below = placeBeside({600, 1050}, 100, size, area);
  EXPECT_TRUE(below.below);
  EXPECT_EQ(below.at, (Vector2{231, 844})) << "pushed back from the edges";
}

TEST_F(MenuTest, ADialogueGoesOnByTapByItselfOrAtOnce) {
  std::vector<bool> told;
  const auto say = [&](ProgressType progress, bool leaveOpen) {
    const SpeechBubbleMenu::InputParams line{.Name = "",
                                             .Message = "Hello",
                                             .CharacterType = data::DialogCharacterType::None,
                                             .Progress = progress,
                                             .LeaveOpen = leaveOpen,
                                             .ProgressCallback = [&](bool open) { told.push_back(open); }};
    if (const auto open = menus->topmostActiveMenu())
      dynamic_cast<SpeechBubbleMenu&>(*open).InitialiseContent(line, true);
    else
      menus->transitionToMenu(data::MenuType::SpeechBubble, {}, line);
    frames(10);
  };
  const auto tap = [&] { menus->topmostActiveMenu()->call("onButtonClicked", ""); };

  say(ProgressType::TapAnywhere, true);
  tap();
  EXPECT_EQ(told, std::vector{true}) << "the next line may follow";
  say(ProgressType::Auto, true);
  tap();
  EXPECT_EQ(told.size(), 1u) << "it takes its second";
  frames(50);
  EXPECT_EQ(told, (std::vector{true, true}));
  say(ProgressType::TapAnywhere, false);
  tap();
  frames(60);
  EXPECT_FALSE(menus->IsInMenu());
  EXPECT_EQ(told, (std::vector{true, true, false}));

  say(ProgressType::ForcedAction, false);
  frames(60);
  EXPECT_FALSE(menus->IsInMenu()) << "its end is not lost while it opens";
}

TEST_F(MenuTest, PerksShowTheirNumbers) {
  using namespace MenuHelpers;
  const PerkNumbers perk{.modifier = 0.25, .duration = 3, .threshold = 0.5, .bonus = 0.05};
  EXPECT_EQ(GetFormattedPerkString("$ModifierPct$ coins", perk, true, true, false), "+30% coins");
  EXPECT_EQ(GetFormattedPerkString("$ModifierPct$ $DurationSec$", perk, false, true, false),
            "30% $DurationSec$");
  EXPECT_EQ(GetFormattedPerkString("$ModifierPct$", {}, true, true, false), "+0%");
  EXPECT_EQ(GetFormattedPerkString("$ModifierPct$", {.modifier = -0.1}, true, true, true),
            "<color=#FDEDBA>-10%</color>");
  EXPECT_EQ(GetFormattedPerkString("$DurationSec$", {.duration = 2.25}, true, false, false), "2.3");
  EXPECT_EQ(GetFormattedPerkString("below $ThresholdPct$", perk, true, true, false), "below 55%");
}
}  // namespace PlayerView
