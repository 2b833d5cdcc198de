#include "../view/menu_fight.h"
#include "data/config/app.h"
#include "data/enums/audio_source_type.h"
#include "data/enums/chest_type.h"
#include "data/enums/feature_type.h"
#include "data/enums/menu_type.h"
#include "data/enums/resource_type.h"
#include "data/enums/reward_source_type.h"
#include "data/enums/task_panel_item_type.h"
#include "data/localisation/localisation.h"
#include "data/localisation/localisation_utility.h"
#include "engine/content/resources.h"
#include "engine/formats/utf8.h"
#include "engine/screens/canvas.h"
#include "engine/screens/rect.h"
#include "fight/combat/berserk_system.h"
#include "fight/combat/damage.h"
#include "fight/combat/death.h"
#include "fight/combat/death_system.h"
#include "fight/combat/skill_break_system.h"
#include "fight/commands/character_control.h"
#include "fight/commands/skills.h"
#include "fight/events/flow_events.h"
#include "fight/events/skill_events.h"
#include "fight/skills/skill.h"
#include "fight/skills/skill_system.h"
#include "fight/skills/status_effects.h"
#include "fight/squad/squad.h"
#include "fight/squad/switch_character.h"
#include "player/commands/resources.h"
#include "player/commands/rewards.h"
#include "player/events/gameplay_events.h"
#include "player/events/player_events.h"
#include "player/profile/feature_locker.h"
#include "ui/hud/buff_icons.h"
#include "ui/hud/combat_text.h"
#include "ui/hud/hp_indicator.h"
#include "ui/hud/monster_hud_button.h"
#include "ui/hud/side_menu.h"
#include "ui/hud/skill_break_telegraph.h"
#include "ui/hud/skill_hud_button.h"
#include "ui/openings/popups.h"
#include "ui/stage/stage_screen.h"
#include "ui/widgets/progress_bar.h"
#include "view/audio/audio_system.h"
#include "view/characters/worn_looks.h"
#include "view/events.h"

namespace {
using namespace GameLogic;
struct HudTest : testing::Test, MenuFight {
  CharacterInstance &dino = monster("dino"), &gorilla = monster("gorilla");
  PlayerView::DungeonHud& hud = *View::DungeonHud;

  HudTest() {
    App::ConfigApp::CHEAT_SKIP_TUTORIALS = true;  // so that all parts of the HUD are visible
    gameplayEvents().GameplayStarted(&dungeon);
    frames(1);
  }
  ~HudTest() override { App::ConfigApp::CHEAT_SKIP_TUTORIALS = false; }
  Button& portrait(std::string_view name) { return *hud.m_monsterHolder->child(name)->findWithin<Button>(); }
};
}  // namespace

TEST_F(HudTest, TheMenuButtonOpensAndClosesTheSideMenu) {
  auto& menu = *hud.object().findWithin<PlayerView::HamburgerUI>(true);
  const Vector2 button = rectInViewport(*menu.m_menuButton).centre();
  for (const bool opens : {true, false}) {
    press(button), release(button);
    EXPECT_EQ(menu.IsOpen(), opens);
    frames(30);
  }
}

TEST_F(HudTest, TheTargetOfTheLeaderHasAHealthBar) {
  auto &soldier = defender({0, 0, 5}), &other = defender({4, 0, 5});
  bystander();
  const auto bars = [] { return View::HpIndicatorPool->takenCount(); };
  EXPECT_EQ(bars(), 1) << "only the monster has a health bar";
  CmdSetCharacterTarget(dino, soldier);
  EXPECT_EQ(bars(), 2);
  CmdSetCharacterTarget(dino, other);
  EXPECT_EQ(bars(), 2) << "the old target has none any more";
  CmdDealDamageToCharacter(dino, soldier, {.amount = 1});
  EXPECT_EQ(View::CombatTextPoolIngame->takenCount(), 1);
  CmdDealDamageToCharacter(dino, other, {.amount = other.CurrentHp});
  EXPECT_EQ(bars(), 1);
  frames(120);
  EXPECT_EQ(View::CombatTextPoolIngame->takenCount(), 0);

  CmdDealDamageToCharacter({}, dino, {.amount = 1});
  gameplayEvents().GameplayEnded(&dungeon);
  EXPECT_EQ(bars() + View::CombatTextPoolIngame->takenCount(), 0);
  EXPECT_TRUE(hud.m_content->active()) << "the HUD stays for the next district";
}

TEST_F(HudTest, MonstersDefendersAndBossesHaveTheirOwnHealthBars) {
  bystander();
  auto &soldier = defender({0, 0, 5}), &boss = defender({0, 0, 9}, "gorilla");
  boss.IsBoss = true;
  for (auto* enemy : {&soldier, &boss}) hud.setCharacterHpIndicatorVisibility(*enemy, true);
  const auto countBars = [&](Ref<SceneObject> PlayerView::HpIndicator::*kind) {
    return std::ranges::count_if(hud.m_worldMarks->findAllWithin<PlayerView::HpIndicator>(),
                                 [&](auto& bar) { return ((*bar).*kind)->active(); });
  };
  EXPECT_EQ(countBars(&PlayerView::HpIndicator::PlayerBarRoot), 1);
  EXPECT_EQ(countBars(&PlayerView::HpIndicator::EnemyBarRoot), 1);
  EXPECT_EQ(countBars(&PlayerView::HpIndicator::BossBarRoot), 1);
}

TEST_F(HudTest, HealingAndDamageShowNumbers) {
  bystander();
  frames(1);
  const auto numbers = [] { return View::CombatTextPoolIngame->takenCount(); };
  const auto newest = [&] {
    return hud.m_worldMarks->findAllWithin<PlayerView::CombatTextIngame>().back()->MainText->text;
  };
  gorilla.CurrentHp = 1;
  CmdGainHp(gorilla, 50, false);
  CmdGainHp(dino, 50, true);
  EXPECT_EQ(numbers(), 0) << "waiting monsters and silent healing show no number";
  dino.CurrentHp -= 10;
  CmdGainHp(dino, 50, false);
  ASSERT_EQ(numbers(), 1);
  EXPECT_EQ(newest(), "50");
  CmdDealDamageToCharacter({}, dino, {.amount = 0.2});
  ASSERT_EQ(numbers(), 2);
  EXPECT_EQ(newest(), "0");
}

TEST_F(HudTest, TheMonstersHealthBarFollowsItsHealth) {
  bystander();
  frames(20);
  const SceneObject& bar = hud.m_worldMarks->findWithin<PlayerView::HpIndicator>()->object();
  EXPECT_EQ(bar.rect->alpha, 1);
  dino.CurrentHp = dino.MaxLife() / 4;
  frames(20);
  const auto fill = bar.findHere<PlayerView::HpIndicator>()->PlayerHpSlider;
  EXPECT_LT(fill->fill, 1);
  healAndReviveSquad();
  frames(70);
  EXPECT_EQ(fill->fill, 1) << "the bar must follow the health without an event";
}

TEST_F(HudTest, AHealthBarMovesBelowTheFaceOfATallMonster) {
  dino.CurrentHp = dino.MaxLife() / 2;
  frames(5);
  const auto bar = hud.m_worldMarks->findWithin<PlayerView::HpIndicator>();
  const auto isUnderItsFace = [&] {
    const auto view = viewOf(dino);
    const Vector3 chin = lerp(view->object().position(), view->top(), 0.5f);
    return rectInViewport(*bar->PlayerBarRoot).centre().y <
           View::RoomView->RoomCamera->MainCamera->toViewport(chin).y;
  };
  viewOf(dino)->scale(0.35f, 0);
  frames(2);
  EXPECT_FALSE(isUnderItsFace());
  viewOf(dino)->scale(3, 0);
  frames(2);
  EXPECT_TRUE(isUnderItsFace());
  EXPECT_EQ(bar->object().rect->alpha, 1);
}

TEST_F(HudTest, AHealthBarIsAboveTheCrownOfAMonster) {
  dino.MonsterInstanceData->SetEvoLevel(5);
  frames(5);
  const auto trophies = viewOf(dino)->object().findAllWithin<PlayerView::Trophy>();
  const auto fifth = std::ranges::find(trophies, 5, &PlayerView::Trophy::tier);
  ASSERT_NE(fifth, trophies.end());
  const auto crown = (*fifth)->object().child("Crown")->findWithin<Model>();
  const Vector3 spikes = crown->object().world().toParent({0, crown->data()->bounds.high.y, 0});
  EXPECT_GT(viewOf(dino)->placeOfBar().y, spikes.y);
}

TEST_F(HudTest, AFrenzyHidesOnlyTheHuntButton) {
  frames(2);
  for (const bool rages : {true, false}) {
    rages ? gameplayEvents().BerserkStart() : gameplayEvents().BerserkEnd();
    frames(2);
    EXPECT_EQ(hud.m_bossHuntButton->isSwitchedOn(), !rages);
    EXPECT_TRUE(hud.m_prestigeButton->isSwitchedOn());
  }
}

TEST_F(HudTest, CoinsFromAMenuFlyBelowTheNextOne) {
  const auto order = [&] {
    return hud.m_menuResourceGainVisualizer->object().findHereOrAbove<Canvas>()->order;
  };
  constexpr int lowestMenu = 100;
  hud.flyToHud(data::ResourceType::Coin, 10, {0.5f, 0.5f}, true);
  EXPECT_GT(order(), lowestMenu);
  PlayerView::viewEvents().MenuShowStarted({data::MenuType::SpeechBubble});
  EXPECT_LT(order(), lowestMenu);
}

TEST_F(HudTest, EachNumberOfKillsUpToTenHasItsOwnPraise) {
  const auto praise = [&](int killed) {
    hud.Floater->showOrRefreshMultikill(killed, 10);
    return hud.Floater->Caption->text;
  };
  EXPECT_EQ(praise(2), "");
  EXPECT_EQ(praise(3), data::L("MULTIKILL3_ANNOUNCEMENT"));
  EXPECT_EQ(praise(6), data::L("MULTIKILL6_ANNOUNCEMENT"));
  EXPECT_EQ(praise(12), data::L("MULTIKILL10_ANNOUNCEMENT"));
}

TEST_F(HudTest, EachRecordOfADistrictIsPraisedOnce) {
  const auto isPraised = [&](int killed) {
    playerEvents().MultikillBonusGranted(killed, 10);
    frames(10);
    const bool isSeen = hud.Floater->object().rect->alpha > 0;
    frames(200);  // until the banner has faded out
    return isSeen;
  };
  EXPECT_TRUE(isPraised(4));
  EXPECT_FALSE(isPraised(4));
  EXPECT_TRUE(isPraised(5));
  gameplayEvents().GameplayStarted(&dungeon);
  EXPECT_TRUE(isPraised(4));
}

TEST_F(HudTest, PraiseIsNotReplacedByThatForFewerKills) {
  hud.Floater->showOrRefreshMultikill(5, 10);
  frames(20);
  hud.Floater->showOrRefreshMultikill(4, 10);
  EXPECT_EQ(hud.Floater->Caption->text, data::L("MULTIKILL5_ANNOUNCEMENT"));
  frames(200);
  hud.Floater->showOrRefreshMultikill(4, 10);
  EXPECT_EQ(hud.Floater->Caption->text, data::L("MULTIKILL4_ANNOUNCEMENT"));
}

TEST_F(HudTest, DamageNumbersAreShortAndGrowWithTheDamage) {
  bystander();
  auto& soldier = defender({0, 0, 3});
  for (const auto& [amount, text] : {std::pair{999'999.0, "999,999"},
                                     {440'350'000.0, "440.35 M"},
                                     {44'120'000.0, "44.12 M"},
                                     {1'234'567.0, "1.23 M"}}) {
    soldier.CurrentHp = 1e12;
    CmdDealDamageToCharacter(dino, soldier, {.amount = amount});
    frames(1);
    EXPECT_EQ(hud.m_worldMarks->findWithin<PlayerView::CombatTextIngame>()->MainText->text, text);
    frames(120);
  }
  const auto sizeOfNumber = [&](double healthBefore) {
    soldier.CurrentHp = healthBefore;
    CmdDealDamageToCharacter(dino, soldier, {.amount = 100});
    frames(10);
    const float size = hud.m_worldMarks->findWithin<PlayerView::CombatTextIngame>()->object().local().scale.x;
    frames(120);
    return size;
  };
  soldier.IsBoss = true;
  EXPECT_GT(sizeOfNumber(150), 1.5f * sizeOfNumber(1e9));
}

TEST_F(HudTest, TheHealthBarOfABossStaysInAFrenzyAndAfterADefeat) {
  auto& boss = defender({0, 0, 5}, "gorilla_boss");
  Binder::BerserkSystem->setEnabled(false);  // so that the frenzy does not end
  boss.IsBoss = room.MainBossSummoned = player.squad.BerserkActive = true;
  boss.CurrentHp = boss.MaxLife() / 2;
  frames(60);
  const auto& ribbon = *hud.FloorProgressionRibbon;
  EXPECT_TRUE(ribbon.BossBarRoot->isSwitchedOn());
  const auto shown = [&] { return ribbon.BossBar->object().child("Fill")->findHere<Image>()->fill; };
  EXPECT_NEAR(shown(), 0.5f, 0.01f);
  EXPECT_FALSE(ribbon.m_berserkTimerBarToggle->isSwitchedOn()) << "the frenzy has no time left to show";
  room.CompletionTriggered = true;
  frames(60);
  EXPECT_NEAR(shown(), 0.5f, 0.01f) << "after a defeat the bar shows the boss's health";
}

TEST_F(HudTest, TheHealthBarNamesABossThatComesBeforeTheBarOfTheLastOneHasDisappeared) {
  defender({0, 0, 5}, "gorilla_boss").IsBoss = room.MainBossSummoned = true;
  dungeon.BossId = "gorilla";
  frames(10);
  const auto& title = *hud.FloorProgressionRibbon->BossBarTitle;
  const std::string first = title.text;
  ++dungeon.Floor;
  dungeon.BossId = "moth";
  frames(10);
  EXPECT_NE(title.text, first);
}

TEST_F(HudTest, EachHitHasANumber) {
  bystander();
  for (const float x : {-6.f, 0.f, 0.f}) CmdDealDamageToCharacter(dino, defender({x, 0, 5}), {.amount = 2});
  room.MainBossSummoned = true;
  auto& boss = defender({0, 0, 9}, "gorilla");
  boss.IsBoss = true;
  for (auto* one : {&dino, &gorilla}) CmdDealDamageToCharacter(*one, boss, {.amount = 2});
  EXPECT_EQ(View::CombatTextPoolIngame->takenCount(), 5);
}

TEST_F(HudTest, TheMarkOfAChargingBossLeavesItsFaceFreeAndTellsWhetherThePlayerWasInTime) {
  dungeon.CurrentGameplayState = GameplayState::ACTION;
  auto& boss = defender(dino.position() + Vector3{2, 0, 0}, "gorilla_boss");
  boss.IsBoss = true;
  frames(5);
  const auto mark = hud.m_worldMarks->findWithin<PlayerView::SkillBreakTelegraph>()->Mark;
  EXPECT_FALSE(mark->object().isSwitchedOn());
  const auto& camera = *View::RoomView->RoomCamera->MainCamera;
  for (const bool isInTime : {true, false}) {
    // The second place is beyond the left edge of the picture.
    boss.PhysicsBody->object().setPosition(dino.position() + Vector3{isInTime ? 1.f : -2.f, 0, -4});
    skillEvents().CharacterSkillChargeUpStarted(boss, 1, 0.5f);
    frames(20);
    EXPECT_TRUE(mark->object().isSwitchedOn());
    const auto canvas = mark->object().findHereOrAbove<Canvas>();
    const Vector3 head = camera.toViewport(viewOf(boss)->topOfMovingHead());
    const float markX = canvas->toViewport(mark->object().position()).x;
    if (isInTime)
      EXPECT_NEAR(markX, head.x + 0.27f, 0.03f)
          << "there is no room above the head, so the mark is beside it";
    else
      EXPECT_NEAR(markX, 0.3f, 0.01f) << "the mark would hide the icons at the edge";
    if (isInTime) {
      Binder::SkillBreakSystem->SkillBreak(boss);
    } else {
      frames(90);
    }
    frames(2);
    EXPECT_EQ(mark->state().name, isInTime ? "Breaks" : "Strikes");
    frames(200);
  }
}

TEST_F(HudTest, AHitWithoutDamageShowsAWordIfItWasDeflectedOrReduced) {
  bystander();
  auto& soldier = defender({0, 0, 5});
  const struct {
    bool isDeflected, isReduced;
    std::string text;
  } hits[] = {{true, false, upperCase(data::L("DEFLECTED"))},
              {false, true, upperCase(data::L("DODGED"))},
              {false, false, "0"}};
  for (auto& [isDeflected, isReduced, text] : hits) {
    combatEvents().CharacterDealtDamage({.source = dino,
                                         .target = soldier,
                                         .worldPos = soldier.position(),
                                         .damageDeflected = isDeflected,
                                         .damageReduced = isReduced});
    EXPECT_EQ(hud.m_worldMarks->findWithin<PlayerView::CombatTextIngame>()->MainText->text, text);
    frames(120);
  }
}

TEST_F(HudTest, ATapOnAPortraitCallsThatMonster) {
  portrait("MonsterSwapTarget1").handleClick();
  frames(60);
  EXPECT_EQ(player.squad.ActiveCharacter(), &dino) << "a tap on the leader's portrait changes nothing";

  const auto isGrey = [&] {
    return hud.m_monsterHolder->child("MonsterSwapTarget2")
               ->findHere<PlayerView::MonsterHudButton>()
               ->m_icon->grey > 0;
  };
  dino.IsExecutingSkill = true;
  frames(1);
  EXPECT_TRUE(isGrey()) << "monsters cannot be switched during a skill";
  room.MainBossSummoned = true;
  frames(1);
  EXPECT_FALSE(isGrey()) << "in a boss fight the leader can always change";
  room.MainBossSummoned = dino.IsExecutingSkill = false;

  portrait("MonsterSwapTarget2").handleClick();
  frames(10);
  EXPECT_EQ(stateOf(dino), "LEAVES_AT_ONCE");
  frames(200);
  EXPECT_EQ(player.squad.ActiveCharacter(), &gorilla);
  EXPECT_TRUE(viewOf(gorilla)->IsVisible);
  EXPECT_FALSE(viewOf(dino)->IsVisible);
  EXPECT_EQ(hud.m_monsterHolder->children().back()->name, "MonsterSwapTarget2")
      << "the last portrait is that of the leader";
}

TEST_F(HudTest, AMonstersCooldownGoesOnWhenThePortraitsAreBuiltAgain) {
  portrait("MonsterSwapTarget2").handleClick();
  const auto cooldown = [&] {
    return hud.m_monsterHolder->child("MonsterSwapTarget1")
        ->findHere<PlayerView::MonsterHudButton>()
        ->m_cooldownOverlay->fill;
  };
  for (int i = 0; i < 300 && (cooldown() == 0 || cooldown() > 0.5f); ++i) frames(1);
  const float before = cooldown();
  ASSERT_GT(before, 0);
  hud.RefreshMonsterHudButtons();
  EXPECT_EQ(cooldown(), before);
}

TEST_F(HudTest, TwoMonstersChangePlacesAndTheThirdStaysWhereItIs) {
  monster("moth");
  hud.RefreshMonsterHudButtons();
  const auto places = [&] {
    std::vector<std::string> names;
    for (auto& one : hud.m_monsterHolder->children()) names.push_back(one->name.substr(17));
    return names;
  };
  using Names = std::vector<std::string>;
  ASSERT_EQ(places(), (Names{"2", "3", "1"}));
  portrait("MonsterSwapTarget2").handleClick();
  frames(200);
  EXPECT_EQ(places(), (Names{"1", "3", "2"}));
}

TEST_F(HudTest, ThePurseCountsCoinsWhenTheyArrive) {
  const auto shown = [&] { return hud.CoinRoot->Amount->object().findHere<SmartText>()->text; };
  frames(3);
  EXPECT_EQ(shown(), "0");
  CmdGainResources({.type = data::ResourceType::Coin, .amount = 100, .worldPt = Vector3{0, 0, 5}});
  frames(3);
  EXPECT_EQ(shown(), "0") << "coins count only when they arrive";
  EXPECT_TRUE(hud.m_gameplayResourceGainVisualizer->HasActiveAnimations());
  frames(120);
  EXPECT_FALSE(hud.m_gameplayResourceGainVisualizer->HasActiveAnimations());
  EXPECT_EQ(shown(), "100");

  CmdGainResources(data::ResourceType::Coin, -30);
  frames(15);
  EXPECT_EQ(shown(), "70");

  Reward won;
  won.addResourceDrop(data::ResourceType::Coin, 50);
  CmdConsumeReward(won);
  frames(30);
  EXPECT_EQ(shown(), "70") << "coins of a ceremony count when it shows them";
  hud.flyToHud(data::ResourceType::Coin, 50, {0.5f, 0.5f}, true);
  frames(120);
  EXPECT_EQ(shown(), "120");
  CmdConsumeReward(won);
  frames(220);
  EXPECT_EQ(shown(), "170") << "coins that nothing has shown count after a while";

  CmdGainResources(data::ResourceType::Coin, 1000);
  frames(15);
  data::localisation().SetLanguage("German");
  EXPECT_EQ(shown(), "1.170");
  data::localisation().SetLanguage("English");
  EXPECT_EQ(shown(), "1,170");

  CmdGainResources({.type = data::ResourceType::Coin, .amount = 1e23, .worldPt = Vector3{0, 0, 5}});
  frames(3);
  gameplayEvents().GameplayStateChanged(GameplayState::ACTION, GameplayState::RETIREMENT);
  player.wallet.setResourceAmount(data::ResourceType::Coin, 5);
  frames(10);
  EXPECT_EQ(shown(), "5") << "after a prestige, coins that still fly no longer count";
}

TEST_F(HudTest, ThePurseAppearsAfterTheFirstLesson) {
  App::ConfigApp::CHEAT_SKIP_TUTORIALS = false;
  gameplayEvents().GameplayStarted(&dungeon);
  EXPECT_FALSE(hud.CoinRoot->object().active() || hud.PlayerXpBar->object().active());
  CmdGainResources({.type = data::ResourceType::Coin, .amount = 100, .worldPt = Vector3{0, 0, 5}});
  frames(2);
  player.progress.CompletedTutorials = {"District 1 Introduction"};
  playerEvents().TutorialCompleted("District 1 Introduction");
  EXPECT_TRUE(hud.CoinRoot->object().active() && hud.DiamondRoot->object().active());
  EXPECT_EQ(hud.CoinRoot->Amount->object().findHere<SmartText>()->text, "100")
      << "the purse is right from its first frame";
}

TEST_F(HudTest, ASkillButtonTellsWhetherItsSkillCanBeUsed) {
  auto& button = *hud.Skills->findWithin<PlayerView::MonsterSkillHUDButton>();
  using enum PlayerView::SkillLook::State;
  bystander();
  frames(3);
  ASSERT_EQ(button.CurrentState(), Ready);
  button.handleClick();
  frames(2);
  EXPECT_NE(button.CurrentState(), Ready);
  EXPECT_EQ(hud.VFXHolder->children().size(), 1u) << "using a skill shows an effect";
  frames(200);
  EXPECT_TRUE(hud.VFXHolder->children().empty());
  EXPECT_EQ(button.CurrentState(), Cooldown);
  EXPECT_EQ(button.m_cooldownTimerText->text,
            std::to_string(int(dino.Skills[0]->CooldownTimeRemaining) + 1) + data::L("UNIT_SECONDS_SHORT"));
  dino.Skills[0]->ResetCooldown();
  frames(2);
  EXPECT_EQ(button.CurrentState(), Ready);
  const SceneObject& glow = *button.object().child("Glow");
  EXPECT_TRUE(glow.active());
  frames(60);
  EXPECT_FALSE(glow.active()) << "a ready skill glows only for a moment";
  CmdDealDamageToCharacter({}, dino, {.amount = dino.CurrentHp * 2});
  frames(2);
  EXPECT_EQ(button.CurrentState(), Disabled);
  until([] { return !GameLogic::IsSwapping(); });
  CmdDestroyCharacter(dino);
  EXPECT_NO_THROW(button.pressed({})) << "the player can still tap the button";
}

namespace {
struct TapsTest : HudTest {
  const std::vector<Ref<PlayerView::MonsterSkillHUDButton>> skills =
      hud.Skills->findAllWithin<PlayerView::MonsterSkillHUDButton>();
  std::string
      used;  // monster and slot of each skill used since resetCooldowns(), such as "dino 0, gorilla 1, "
  const Subscription records =
      skillEvents().CharacterSkillActivated.connect([this](const SkillExecutionStats& use) {
        used += use.character->MonsterInstanceData->Id() + " " + std::to_string(use.SkillID) + ", ";
      });

  void tapSkill(int slot) {
    for (auto& button : skills)
      if (button->m_skillIndex == slot) button->pressed({}), button->clicked({});
  }
  std::function<void()> tapPortrait = [this] { portrait("MonsterSwapTarget2").clicked({}); };
  void resetCooldowns() {
    for (auto* monster : {&dino, &gorilla})
      for (auto& skill : monster->Skills) skill->ResetCooldown();
    frames(2), used.clear();
  }
  // Lets time pass until no skill and no switch is left.
  void untilIdle() {
    for (int idle = 0; idle < 60; ++idle) {
      frames(1);
      if (IsSwapping() || activeMonster()->IsExecutingSkill) idle = 0;
    }
  }
};
}  // namespace

TEST_F(TapsTest, OneFingerAfterTheOtherUsesOnlyOneSkill) {
  bystander();
  for (const int framesLater : {0, 6}) {
    SCOPED_TRACE(framesLater);
    resetCooldowns();
    tapSkill(0), frames(framesLater);
    tapSkill(1), tapPortrait();
    untilIdle();
    EXPECT_EQ(used, "dino 0, ");
    EXPECT_EQ(player.squad.ActiveCharacter(), &dino);
  }
}

TEST_F(TapsTest, EachTapOnASkillWithSeveralUsesCounts) {
  monster("rabbit");
  hud.RefreshMonsterHudButtons();
  bystander();
  frames(2);
  portrait("MonsterSwapTarget3").clicked({});
  frames(2);
  using enum PlayerView::SkillLook::State;
  for (int i = 0; i < 3; ++i) {
    until([&] { return skills[1]->CurrentState() == Ready || skills[1]->CurrentState() == Multiuse; });
    tapSkill(1), frames(3);
  }
  untilIdle();
  EXPECT_EQ(used, "rabbit 1, rabbit 1, rabbit 1, ");
}

TEST_F(TapsTest, ATapOnTheStreetSendsTheMonster) {
  View::RoomView->setEnabled(false);
  View::RoomView->setEnabled(true);  // it listens to touches only if TouchInput exists when it is enabled
  bystander();
  const auto& camera = *View::RoomView->RoomCamera->MainCamera;
  const Vector3 toCamera = camera.object().position() - dino.position();
  const Vector3 street = camera.toViewport(dino.position() - Vector3{toCamera.x, 0, toCamera.z} * 0.5f);
  CmdSetCharacterTarget(dino, {});
  press({street.x, street.y}), release({street.x, street.y});
  EXPECT_TRUE(dino.ManualTargetPos);
}

TEST_F(HudTest, ALockedSkillButtonNamesTheDistrictUntilThePlayerReachesIt) {
  const auto& button = *hud.Skills->findWithin<PlayerView::MonsterSkillHUDButton>();
  const auto features = Binder::FeatureLocker = std::make_shared<FeatureLocker>();
  features->UnlockAll();
  features->LockFeature(data::FeatureType::Skill0);
  features->UnlockDistricts[data::FeatureType::Skill0] = 5;
  frames(2);
  EXPECT_TRUE(button.Lock->active());
  EXPECT_EQ(button.Lock->findWithin<SmartText>(true)->text, data::L("UI_MESSAGE_LOCKED", 6));
  dungeon.Floor = 5;
  frames(2);
  EXPECT_EQ(button.CurrentState(), PlayerView::SkillLook::State::Locked);
  EXPECT_FALSE(button.Lock->active()) << "the lesson that unlocks the skill comes soon";
  Binder::FeatureLocker = {};
}

TEST_F(HudTest, TheTaskPanelShowsThreeItemsAndChestsFirst) {
  using enum data::TaskPanelItemType;
  auto& panel = *hud.TaskPanel;
  for (const auto type : {MissionsBigPrize, GameBonusDrop, LimitedTimeOffer})
    panel.refreshTaskPanelItem(type, 1);
  for (int i = 0; i < 2; ++i)
    player.shop.UnclaimedRewards.emplace_back(data::ChestType::Boss, data::RewardType::Default).RewardSource =
        data::RewardSourceType::Boss;
  frames(80);
  std::vector<data::TaskPanelItemType> seen;
  for (auto& item : panel.object().findAllWithin<PlayerView::TaskPanelItem>()) seen.push_back(item->Kind);
  EXPECT_EQ(seen, (std::vector{BossChestDrop, MissionsBigPrize, GameBonusDrop}))
      << "at most three items are shown";
  const auto chests = panel.object().findWithin<PlayerView::TaskPanelItem>();
  EXPECT_EQ(chests->Count->text, "2");
  for (const bool fightsBoss : {true, false}) {
    hud.SetBossFightMode(fightsBoss);
    EXPECT_EQ(chests->Rays->isSwitchedOn(), !fightsBoss);
  }

  player.shop.UnclaimedRewards.clear();
  panel.refreshTaskPanelItem(GameBonusDrop, 0);
  frames(80);
  EXPECT_EQ(panel.ItemCount(), 2);
}

TEST_F(HudTest, RewardsAreShownWhileTheSquadFightsInTheStreet) {
  auto& panel = *hud.TaskPanel;
  player.shop.UnclaimedRewards.emplace_back(data::ChestType::Boss, data::RewardType::Default).RewardSource =
      data::RewardSourceType::Boss;
  const auto showsChest = [&] {
    return panel.holds(data::TaskPanelItemType::BossChestDrop) && panel.wantedOffset().x == 0;
  };
  Binder::BerserkSystem->setEnabled(false);  // so that the frenzy does not end by itself
  frames(80);
  for (const bool rages : {false, true}) {
    player.squad.BerserkActive = rages;
    for (const auto state : {GameplayState::WAITING, GameplayState::ACTION}) {
      dungeon.CurrentGameplayState = state;
      frames(2);
      EXPECT_EQ(showsChest(), state == GameplayState::ACTION) << rages;
    }
  }
  room.MainBossSummoned = true;
  EXPECT_FALSE(showsChest());
}

// There is no server in this test, so a request for the boss's chest is refused.
TEST_F(HudTest, AfterARefusedChestNoMoreRewardsAreRequested) {
  using enum data::RewardSourceType;
  auto& waiting = player.shop.UnclaimedRewards;
  waiting.emplace_back(data::ChestType::Boss, data::RewardType::Default).RewardSource = Boss;
  waiting.front().Hash = "known to the server";
  waiting.emplace_back(data::ChestType::Milestone, data::RewardType::Default).RewardSource =
      BossHuntMilestone;
  hud.TaskPanel->OnItemClicked(data::TaskPanelItemType::BossChestDrop);
  frames(10);
  EXPECT_EQ(waiting.size(), 2u);
}

TEST_F(HudTest, EffectsOfOneKindShareAnIcon) {
  const int source = 0;
  const auto start = [&](GameLogic::BuffEffect effect) {
    Binder::BuffSystem->startBuff(dino, std::move(effect));
  };
  for (int i = 0; i < 3; ++i)
    start({.Source = &source, .DurationSeconds = 10, .HudSprite = "attack", .HudShowStacked = true});
  start({.Modifier = 0.15f, .DurationSeconds = 10, .HudSprite = "speed", .HudShowModifier = true});
  start({.DurationSeconds = 10});
  start({.Poisons = true, .DurationSeconds = 10});
  std::string all;
  for (auto& sign : PlayerView::buffSignsOf(dino)) all += sign.icon + " " + sign.text + "; ";
  EXPECT_EQ(all, "attack x3; speed +15%; icon_debuff_poison x1; ");
}

TEST_F(HudTest, ATapOnAnEffectExplainsItsSum) {
  data::localisation().Initialise("English");
  data::SkillEffectData stronger;
  stronger.m_effectAttackDamage = 0.1f;
  const auto effect = createStatusEffectIfAny(stronger);
  effect->StackType = data::StackType::Stack;
  effect->StackLimit = 3;
  effect->Duration = 10;
  for (const char* wanted : {" +10%", " +20%"}) {
    Binder::NewSkillSystem->StatusEffectProcessor.ActivateStatusEffect(effect, dino);
    const auto signs = PlayerView::buffSignsOf(dino);
    ASSERT_EQ(signs.size(), 1u);
    EXPECT_EQ(signs.front().meaning, data::L("STAT_NAME_ATTACK_DAMAGE") + wanted);
  }
}

TEST_F(HudTest, OnlyEqualEffectsShareAnIcon) {
  for (const char* id : {"strong", "strong", "weak"}) {
    data::SkillEffectData changes;
    changes.m_id = id;
    changes.m_effectAttackDamage = changes.m_id == "weak" ? -0.2f : 0.1f;
    const auto effect = createStatusEffectIfAny(changes);
    effect->StackType = data::StackType::Stack;
    effect->StackLimit = 3;
    effect->Duration = 10;
    Binder::NewSkillSystem->StatusEffectProcessor.ActivateStatusEffect(effect, dino);
  }
  const auto signs = PlayerView::buffSignsOf(dino);
  ASSERT_EQ(signs.size(), 2u);
  EXPECT_EQ(signs[0].text, "x2");
  EXPECT_EQ(signs[1].text, "");
  EXPECT_TRUE(signs[1].hinders);
}

TEST_F(HudTest, ASilenceIsMarkedAsHarmful) {
  data::SkillEffectData silences;
  silences.m_silence = true;
  const auto effect = createStatusEffectIfAny(silences);
  effect->Duration = 10;
  Binder::NewSkillSystem->StatusEffectProcessor.ActivateStatusEffect(effect, dino);
  const auto signs = PlayerView::buffSignsOf(dino);
  ASSERT_EQ(signs.size(), 1u);
  EXPECT_TRUE(signs.front().hinders);
}

TEST(Hud, TheBarToTheBossShowsATenthAfterTheFirstKill) {
  using PlayerView::killProgressToBoss;
  EXPECT_EQ(killProgressToBoss(100, 100), 0);
  EXPECT_EQ(killProgressToBoss(99, 100), 0.1f);
  EXPECT_EQ(killProgressToBoss(50, 100), 0.5f);
  EXPECT_EQ(killProgressToBoss(0, 100), 1);
  EXPECT_EQ(killProgressToBoss(0, 0), 1) << "a district without defenders";

  using App::DeviceQualityType;
  EXPECT_EQ(PlayerView::flyingSpriteCount(10, DeviceQualityType::High, -1), 3);
  EXPECT_EQ(PlayerView::flyingSpriteCount(10, DeviceQualityType::Med, -1), 2);
  EXPECT_EQ(PlayerView::flyingSpriteCount(10, DeviceQualityType::Low, 0), 2);
  EXPECT_EQ(PlayerView::flyingSpriteCount(2, DeviceQualityType::High, 0), 2);
}
