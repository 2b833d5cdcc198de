// Tests of the screens for the collection of monsters and for their skill trees.
#include "data/characters/monsters.h"

#include "../data/table_text.h"
#include "../view/menu_fight.h"
#include "data/enums/feature_type.h"
#include "data/enums/menu_type.h"
#include "data/enums/potion_type.h"
#include "data/localisation/localisation.h"
#include "data/localisation/localisation_utility.h"
#include "data/skills/skill_tables.h"
#include "engine/content/resources.h"
#include "engine/screens/rect.h"
#include "engine/system/files.h"
#include "fight/squad/switch_character.h"
#include "player/commands/execute.h"
#include "player/monsters/monster_utils.h"
#include "player/profile/feature_locker.h"
#include "player/tables/database.h"
#include "screens/monsters/collection.h"
#include "screens/monsters/profile.h"
#include "screens/skills/skill_badges.h"
#include "screens/skills/skill_tree.h"
#include "ui/menus/tooltip.h"
#include "ui/news/badge_system.h"
#include "ui/widgets/turbo_click.h"
#include "view/profile/monster_stage.h"

namespace PlayerView {
namespace {
using data::EvoMaterialType, data::MenuType;

struct MonsterScreens : testing::Test, MenuFight {
  MonsterScreens() {
    GameLogic::Binder::FeatureLocker = std::make_shared<GameLogic::FeatureLocker>();
    GameLogic::Binder::FeatureLocker->UnlockAll();
    View::System<BadgeSystem> = make<BadgeSystem>();
    data::localisation().Initialise("English");
    for (const char* id : {"dino", "gorilla", "moth"}) {
      monster(id);
      player.collection.GetOwnedMonsterById(id)->IsNewSummon = false;
    }
    bystander();
  }
  ~MonsterScreens() override { GameLogic::Binder::FeatureLocker = {}; }

  GameLogic::MonsterInstanceData& owns(std::string_view id) {
    auto& monster = player.collection.MonsterCollection.emplace_back(*kind(id)->MonsterData);
    monster.Summon();
    return monster;
  }
  template <class Screen>
  Screen& open(MenuEntry entry) {
    openAbove(std::move(entry));
    settled();
    return dynamic_cast<Screen&>(*menus->topmostActiveMenu()->activeContentObject());
  }
  void close() {
    menus->returnToPreviousMenu(true);
    settled();
  }
  void tap(SceneObject& what) {
    press(rectInViewport(what).centre());
    release(rectInViewport(what).centre());
    frames(3);
  }
  static ScrollPages& pages(SlidingMonsterCollectionPanel& screen) {
    return *screen.m_categoryGroupContainer->m_monsterCollectionScrollSnap;
  }
  // Turns to the page with this monster, and returns its card.
  SceneObject& card(SlidingMonsterCollectionPanel& screen, const char* monster) {
    SceneObject& found = *screen.m_categoryGroupContainer->object().findDescendant(monster);
    const auto family = found.findHereOrAbove<MonsterCollectionCategoryGroup>();
    pages(screen).turnTo(int(family->object().siblingIndex()), true);
    frames(3);  // a tap on a list that moves only stops it
    return found;
  }
};

TEST_F(MonsterScreens, AMonstersCardHasABadgeIfItCanBeSummonedOrImproved) {
  using enum BadgeTypes;
  const auto badge = [&](const char* id) { return lookOfCard(player, id).badge; };
  player.progress.Rank = 1;
  EXPECT_EQ(badge("dino"), None);
  player.wallet.setPotionAmount(data::PotionType::Xp, 999);
  EXPECT_EQ(badge("dino"), None) << "a monster's level is limited by the player's rank";
  player.progress.Rank = 9;
  EXPECT_EQ(badge("dino"), Tick);
  owns("alien");
  EXPECT_EQ(badge("alien"), New);
  player.collection.GetOwnedMonsterById("alien")->IsNewSummon = false;
  EXPECT_EQ(badge("alien"), Tick);
  auto& parts = player.wallet.MonsterEvoMaterials["rabbit"][EvoMaterialType::Common];
  parts = GameLogic::MonsterUtils::GetSummoningCost() - 1;
  EXPECT_EQ(badge("rabbit"), None);
  ++parts;
  EXPECT_EQ(badge("rabbit"), Exclaimation);
  player.wallet.setPotionAmount(data::PotionType::Xp, 0);
  EXPECT_EQ(badge("dino"), None);
  player.wallet.MonsterEvoMaterials["dino"][EvoMaterialType::Common] = 99;
  EXPECT_EQ(badge("dino"), Tick) << "parts for an evolution give the card a badge";
  EXPECT_TRUE(lookOfCard(player, "dino").isInSquad);
  GameLogic::Binder::FeatureLocker->LockFeature(data::FeatureType::Monster_Leveling);
  for (const auto id : {"rabbit", "dino"})
    EXPECT_EQ(badge(id), None) << id << " has no badge while levels are locked";
}

// Cards of owned monsters must not have `spends`: such a card can turn grey for a moment, to ignore
// accidental taps. The monster would then look knocked out.
TEST_F(MonsterScreens, OnlyCardsOfMonstersToSummonIgnoreAccidentalTaps) {
  owns("alien");
  player.wallet.MonsterEvoMaterials["rabbit"][EvoMaterialType::Common] = 99;
  auto& screen = open<SlidingMonsterCollectionPanel>(menus::MonsterCollection{});
  EXPECT_FALSE(card(screen, "alien").findHere<Button>()->spends);
  EXPECT_TRUE(card(screen, "rabbit").findHere<Button>()->spends);
}

TEST_F(MonsterScreens, ASwapInTheCollectionChangesTheSquadAndTheFight) {
  owns("alien");
  auto& screen = open<SlidingMonsterCollectionPanel>(menus::MonsterCollection{});
  EXPECT_EQ(dungeon.CurrentGameplayState, GameLogic::GameplayState::WAITING);
  tap(card(screen, "alien"));
  frames(30);  // so that the next tap is not a double tap
  const auto choice = screen.object().findWithin<MonsterCollectionCardViewSwapButton>();
  ASSERT_TRUE(choice);
  tap(*choice->m_swapButtonToggle);
  EXPECT_TRUE(screen.m_swapModePanel->active());
  EXPECT_FALSE(screen.m_categoryGroupContainer->object().active());

  frames(10);  // wait, because the card ignores taps just after it has appeared
  tap(screen.m_monsterSwapCard->object());
  EXPECT_TRUE(screen.m_swapModePanel->active()) << "a tap on the card itself changes nothing";
  EXPECT_FALSE(screen.m_contentMenu->m_closeButton->isSwitchedOn());
  screen._SquadSwapButtonClicked(0);
  screen._SquadSwapButtonClicked(1);  // has no effect, because the swap has begun
  // Close the screen while a monster is being exchanged in the squad. The exchange must still take place.
  menus->returnToPreviousMenu(true);
  until([&] { return dungeon.CurrentGameplayState == GameLogic::GameplayState::ACTION; });
  EXPECT_EQ(player.squad.Loadout.MonsterIds, (std::vector<std::string>{"alien", "gorilla", "moth"}));
  EXPECT_EQ(player.squad.ActiveCharacter()->Character->Id, "alien");
  EXPECT_TRUE(player.squad.ActiveCharacter()->PhysicsBody->object().active());
  EXPECT_EQ(dungeon.CurrentGameplayState, GameLogic::GameplayState::ACTION);
}

TEST_F(MonsterScreens, ThreeMonstersOfAFamilyFitOnItsPage) {
  constexpr std::string_view table = data::MonsterData::table;
  const TableText changed = TableText(table).set("rabbit", "m_category", "monster_category_2");
  Resources content(resources(), {{std::string(table), changed.text()}});
  const auto before =
      std::exchange(GameLogic::Binder::Databases, std::make_shared<const data::DatabaseSystem>(content));
  owns("rabbit");
  auto& screen = open<SlidingMonsterCollectionPanel>(menus::MonsterCollection{});
  for (const char* id : {"gorilla", "yeti", "rabbit"}) {
    const Rect place = rectInViewport(card(screen, id));
    EXPECT_GE(place.x, 0) << id;
    EXPECT_LE(place.x + place.width, 1) << id;
    EXPECT_TRUE(objectAt(pixelsOf(card(screen, id)).centre())->isWithin(&card(screen, id)))
        << "something covers " << id;
  }
  tap(card(screen, "rabbit"));
  const auto choice = screen.object().findWithin<MonsterCollectionCardViewSwapButton>();
  const Rect choices = rectInViewport(*choice->m_panel);
  EXPECT_LE(choices.x + choices.width, 1);
  close();
  GameLogic::Binder::Databases = before;
}

TEST_F(MonsterScreens, TheCollectionHasAPageForEachFamily) {
  player.wallet.MonsterEvoMaterials["rabbit"][EvoMaterialType::Common] = 99;
  auto& screen = open<SlidingMonsterCollectionPanel>(menus::MonsterCollection{});
  frames(60);
  const auto isSeen = [&](const char* monster) {
    const float x = rectInViewport(*screen.object().findDescendant(monster)).centre().x;
    return x > 0 && x < 1;
  };
  EXPECT_TRUE(isSeen("rabbit")) << "the collection opens at a monster that can be summoned";
  EXPECT_FALSE(isSeen("dino"));
  close();

  player.wallet.MonsterEvoMaterials.clear();
  open<SlidingMonsterCollectionPanel>(menus::MonsterCollection{});
  frames(60);
  EXPECT_EQ(pages(screen).page(), 0);
  tap(card(screen, "dino"));
  const auto choice = screen.object().findWithin<MonsterCollectionCardViewSwapButton>();
  EXPECT_TRUE(choice->object().active());
  const auto family = card(screen, "dino").findHereOrAbove<MonsterCollectionCategoryGroup>();
  const Vector2 middle = rectInViewport(family->Plate->object()).centre();
  const int before = pages(screen).page();
  press(middle), pull(middle - Vector2{0.3f, 0}), release(middle - Vector2{0.3f, 0});
  frames(60);
  EXPECT_EQ(pages(screen).page(), before + 1);
  EXPECT_FALSE(choice->object().active()) << "the buttons of a card go with its page";

  screen.EnterSwapMode("dino");
  screen._ExitSwapMode();
  frames(60);
  EXPECT_EQ(pages(screen).page(), before + 1) << "a swap leaves the page open";
}

TEST_F(MonsterScreens, AMonsterThatIsStillEnteringCanBeSwapped) {
  owns("alien");
  GameLogic::execute(GameLogic::CmdSwitchActiveCharacter(1));
  auto& screen = open<SlidingMonsterCollectionPanel>(menus::MonsterCollection{});
  screen.EnterSwapMode("alien");
  screen._SquadSwapButtonClicked(1);
  frames(300);
  menus->returnToPreviousMenu(true);
  until([&] { return dungeon.CurrentGameplayState == GameLogic::GameplayState::ACTION; });
  EXPECT_EQ(player.squad.Loadout.MonsterIds, (std::vector<std::string>{"dino", "alien", "moth"}));
  EXPECT_EQ(player.squad.ActiveCharacter()->Character->Id, "alien");
  EXPECT_TRUE(player.squad.ActiveCharacter()->PhysicsBody->object().active());
  EXPECT_EQ(dungeon.CurrentGameplayState, GameLogic::GameplayState::ACTION);
}

// The chosen card offers a swap only if the player owns its monster and the monster is not in the squad yet.
TEST_F(MonsterScreens, TheSwapButtonAppearsOnlyOnTheChosenCard) {
  owns("alien");
  auto& screen = open<SlidingMonsterCollectionPanel>(menus::MonsterCollection{});
  tap(card(screen, "alien"));
  const auto choice = screen.object().findWithin<MonsterCollectionCardViewSwapButton>();
  EXPECT_TRUE(choice->m_swapButtonToggle->active());
  tap(card(screen, "dino"));
  EXPECT_TRUE(choice->object().active());
  EXPECT_FALSE(choice->m_swapButtonToggle->active());
  frames(30);  // a card ignores taps just after it has appeared where another one was tapped
  tap(card(screen, "dragon"));
  EXPECT_FALSE(choice->object().active());
}

TEST_F(MonsterScreens, AFamilyShowsItsNameAndItsBonus) {
  auto& screen = open<SlidingMonsterCollectionPanel>(menus::MonsterCollection{});
  const auto family = [&](const char* member) {
    return card(screen, member).findHereOrAbove<MonsterCollectionCategoryGroup>();
  };
  EXPECT_EQ(family("tortoise")->Name->text, data::L("MONSTER_CATEGORY_4_NAME"));
  EXPECT_TRUE(family("tortoise")->m_stats->Health->object().active());
  tap(family("tortoise")->Plate->object());
  settled();
  const auto tip = dynamic_cast<TooltipContent*>(menus->topmostActiveMenu()->activeContentObject().get());
  ASSERT_TRUE(tip);
  EXPECT_TRUE(tip->Text->text.starts_with(data::L("MONSTER_CATEGORY_4_NAME") + "\n")) << tip->Text->text;
  EXPECT_NE(tip->Text->text.find("+0\n"), std::string::npos)
      << "a stat without bonus is shown, too: " << tip->Text->text;
}

TEST_F(MonsterScreens, ChangedSquadBonusesHaveArrowsUntilTheScreenIsOpenedAgain) {
  owns("rabbit");
  auto& screen = open<SlidingMonsterCollectionPanel>(menus::MonsterCollection{});
  const auto says = [&](SmartText& text, const char* what) {
    return text.text.find(what) != std::string::npos;
  };
  const SquadBonus& bonus = *screen.m_squadBonus;
  EXPECT_FALSE(says(*bonus.Skill, "arrow"));
  screen.EnterSwapMode("rabbit");
  screen._SquadSwapButtonClicked(1);
  frames(30);
  EXPECT_TRUE(says(*bonus.Skill, "arrow_bonus_up"));
  EXPECT_TRUE(says(*bonus.Attack, "arrow_bonus_down"));
  screen.onRefresh();
  EXPECT_TRUE(says(*bonus.Skill, "arrow_bonus_up"));
  close();
  open<SlidingMonsterCollectionPanel>(menus::MonsterCollection{});
  EXPECT_FALSE(says(*bonus.Skill, "arrow"));
}

TEST_F(MonsterScreens, ASkillNodeNeedsItsStarAndTheNodeBefore) {
  using enum SkillVisualNodeState;
  using enum SkillNodeOffer::Hint;
  const auto& node = owns("alien").MonsterSkills.m_skills[0].m_skillTree[0];
  const int all = int(node.m_levels.size());
  const struct {
    GameLogic::SkillTreeNode progress;
    int needed, tier;
    SkillVisualNodeState state;
  } nodes[] = {{{}, 1, 1, AreaUnlockedNodeLocked},
               {{}, 2, 1, NextAreaLocked},
               {{}, 3, 1, FutureAreaLocked},
               {{"", true, 0}, 1, 1, UnlockedLevelZero},
               {{"", true, all - 1}, 1, 1, UnlockedNotFull},
               {{"", true, all}, 1, 3, UnlockedFull}};
  for (auto& one : nodes) EXPECT_EQ(PlayerView::stateOf(one.progress, node, one.needed, one.tier), one.state);

  const struct {
    SkillVisualNodeState state;
    bool isPreviousFull;
    int points;
    SkillNodeOffer offer;
  } offers[] = {{UnlockedFull, true, 9, {AllLearned, false, false}},
                {AreaUnlockedNodeLocked, true, 1, {None, true, true}},
                {AreaUnlockedNodeLocked, true, 0, {NoPoints, true, false}},
                {AreaUnlockedNodeLocked, false, 9, {PreviousFirst, true, false}},
                {NextAreaLocked, true, 9, {LaterTier, true, false}},
                {UnlockedNotFull, false, 1, {None, false, true}},
                {UnlockedNotFull, true, 0, {NoPoints, false, false}}};
  for (auto& [state, isPreviousFull, points, expected] : offers) {
    const auto offer = canLearnOrWhyNot(state, isPreviousFull, points);
    EXPECT_EQ(offer.hint, expected.hint) << nameOf(state);
    EXPECT_EQ(offer.unlocks, expected.unlocks) << nameOf(state);
    EXPECT_EQ(offer.isOpen, expected.isOpen) << nameOf(state);
  }
}

TEST_F(MonsterScreens, ASkillHasNoBadgeWhileMonstersCannotLevelUp) {
  struct Mark : IBadge {
    BadgeTypes shows = BadgeTypes::None;
    void SetBadgeAlignment(BadgeAlignment) override {}
    void SetBadge(BadgeTypes type, int, const std::string&) override { shows = type; }
    void ClearBadge() override { shows = BadgeTypes::None; }
  } mark;
  BadgeSystem& badges = *View::System<BadgeSystem>;
  badges.SetBadgeState(badges.GetBadgeState("a skill"), {BadgeTypes::Exclaimation});
  auto& doors = *GameLogic::Binder::FeatureLocker;
  doors.LockFeature(data::FeatureType::Monster_Leveling);
  showSkillBadge(mark, "a skill");
  EXPECT_EQ(mark.shows, BadgeTypes::None);
  doors.UnlockFeature(data::FeatureType::Monster_Leveling);
  showSkillBadge(mark, "a skill");
  EXPECT_EQ(mark.shows, BadgeTypes::Exclaimation);
}

TEST_F(MonsterScreens, TheSkillTreesShowThePortraitOfTheirMonster) {
  for (const char* id : {"dino", "gorilla"}) {
    auto& monster = *player.collection.GetOwnedMonsterById(id);
    auto& screen = open<SlidingSkillTreePanel>(menus::SkillTree{.data = &monster});
    EXPECT_EQ(screen.m_monsterPortraitImage->sprite, Sprite(id));
    close();
  }
}

TEST_F(MonsterScreens, SwipesLeadFromMonsterToMonster) {
  auto& dino = *player.collection.GetOwnedMonsterById("dino");
  const auto all = ownedMonstersSortedByFamily();
  const auto after = [&](const GameLogic::MonsterInstanceData& monster) {
    return monsterBeside(monster, 1, all);
  };
  const auto swipe = [this](SceneObject& over, float way) {
    const Vector2 middle = rectInViewport(over).centre();
    press(middle), pull(middle + Vector2{way, 0}), release(middle + Vector2{way, 0});
    frames(3);
  };
  auto& profile = open<MonsterProfilePanel>(menus::MonsterProfile{.monster = &dino});
  swipe(*profile.Frame, -0.2f);
  EXPECT_EQ(profile.InspectedData(), after(dino));
  swipe(*profile.Frame, 0.2f);
  EXPECT_EQ(profile.InspectedData()->Id(), "dino");
}

TEST_F(MonsterScreens, AFingerBuysNothingForAMonsterToWhichAnotherFingerLeads) {
  auto& dino = *player.collection.GetOwnedMonsterById("dino");
  const auto next = monsterBeside(dino, 1, ownedMonstersSortedByFamily());
  auto& profile = open<MonsterProfilePanel>(menus::MonsterProfile{.monster = &dino});

  player.progress.Rank = 9;
  player.wallet.setPotionAmount(data::PotionType::Xp, 99);
  profile.onRefresh(), frames(30);
  SuperButton& levelUp = *profile.m_levelUpPanel->m_levelUpButton;
  int bought = 0;
  const Subscription hears = levelUp.onClick.connect([&] { ++bought; });
  const Vector2 held = pixelsOf(levelUp.object()).centre(),
                arrow = pixelsOf(*profile.m_arrowsContainer->child("Right")).centre();
  input().pressed({held, 1}), frames(2);
  input().pressed({arrow, 2}), frames(2);
  input().released({arrow, 2}), frames(5);
  EXPECT_EQ(profile.InspectedData(), next);
  EXPECT_TRUE(levelUp.canReact());
  input().released({held, 1}), frames(3);
  EXPECT_EQ(bought, 0) << "the finger held the button for the monster before";
}

TEST_F(MonsterScreens, ASkillNodeIsColouredOnlyWhileItCanBeUnlocked) {
  auto& dino = *player.collection.GetOwnedMonsterById("dino");
  dino.SetEvoLevel(2);
  dino.SkillPoints = 1;
  auto& screen = open<SlidingSkillTreePanel>(menus::SkillTree{.data = &dino});
  const auto& tree = screen.object().findWithin<SkillTreeContainer>()->Tree();
  const auto isColoured = [&](size_t node) {
    return tree[node]->m_lockedNormal->child("Disc")->findHere<Image>()->colour == Colour::named("blue");
  };
  EXPECT_TRUE(isColoured(0));
  EXPECT_FALSE(isColoured(1)) << "the node before must be full";
  dino.SkillTreeProgress[0].Nodes[0].UnlockedLevelIndex = int(tree[0]->definition().m_levels.size());
  screen.onRefresh();
  EXPECT_TRUE(isColoured(1));
  EXPECT_FALSE(isColoured(2)) << "the monster must evolve first";
  dino.SkillPoints = 0;
  screen.onRefresh();
  EXPECT_FALSE(isColoured(1)) << "there are no skill points left";
}

TEST_F(MonsterScreens, LearningASkillCostsPoints) {
  auto& dino = *player.collection.GetOwnedMonsterById("dino");
  dino.SkillPoints = 1;
  auto& screen = open<SlidingSkillTreePanel>(menus::SkillTree{.data = &dino, .skillIndex = 1});
  EXPECT_FALSE(screen.RespecButton->interactable);
  const auto& information = *screen.m_visualInformationDisplay;
  EXPECT_FALSE(information.m_button->object().active()) << "the skill itself has nothing to learn";

  const auto trees = screen.object().findAllWithin<SkillTreeContainer>();
  tap(trees[0]->Tree()[0]->object());
  EXPECT_TRUE(trees[0]->m_selectedToggle->active());
  EXPECT_TRUE(information.m_button->interactable);
  frames(10);  // wait, because the button ignores taps just after it has appeared
  for (int taps = 0; taps < 3; ++taps) tap(information.m_button->object());
  EXPECT_EQ(dino.SkillTreeProgress[0].Nodes[0].UnlockedLevelIndex, 1);
  EXPECT_EQ(dino.SkillPoints, 0);
  EXPECT_TRUE(screen.RespecButton->interactable);
  EXPECT_TRUE(information.m_notEnoughSkillPointsPrompt->active());
  EXPECT_EQ(trees[0]->Tree()[0]->m_levels->text, "1/2");
  // Returns the value that a level of a skill-tree node sets for a field of the skill's part "hit", such as
  // "damage_400".
  const auto changeOfDamage = [&](size_t node, size_t level, std::string_view field) {
    const auto& changes = dino.MonsterSkills.m_skills[0].m_skillTree[node].m_levels[level - 1].m_changes;
    const auto& values =
        std::ranges::find_if(changes, [](auto& change) { return change.m_changeId == "hit"; })->m_values;
    return std::ranges::find_if(values, [&](auto& value) { return value.first == field; })->second;
  };
  const auto description = [&](double factor) {
    const auto percent = [&](size_t level) {
      const std::string effect = changeOfDamage(0, level, "effect");
      return std::to_string(std::lround(factor * std::stod(effect.substr(effect.find('_') + 1))));
    };
    return data::L("DINO_SKILL_0_NODE_0_DESC",
                   "<c=leaf><s=1.2>" + percent(1) + "</s></c>/" + percent(2) + "%");
  };
  EXPECT_EQ(information.m_description->text, description(1));
  // The first and the fourth node raise the same damage. The text of the first one must include both
  // increases.
  dino.SkillTreeProgress[0].Nodes[3].UnlockedLevelIndex = 2;
  tap(trees[0]->Tree()[0]->object());
  EXPECT_EQ(information.m_description->text, description(std::stod(changeOfDamage(3, 2, "strength"))));

  tap(trees[0]->Tree()[4]->object());
  EXPECT_EQ(trees[0]->Tree()[4]->State(), SkillVisualNodeState::FutureAreaLocked);
  EXPECT_TRUE(information.m_notEnoughSkillPointsPrompt->active())
      << "a node of a later tier cannot be learnt";
}
}  // namespace
}  // namespace PlayerView
