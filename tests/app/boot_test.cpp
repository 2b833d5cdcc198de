#include <fstream>

#include "../engine/world.h"
#include "app/app_context.h"
#include "core/pools/object_pool.h"
#include "core/root/splash.h"
#include "engine/content/resources.h"
#include "engine/device/application.h"
#include "engine/device/input.h"
#include "engine/motion/timed_line.h"
#include "engine/screens/style.h"
#include "fight/dungeon/active_dungeon.h"
#include "online/server_error_popup.h"
#include "platform/device/alert_view.h"
#include "player/binder.h"
#include "player/profile/player.h"

namespace {
using namespace App;

Event<> siren;
ObjectPool<SceneObject>* shells;

struct Shells : IInstanceProvider<SceneObject> {
  SceneObject& instantiate() override { return Binder::PersistentObjectRootTm->addChild("shell"); }
  void onDestroy(SceneObject& shell) override { shell.destroyNow(); }
};

// Stands for the game's systems: it uses events, routines, pools and objects as they do.
struct Guard : Component {
  void enabled() override { on(siren, &Guard::onSiren); }
  void firstFrame() override { start(watch()); }
  void disabled() override { say("-guard"); }
  void onSiren() { say("alert"); }
  Routine<> watch() {
    while (true) {
      shells->getObject();
      Binder::DynamicObjectRootTm->addChild("crater");
      co_await seconds(0.1);
    }
  }
};

struct Army : Context {
  Routine<> MapBindings(bool allocatePersistentObjectPools) override {
    if (allocatePersistentObjectPools) {
      shells = &createPersistentPool<ObjectPool<SceneObject>>(std::make_unique<Shells>(), 4,
                                                              ObjectPoolExpansionMethod::FIXED);
    }
    createPersistentGameObject<Guard>();
    co_await seconds(0.1);
  }
  void OnPostInitialize() override { say("army"); }
  void OnCleanup() override { say("-army"); }
};

struct Navy : Context {
  Routine<> MapBindings(bool) override {
    co_await nextFrame();
    if (sinks) throw std::runtime_error("there is no table Ships");
  }
  void OnPostInitialize() override { say("navy"); }
  void OnCleanup() override { say("-navy"); }
  static inline bool sinks = false;
};

struct Radio : Component {
  void enabled() override { say("radio"); }
  void disabled() override { say("-radio"); }
};
Ref<Radio> radio;

Routine<> createPlayer() {
  say("player");
  co_return;
}

struct BootTest : testing::Test, World {
  BootTest() {
    loadStyle();
    Navy::sinks = application().ends = false;
    root = &scene.root().addChild("Root").add<AppContext>(BootPlan{
        .layers = {{LoadStep::InitialiseGameLogicContext, createLayer<Army>},
                   {LoadStep::InitialiseServiceContext},
                   {LoadStep::InitialisePlayerViewContext, createLayer<Navy>}},
        .systems = {App::createSystem<&radio>},
        .createPlayer = createPlayer,
    });
  }
  void boot() {
    for (int i = 0; i < 200 && booted == 0; ++i) frames(1);
    EXPECT_EQ(std::exchange(booted, 0), 1);
  }
  Ref<AppContext> root;
  std::vector<LoadStep> steps;
  int booted = 0;
  Subscription hearSteps =
      Binder::EventBus.LoadStepReached.connect([this](LoadStep s) { steps.push_back(s); });
  Subscription hearEnd = Binder::EventBus.OnBootFlowComplete.connect([this] { ++booted; });
};
}  // namespace

TEST_F(BootTest, BootRunsItsStepsInOrder) {
  boot();
  EXPECT_EQ(heard(), "radio player army navy");
  using enum LoadStep;
  const std::vector<LoadStep> inOrder{Boot,
                                      InitialiseContexts,
                                      InitialiseGameLogicContext,
                                      InitialiseServiceContext,
                                      InitialisePlayerViewContext,
                                      InitialiseAppContext,
                                      CreatePlayer,
                                      InitializePostPlayerLoaded,
                                      StartUpServices,
                                      InitialiseGameState};
  EXPECT_EQ(steps, inOrder);
}

TEST_F(BootTest, AHardResetBuildsTheSameGameAgain) {
  boot();
  heard();
  Binder::EventBus.HardReset(GameLoadType::InitGame);
  EXPECT_TRUE(Binder::HardResetRunning.on());
  boot();
  EXPECT_EQ(heard(), "-navy -guard -army -radio radio player army navy");
  EXPECT_FALSE(Binder::HardResetRunning.on());

  struct Counts {
    int objects;
    size_t routines, listeners;
    int taken;
    bool operator==(const Counts&) const = default;
  };
  const auto count = [&] {
    return Counts{SceneObject::countAll() - shells->size(), scene.routines.size(), siren.listeners(),
                  shells->takenCount()};
  };
  const Counts base = count();
  EXPECT_EQ(base.listeners, 1u);
  for (int i = 0; i < 20; ++i) {
    frames(i * 7);
    root->HardReset(GameLoadType::InitGame);
    boot();
    EXPECT_EQ(count(), base) << "after reset " << i;
  }
}

TEST_F(BootTest, AResetDuringABootStartsOnlyOneNewBoot) {
  for (int frame = 1; frame < 7; ++frame) {
    frames(frame);
    root->HardReset(GameLoadType::InitGame);
  }
  boot();
  frames(50);
  EXPECT_EQ(booted, 0) << "a second boot ran on";
  EXPECT_EQ(scene.root().findAllWithin<Army>(true).size(), 1u);
  EXPECT_EQ(scene.root().findAllWithin<Guard>(true).size(), 1u);
  EXPECT_EQ(scene.root().findAllWithin<ISplash>(true).size(), 1u);
}

// While the game starts again after a reset, another reset must be possible: an error message can offer the
// player a restart.
TEST_F(BootTest, ASecondResetIsRefusedOnlyWhileTheFirstOneDestroysTheGame) {
  boot();
  root->HardReset(GameLoadType::InitGame);
  for (int i = 0; i < 50 && !scene.root().findAllWithin<Guard>(true).empty(); ++i) frames(1);
  root->HardReset(GameLoadType::InitGame);
  boot();
  root->HardReset(GameLoadType::InitGame);
  root->HardReset(GameLoadType::InitGame);
  EXPECT_EQ(loggedErrors("Hard-reset routine already running"), 1);
  boot();
}

TEST_F(BootTest, AResetClosesAnErrorMessageThatOffersARestart) {
  boot();
  online::serverErrorPopup().Show({.HttpStatusCode = 500});
  root->HardReset(GameLoadType::SwitchToStory);
  EXPECT_FALSE(online::serverErrorPopup().IsOpen());
  boot();
}

TEST_F(BootTest, AFailedBootEndsTheProgramWithAnError) {
  Navy::sinks = true;
  frames(50);
  EXPECT_EQ(booted, 0);
  EXPECT_TRUE(application().ends);
  EXPECT_EQ(application().exitCode, 1);
  EXPECT_EQ(loggedErrors("there is no table Ships"), 1);
}

TEST_F(BootTest, TheBackKeyClosesWhatIsOpenAndThenAsksWhetherToQuit) {
  const auto pressBack = [&] {
    input().keyDown(Key::Back);
    input().keyUp(Key::Back);
    frames(1);
  };
  pressBack();
  EXPECT_FALSE(application().ends) << "the game is still starting";
  boot();
  frames(60);
  heard();
  const auto sounds = cueEvents().sound.connect([](const Cue& cue) { say("(" + cue.name + ")"); });
  Token menu = Binder::BackKey.addListener(BackKeyRank::Menu, [] {
    say("menu");
    return BackKeyAnswer::Done;
  });
  Token popup = Binder::BackKey.addListener(BackKeyRank::ServerErrorPopup, [] {
    say("popup");
    return BackKeyAnswer::NotMine;
  });
  pressBack();
  EXPECT_EQ(heard(), "popup menu (tap_1)");
  menu.release();
  pressBack();
  EXPECT_TRUE(platform::visibleAlert());
  pressBack();
  EXPECT_FALSE(platform::visibleAlert()) << "another press closes the question without quitting";
  platform::AlertView news;
  news.Show("A new version", "", {"Get it"});
  pressBack();
  EXPECT_EQ(platform::visibleAlert(), &news) << "an open alert must stay, and no question opens below it";
  news.Hide();
  frames(60);
  pressBack();
  platform::visibleAlert()->Press(1);
  frames(10);
  EXPECT_TRUE(application().ends);
}

TEST_F(BootTest, TheVideoAdStateFollowsPausesOfTheApp) {
  using enum VideoAdTransitionState;
  boot();
  GameLogic::GameState& state = GameLogic::Binder::GameState;
  state.Player = std::make_shared<GameLogic::Player>();
  state.ActiveDungeon = std::make_shared<GameLogic::ActiveDungeon>();
  state.ActiveDungeon->CurrentGameplayState = GameLogic::GameplayState::ACTION;
  Binder::VideoAd = Triggered;
  application().paused(true);
  EXPECT_EQ(Binder::VideoAd, Triggered) << "the splash still covers the game";
  Binder::Splash->AnimateHide();
  frames(60);
  EXPECT_FALSE(Binder::Splash);
  application().paused(true);
  EXPECT_EQ(Binder::VideoAd, Resumed);
  application().paused(false);
  EXPECT_EQ(Binder::VideoAd, None);
  state = {};
}

TEST(GameBoot, HardResetsLeakNoObjectsOrRoutines) {
  World world;
  loadStyle();
  auto& root = world.scene.root().addChild("Root").add<AppContext>();
  int boots = 0;
  const auto hear = Binder::EventBus.OnBootFlowComplete.connect([&] { ++boots; });
  std::pair<int, size_t> base;
  for (int i = 1; i <= 4; ++i) {
    for (int frame = 0; frame < 500 && boots < i; ++frame) world.frames(1);
    ASSERT_EQ(boots, i);
    const std::pair now{SceneObject::countAll(), world.scene.routines.size()};
    if (i == 1) base = now;
    EXPECT_EQ(now, base) << "after boot " << i;
    // The back key opens the question whether to quit. HardReset() must also work while this question is
    // open.
    if (i == 4) {
      input().keyDown(Key::Back);
      input().keyUp(Key::Back);
      world.frames(2);
    }
    root.HardReset(GameLoadType::InitGame);
  }
  for (int frame = 0; frame < 500 && boots < 5; ++frame) world.frames(1);
  EXPECT_EQ(boots, 5);
}
