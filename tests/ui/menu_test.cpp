#include "ui/menus/menu.h"

#include "../engine/world.h"
#include "core/root/binder.h"
#include "engine/content/resources.h"
#include "engine/screens/touch_input.h"
#include "logic/binder.h"
#include "logic/stage.h"
#include "logic/tables/database.h"
#include "ui/menus/input_system.h"
#include "ui/menus/menu_contents.h"
#include "ui/menus/menu_system.h"
#include "ui/menus/openings.h"
#include "view/binder.h"

namespace PlayerView {
namespace {
using enum data::MenuType;

struct MenuTest : testing::Test, World {
  MenuSystem* menus = nullptr;

  MenuTest() {
    static const bool once = (resources().addFolder("content"), loadStyle(), true);
    (void)once;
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
      menus->transitionToMenu(ThinPopupMenu2, menus::Info::content, menus::Info{.title = "one"});
  EXPECT_TRUE(first.running());
  EXPECT_FALSE(
      menus->transitionToMenu(ThinPopupMenu2, menus::Info::content, menus::Info{.title = "two"}).running());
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
  menus->transitionToMenu(MonsterCraft);
  frames(3);
  EXPECT_FALSE(menus->InTransition());
  EXPECT_FALSE(menus->IsInMenu());
  EXPECT_EQ(errors.size(), 1u);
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
}  // namespace PlayerView
