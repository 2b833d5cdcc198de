// Tests of the steps with which lessons wait for an event.
#include "data/enums/menu_type.h"
#include "data/enums/resource_type.h"
#include "data/world/maps.h"
#include "fight/characters/character_instance.h"
#include "fight/events/combat_events.h"
#include "fight/events/flow_events.h"
#include "taught_fight.h"
#include "ui/openings/monsters.h"
#include "view/events.h"

namespace {
using namespace GameLogic;
using enum GameplayState;
using data::MenuType, PlayerView::viewEvents;

struct LessonWaitTest : testing::Test, TaughtFight {
  // Starts a lesson that waits for something and then logs "over".
  void begin(const std::string& wait) {
    player.progress.CompletedTutorials = {};
    teach("\"One\"\n  m_skipConditions\n    DistrictStarted 2\n  " + wait + "\n  DebugLog over\n");
    frames(3);
  }
  bool isOver() {
    frames(3);
    return heard() == "over";
  }
  void state(GameplayState to) {
    gameplayEvents().GameplayStateChanged(dungeon.CurrentGameplayState, to);
    dungeon.CurrentGameplayState = to;
  }
  void hurt(bool boss, float share) {
    auto& target = defender({0, 0, 9});
    target.IsBoss = boss;
    target.CurrentHp = target.MaxLife() * double(share);
    combatEvents().CharacterDealtDamage({.source = dino, .target = target});
  }
  void open(MenuType menu) { viewEvents().MenuChanged({}, {menu}); }
  int defenders() const { return dungeon.DistrictData->m_groupsRequiredToProgress; }
  void kill(int defenders) { player.progress.MinionsKilledSinceLastRoomCompletion = defenders; }
};
}  // namespace

TEST_F(LessonWaitTest, EachWaitEndsOnlyWithItsOwnEvent) {
  struct Case {
    const char* wait;
    void (*somethingElse)(LessonWaitTest&);
    void (*happens)(LessonWaitTest&);
  };
  for (const Case& c : std::initializer_list<Case>{
           {"WaitForBossHealth Percent_50 district=9",
            [](LessonWaitTest& t) { t.hurt(false, 0.1f), t.hurt(true, 0.6f); },
            [](LessonWaitTest& t) { t.hurt(true, 0.5f); }},
           {"WaitForBossIntro", [](LessonWaitTest&) { viewEvents().BossAnnouncementStarted(); },
            [](LessonWaitTest&) { viewEvents().BossAnnouncementEnded(); }},
           {"WaitForDistrictTransitionStarted", [](LessonWaitTest&) { flowEvents().FloorTransitionEnded(); },
            [](LessonWaitTest&) { flowEvents().FloorTransitionStarted(true); }},
           {"WaitForEnemyGroupKilled", [](LessonWaitTest& t) { t.hurt(false, 0); },
            [](LessonWaitTest&) { gameplayEvents().EnemyGroupKilled(); }},
           {"WaitForEnemiesInRange",
            [](LessonWaitTest& t) {
              t.defender({0, 0, 2.1f});
            },
            [](LessonWaitTest& t) {
              t.defender({0, 0, 1.9f});
            }},
           {"WaitForPlayerDeath", [](LessonWaitTest& t) { t.state(BOSS_FIGHT), t.state(ROOM_COMPLETION); },
            [](LessonWaitTest& t) { t.state(REVIVAL); }},
           {"WaitForPlayerRevive", [](LessonWaitTest& t) { t.state(ACTION); },
            [](LessonWaitTest&) { flowEvents().PlayerRevived(); }},
           {"WaitForPlayerRevive", [](LessonWaitTest&) { flowEvents().FloorTransitionStarted(false); },
            [](LessonWaitTest&) { flowEvents().FloorTransitionEnded(); }},
           {"WaitForTransitionStep GameplayStarted", [](LessonWaitTest& t) { t.state(WAITING); },
            [](LessonWaitTest& t) { t.state(ACTION); }},
           {"WaitForTransitionStep BossFightStarted",
            [](LessonWaitTest&) { viewEvents().BossAnnouncementStarted(); },
            [](LessonWaitTest&) { viewEvents().BossAnnouncementEnded(); }},
           {"WaitForTransitionStep VictoryAnimationStarted",
            [](LessonWaitTest&) { flowEvents().MonsterTransitionOutEnded(); },
            [](LessonWaitTest& t) { flowEvents().MonsterTransitionOutStarted(t.dino); }},
           {"WaitForTransitionStep DistrictOutroStarted",
            [](LessonWaitTest&) { flowEvents().FloorTransitionStarted(false); },
            [](LessonWaitTest&) { viewEvents().MoodChangeStarted(); }},
           {"WaitForTransitionStep DistrictIntroStarted",
            [](LessonWaitTest&) { viewEvents().DistrictLoadStarted(); },
            [](LessonWaitTest&) { viewEvents().DistrictTransitionOutroEffectStarted(); }},
           {"WaitForRewardsCeremony", [](LessonWaitTest& t) { t.open(MenuType::MonsterCollection); },
            [](LessonWaitTest& t) { t.open(MenuType::MonsterProfile); }},
           {"WaitForEnemyPercentageKilled Percent_25",
            [](LessonWaitTest& t) { t.kill(t.defenders() / 4 - 1); },
            [](LessonWaitTest& t) { t.kill(t.defenders() / 4); }},
           {"WaitForEnemyPercentageKilled Percent_100", [](LessonWaitTest& t) { t.kill(1); },
            [](LessonWaitTest& t) { t.player.progress.LastCompletedDistrict = 0; }},
           {"WaitForCondition\n    condition\n      CurrencyAmount Coin requiredAmount=9",
            [](LessonWaitTest& t) { t.player.wallet.setResourceAmount(data::ResourceType::Coin, 8); },
            [](LessonWaitTest& t) { t.player.wallet.setResourceAmount(data::ResourceType::Coin, 9); }},
           {"WaitForSeconds 1", [](LessonWaitTest& t) { t.frames(30); },
            [](LessonWaitTest& t) { t.frames(20); }}}) {
    kill(0);
    player.progress.LastCompletedDistrict = -1;
    state(ACTION);
    begin(c.wait);
    c.somethingElse(*this);
    EXPECT_FALSE(isOver()) << c.wait;
    c.happens(*this);
    EXPECT_TRUE(isOver()) << c.wait;
  }
}

TEST_F(LessonWaitTest, AWaitForSomethingPastEndsAtOnce) {
  for (const char* wait : {"WaitForBossHealth Percent_0", "WaitForEnemyPercentageKilled Percent_0",
                           "WaitForDistrictStarted", "WaitForCanUseSkill", "WaitForAllMenusClosed",
                           "WaitForCertainTopmostMenu NONE", "WaitForSeconds 0"}) {
    begin(wait);
    EXPECT_TRUE(isOver()) << wait;
  }
}

// When a lesson runs again, it must wait again, even if the event has happened during its first run.
TEST_F(LessonWaitTest, ARepeatedLessonWaitsForItsEventAgain) {
  begin("WaitForPlayerDeath");
  state(REVIVAL);
  EXPECT_TRUE(isOver());
  state(ACTION);
  lessons->ResetTutorial("One");
  EXPECT_FALSE(isOver());
  state(REVIVAL);
  EXPECT_TRUE(isOver());
}
