// Tests of when lessons begin and end, and of how they guide the player's taps.
#include "data/enums/feature_type.h"
#include "data/enums/menu_type.h"
#include "data/enums/resource_type.h"
#include "data/localisation/localisation.h"
#include "data/localisation/localisation_utility.h"
#include "engine/device/application.h"
#include "engine/screens/canvas.h"
#include "engine/screens/image.h"
#include "engine/screens/node.h"
#include "engine/screens/rect.h"
#include "fight/combat/berserk_system.h"
#include "fight/combat/skill_break_system.h"
#include "fight/events/flow_events.h"
#include "fight/events/skill_events.h"
#include "fight/skills/skill.h"
#include "player/gameplay_holds.h"
#include "player/profile/hero_stats.h"
#include "screens/offers/offer_panel.h"
#include "taught_fight.h"
#include "ui/hud/side_menu.h"
#include "ui/menus/dialogue.h"
#include "ui/menus/menu.h"
#include "ui/openings/monsters.h"
#include "ui/openings/popups.h"
#include "ui/stage/district_transition_effect.h"
#include "ui/widgets/feature_lock.h"
#include "ui/widgets/input_target.h"
#include "ui/widgets/turbo_click.h"

namespace {
using namespace Tutorial;
using GameLogic::gameplayEvents;

struct LessonTest : testing::Test, TaughtFight {
  SceneObject& screen = scene.root().addChild("Screen");

  LessonTest() { screen.add<Canvas>().order = 500; }
  // Adds a button in the middle of the screen. Lessons can point at it by the name `id`.
  template <class T>
  T& button(const std::string& id) {
    T& button = screen.addChild("Button").add<T>();
    button.object().rect = std::make_unique<RectTransform>();
    button.object().rect->offsetMin = {-50, -50};
    button.object().rect->offsetMax = {50, 50};
    button.object().template add<PlayerView::TutorialInputTarget>().Rename(id);
    return button;
  }
  void tapWhereAsked() {
    auto& capture = View::System<PlayerView::TutorialSystem>->getInputCaptureState(
        PlayerView::InputSystem::Layer::FtueTutorial);
    const Vector2 at = capture.RectTm ? rectInViewport(*capture.RectTm).centre() : middle;
    press(at), release(at);
  }
  // Returns all lessons of the game without their conditions, so that each can begin at once.
  static std::vector<TutorialData> lessonsOfTheGame() {
    auto all = resources().load<TutorialDataFile>(TutorialDataFile::resource).m_allTutorials;
    for (auto& lesson : all) lesson.m_conditions = lesson.m_skipConditions = {};
    return all;
  }
  std::string taken() const {  // lists what lessons block or show at present, such as "pause finger "
    std::string all;
    const auto add = [&all](const char* what, bool isTaken) {
      all += isTaken ? std::string(what) + " " : "";
    };
    add("banner", View::System<PlayerView::StageScreen>->noDistricts.on());
    add("welcome", View::System<PlayerView::AnnouncementSystem>->noWelcomeBack.on());
    add("pause", GameLogic::Binder::TimeSystem->paused());
    add("time", GameLogic::Binder::TimeSystem->tutorialSlowdownEnabled());
    add("touch", lessons->IsBlocking() || !View::System<PlayerView::InputSystem>->InputEnabled());
    add("finger", View::System<PlayerView::TutorialFingerCanvas>->object().active());
    add("bubble", menus->menuTypeInActiveStack(data::MenuType::SpeechBubble));
    add("tab", menus->TutorialTabOverride != -1);
    add("store", menus->StoreIsVeiled);
    add("rage", GameLogic::gameplayHolds().rageMustWait.on());
    return all;
  }
};
}  // namespace

TEST_F(LessonTest, LessonsRunInTheirOrder) {
  teach(R"(
"Late"
  m_conditions
    TutorialCompleted "Early"
  DebugLog late
"Early"
  DebugLog early
  SimpleCoroutine WaitForNextFrame
  DebugLog done
"Off"  m_isEnabled=no
  DebugLog off
"Beside"  m_isContextual=yes m_saveOnComplete=no
  m_conditions
    Comment "nothing holds it up"
  DebugLog beside
)");
  frames(1);
  EXPECT_EQ(heard(), "early beside");
  frames(5);
  EXPECT_EQ(heard(), "done late");
  EXPECT_EQ(player.progress.CompletedTutorials, (std::vector<std::string>{"Early", "Late"}));
  EXPECT_FALSE(knows("Beside"));
  frames(20);
  EXPECT_EQ(heard(), "") << "no lesson runs twice";
  lessons->Load();
  frames(5);
  EXPECT_EQ(heard(), "beside") << "a lesson that is not saved runs again after a restart";
}

TEST_F(LessonTest, ALessonIsSkippedOnlyOnceAllEarlierOnesAreCompleted) {
  dungeon.Floor = 4;
  teach(R"(
"First"
  m_conditions
    DistrictStarted 9
  m_skipConditions
    DistrictStarted 2
"Second"
  m_conditions
    DistrictStarted 9
  m_skipConditions
    DistrictStarted 2
  UnlockFeature Store
  ShowPopup FTO
"Third"  m_oneSkipCondition=yes
  m_conditions
    DistrictStarted 9
  m_skipConditions
    DistrictStarted 9
    DistrictStarted 2
  UnlockFeature Missions
"Fourth"
  m_conditions
    DistrictStarted 9
  m_skipConditions
    DistrictStarted 9
    DistrictStarted 2
"Beside"  m_isContextual=yes
  m_conditions
    DistrictStarted 9
  m_skipConditions
    DistrictStarted 2
)");
  frames(3);
  EXPECT_FALSE(knows("First") || knows("Second")) << "no lesson is skipped before the first one is known";
  EXPECT_TRUE(knows("Beside"));
  lessons->INTERNAL_MarkAndSaveCompleted("First");
  frames(1);
  EXPECT_TRUE(knows("Second") && knows("Third"));
  EXPECT_FALSE(knows("Fourth"));
  // Skipped lessons must still unlock their features.
  const auto& features = *GameLogic::Binder::FeatureLocker;
  EXPECT_TRUE(features.IsFeatureUnlocked(data::FeatureType::Store));
  EXPECT_TRUE(features.IsFeatureUnlocked(data::FeatureType::Missions));
  EXPECT_TRUE(features.IsFeatureUnlocked(data::FeatureType::LimitedTimeOffer)) << "FTO unlocks the offers";

  GameLogic::Binder::FeatureLocker = std::make_shared<GameLogic::FeatureLocker>();
  lessons->Load();
  for (const auto feature : {data::FeatureType::Store, data::FeatureType::LimitedTimeOffer})
    EXPECT_TRUE(GameLogic::Binder::FeatureLocker->IsFeatureUnlocked(feature))
        << nameOf(feature) << ": skipped lessons unlock their features at each start";
}

// For a locked feature, the game can show the district that unlocks it.
TEST_F(LessonTest, TheDistrictThatUnlocksAFeatureIsKnown) {
  teach(R"(
"Late"
  m_conditions
    DistrictStarted 5
  UnlockFeature Store
"Early"
  m_conditions
    PlayerLevel 2
    DistrictStarted 3
  UnlockFeature Store
  UnlockFeature Missions
"Anywhere"
  m_conditions
    PlayerLevel 2
  UnlockFeature Gacha
"Off"  m_isEnabled=no
  m_conditions
    DistrictStarted 2
  UnlockFeature Fomo
)");
  const auto& features = *GameLogic::Binder::FeatureLocker;
  EXPECT_EQ(features.GetDistrictToUnlockFeature(data::FeatureType::Store), 2) << "counted from 0";
  EXPECT_EQ(features.GetDistrictToUnlockFeature(data::FeatureType::Missions), 2);
  EXPECT_EQ(features.GetDistrictToUnlockFeature(data::FeatureType::Gacha), -1);
  EXPECT_EQ(features.GetDistrictToUnlockFeature(data::FeatureType::Fomo), -1);
}

TEST_F(LessonTest, LessonsWaitForFrenziesBannersAndNews) {
  teach("\"One\"\n  DebugLog one\n");
  GameLogic::Binder::BerserkSystem->object().destroyNow();
  player.squad.BerserkActive = true;
  frames(3);
  EXPECT_EQ(heard(), "");
  player.squad.BerserkActive = false;
  using Curtain = PlayerView::BerserkDistrictTransitionEffect;
  const auto curtain = View::System<Curtain> =
      TaughtFight::screen<Curtain>("Prefabs/UI/ScreenTransitions/BerserkBossTransitionEffect");
  curtain->object().setActive(true);
  frames(3);
  EXPECT_EQ(heard(), "") << "the transition still covers the street";
  curtain->object().destroyNow();
  {
    const auto news = View::System<PlayerView::AnnouncementSystem>->addNewsSource(
        PlayerView::News::CloudConflict, [] { return true; }, [] {});
    frames(3);
    EXPECT_EQ(heard(), "");
  }
  const auto banner = View::DungeonHud->AnnouncementBanner;
  banner->show({.text1 = "District 1"});
  frames(3);
  EXPECT_EQ(heard(), "") << "the lesson waits for the banner";
  lessons->Deactivate();
  while (banner->IsVisible()) frames(1);
  EXPECT_EQ(heard(), "");
  lessons->Activate();
  frames(1);
  EXPECT_EQ(heard(), "one");
}

// If the player's saved progress does not fit the current version of the lessons, all lessons count as
// completed.
TEST_F(LessonTest, PlayersWithProgressInOutdatedLessonsSkipTheNewOnes) {
  struct Case {
    int saved, now;
    bool keeps;
  };
  for (const Case& c : std::initializer_list<Case>{{0, 12, true},
                                                   {11, 12, true},
                                                   {12, 12, true},
                                                   {4, 5, true},
                                                   {3, 1, true},
                                                   {10, 12, false},
                                                   {12, 11, false}}) {
    player.progress.CompletedTutorials = {"One"};
    player.progress.CumulativeHeroStats->TutorialVersion = c.saved;
    teach("m_version=" + std::to_string(c.now) +
          "\n\"One\"\n\"Two\"\n  m_conditions\n    DistrictStarted 9\n");
    frames(1);
    EXPECT_TRUE(knows("One"));
    EXPECT_EQ(knows("Two"), !c.keeps) << c.saved << " to " << c.now;
    EXPECT_EQ(player.progress.CumulativeHeroStats->TutorialVersion, c.now);
  }
}

TEST_F(LessonTest, EndingALessonReleasesAllThatItHolds) {
  const std::string takes = R"(
"Greedy"
  m_conditions
    CurrencyAmount Coin requiredAmount=1
  EnableDistrictBanner no
  EnableWelcomeBack no
  PauseTime yes
  BlockInput yes
  SetUserInput no
  SetTabOverride 1
  ToggleSuppliesDarkenatorVisibility yes
  DebugLog took
)";
  const std::string waits = "  WaitForSeconds 100\n", fails = "  WaitForBossChestAnimationComplete\n";
  struct Case {
    const char* what;
    std::string ending;
    void (*end)(LessonTest&);
  };
  for (const Case& c : std::initializer_list<Case>{
           {"its last step", "  SimpleCoroutine WaitForNextFrame\n", [](LessonTest&) {}},
           {"a new beginning", waits, [](LessonTest& t) { t.lessons->ResetTutorial("Greedy"); }},
           {"the cheat", waits, [](LessonTest& t) { t.lessons->Skip(); }},
           {"a new start of the game", waits, [](LessonTest& t) { t.lessons->object().setActive(false); }},
           {"a step that fails", fails, [](LessonTest& t) {
              // Destroy each LimitedTimeTaskPanel first: its update() uses DungeonHud->TaskPanel, which is
              // destroyed below.
              for (auto& offers : t.scene.root().findAllWithin<PlayerView::LimitedTimeTaskPanel>(true))
                offers->object().destroyNow();
              View::DungeonHud->TaskPanel->object().destroyNow();
            }}}) {
    player.progress.CompletedTutorials = {};
    player.wallet.setResourceAmount(data::ResourceType::Coin, 1);
    teach(takes + c.ending);
    frames(1);
    EXPECT_EQ(heard(), "took") << c.what;
    EXPECT_EQ(taken(), "banner welcome pause touch tab store rage ");
    // Without coins, the lesson's condition is false, so it does not begin again.
    player.wallet.setResourceAmount(data::ResourceType::Coin, 0);
    c.end(*this);
    frames(30);
    EXPECT_EQ(taken(), "") << c.what;
    EXPECT_FALSE(lessons->IsTutorialActive()) << c.what;
  }
  EXPECT_GT(loggedErrors("use of a PlayerView::TaskPanel that no longer exists"), 0);
}

TEST_F(LessonTest, AResetRestartsARunningLesson) {
  teach(R"(
"Long"
  WaitForEnemiesInRange
"Beside"  m_isContextual=yes
  DebugLog beside
  WaitForSeconds 100
)");
  frames(2);
  EXPECT_EQ(heard(), "beside");
  lessons->ResetTutorial("Beside");
  frames(2);
  EXPECT_EQ(heard(), "beside");
  lessons->ResetAll(false);
  frames(2);
  EXPECT_EQ(heard(), "beside");
}

// A lesson that counts as completed can still restrict taps, so it must count as active until its end.
TEST_F(LessonTest, ALessonThatCountsAsKnownStillRunsToItsEnd) {
  teach(R"(
"One"
  CompleteTutorial "One"
  ForceInputTarget BossButton waitTillActive=yes
)");
  frames(5);
  EXPECT_TRUE(knows("One"));
  EXPECT_TRUE(lessons->IsTutorialActive());
  EXPECT_TRUE(lessons->IsForcingUserInput());
}

TEST_F(LessonTest, SomeLessonsBeginDuringTheTransitionToTheirDistrict) {
  const std::string before = "\"Known\"\n\"Next\"  m_canTriggerAtEndOfDistrict=";
  const std::string known = "    TutorialCompleted \"Known\"\n";
  struct Case {
    std::string written;
    int district;
    bool toBoss, begins;
  };
  for (const Case& c : std::initializer_list<Case>{
           {"yes\n  m_conditions\n" + known + "    DistrictStarted 3\n", 1, false, true},
           {"yes\n  m_conditions\n" + known + "    DistrictStarted 3\n", 1, true, false},
           {"yes\n  m_conditions\n" + known + "    DistrictStarted 3\n", 0, false, false},
           {"yes\n  m_conditions\n    DistrictStarted 3\n", 1, false, false},
           {"no\n  m_conditions\n" + known + "    DistrictStarted 3\n", 1, false, false}}) {
    player.progress.CompletedTutorials = {"Known"};
    dungeon.Floor = c.district;
    teach(before + c.written + "  WaitForSeconds 1\n");
    GameLogic::flowEvents().FloorTransitionStarted(c.toBoss);
    EXPECT_EQ(lessons->IsTutorialActive(), c.begins) << c.written << c.district;
  }
}

TEST_F(LessonTest, TwoLessonsDoNotInterruptEachOthersSpeech) {
  data::localisation().Initialise("English");
  button<Button>("Shop");
  teach(R"(
"Main"
  WaitForSeconds 1
  ShowDialog NUF_DIALOGUE_DISTRICT_1_A bubble=Top progress=ForcedAction leaveOpen=yes
  WaitForSeconds 2
  ForceInputTarget Shop
  CloseDialog
"Beside"  m_isContextual=yes
  ShowDialog NUF_DIALOGUE_DISTRICT_2_A bubble=Top progress=ForcedAction leaveOpen=yes
  WaitForSeconds 2
  CloseDialog
)");
  std::map<std::string, double> seconds, blocked;
  for (int i = 0; i < 400 && !lessons->IsForcingUserInput(); ++i) {
    frames(1);
    const auto menu = menus->topmostActiveMenu();
    if (!menu) continue;
    const auto& text =
        static_cast<PlayerView::SpeechBubbleMenu&>(*menu).InstructionalBubble->m_dialogText->text;
    seconds[text] += 0.02;
    if (lessons->IsBlocking()) blocked[text] += 0.02;
  }
  EXPECT_GE(seconds[data::L("NUF_DIALOGUE_DISTRICT_1_A")], 2);
  EXPECT_GE(seconds[data::L("NUF_DIALOGUE_DISTRICT_2_A")], 2);
  EXPECT_EQ(blocked[data::L("NUF_DIALOGUE_DISTRICT_2_A")], 0) << "the lesson that waits must not block input";
  frames(5), tapWhereAsked(), frames(60);
  EXPECT_FALSE(lessons->IsTutorialActive());
}

// During a boss fight the task panel is out of sight. A lesson can show it, but only until the lesson ends.
TEST_F(LessonTest, ALessonShowsTheTaskPanelOnlyWhileItRuns) {
  const auto isShown = [&] {
    frames(30);
    return View::DungeonHud->TaskPanel->m_taskPanelVerticalGroup->rect->aside.x == 0;
  };
  dungeon.CurrentGameplayState = GameLogic::GameplayState::BOSS_FIGHT;
  teach("\"One\"\n  ShowTaskPanel\n  WaitForSeconds 2\n");
  EXPECT_TRUE(isShown());
  frames(100);
  EXPECT_TRUE(knows("One"));
  EXPECT_FALSE(isShown());
}

TEST_F(LessonTest, NoTapIsAskedForOnAnOpenTab) {
  auto& tab = button<Button>("Tab").object().add<PlayerView::GenericTabButton>();
  tab.m_activeToggle = tab.object().addChild("Open");
  for (const bool isOpen : {true, false}) {
    tab.m_activeToggle->setActive(isOpen);
    teach("\"One\"  m_saveOnComplete=no\n  ForceInputTarget Tab\n  DebugLog led\n");
    frames(20);
    EXPECT_EQ(heard(), isOpen ? "led" : "");
  }
  tapWhereAsked();
  frames(5);
  EXPECT_EQ(heard(), "led");
}

TEST_F(LessonTest, TheSideMenuStaysOpenWhileALessonPointsIntoIt) {
  auto& menu = *View::DungeonHud->object().findWithin<PlayerView::HamburgerUI>(true);
  // Enable the menu again: when it was first enabled, there was no touch input yet to which it could connect.
  menu.setEnabled(false);
  menu.setEnabled(true);
  for (const char* lesson : {"Enhance Monster 2", "Squad Perks"}) {
    player.progress.RunningTutorial = lesson;
    if (!menu.IsOpen()) menu._Open();
    press(), release();
    EXPECT_EQ(menu.IsOpen(), lesson == std::string_view("Enhance Monster 2"));
  }
}

// A held button buys again and again. It must stop when the lesson ends, even if the player still holds it.
TEST_F(LessonTest, AHeldButtonStopsBuyingWhenTheLessonEnds) {
  SceneObject& button = this->button<Button>("Shop").object();
  button.add<Image>();  // a button without an image receives no touches
  int bought = 0;
  auto& stats = player.squad.Stats;
  const auto buys = button.add<PlayerView::TurboClick>().OnClick.connect([&] {
    ++bought;
    stats.SetStatLevel(data::BaseStat::AttackDamage, stats.GetStatLevel(data::BaseStat::AttackDamage) + 1);
  });
  teach("\"One\"\n  ForceUpgradeStat Shop stat=Attack level=3\n");
  frames(10);
  press();
  frames(100);
  EXPECT_FALSE(lessons->IsTutorialActive());
  const int until = bought;
  EXPECT_GE(until, 2);
  frames(100);
  EXPECT_EQ(bought, until);
  release();
}

// A lesson that asks for a click must get one click, even from a player who presses the button for long.
TEST_F(LessonTest, ALessonThatAsksForAClickGetsOnlyOne) {
  auto& shop = this->button<Button>("Shop");
  shop.object().add<Image>();  // a button without an image receives no touches
  int repeated = 0, clicked = 0;
  const auto repeats = shop.object().add<PlayerView::TurboClick>().OnClick.connect([&] { ++repeated; });
  const auto clicks = shop.onClick.connect([&] { ++clicked; });
  teach("\"One\"\n  ForceInputTarget Shop\n");
  frames(10);
  press();
  frames(100);
  release();
  frames(10);
  EXPECT_FALSE(lessons->IsTutorialActive());
  EXPECT_EQ(repeated, 0);
  EXPECT_EQ(clicked, 1);
}

// The button that a lesson explains can be missing, for example because the player has already called the
// boss. The lesson must go on without it.
TEST_F(LessonTest, AStepWithoutItsButtonIsLeftOut) {
  auto& door = button<Button>("Shop");
  door.interactable = false;
  teach(R"(
"One"
  ShowDialog NUF_DIALOGUE_DISTRICT_1_A progress=ForcedAction leaveOpen=yes
  ForceInputTarget Shop
  ForceInputTarget Missing
  CloseDialog
  DebugLog over
)");
  frames(100);
  EXPECT_EQ(heard(), "over");
  EXPECT_TRUE(knows("One"));
  EXPECT_EQ(taken(), "");
}

// The second tap of a double tap would close again what the first has opened.
TEST_F(LessonTest, ADoubleTapCountsOnceForALesson) {
  auto& entry = button<Button>("Entry").object();
  entry.rect->aside = {300, 0};
  entry.setActive(false);
  auto& menu = button<Button>("Menu");
  menu.object().add<Image>();  // a button without an image receives no touches
  int taps = 0;
  const auto opens = menu.onClick.connect([&] { entry.setActive(++taps % 2 == 1); });
  teach(R"(
"One"
  ShowDialog NUF_DIALOGUE_DISTRICT_1_A progress=ForcedAction leaveOpen=yes
  WaitForSeconds 0.3
  ForceInputTarget Menu
  CloseDialog
  ForceInputTarget Entry
  DebugLog entered
)");
  while (!menus->IsInMenu()) frames(1);
  // The lesson does not point at the button yet, so taps on it do nothing.
  press(), release();
  EXPECT_EQ(taps, 0);
  while (!lessons->IsForcingUserInput()) frames(1);
  frames(5);
  press(), release(), frames(5), press(), release();
  EXPECT_EQ(taps, 1);
  while (!lessons->IsForcingUserInput()) frames(1);
  frames(5);
  tapWhereAsked(), frames(10);
  EXPECT_EQ(heard(), "entered");
}

TEST_F(LessonTest, TapsAreIgnoredBrieflyAfterEachLesson) {
  const auto isHeard = [&] { return View::System<PlayerView::InputSystem>->InputEnabled(); };
  teach("\"One\"\n  SimpleCoroutine WaitForNextFrame\n");
  while (!knows("One")) frames(1);
  EXPECT_FALSE(isHeard());
  frames(30);
  EXPECT_TRUE(isHeard());
}

// If the finger pointed at a button that does not react, the player could not go on.
TEST_F(LessonTest, LessonsPointOnlyAtButtonsThatReact) {
  struct Case {
    const char* what;
    void (*happens)(Button&);
  };
  const std::string lesson = "\"One\"\n  ForceInputTarget Shop\n  WaitForSeconds 100\n";
  for (const Case& c : std::initializer_list<Case>{{"tapped", [](Button&) {}},
                                                   {"not there", [](Button& b) { b.object().destroyNow(); }},
                                                   {"hidden", [](Button& b) { b.object().setActive(false); }},
                                                   {"too dear", [](Button& b) { b.interactable = false; }},
                                                   {"beyond the edge", [](Button& b) {
                                                      b.object().rect->aside = {2000, 0};
                                                    }}}) {
    // `isTooLate`: whether the button stops working only after the tutorial's finger points at it.
    for (const bool isTooLate : {false, true}) {
      const Ref<Button> target = button<Button>("Shop");
      const bool isTapped = c.what == std::string_view("tapped");
      player.progress.CompletedTutorials = {};
      teach(lesson);
      if (!isTooLate) c.happens(*target);
      frames(10);
      EXPECT_EQ(lessons->IsForcingUserInput(), isTapped || isTooLate) << c.what;
      if (isTooLate) c.happens(*target);
      if (isTapped) press(), release();
      frames(60);
      EXPECT_FALSE(lessons->IsForcingUserInput()) << c.what;
      EXPECT_TRUE(View::System<PlayerView::InputSystem>->InputEnabled()) << c.what;
      EXPECT_FALSE(View::System<PlayerView::TutorialFingerCanvas>->object().active()) << c.what;
      if (target) target->object().destroyNow();
    }
  }
}

// No monster can be switched during a skill. The player may have tapped that skill just before the lesson.
TEST_F(LessonTest, ALessonWaitsForTheEndOfASkillBeforeItTeachesToSwitchMonsters) {
  monster("gorilla");
  View::DungeonHud->RefreshMonsterHudButtons();
  const auto& time = *GameLogic::Binder::TimeSystem;
  for (const std::string words : {"", "  ShowDialog YES progress=ForcedAction leaveOpen=yes\n"}) {
    player.progress.CompletedTutorials = {};
    teach("\"One\"\n  SlowTime yes\n" + words +
          "  WaitForSeconds 0.2\n  ForceInputTarget MonsterSwapTarget2\n");
    frames(2);
    dino.IsExecutingSkill = true;
    frames(60);
    EXPECT_FALSE(time.tutorialSlowdownEnabled()) << "the skill would take a minute";
    EXPECT_FALSE(View::System<PlayerView::TutorialFingerCanvas>->object().active());
    EXPECT_FALSE(knows("One"));
    dino.IsExecutingSkill = false;
    frames(30);
    EXPECT_TRUE(time.tutorialSlowdownEnabled());
    EXPECT_TRUE(lessons->IsForcingUserInput());
    EXPECT_TRUE(View::System<PlayerView::TutorialFingerCanvas>->object().active());
  }
}

TEST_F(LessonTest, TheFingerPointsAtItsButtonFromTheFirstFrame) {
  button<Button>("Shop").object().rect->aside = {300, 0};
  const auto finger = View::System<PlayerView::TutorialFingerCanvas>;
  const auto seenAt = [&] { return nodeOf(finger->m_pulseImage->object()).matrix.origin.x; };
  teach("\"One\"\n  ForceInputTarget Shop\n");
  for (int i = 0; i < 30 && !finger->object().active(); ++i) frames(1);
  const float first = seenAt();
  frames(5);
  EXPECT_NEAR(first, seenAt(), 1);
}

// A lesson can point at something that is not a button. A tap on it must complete the lesson's step.
TEST_F(LessonTest, ATapOnTheTargetOfALessonCounts) {
  using Layer = PlayerView::InputSystem::Layer;
  auto& other = button<Button>("Other").object();
  auto& beside = View::System<PlayerView::TutorialSystem>->getInputCaptureState(Layer::ContextTutorial);
  button<PlayerView::TutorialInputTarget>("Picture");
  teach("\"One\"\n  ForceInputTarget Picture\n");
  frames(10);
  // While another lesson restricts taps, a tap on this lesson's target must not count.
  beside.setCapture(other, true);
  press(), release();
  EXPECT_TRUE(lessons->IsForcingUserInput());
  beside.release();
  press(), release();
  frames(5);
  EXPECT_FALSE(lessons->IsForcingUserInput());
}

TEST_F(LessonTest, AButtonOfALessonIsNoLongerPressedOnceTheAppIsPaused) {
  auto& shop = button<Button>("Shop");
  teach("\"One\"\n  ForceInputTarget Shop\n");
  frames(10);
  press();
  EXPECT_EQ(shop.state(), Selectable::State::Pressed);
  application().paused(true);
  frames(1);
  EXPECT_NE(shop.state(), Selectable::State::Pressed);
  EXPECT_TRUE(lessons->IsForcingUserInput()) << "the press must not count as a click";
}

// While a panel is open, lessons must not point at buttons of the fight: the panel can hide them. A popup can
// hide the panel's buttons in the same way.
TEST_F(LessonTest, LessonsPointAtNothingBehindAPanelOrPopup) {
  teach("");
  player.wallet.setResourceAmount(data::ResourceType::Coin, 1000);
  PlayerView::openAbove(PlayerView::menus::Squad{});
  frames(30);
  button<Button>("Shop");
  teach("\"One\"\n  ForceInputTarget Shop\n");
  frames(10);
  EXPECT_FALSE(lessons->IsForcingUserInput());
  teach("\"Two\"\n  ForceInputTarget SquadUpgradeButton\n");
  frames(10);
  EXPECT_TRUE(lessons->IsForcingUserInput());
  const auto shown = View::System<PlayerView::TutorialSystem>->getInputCaptureState({}).RectTm;
  EXPECT_EQ(shown, Ref<SceneObject>(PlayerView::GetTutorialTarget("SquadUpgradeButton")->Target()));

  PlayerView::openAbove(PlayerView::menus::Info{});
  frames(30);
  teach("\"Three\"\n  ForceInputTarget SquadUpgradeButton\n");
  frames(10);
  EXPECT_FALSE(lessons->IsForcingUserInput()) << "a popup covers the panel";
}

// A menu that hides the fight must not hide the lesson's finger.
TEST_F(LessonTest, TheFingerIsVisibleAboveAWholeScreen) {
  using PlayerView::openAbove, PlayerView::menus::Info;
  teach("");
  openAbove(Info{}), frames(30);  // creates the menu, so that the next line can change it
  menus->topmostActiveMenu()->hidesFight = true;
  menus->instantCloseAllMenus(), frames(5);
  button<Button>("Shop");
  teach("\"One\"\n  ForceInputTarget Shop\n");
  frames(10);
  openAbove(Info{}), frames(30);
  EXPECT_TRUE(positionOfVisibleObject("Hand"));
}

TEST_F(LessonTest, ALessonWaitsForAButtonThatAppearsLater) {
  teach(
      "\"One\"\n  SetUserInput no\n  ForceInputTarget Shop waitTillActive=yes "
      "resetInputAfterSetToActive=yes\n");
  frames(100);
  EXPECT_FALSE(View::System<PlayerView::InputSystem>->InputEnabled());
  int taps = 0;
  const auto counts = button<Button>("Shop").onClick.connect([&] { ++taps; });
  frames(40);
  press(), release();
  EXPECT_EQ(taps, 1);
  frames(5);
  EXPECT_TRUE(knows("One"));
}

TEST_F(LessonTest, EachLessonOfTheGameCanBeStoppedAnywhere) {
  teach("");
  player.progress.LastCompletedDistrict = 99;  // so that no lesson waits until a district is won
  for (auto& data : lessonsOfTheGame()) {
    for (const int frame : {10, 60, 300}) {
      TutorialLogic lesson(data);
      RoutineHandle playing = lessons->start(lesson.play());
      for (int i = 0; i < frame; ++i) i % 20 == 19 ? tapWhereAsked() : frames(1);
      const auto* step = lesson.CurrentAction();
      lesson.TidyUp();
      playing.stop();
      frames(30);
      EXPECT_EQ(taken(), "") << data.m_cachedName << ": " << (step ? step->kind.print() : "over");
      menus->instantCloseAllMenus();
      frames(5);
    }
  }
}

// Each lesson must end, even if some of the buttons that the player must tap are missing.
TEST_F(LessonTest, EachLessonOfTheGameCanBeFinished) {
  teach("");
  player.progress.LastCompletedDistrict = 99;  // so that no lesson waits until a district is won
  const auto file = lessonsOfTheGame();
  // If a button is missing, the lesson skips its step, and must not wait for the menu that this button opens.
  for (const bool hasEveryButton : {false, true}) {
    for (auto& data : file) {
      std::vector<std::string> missing;
      for (auto& step : data.m_actions) {
        const auto* forced = hasEveryButton ? step.as<ForceInputTargetAction>() : nullptr;
        if (forced && !PlayerView::GetTutorialTarget(forced->what)) button<Button>(forced->what);
      }
      TutorialLogic lesson(data);
      RoutineHandle playing = lessons->start(lesson.play());
      for (int i = 0; i < 3000 && playing.running(); ++i) {
        const auto* step = lesson.CurrentAction();
        const bool mayLeave = step && step->as<WaitForAllMenusClosedAction>();
        if (i % 20 == 0) mayLeave ? void(menus->instantCloseAllMenus()) : tapWhereAsked();
        frames(1);
      }
      EXPECT_FALSE(playing.running()) << lesson.TutorialId() << ": "
                                      << (lesson.CurrentAction() ? lesson.CurrentAction()->kind.print() : "");
      playing.stop();
      lesson.TidyUp();
      void(menus->instantCloseAllMenus());  // closes menus that the lesson has left open
    }
  }
}
