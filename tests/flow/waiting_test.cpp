// Tests what happens between two fights, such as news, cheers and revivals.

#include "../view/menu_fight.h"
#include "core/root/splash.h"
#include "data/characters/pets.h"
#include "data/enums/menu_type.h"
#include "data/enums/perk_type.h"
#include "data/enums/potion_type.h"
#include "data/localisation/localisation.h"
#include "data/localisation/localisation_utility.h"
#include "data/looks/sounds.h"
#include "engine/content/resources.h"
#include "engine/formats/utf8.h"
#include "fight/combat/berserk_system.h"
#include "fight/combat/death.h"
#include "fight/commands/gameplay.h"
#include "fight/commands/skills.h"
#include "fight/dungeon/boss_fight.h"
#include "fight/events/flow_events.h"
#include "fight/events/skill_events.h"
#include "flow/transition_system.h"
#include "online/server_error_popup.h"
#include "player/events/gameplay_events.h"
#include "player/events/player_events.h"
#include "screens/adventure/welcome_back_popup.h"
#include "ui/hud/combat_text.h"
#include "ui/hud/dungeon_hud.h"
#include "ui/news/announcement_system.h"
#include "ui/openings/ceremonies.h"
#include "ui/openings/popups.h"
#include "ui/stage/district_transition_effect.h"
#include "ui/stage/screen_transition_effect.h"
#include "ui/stage/stage_screen.h"
#include "view/audio/audio_system.h"

namespace PlayerView {
namespace {
using data::MenuType, data::PotionType, GameLogic::GameplayState;

struct WaitingTest : testing::Test, MenuFight {
  GameLogic::CharacterInstance& dino = monster("dino");

  WaitingTest() {
    View::System<AnnouncementSystem> = make<AnnouncementSystem>();
    View::System<TransitionSystem> = make<TransitionSystem>();
    View::System<StageScreen> = screen<StageScreen>("Hud/StageScreen");
    View::System<DistrictTransitionEffect> =
        screen<DistrictTransitionEffect>("ScreenTransitions/DistrictTransitionEffect");
    View::System<ScreenTransitionEffect> =
        screen<ScreenTransitionEffect>("ScreenTransitions/ScreenTransitionEffect");
    bystander();
  }
  template <class T>
  Ref<T> screen(const std::string& name) {
    return resources().instantiate("Prefabs/UI/" + name, scene.root())->template findHere<T>();
  }
  MenuType menu() const { return menus->topmostActiveMenuType(); }

  void loseTo(bool boss, int framesAfter = 150) {
    room.MainBossSummoned = boss;
    room.EndCondition = GameLogic::RoomEndCondition::FAIL;
    hit(dino, 1e9);
    GameLogic::gameplayEvents().RoomCompleted(&room);
    frames(framesAfter);
  }
  // Taps the button on the panel about the defeat, and waits for the popup.
  void openRevivalPopup() {
    SceneObject& button = *View::System<StageScreen>->m_reviveButton;
    until([&] { return button.active(); });
    button.findHere<Button>()->handleClick();
    until([&] { return menu() == MenuType::MiniPopupMenu; });
    settled();
  }
  GameLogic::CharacterInstance& beginBossFight() {
    auto& boss = defender({0, 0, 7}, "gorilla_boss");
    boss.IsBoss = room.MainBossSummoned = true;
    View::RoomView->RoomCamera->VirtualCameraController->Initialise();
    View::RoomView->RoomCamera->VirtualCameraController->InitialiseBossFightTargets();
    return boss;
  }
  void prepareFrenzy() {
    using Flames = BerserkDistrictTransitionEffect;
    View::System<Flames> = screen<Flames>("ScreenTransitions/BerserkBossTransitionEffect");
    GameLogic::Binder::BerserkSystem->setEnabled(false);  // so that the frenzy does not end
  }
  // Lets the district have a boss that has not come yet.
  void prepareBoss() {
    prepareFrenzy();
    dungeon.BossId = "gorilla_boss";
    room.CharacterSpawnpoints = {{.WorldPt = {0, 0, 12}, .IsBoss = true}};
    View::RoomView->RoomCamera->VirtualCameraController->Initialise();
    frames(60);
  }
  void prepareBossInFrenzy() {
    prepareBoss();
    player.squad.BerserkActive = true;
  }
};
}  // namespace

// A new district waits for unread news. A frenzy must end the wait: it disables input, and then no news can
// open.
TEST_F(WaitingTest, AFrenzyStartsADistrictThatWaitsForUnreadNews) {
  const Token news = View::System<AnnouncementSystem>->addNewsSource(
      News::WelcomeBack, [] { return true; }, [] {});
  GameLogic::CmdChangeGameplayState(GameplayState::START_CEREMONY_STEP2);
  frames(100);
  EXPECT_EQ(dungeon.CurrentGameplayState, GameplayState::START_CEREMONY_STEP2);
  GameLogic::gameplayEvents().BerserkStart();
  frames(10);
  EXPECT_EQ(dungeon.CurrentGameplayState, GameplayState::ACTION);
}

// The next district waits while a prize is shown: a frenzy there would disable input, and the prize could not
// be closed.
TEST_F(WaitingTest, ADistrictWaitsUntilAPrizeHasBeenSeen) {
  Token prize = View::System<AnnouncementSystem>->rewardShowing.hold();
  GameLogic::CmdChangeGameplayState(GameplayState::START_CEREMONY_STEP2);
  frames(100);
  EXPECT_EQ(dungeon.CurrentGameplayState, GameplayState::START_CEREMONY_STEP2);
  prize.release();
  frames(10);
  EXPECT_EQ(dungeon.CurrentGameplayState, GameplayState::ACTION);
}

// News can pause the game, and so stop a cutscene. Input is off until the cutscene ends, so the player could
// never close the news.
TEST_F(WaitingTest, NewsWaitForTheEndOfACutscene) {
  Token scene = View::System<InputSystem>->disable(InputSystem::Layer::GameplayTransition);
  openMenuWhenFree(menus::Info{.title = "News"});
  frames(100);
  EXPECT_EQ(menu(), MenuType::NONE);
  scene.release();
  frames(100);
  EXPECT_EQ(menu(), MenuType::ThinPopupMenu2);
}

TEST_F(WaitingTest, ADistrictReloadsOnlyWhenTheStreetIsVisible) {
  GameLogic::CmdChangeGameplayState(GameplayState::ACTION);
  // Stop drawing the street, as when another 3D scene covers it. `false` leaves the sun on.
  View::RoomView->HideRoomCamera(false);
  GameLogic::flowEvents().DungeonReloadRequested();
  frames(100);
  EXPECT_EQ(dungeon.CurrentGameplayState, GameplayState::ACTION);
  EXPECT_TRUE(View::RoomView->IsHidden());
  View::RoomView->ShowRoomCamera();
  frames(2);
  EXPECT_EQ(dungeon.CurrentGameplayState, GameplayState::WAITING);
}

// If the squad falls while its frenzy ends, defeat and frenzy both request a new start of the district.
TEST_F(WaitingTest, TwoRequestsForANewDistrictStartItOnce) {
  int begun = 0;
  const auto hears = GameLogic::gameplayEvents().GameplayStateChanged.connect(
      [&](GameplayState, GameplayState to) { begun += to == GameplayState::WAITING; });
  for (int defeat = 1; defeat <= 2; ++defeat) {
    for (int asks = 0; asks < 2; ++asks) GameLogic::flowEvents().DungeonReloadRequested();
    frames(200);
    EXPECT_EQ(begun, defeat);
  }
}

TEST_F(WaitingTest, AFrenzyClosesAScreenThatPausesTheGame) {
  openMenuWhenFree(menus::WelcomeBack{});
  frames(100);
  ASSERT_EQ(menu(), MenuType::WelcomeBack);
  GameLogic::gameplayEvents().BerserkStart();
  GameLogic::flowEvents().DungeonReloadRequested();
  frames(2);
  EXPECT_EQ(menu(), MenuType::NONE);
}

TEST_F(WaitingTest, AnOpenWelcomeScreenShowsNewEarnings) {
  auto& earned = player.shop.UnshownEarnings;
  earned = {.NumMinionKills = 3, .PassiveCoinReward = 100};
  openMenuWhenFree(menus::WelcomeBack{});
  frames(100);
  const auto& news = *menus->topmostActiveMenu()->object().findWithin<WelcomeBackPopup>();
  EXPECT_TRUE(news.m_rewardQuantity->text.ends_with("+100"));
  earned.PassiveCoinReward += 250;
  GameLogic::playerEvents().PassiveProgress({.minionKills = 7});
  frames(2);
  EXPECT_TRUE(news.m_rewardQuantity->text.ends_with("+350")) << news.m_rewardQuantity->text;
}

TEST_F(WaitingTest, MonsterAndPetComeIntoTheStreetWhenTheGameStarts) {
  struct Curtain : App::ISplash {
    RoutineHandle AnimateHide() override { return {}; }
  };
  player.collection.PetCollection.emplace_back(*kind("comet")->PetData);
  GameLogic::Binder::CharacterSpawningSystem->refreshPetSummons();
  using Flames = BerserkDistrictTransitionEffect;
  View::System<Flames> = screen<Flames>("ScreenTransitions/BerserkBossTransitionEffect");
  App::Binder::Splash = make<Curtain>();
  dungeon.Floor = 5;
  GameLogic::CmdChangeGameplayState(GameplayState::START_CEREMONY_STEP1);
  frames(2);
  const SceneObject &body = dino.PhysicsBody->object(), &pet = player.squad.ActivePet->PhysicsBody->object();
  EXPECT_FALSE(pet.active());
  until([&] { return dungeon.CurrentGameplayState == GameplayState::ACTION; });
  EXPECT_TRUE(body.active());
  EXPECT_TRUE(pet.active());
  App::Binder::Splash = {};
}

TEST_F(WaitingTest, ABossArrivesInASceneAndTheSquadIsHealedAndRevived) {
  auto& moth = monster("moth");
  prepareBoss();
  hit(dino, dino.CurrentHp / 2);
  hit(moth, 1e9);
  ASSERT_TRUE(moth.IsDead && dino.CurrentHp < dino.MaxLife());
  const double called = scene.clock.unscaledTime;
  GameLogic::CmdChangeGameplayState(GameplayState::BOSS_START);
  until([&] { return dungeon.CurrentGameplayState == GameplayState::BOSS_FIGHT; });
  EXPECT_GT(scene.clock.unscaledTime, called + 2) << "the player sees the boss arrive";
  EXPECT_FALSE(moth.IsDead);
  EXPECT_EQ(dino.CurrentHp, dino.MaxLife());
}

TEST_F(WaitingTest, InAFrenzyTheCameraJumpsToTheBossBehindTheJaws) {
  auto& camera = *View::RoomView->RoomCamera->VirtualCameraController;
  prepareBossInFrenzy();
  GameLogic::CmdChangeGameplayState(GameplayState::BOSS_START);
  until([&] { return camera.ActiveVirtualCamera() == camera.m_bossFightCamera; });
  EXPECT_FALSE(camera.m_viewrigBrain->blending());
  EXPECT_FALSE(View::System<BerserkDistrictTransitionEffect>->IsHidden());
}

// The parameter says in which frame the boss comes. The player's tap opens a screen in frame 3.
struct ScreenAndBossTest : WaitingTest, testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(BeforeAndAfterTheTap, ScreenAndBossTest, testing::Range(0, 7));

TEST_P(ScreenAndBossTest, InAFrenzyNoBossFightsBehindAnOpenScreen) {
  prepareBossInFrenzy();
  const auto opens =
      App::Binder::Touch->tapped.connect([](const Gesture&) { openAbove(menus::Info{.title = "one"}); });
  for (int frame = 0; frame < 7; ++frame) {
    if (frame == GetParam()) GameLogic::CmdChangeGameplayState(GameplayState::BOSS_START);
    if (frame == 0) input().pressed(Vector2{9, 9});
    if (frame == 3) input().released(Vector2{9, 9});
    frames(1);
  }
  frames(100);
  const bool waits = dungeon.CurrentGameplayState == GameplayState::BOSS_START;
  EXPECT_EQ(waits, menus->IsInMenu());
  menus->returnToPreviousMenu(false);
  until([&] { return dungeon.CurrentGameplayState != GameplayState::BOSS_START; });
}

TEST_F(WaitingTest, ARevivePotionIsOfferedWhenABossHasWon) {
  auto& wallet = player.wallet;
  auto& moth = monster("moth");
  SceneObject& itsBody = moth.PhysicsBody->object();
  wallet.setPotionAmount(PotionType::Revive, 1);
  int resets = 0;
  const auto hold = GameLogic::skillEvents().SkillCooldownsReset.connect([&] { ++resets; });
  hit(moth, 1e9);
  itsBody.setActive(false);  // this monster fell earlier and has left the street
  loseTo(true);
  openRevivalPopup();
  auto& offer = *menus->topmostActiveMenu()->activeContentObject();
  EXPECT_TRUE(offer.onCloseButtonClicked() && offer.onBackButtonClicked());
  frames(50);
  EXPECT_EQ(menu(), MenuType::MiniPopupMenu) << "only the main button closes the popup";
  offer.onMainButtonClicked();
  frames(50);
  EXPECT_EQ(menu(), MenuType::NONE);
  EXPECT_FALSE(dino.IsDead);
  EXPECT_EQ(resets, 1) << "a revival makes all skills ready";
  EXPECT_TRUE(itsBody.isSwitchedOn()) << "a revival brings back the whole squad";
  EXPECT_EQ(wallet.getPotionAmount(PotionType::Revive), 0);
}

TEST_F(WaitingTest, TheDistrictBeginsAnewIfThePlayerKeepsHisRevivePotion) {
  player.wallet.setPotionAmount(PotionType::Revive, 1);
  loseTo(true);
  until([&] { return !dino.IsDead && dungeon.CurrentGameplayState == GameplayState::ACTION; });
  EXPECT_EQ(menu(), MenuType::NONE);
  EXPECT_EQ(player.wallet.getPotionAmount(PotionType::Revive), 1);
}

// The end of a frenzy restarts the district, also while the player is still asked.
TEST_F(WaitingTest, ARevivalCostsNothingAfterTheDistrictHasBegunAnew) {
  player.wallet.setPotionAmount(PotionType::Revive, 1);
  loseTo(true);
  openRevivalPopup();
  GameLogic::flowEvents().DungeonReloadRequested();
  menus->topmostActiveMenu()->activeContentObject()->onMainButtonClicked();
  frames(200);
  EXPECT_FALSE(dino.IsDead);
  EXPECT_EQ(player.wallet.getPotionAmount(PotionType::Revive), 1);
}

TEST_F(WaitingTest, ADefeatDoesNotEndAFrenzyThatBeginsAfterIt) {
  prepareFrenzy();
  loseTo(false, 10);
  player.squad.BerserkActive = true;
  until([&] { return !dino.IsDead && dungeon.CurrentGameplayState == GameplayState::ACTION; });
  EXPECT_TRUE(player.squad.BerserkActive);
}

TEST_F(WaitingTest, ASecondChanceIsAnnouncedWhereTheMonsterFell) {
  wear({{data::PerkType::SecondChance, 0.5f}});
  loseTo(true, 1);
  until([&] {
    const auto texts = View::DungeonHud->m_worldMarks->findAllWithin<CombatTextIngame>();
    return std::ranges::any_of(texts, [said = upperCase(data::L("COMBAT_TEXT_SECOND_CHANCE"))](auto& one) {
      return one->MainText->text == said;
    });
  });
  until([&] { return dungeon.CurrentGameplayState == GameplayState::ACTION; });
  loseTo(true);
  EXPECT_TRUE(dino.IsDead) << "there is no third chance";
}

TEST_F(WaitingTest, TheWholeJingleOfADefeatIsHeardOnceInEachDistrict) {
  const auto isHeard = [](std::string_view jingle) {
    return View::AudioSystem->numberOfSfxAudioSourcePlaying(data::soundNamed(jingle)) > 0;
  };
  for (const bool isFirst : {true, false, false, true}) {
    if (isFirst) ++dungeon.Floor;
    beginBossFight();
    loseTo(true, 10);
    EXPECT_EQ(isHeard("Music_JingleDefeat"), isFirst);
    EXPECT_EQ(isHeard("Music_JingleDefeatAgain"), !isFirst);
    until([&] {
      return !dino.IsDead && dungeon.CurrentGameplayState == GameplayState::ACTION &&
             !isHeard("Music_JingleDefeat");
    });
  }
  ++dungeon.Floor;
  loseTo(false, 10);
  EXPECT_TRUE(isHeard("Music_JingleDefeatAgain")) << "defeats in streets are too short for the whole jingle";
}

TEST_F(WaitingTest, NoRevivalIsOfferedWithoutAPotionOrABoss) {
  for (const bool toBoss : {true, false}) {
    loseTo(toBoss, 100);
    EXPECT_FALSE(View::System<StageScreen>->m_reviveButton->active());
    player.wallet.setPotionAmount(PotionType::Revive, 2);
    until([&] { return !dino.IsDead && dungeon.CurrentGameplayState == GameplayState::ACTION; });
  }
}
}  // namespace PlayerView
