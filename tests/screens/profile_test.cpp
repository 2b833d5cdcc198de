// Tests of the screen of one monster: its buttons, pages, purchases and animations.
#include "screens/monsters/profile.h"

#include "../view/menu_fight.h"
#include "data/characters/monsters.h"
#include "data/enums/audio_source_type.h"
#include "data/enums/feature_type.h"
#include "data/enums/menu_type.h"
#include "data/enums/potion_type.h"
#include "data/localisation/localisation.h"
#include "data/localisation/localisation_utility.h"
#include "engine/content/scenes.h"
#include "online/game/online_service_manager.h"
#include "online/packets.h"
#include "player/commands/deal.h"
#include "player/commands/resources.h"
#include "player/events/collection_events.h"
#include "player/events/player_events.h"
#include "player/monsters/monster_utils.h"
#include "player/profile/feature_locker.h"
#include "ui/news/badge_system.h"
#include "ui/openings/popups.h"
#include "view/audio/audio_system.h"
#include "view/profile/character_profile.h"
#include "view/profile/monster_stage.h"

namespace PlayerView {
namespace {
using data::EvoMaterialType, data::MenuType;
using State = SuperButton::ButtonState;

struct ProfileTest : testing::Test, MenuFight {
  GameLogic::CharacterInstance& dino = monster("dino");
  GameLogic::MonsterInstanceData& data = *dino.MonsterInstanceData;

  ProfileTest() {
    GameLogic::Binder::FeatureLocker = std::make_shared<GameLogic::FeatureLocker>();
    GameLogic::Binder::FeatureLocker->UnlockAll();
    View::System<BadgeSystem> = make<BadgeSystem>();
    ::data::localisation().Initialise("English");
    player.progress.Rank = 5;
  }
  ~ProfileTest() override {
    menus->instantCloseAllMenus();
    frames(3);
    GameLogic::Binder::FeatureLocker = {};
  }

  MonsterProfilePanel& open() {
    openAbove(menus::MonsterProfile{.monster = data});
    settled();
    return dynamic_cast<MonsterProfilePanel&>(*menus->topmostActiveMenu()->activeContentObject());
  }
  void close() {
    menus->returnToPreviousMenu(true);
    settled();
  }
  static SuperButton& button(MonsterProfilePanel& panel, const char* name) {
    return *panel.object().findDescendant(name)->findHere<SuperButton>();
  }
};

TEST_F(ProfileTest, AMonstersLevelIsLimitedByThePlayersRank) {
  using enum LevelUpLook::State;
  player.wallet.setPotionAmount(::data::PotionType::Xp, 0);
  EXPECT_EQ(levelUpLook(data).state, TooDear);
  player.wallet.setPotionAmount(::data::PotionType::Xp, 99);
  EXPECT_EQ(levelUpLook(data).state, Ready);
  data.Level = 3;
  EXPECT_EQ(levelUpLook(data).state, Ready);
  data.Level = 4;
  EXPECT_EQ(levelUpLook(data).state, Capped);
  data.Level = 100000;
  EXPECT_EQ(levelUpLook(data).state, Last);
  GameLogic::Binder::FeatureLocker = std::make_shared<GameLogic::FeatureLocker>();
  EXPECT_EQ(levelUpLook(data).state, Locked);
}

TEST_F(ProfileTest, TheGrowthButtonEnhancesEvolvesOrOpensTheWorkshop) {
  auto& panel = open();
  SuperButton& grows = button(panel, "m_button");
  EXPECT_EQ(grows.State(), State::Standard);
  EXPECT_EQ(grows.Label(), ::data::L("UI_PROMPT_CRAFT"));
  GameLogic::CmdGainEvoMaterials("dino", EvoMaterialType::Common, 10);
  frames(3);
  EXPECT_EQ(grows.State(), State::CTA);
  EXPECT_EQ(grows.Label(), ::data::LI("UI_PROMPT_MULTI_ENHANCE", "mat_common_icon", 4, 10));
  GameLogic::CmdGainEvoMaterials("dino", EvoMaterialType::Common, 90);
  frames(3);
  EXPECT_EQ(grows.Label(), ::data::LI("UI_PROMPT_EVOLVE", "mat_common_icon", 20));
  data.SetEvoLevel(5);
  panel.onRefresh();
  EXPECT_FALSE(grows.object().isSwitchedOn()) << "there is no further evolution";
}

// There is no server in this test, so each request is refused.
TEST_F(ProfileTest, ARefusedEvolutionLeavesEverythingAsItWas) {
  GameLogic::CmdGainEvoMaterials("dino", EvoMaterialType::Common, 20);
  auto& panel = open();
  for (int taps = 0; taps < 2; ++taps) {
    panel.m_evoPanel->_OnClick();
    frames(5);
    EXPECT_FALSE(scenesIn(scene).findLoaded("MonsterEvoTest"));
    EXPECT_FALSE(panel.OngoingAnimation());
    EXPECT_EQ(player.wallet.GetMonsterEvoMaterials("dino", EvoMaterialType::Common), 20);
    EXPECT_EQ(button(panel, "m_button").State(), State::CTA);
  }
}

TEST_F(ProfileTest, TheMonsterProfileStaysOpenDuringAPurchase) {
  open();
  {
    const GameLogic::Deal deal;
    frames(3);
    EXPECT_FALSE(App::Binder::Touch->reacts);
    App::Binder::BackKey.press();
    settled();
    EXPECT_EQ(menus->topmostActiveMenuType(), MenuType::MonsterProfile);
  }
  frames(3);
  EXPECT_TRUE(App::Binder::Touch->reacts);
  App::Binder::BackKey.press();
  settled();
  EXPECT_FALSE(menus->IsInMenu());
}

namespace {
// A profile with a server that confirms each purchase after `delay` seconds.
struct LevelUpTest : ProfileTest {
  double delay = 0;
  bool serverAgrees = true;
  std::vector<std::pair<double, std::function<void()>>> answers;  // each with the time when it arrives
  online::ConnectionConfig connection = online::connectionWithNewKeys("http://server");
  online::Transport transport{[this](const HttpRequest& request, const online::Reply& reply) {
    const bool isLevel = request.address.ends_with("/level");
    const std::string body =
        serverAgrees ? writePacket(isLevel ? online::packets::LevelMonster : online::packets::EnhanceMonster,
                                   {.Successful = true, .Rewards = {}})
                     : writePacket(online::packets::ErrorMessage, {"no", online::ErrorCode::Unknown});
    answers.emplace_back(clock.unscaledTime + delay, [=] {
      reply({.status = 200,
             .headers = {{"Content-Type", std::string(online::packetContentType)}},
             .body = body});
    });
  }};
  online::OnlineServiceManager& manager =
      online::OnlineServiceManager::create(scene.root(), transport, connection);
  MonsterProfilePanel& panel = open();

  LevelUpTest() {
    GameLogic::Binder::OnlineServiceManager = &manager;
    player.progress.Rank = 40;
    data.Level = 0;
    snacks(100'000);
    panel.onRefresh();
  }
  ~LevelUpTest() override { GameLogic::Binder::OnlineServiceManager = {}; }

  void snacks(int count) {
    player.wallet.setPotionAmount(::data::PotionType::Xp, count);
    GameLogic::playerEvents().PotionsGained(::data::PotionType::Xp, 0);
  }
  void pass(double seconds) {
    for (const double end = clock.unscaledTime + seconds; clock.unscaledTime < end; frames(1)) {
      while (!answers.empty() && answers.front().first <= clock.unscaledTime) {
        const auto arrive = answers.front().second;
        answers.erase(answers.begin());
        arrive();
      }
      transport.update();
    }
  }
  // Taps the button, with `pace` seconds from one tap to the next. The finger stays down for a tenth of a
  // second at most: if it stays longer, the button clicks again and again.
  void tap(int times, double pace, const char* name = "m_levelUpButton") {
    for (int i = 0; i < times; ++i) {
      const Vector2 place = pixelsOf(button(panel, name).object()).centre();
      const double down = std::min(pace / 2, 0.1);
      input().pressed(place);
      pass(down);
      input().released(place);
      pass(pace - down);
    }
  }
};
}  // namespace

TEST_F(LevelUpTest, ATapDuringALevelUpBuysNothing) {
  tap(1, 0.2);
  EXPECT_EQ(data.Level, 1);
  EXPECT_TRUE(panel.OngoingAnimation());
  EXPECT_FALSE(panel.m_arrowsContainer->isSwitchedOn());
  tap(1, 0.2);
  EXPECT_EQ(data.Level, 1);
  pass(0.6);
  EXPECT_FALSE(panel.OngoingAnimation());
  tap(1, 0.2);
  EXPECT_EQ(data.Level, 2);
}

TEST_F(LevelUpTest, CalmTapsBuyALevelEachAlsoOnASlowNetwork) {
  for (const double answersAfter : {0.0, 0.05, 0.7}) {
    delay = answersAfter;
    data.Level = 0;
    panel.onRefresh();
    tap(3, 2);
    EXPECT_EQ(data.Level, 3) << "answers after " << delay << " s";
  }
}

TEST_F(LevelUpTest, TapsBuyNoMoreThanPossible) {
  delay = 0.3;
  const auto price = [](int level) { return GameLogic::MonsterUtils::GetXpRequiredForMonsterLevel(level); };
  snacks(price(1) + price(2));
  tap(4, 2);
  EXPECT_EQ(data.Level, 2) << "the snacks are used up";
  snacks(100'000);
  data.Level = player.progress.Rank - 3;
  panel.onRefresh();
  tap(4, 2);
  EXPECT_EQ(data.Level, player.progress.Rank - 1) << "the rank allows no higher level";

  data.Level = 5;
  panel.onRefresh();
  serverAgrees = false;
  tap(2, 2);
  EXPECT_EQ(data.Level, 5) << "the server has refused";
}

TEST_F(LevelUpTest, TheProfileCanCloseWhileALevelIsBought) {
  delay = 0.5;
  tap(1, 0.05);
  App::Binder::BackKey.press();
  pass(0.2);
  EXPECT_FALSE(menus->IsInMenu()) << "the player must not have to wait for the server";
  pass(3);
  EXPECT_EQ(data.Level, 1);
}

TEST_F(ProfileTest, TheMonsterReturnsToItsProfileAfterASummon) {
  auto& panel = open();
  openAbove(menus::MonsterCraft{.monster = data});
  settled();
  openAbove(menus::Info{.title = "Summon"});
  settled();
  CharacterProfile3DHandler::of(scene).Show(CharacterProfile3DHandler::ProfileType::GachaSequence).release();
  EXPECT_FALSE(panel.Stage().CharacterView());
  GameLogic::collectionEvents().MonsterLevelUp(data);  // the server answers late
  EXPECT_FALSE(panel.OngoingAnimation());
  close();
  EXPECT_EQ(menus->topmostActiveMenuType(), MenuType::MonsterCraft);
  EXPECT_TRUE(panel.Stage().CharacterView());
}

TEST_F(ProfileTest, AnEvolutionsCeremonyEndsHoweverItIsLeft) {
  auto& panel = open();
  const auto grows = [&] {
    data.EvoLevelUp();
    GameLogic::collectionEvents().MonsterEvoTierUp(data, {});
  };
  const auto street = [&] { return scenesIn(scene).findLoaded("MonsterEvoTest"); };
  grows();
  EXPECT_TRUE(panel.OngoingAnimation());
  frames(120);
  EXPECT_TRUE(street());
  frames(60 * 11);
  EXPECT_FALSE(street());
  EXPECT_FALSE(panel.OngoingAnimation()) << "without rewards it ends by itself";

  grows();
  frames(10);
  EXPECT_FALSE(panel.onCloseButtonClicked() == false) << "the close button does not interrupt the ceremony";
  panel.onBackButtonClicked();  // skips to the end of the evolution, when the monster has its new size
  frames(10);
  EXPECT_TRUE(street());
  panel.onBackButtonClicked();  // skips the rest of the scene that shows the evolution
  frames(10);
  EXPECT_FALSE(street());
  EXPECT_FALSE(panel.OngoingAnimation());

  grows();
  frames(120);
  menus->instantCloseAllMenus();
  frames(5);
  EXPECT_FALSE(street()) << "a ceremony that is interrupted leaves no scene";
  EXPECT_TRUE(View::RoomView->RoomCamera->MainCamera->isEnabled());
  EXPECT_FALSE(open().OngoingAnimation());
  close();
}

TEST_F(ProfileTest, TheMusicStopsOnlyWhenTheFanfareOfAnEvolutionBegins) {
  auto& panel = open();
  const auto isSilent = [] {
    return View::AudioSystem->GetTargetMusic() == ::data::AudioSourceType::UNSPECIFIED;
  };
  const auto grows = [&] {
    data.EvoLevelUp();
    GameLogic::collectionEvents().MonsterEvoTierUp(data, {});
    frames(10);
    EXPECT_FALSE(isSilent());
  };
  grows();
  frames(180);
  EXPECT_TRUE(isSilent());
  panel.onBackButtonClicked();
  panel.onBackButtonClicked();
  frames(10);
  EXPECT_FALSE(isSilent());
  grows();
  panel.onBackButtonClicked();
  frames(10);
  EXPECT_FALSE(isSilent()) << "the fanfare has been skipped";
}

TEST_F(ProfileTest, TheBackKeySkipsTheLevelUpAnimation) {
  auto& panel = open();
  const auto up = [&] {
    data.LevelUp();
    GameLogic::collectionEvents().MonsterLevelUp(data);
  };
  const auto& level = *panel.object().findDescendant("m_monsterLevelGroup")->findWithin<SmartText>();
  data.Level = 0;
  panel.onRefresh();
  up();
  frames(5);
  EXPECT_EQ(level.text, ::data::L("MONSTER_LVL", 1)) << "the level changes at the end of the animation";
  panel.onBackButtonClicked();
  EXPECT_EQ(level.text, ::data::L("MONSTER_LVL", 2));
  EXPECT_FALSE(panel.onBackButtonClicked()) << "without an animation the key closes the screen";
  up();
  frames(120);
  EXPECT_EQ(level.text, ::data::L("MONSTER_LVL", 3));
  EXPECT_FALSE(panel.OngoingAnimation());
  up();
  frames(5);
  EXPECT_TRUE(panel.onCloseButtonClicked()) << "the screen stays open during an animation";
  EXPECT_TRUE(panel.OngoingAnimation());
}

TEST_F(ProfileTest, ProfilesFollowEachOtherByFamily) {
  auto& all = player.collection.MonsterCollection;
  for (const auto* id : {"rabbit", "dragon"}) {
    all.emplace_back(*GameLogic::tableRow<::data::MonsterDatabase>(id)).Summon();
  }
  auto& panel = open();
  const auto& pages = panel.m_overviewPanel;
  int backwards = 0;
  for (size_t i = 0; i < all.size(); ++i) {
    const std::string family = panel.InspectedData()->Category();
    pages->_GetNextMonster(1);
    backwards += panel.InspectedData()->Category() < family;
  }
  EXPECT_EQ(panel.InspectedData()->Id(), "dino") << "the last page is followed by the first one";
  EXPECT_EQ(backwards, 1) << "families come in order";
  pages->_GetNextMonster(-1);
  pages->_GetNextMonster(1);
  EXPECT_EQ(panel.InspectedData()->Id(), "dino");
}
}  // namespace
}  // namespace PlayerView
