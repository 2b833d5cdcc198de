// Tests of the panels that slide in over the lower half of the fight.
#include <algorithm>
#include <cmath>
#include <iterator>

#include "../view/menu_fight.h"
#include "data/config/app.h"
#include "data/economy/prestige.h"
#include "data/economy/squad.h"
#include "data/enums/audio_source_type.h"
#include "data/enums/feature_type.h"
#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "data/enums/potion_type.h"
#include "data/enums/resource_type.h"
#include "data/localisation/localisation.h"
#include "data/localisation/localisation_utility.h"
#include "engine/screens/rect.h"
#include "fight/combat/berserk_system.h"
#include "fight/commands/profile.h"
#include "fight/squad/squad_perk_system.h"
#include "flow/transition_system.h"
#include "player/commands/resources.h"
#include "player/commands/rewards.h"
#include "player/events/gameplay_events.h"
#include "player/events/player_events.h"
#include "player/prestige/prestige_utils.h"
#include "player/profile/feature_locker.h"
#include "screens/adventure/prestige_confirmation.h"
#include "screens/adventure/story_panel.h"
#include "screens/squad/squad_panel.h"
#include "ui/hud/dungeon_hud.h"
#include "ui/menus/dialogue.h"
#include "ui/news/badge_system.h"
#include "ui/openings/popups.h"
#include "view/audio/audio_system.h"
#include "view/events.h"

namespace PlayerView {
namespace {
using data::BaseStat, data::FeatureType, data::MenuContentType, data::MenuType, data::ResourceType;

struct PanelTest : testing::Test, MenuFight {
  GameLogic::CharacterInstance& dino = monster("dino");

  PanelTest() {
    GameLogic::Binder::FeatureLocker = std::make_shared<GameLogic::FeatureLocker>();
    GameLogic::Binder::FeatureLocker->UnlockAll();
    View::System<BadgeSystem> = make<BadgeSystem>();
    View::System<TransitionSystem> = make<TransitionSystem>();
    data::localisation().Initialise("English");
    bystander();
    GameLogic::CheatCompleteAllFtueTutorials();  // as each start of the game does
  }
  ~PanelTest() override { GameLogic::Binder::FeatureLocker = {}; }

  template <class Panel>
  Panel& open(MenuType menu, MenuContentType content, int tab = -1) {
    openOrClosePanel({menu, content, tab});
    settled();
    return dynamic_cast<Panel&>(*menus->topmostActiveMenu()->activeContentObject());
  }
  SlidingInventoryMenu& squad() {
    return open<SlidingInventoryMenu>(MenuType::SlidingInventoryMenu, MenuContentType::SquadBuffsContent);
  }
  SlidingStoryPanel& story(int tab = 0, MenuContentType content = MenuContentType::CampaignContent) {
    return open<SlidingStoryPanel>(MenuType::Story, content, tab);
  }
  void close() {
    menus->returnToPreviousMenu(true);
    settled();
  }
  void reach(int district) {
    player.progress.LastCompletedDistrict = district - 2;
    GameLogic::PrestigeUtils::CalculateMilestoneLevels(player);
  }
};

bool isShown(Component& part) { return part.object().active(); }
}  // namespace

TEST_F(PanelTest, ASpeechBubbleStaysAboveThePanel) {
  squad();
  openAbove(SpeechBubbleMenu::InputParams{.Message = "Hello",
                                          .Position = BubblePositionType::Bottom,
                                          .Progress = ProgressType::ForcedAction,
                                          .LeaveOpen = true});
  settled();
  SceneObject& panel = *menus->currentSlidingPanel()->m_panel;
  const auto& speaks = dynamic_cast<SpeechBubbleMenu&>(*menus->topmostActiveMenu());
  for (const float height : {600.f, 1196.f}) {
    panel.rect->offsetMax.y = height;
    frames(3);
    const Rect covered = rectInViewport(panel);
    EXPECT_GT(rectInViewport(speaks.InstructionalBubble->object()).y, covered.y + covered.height) << height;
  }
}

TEST_F(PanelTest, ThePurseCountsNewCoinsWhileAPanelIsOpen) {
  App::ConfigApp::CHEAT_SKIP_TUTORIALS = true;  // otherwise, the HUD shows coins only after a lesson
  GameLogic::gameplayEvents().GameplayStarted(&dungeon);
  squad();
  // Give the player coins without an animation. The HUD must count them, too.
  GameLogic::Reward earned;
  earned.addResourceDrop(ResourceType::Coin, 50);
  GameLogic::CmdConsumeReward(earned);
  frames(220);
  EXPECT_EQ(View::DungeonHud->CoinRoot->Amount->object().findHere<SmartText>()->text, "50");
  App::ConfigApp::CHEAT_SKIP_TUTORIALS = false;
}

TEST_F(PanelTest, TheListOfPerksEndsWithTheFirstLockedOne) {
  auto& panel = squad();
  EXPECT_EQ(panel.ActiveTabIndex(), 0);
  const auto rows = [&panel] {
    return std::ranges::count_if(panel.object().findAllWithin<PerkItemCell>(),
                                 [](auto& cell) { return isShown(*cell); });
  };
  const auto all = GameLogic::database<data::SquadStatUpgradeDatabase>().GetAllForStatType(
      data::SquadUpgradeStatType::AttackDamage);
  EXPECT_EQ(rows(), 1);
  player.squad.Stats.SetStatLevel(BaseStat::AttackDamage, all[1]->m_unlockLevelStory - 1);
  GameLogic::playerEvents().ResourcesGained({.type = ResourceType::Coin, .amount = 1});
  EXPECT_EQ(rows(), 1) << "the list changes only in the next frame";
  frames(1);
  EXPECT_EQ(rows(), 3);
  player.squad.Stats.SetStatLevel(BaseStat::AttackDamage, 10'000);
  panel.onRefresh();
  EXPECT_EQ(rows(), std::ssize(all));
  GameLogic::Binder::FeatureLocker->LockFeature(FeatureType::SquadStats_Perks);
  frames(1);
  EXPECT_EQ(rows(), 0);
}

TEST_F(PanelTest, ASquadLevelGivesThePromisedBonus) {
  ItemCell& cell = *squad().MainCell;
  const auto read = [](const Ref<SmartText>& text) {
    return std::stoi(text->text.substr(text->text.find_first_of("0123456789")));
  };
  for (int level = 0, promised = 100; level < 12; ++level) {
    player.squad.Stats.SetStatLevel(BaseStat::AttackDamage, level);
    cell.refresh();
    EXPECT_EQ(read(cell.PowerBonus), promised) << level;
    promised = read(cell.PowerBonus) + read(cell.Gain);
  }
}

// The held button stops buying without coins, and goes on when the fight behind the panel brings new ones.
TEST_F(PanelTest, AHeldButtonBuysUntilTheCoinsAreGone) {
  auto& stats = player.squad.Stats;
  auto& button = *squad().MainCell->CellButton;
  const auto hums = [&] {
    return View::AudioSystem->numberOfSfxAudioSourcePlaying(data::AudioSourceType::SfxUi_UpgradeLoop) > 0;
  };
  const auto give = [&](double coins) {
    GameLogic::CmdGainResources(ResourceType::Coin, coins);
    frames(1);
  };
  double coins = 0;
  for (int level = 1; level <= 20; ++level)
    coins += std::ceil(stats.CostToLevelUp(BaseStat::AttackDamage, level));
  give(coins);
  press(rectInViewport(button.object()).centre());
  frames(40);
  EXPECT_GT(stats.GetStatLevel(BaseStat::AttackDamage), 3);
  EXPECT_TRUE(hums());
  frames(400);
  EXPECT_EQ(stats.GetStatLevel(BaseStat::AttackDamage), 20);
  EXPECT_GE(player.wallet.getResourceAmount(ResourceType::Coin), 0);
  EXPECT_FALSE(hums());
  give(std::ceil(stats.CostToLevelUp(BaseStat::AttackDamage, 21)));
  frames(20);
  EXPECT_EQ(stats.GetStatLevel(BaseStat::AttackDamage), 21);
  menus->instantCloseAllMenus();  // closes the panel while the finger still holds the button
  give(1e6);
  frames(40);
  EXPECT_EQ(stats.GetStatLevel(BaseStat::AttackDamage), 21);
}

// The player scrolls the list of perks with a finger that first lies on a price.
TEST_F(PanelTest, ScrollingTheListOfPerksBuysNone) {
  player.squad.Stats.SetStatLevel(BaseStat::AttackDamage, 10'000);
  player.wallet.setResourceAmount(ResourceType::Perk, 1000);
  Vector2 finger =
      rectInViewport(squad().object().findAllWithin<PerkItemCell>().front()->m_cellButton->object()).centre();
  press(finger);
  frames(12);
  for (int step = 0; step < 20; ++step) {
    finger.y += 0.01f;
    pull(finger);
  }
  frames(60);
  release(finger);
  EXPECT_TRUE(player.squad.Perks.empty());
}

TEST_F(PanelTest, BeforeTheFirstLessonsAHeldButtonBuysOneLevel) {
  player.progress.CompletedTutorials.clear();
  const Vector2 button = rectInViewport(squad().MainCell->CellButton->object()).centre();
  GameLogic::CmdGainResources(ResourceType::Coin, 1e6);
  frames(1);
  press(button);
  frames(200);
  EXPECT_EQ(player.squad.Stats.GetStatLevel(BaseStat::AttackDamage), 0);
  release(button);
  frames(2);
  EXPECT_EQ(player.squad.Stats.GetStatLevel(BaseStat::AttackDamage), 1);
}

// If the player has bought something, he knows that this has used up his coins, and needs no hint.
TEST_F(PanelTest, TheHintAboutMissingCoinsComesOnlyIfNothingWasBought) {
  const Vector2 button = rectInViewport(squad().MainCell->CellButton->object()).centre();
  GameLogic::CmdGainResources(ResourceType::Coin,
                              player.squad.Stats.CostToLevelUp(BaseStat::AttackDamage, 5));
  frames(1);
  for (const auto told : {MenuType::SlidingInventoryMenu, MenuType::TooltipMenu}) {
    press(button);
    frames(200);
    release(button);
    settled();
    EXPECT_EQ(menus->topmostActiveMenuType(), told);
  }
}

TEST_F(PanelTest, AMissingPotionIsExplained) {
  player.wallet.setPotionAmount(data::PotionType::Frenzy, 0);
  auto& panel = squad();
  panel.setActiveTabIndex(SlidingInventoryMenu::ITEMS_TAB_INDEX);
  frames(20);
  const Vector2 button = rectInViewport(panel.BerserkCandy->m_cellButton->object()).centre();
  press(button);
  release(button);
  settled();
  EXPECT_EQ(menus->topmostActiveMenuType(), MenuType::TooltipMenu);
}

// Input, fight and music stop while the monster drinks a potion, and must go on afterwards.
TEST_F(PanelTest, DrinkingAPotionHoldsTheFightUntilItEnds) {
  player.wallet.setPotionAmount(data::PotionType::Frenzy, 1);
  auto& audio = *View::AudioSystem;
  audio.playMusic(data::AudioSourceType::Music_Gameplay);
  const auto isFree = [&] {
    return View::System<InputSystem>->InputEnabled() &&
           dungeon.CurrentGameplayState == GameLogic::GameplayState::ACTION &&
           audio.GetTargetMusic() == data::AudioSourceType::Music_Gameplay;
  };
  for (const bool isCutShort : {true, false}) {
    squad().setActiveTabIndex(SlidingInventoryMenu::ITEMS_TAB_INDEX);
    close();
    ASSERT_TRUE(isFree());
    auto& panel = squad();
    EXPECT_EQ(panel.ActiveTabIndex(), SlidingInventoryMenu::ITEMS_TAB_INDEX)
        << "the panel opens at its last tab";
    panel.BerserkCandy->_OnUseConsumable();
    frames(5);
    EXPECT_FALSE(View::System<InputSystem>->InputEnabled());
    EXPECT_EQ(dungeon.CurrentGameplayState, GameLogic::GameplayState::WAITING);
    EXPECT_EQ(audio.GetTargetMusic(), data::AudioSourceType::UNSPECIFIED);
    EXPECT_NE(nameOf(audio.activeSnapshot()), "Menu") << "the open panel must not muffle the frenzy";
    // Even if the menu closes while the monster drinks its potion, the fight must go on afterwards.
    if (isCutShort) menus->instantCloseAllMenus();
    frames(100);
    EXPECT_TRUE(isFree());
    EXPECT_FALSE(menus->IsInMenu());
  }
}

// All tabs share one button "Upgrade".
TEST_F(PanelTest, ATapRightAfterATabHasOpenedBuysALevelOfThatTab) {
  player.wallet.setResourceAmount(ResourceType::Coin, 1e9);
  auto& panel = squad();
  frames(60);
  panel.setActiveTabIndex(1);
  frames(2);
  const auto& stats = player.squad.Stats;
  const int attack = stats.GetStatLevel(BaseStat::AttackDamage),
            skill = stats.GetStatLevel(BaseStat::SkillDamage);
  const Vector2 button = rectInViewport(panel.MainCell->CellButton->object()).centre();
  press(button), release(button);
  EXPECT_EQ(stats.GetStatLevel(BaseStat::SkillDamage), skill + 1);
  EXPECT_EQ(stats.GetStatLevel(BaseStat::AttackDamage), attack);
}

TEST_F(PanelTest, TheStoryPanelOpensWhereAPrestigeOrBoostIsPossible) {
  EXPECT_EQ(story(2).ActiveTabIndex(), 2);
  close();
  EXPECT_EQ(story(-1).ActiveTabIndex(), 2) << "the panel opens at its last tab";
  close();
  BadgeSystem& badges = *View::System<BadgeSystem>;
  badges.SetBadgeState(badges.GetBadgeState(BadgeIDs::HUD_PRESTIGE_BADGE_ID), {BadgeTypes::Tick});
  EXPECT_EQ(story(2).ActiveTabIndex(), SlidingStoryPanel::MAIN_TAB_BOOST_STORE_INDEX);
  close();
  reach(40);
  EXPECT_EQ(story(2).ActiveTabIndex(), SlidingStoryPanel::MAIN_TAB_ADVENTURE_INDEX);
}

TEST_F(PanelTest, TheBoostStoreSaysWhenItIsSoldOut) {
  const auto& shop = *story(SlidingStoryPanel::MAIN_TAB_BOOST_STORE_INDEX).m_boostStoreTab;
  EXPECT_FALSE(shop.m_soldOut->active());
  for (auto& row : GameLogic::database<data::PrestigeBuffOrderDatabase>())
    player.collection.PrestigeBuffs[row.m_id] = {{.Level = 1000}};
  player.shop.PrestigeBuffOffers.clear();
  menus->topmostActiveMenu()->onRefresh();
  EXPECT_TRUE(shop.m_soldOut->active());
}

TEST_F(PanelTest, TheBoostsOfThePlayerAreListed) {
  const auto& order = GameLogic::database<data::PrestigeBuffOrderDatabase>().Definitions();
  auto& page = *story(SlidingStoryPanel::MAIN_TAB_BOOST_OVERVIEW_INDEX).m_boostOverviewTab;
  EXPECT_TRUE(page.m_storeEmptyToggle->active());
  player.collection.PrestigeBuffs[order[1].m_id] = {{.Level = 1, .Value = 1}, {.Level = 2, .Value = 0.6f}};
  page.Refresh();
  EXPECT_FALSE(page.m_storeEmptyToggle->active());
  const auto cells = page.object().findAllWithin<PrestigeBoostItemOverviewCell>();
  ASSERT_EQ(cells.size(), 1);
  EXPECT_EQ(cells[0]->m_boostPurchaseAmount->text, "x2");
}

TEST_F(PanelTest, TheHuntPanelHasNoTabs) {
  auto& panel = story(-1, MenuContentType::BossHuntContent);
  EXPECT_EQ(panel.ActiveTabIndex(), -1);
  EXPECT_TRUE(panel.m_noCurrentEventPanel->active());
  EXPECT_FALSE(panel.m_bossHuntLeavePanel->active() || panel.Tabs->active() ||
               isShown(*panel.m_prestigeTab) || isShown(*panel.m_boostStoreTab) ||
               isShown(*panel.m_boostOverviewTab));
  close();
  player.EventIdForProfileData = 3;
  EXPECT_TRUE(story(-1, MenuContentType::BossHuntContent).m_bossHuntLeavePanel->active());
  EXPECT_FALSE(panel.m_noCurrentEventPanel->active());
  close();
  player.EventIdForProfileData = 0;
  EXPECT_TRUE(isShown(*story().m_prestigeTab));
  EXPECT_FALSE(panel.m_bossHuntLeavePanel->active());
}

TEST_F(PanelTest, TheCampaignPanelShowsTheWayToEachMilestone) {
  player.progress.CompletedZQTMissions = 10;
  player.progress.PrestigeLevel = 5;
  reach(32);
  auto& tab = *story().m_prestigeTab;
  EXPECT_EQ(tab.m_missionMilestoneNormalToggle->Now->text, "x1.50");
  EXPECT_EQ(tab.m_missionMilestoneNormalToggle->Next->text, "x1.75");
  EXPECT_EQ(tab.m_missionMilestoneNormalToggle->ToGo->text, data::L("PRESTIGE_MISSIONS_TO_GO", 2));
  EXPECT_FLOAT_EQ(tab.m_missionMilestoneNormalToggle->Fill->fill, 10 / 12.f);
  EXPECT_EQ(tab.m_districtMilestoneNormalToggle->ToGo->text, data::L("PRESTIGE_DISTRICTS_TO_GO", 4));
  EXPECT_EQ(tab.m_prestigeCurrencyRewardText->text, "22") << "15 x 1.5, as the server pays it";
  EXPECT_TRUE(tab.m_prestigeButton->interactable);
  player.squad.BerserkActive = true;
  tab.Refresh();
  EXPECT_FALSE(tab.m_prestigeButton->interactable);
  player.squad.BerserkActive = false;

  player.progress.CompletedZQTMissions = 1000;
  reach(1000);
  tab.Refresh();
  EXPECT_FALSE(isShown(*tab.m_missionMilestoneNormalToggle) || isShown(*tab.m_districtMilestoneNormalToggle));
  EXPECT_TRUE(tab.m_maxedMilestonesToggle->active());

  tab.ShowPrestigePrompt();
  settled();
  EXPECT_EQ(menus->topmostActiveMenuType(), MenuType::ThinPopupMenu);
  const auto* question = dynamic_cast<PrestigeConfirmationPopupContent*>(
      menus->topmostActiveMenu()->activeContentObject().get());
  ASSERT_TRUE(question);
  EXPECT_EQ(question->m_energy->active(), player.wallet.getResourceAmount(data::ResourceType::Perk) > 0);
  // The fight goes on behind the popup. At a new milestone, the popup must show the new reward.
  View::System<TransitionSystem>->setEnabled(false);  // this test has no streets through which it could lead
  for (const int district : {36, 41}) {
    reach(district);
    GameLogic::gameplayEvents().RoomCompleted(&room);
    frames(2);
    EXPECT_EQ(question->m_prestigeRewardText->text,
              std::to_string(int(GameLogic::PrestigeUtils::getPrestigeReward(player).tokens)));
  }
  close();
  EXPECT_EQ(menus->topmostActiveMenuType(), MenuType::Story) << "closing the question is no prestige";
}

// The player can close the panel by pulling its title down. The panel stays open if the finger moves up at
// the end.
TEST_F(PanelTest, APanelCanBePulledDown) {
  auto& panel = squad();
  const auto pullBy = [&](std::initializer_list<float> ways, std::function<void()> meanwhile = {}) {
    const Vector2 title = rectInViewport(*panel.Title).centre();
    press(title);
    for (const float way : ways) pull(title + Vector2{0, way});
    EXPECT_LT(panel.m_contentMenu->m_panel->rect->aside.y, -100);
    if (meanwhile) meanwhile();
    release(title + Vector2{0, *std::prev(ways.end())});
    settled();
  };
  pullBy({-0.1f, -0.3f, -0.2f});
  ASSERT_TRUE(menus->IsInMenu());
  EXPECT_EQ(panel.m_contentMenu->m_panel->rect->aside.y, 0);
  pullBy({-0.05f, -0.1f}, [this] {
    openAbove(PlayerView::menus::Info{.title = "something to read first"});
    settled();
  });
  EXPECT_EQ(panel.m_contentMenu->m_panel->rect->aside.y, 0);
  close();
  pullBy({-0.05f, -0.1f});
  EXPECT_FALSE(menus->IsInMenu());
}
}  // namespace PlayerView
