// Tests of the conditions of lessons, and of what the content check says about mistakes in them.
#include "data/enums/potion_type.h"
#include "data/enums/resource_type.h"
#include "engine/content/check.h"
#include "flow/transition_system.h"
#include "player/profile/hero_stats.h"
#include "taught_fight.h"
#include "tutorial/tutorial_logic.h"

namespace {
using namespace Tutorial;

struct LessonRulesTest : testing::Test, TaughtFight {
  GameLogic::MonsterInstanceData& owned = player.collection.MonsterCollection.front();

  LessonRulesTest() { View::System<PlayerView::TransitionSystem> = make<PlayerView::TransitionSystem>(); }
  bool holds(const std::string& line) {
    const auto file = contentWith("lesson\n  m_conditions\n    " + line + "\n")
                          ->load<TutorialDataFile>(TutorialDataFile::resource);
    return TutorialListUtils::AllConditionsMet(file.m_allTutorials.at(0).m_conditions,
                                               ComparisionMethod::And);
  }
};
}  // namespace

TEST_F(LessonRulesTest, EachConditionChecksItsValue) {
  teach("\"Known\"\n\"Unknown\"\n  m_conditions\n    DistrictStarted 99\n");
  frames(1);
  dungeon.Floor = 3;
  auto& life = *player.progress.CumulativeHeroStats;
  life.BossesKilled = 3;
  life.CityBossesKilled = 1;
  life.GatchasOpened = 2;
  player.progress.Rank = 5;
  player.progress.PrestigeLevel = 2;
  player.wallet.setResourceAmount(data::ResourceType::Coin, 100);
  player.wallet.setPotionAmount(data::PotionType::Xp, 2);
  player.wallet.MonsterEvoMaterials["dino"][data::EvoMaterialType::Common] = 3;
  player.squad.Perks = {{"perk_one", 1}, {"perk_two", 2}};
  owned.SkillTreeProgress = {{"a", {{"root", true, 2}, {"leaf", true, 9}}}, {"b", {{"root", true, 1}}}};
  owned.SetEvoEnhancementLevel(2);
  // The collection also contains monsters that the player has not summoned yet, such as this gorilla.
  player.collection.MonsterCollection.emplace_back(*kind("gorilla")->MonsterData);
  View::System<PlayerView::MenuSystem>->InspectedMonster = "dino";

  for (const char* line : {"DistrictStarted 4",
                           "DistrictStarted 0",
                           "BossesKilled 3",
                           "MonsterBossesKilled 1",
                           "PlayerLevel 5",
                           "PrestigeLevel 2",
                           "TutorialCompleted Known",
                           "CurrencyAmount Coin requiredAmount=100",
                           "CurrencyAmount Coin requiredAmount=101 checkForHigherValue=no",
                           "PotionAmount Xp requiredAmount=2",
                           "CraftingMaterialAmount Common requiredAmount=3",
                           "CraftingMaterialAmount Rare requiredAmount=1 checkForHigherValue=no",
                           "Crafting no",
                           "GachaCount 2",
                           "GachaCount 3 checkForHigherValue=no",
                           "MonsterCount 1",
                           "MonsterEvoTier dino value=1",
                           "MonsterEvoTier dino value=2 checkEnhancement=yes",
                           "MonstersEnhanced",
                           "MonstersLeveled",
                           "NoPendingBossRewards",
                           "SkillNodesPurchased 3",
                           "SquadPerksPurchased 3",
                           "NoMenuOpen",
                           "MonsterOnScreen dino",
                           "MonsterOnScreen gorilla excludeMonster=yes",
                           "Comment \"not now\""})
    EXPECT_TRUE(holds(line)) << line;
  for (const char* line :
       {"DistrictStarted 5",
        "BossesKilled 4",
        "MonsterBossesKilled 2",
        "PlayerLevel 6",
        "PrestigeLevel 3",
        "KnockedOut",
        "TutorialCompleted Unknown",
        "CurrencyAmount Coin requiredAmount=101",
        "PotionAmount Boss requiredAmount=1",
        "CraftingMaterialAmount Common requiredAmount=4",
        "CraftingMaterialAmount Common monster=gorilla requiredAmount=1 checkForHigherValue=no",
        "Crafting yes",
        "GachaCount 3",
        "GachaCount 2 checkForHigherValue=no",
        "MonsterCount 2",
        "MonsterEvoTier dino value=9",
        "MonsterEvoTier gorilla value=9",
        "NoMonstersEnhanced",
        "NoMonstersLeveled",
        "SkillNodesPurchased 4",
        "SkillNodesPurchased 0 monster=moth",
        "SquadPerksPurchased 4",
        "MenuOpened Missions",
        "MenuOpened Crafting",
        "MonsterOnScreen dino excludeMonster=yes"})
    EXPECT_FALSE(holds(line)) << line;
}

TEST_F(LessonRulesTest, AnEmptyListOfConditionsHoldsForAndButNotForOr) {
  const TutorialConditions none;
  EXPECT_TRUE(TutorialListUtils::AllConditionsMet(none, ComparisionMethod::And));
  EXPECT_FALSE(TutorialListUtils::AllConditionsMet(none, ComparisionMethod::Or));
  ATutorialCondition comment;
  EXPECT_FALSE(TutorialListUtils::AllConditionsMet({comment}, ComparisionMethod::Or));
}

TEST_F(LessonRulesTest, KnockedOutHoldsFromTheFirstDefeatOn) {
  const KnockedOutCondition defeated;
  dungeon.CurrentGameplayState = GameLogic::GameplayState::ACTION;
  EXPECT_FALSE(defeated.IsConditionMet());
  dungeon.CurrentGameplayState = GameLogic::GameplayState::REVIVAL;
  EXPECT_TRUE(defeated.IsConditionMet());
  dungeon.CurrentGameplayState = GameLogic::GameplayState::ACTION;
  ++dungeon.Floor;
  EXPECT_TRUE(defeated.IsConditionMet());
}

// Rules in the code, not in the lessons' file, skip some lessons that the player no longer needs.
TEST_F(LessonRulesTest, SomeLessonsAreSkippedByRulesInTheCode) {
  struct Player {
    int district, summons;  // number of the district, from 1, and number of summons so far
    bool enhanced, levelled;
    int rare = 0, epic = 0, crafted = 0;
  };
  struct Case {
    const char* lesson;
    Player player;
    bool isPassedOver, begins;
  };
  for (const Case& c : std::initializer_list<Case>{{"Gacha 2", {1, 1, false, false}, false, true},
                                                   {"Gacha 2", {1, 2, false, false}, true, true},
                                                   {"Gacha 2", {3, 1, true, false}, false, true},
                                                   {"Gacha 2", {4, 1, true, false}, true, true},
                                                   {"Enhance Monster 1", {3, 0, true, false}, false, false},
                                                   {"Enhance Monster 2", {4, 0, true, false}, true, false},
                                                   {"Enhance Monster 2", {4, 0, false, true}, false, true},
                                                   {"Gacha 3", {6, 3, false, false}, false, true},
                                                   {"Gacha 3", {7, 3, false, false}, true, true},
                                                   {"Gacha 3", {7, 2, false, false}, false, true},
                                                   {"Crafting", {6, 0, false, false}, false, true},
                                                   {"Crafting", {7, 0, false, false}, true, true},
                                                   {"Crafting", {7, 0, false, false, 0, 1}, false, true},
                                                   {"Crafting", {7, 0, false, false, 1, 1}, true, true},
                                                   {"Crafting", {7, 0, false, false, 0, 1, 1}, true, true},
                                                   {"Gacha 4", {10, 0, false, true}, true, true},
                                                   {"Gacha 4", {10, 9, true, false}, false, true},
                                                   {"LVL Up Monster 1", {9, 0, false, true}, false, false},
                                                   {"LVL Up Monster 2", {10, 0, false, true}, true, false},
                                                   {"LVL Up Monster 2", {10, 0, true, false}, false, true}}) {
    dungeon.Floor = c.player.district - 1;
    auto& life = *player.progress.CumulativeHeroStats;
    life.GatchasOpened = c.player.summons;
    life.MaterialsCrafted = c.player.crafted;
    owned.SetEvoEnhancementLevel(c.player.enhanced ? 2 : 1);
    owned.Level = c.player.levelled ? 1 : 0;
    auto& parts = player.wallet.MonsterEvoMaterials["dino"];
    parts[data::EvoMaterialType::Rare] = c.player.rare;
    parts[data::EvoMaterialType::Epic] = c.player.epic;
    const TutorialData data{.m_cachedName = c.lesson};
    const TutorialLogic lesson(data);
    const std::string what = c.lesson + (" in " + std::to_string(c.player.district));
    EXPECT_EQ(lesson.CheckSkipConditions(), c.isPassedOver) << what;
    EXPECT_EQ(lesson.CheckStartConditions(), c.begins) << what;
  }
}

// Each error message must say which line is wrong, and why.
TEST_F(LessonRulesTest, TheContentCheckNamesMistakesInLessons) {
  // Definitions of the lessons that the game's code refers to by name. Without them, the content check would
  // also report these lessons as missing.
  std::string names;
  for (const char* id : {"District 1 Introduction", "Gacha 1", "Gacha 2", "Gacha 3", "Gacha 4", "Crafting",
                         "Enhance Monster 1", "Enhance Monster 2", "LVL Up Monster 1", "LVL Up Monster 2",
                         "District 31 Start", "Road", "Claim Chest", "First Boss", "Unlock Everything"})
    names += '"' + std::string(id) + "\"  m_isEnabled=no\n";
  struct Case {
    const char *lines, *line, *says;
  };
  for (const Case& c : std::initializer_list<Case>{
           {"  SlowTime yes\n  SlowTime no\n  ForceInputTarget BossButton\n", "", ""},
           {"  SlowTim yes\n", ":17:", "there is no kind 'SlowTim'; did you mean 'SlowTime'?"},
           {"  ShowDialog\n", ":16:", "ShowDialog needs a value behind it"},
           {"  m_conditions\n    TutorialCompleted\n", ":16:", "TutorialCompleted needs a value behind it"},
           {"  WaitForEnemyPercentageKilled Percent_33\n", ":17:", "Percent_33"},
           {"  m_conditions\n    DistrictStarted soon\n", ":18:", "soon"},
           {"  m_conditions\n    TutorialCompleted \"Gacha 5\"\n", ":18:", "Gacha 5"},
           {"  m_conditions\n    TutorialCompleted Crafting\n",
            ":1:", "\"Mine\" waits for \"Crafting\", which has m_isEnabled=no"},
           {"  CompleteTutorial Gacha\n", ":17:", "Gacha"},
           {"  ShowDialog NUF_NOTHING\n", ":17:", "there is no text 'NUF_NOTHING'"},
           {"  ForceInputTarget BosButton\n",
            ":16:", "there is no input target 'BosButton'; did you mean 'BossButton'?"},
           {"  ForceInputTarget SummonConfirm\n", "", ""},
           {"  SlowTime yes\n  PauseTime yes\n  PauseTime no\n",
            ":16:", "no later step undoes these: SlowTime"},
           {"  SetUserInput no\n", ":16:", "SetUserInput"},
           {"  ShowDialog NUF_DIALOGUE_DISTRICT_1_A leaveOpen=yes\n", ":16:", "ShowDialog"}}) {
    const auto content = contentWith(names + "\"Mine\"\n" + c.lines);
    const auto problems = checkContent(*content, "Data/NUF");
    if (!*c.says) {
      EXPECT_TRUE(problems.empty()) << problems[0];
      continue;
    }
    ASSERT_EQ(problems.size(), 1u) << c.lines;
    EXPECT_NE(problems[0].find(c.line), std::string::npos) << problems[0];
    EXPECT_NE(problems[0].find(c.says), std::string::npos) << problems[0];
  }
  const auto missed = contentWith("\"Mine\"\n  UnlockFeature Store\n" + names);
  EXPECT_EQ(checkContent(*missed, "Data/NUF"),
            std::vector<std::string>{
                "given/Data/NUF.txt:1: \"Unlock Everything\" needs a line 'UnlockFeature Store': "
                "\"Mine\" can be missed"});
}
