// Tests of the steps with which lessons wait for an event.
#include "data/enums/menu_type.h"
#include "data/enums/resource_type.h"
#include "data/world/maps.h"
#include "logic/characters/character_instance.h"
#include "logic/events/combat_events.h"
#include "logic/events/flow_events.h"
#include "taught_fight.h"
#include "ui/openings/monsters.h"
#include "view/events.h"

namespace {
using namespace GameLogic;
using enum GameplayState;
using data::MenuType, PlayerView::viewEvents;

struct WaitTest : testing::Test, TaughtFight {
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

TEST_F(WaitTest, EachWaitEndsOnlyWithItsOwnEvent) {
  struct Case {
    const char* wait;
    void (*somethingElse)(WaitTest&);
    void (*happens)(WaitTest&);
  };
  for (const Case& c : std::initializer_list<Case>{
           {"WaitForBossHealth Percent_50 district=9",
            [](WaitTest& t) { t.hurt(false, 0.1f), t.hurt(true, 0.6f); },
            [](WaitTest& t) { t.hurt(true, 0.5f); }},
           {"WaitForBossIntro", [](WaitTest&) { viewEvents().BossAnnouncementStarted(); },
            [](WaitTest&) { viewEvents().BossAnnouncementEnded(); }},
           {"WaitForDistrictTransitionStarted", [](WaitTest&) { flowEvents().FloorTransitionEnded(); },
            [](WaitTest&) { flowEvents().FloorTransitionStarted(true); }},
           {"WaitForEnemyGroupKilled", [](WaitTest& t) { t.hurt(false, 0); },
            [](WaitTest&) { gameplayEvents().EnemyGroupKilled(); }},
           {"WaitForEnemiesInRange",
            [](WaitTest& t) {
              t.defender({0, 0, 2.1f});
            },
            [](WaitTest& t) {
              t.defender({0, 0, 1.9f});
            }},
           {"WaitForPlayerDeath", [](WaitTest& t) { t.state(BOSS_FIGHT), t.state(ROOM_COMPLETION); },
            [](WaitTest& t) { t.state(REVIVAL); }},
           {"WaitForPlayerRevive", [](WaitTest& t) { t.state(ACTION); },
            [](WaitTest&) { flowEvents().PlayerRevived(); }},
           {"WaitForPlayerRevive", [](WaitTest&) { flowEvents().FloorTransitionStarted(false); },
            [](WaitTest&) { flowEvents().FloorTransitionEnded(); }},
           {"WaitForTransitionStep GameplayStarted", [](WaitTest& t) { t.state(WAITING); },
            [](WaitTest& t) { t.state(ACTION); }},
           {"WaitForTransitionStep BossFightStarted",
            [](WaitTest&) { viewEvents().BossAnnouncementStarted(); },
            [](WaitTest&) { viewEvents().BossAnnouncementEnded(); }},
           {"WaitForRewardsCeremony", [](WaitTest& t) { t.open(MenuType::MonsterCollection); },
            [](WaitTest& t) { t.open(MenuType::MonsterProfile); }},
           {"WaitForEnemyPercentageKilled Percent_25", [](WaitTest& t) { t.kill(t.defenders() / 4 - 1); },
            [](WaitTest& t) { t.kill(t.defenders() / 4); }},
           {"WaitForEnemyPercentageKilled Percent_100", [](WaitTest& t) { t.kill(1); },
            [](WaitTest& t) { t.player.progress.LastCompletedDistrict = 0; }},
           {"WaitForCondition\n    condition\n      CurrencyAmount Coin requiredAmount=9",
            [](WaitTest& t) { t.player.wallet.setResourceAmount(data::ResourceType::Coin, 8); },
            [](WaitTest& t) { t.player.wallet.setResourceAmount(data::ResourceType::Coin, 9); }},
           {"WaitForSeconds 1", [](WaitTest& t) { t.frames(30); }, [](WaitTest& t) { t.frames(20); }}}) {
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

// A lesson slows down time to show the player something in the street. It must wait while an open screen
// hides the street.
TEST_F(WaitTest, SlowingTimeWaitsUntilNoScreenIsOpen) {
  dino.IsExecutingSkill = true;
  begin("SlowTime yes\n  SlowTime no");
  PlayerView::openAbove(PlayerView::menus::Squad{});
  frames(30);
  dino.IsExecutingSkill = false;
  frames(30);
  EXPECT_FALSE(isOver());
  menus->instantCloseAllMenus();
  frames(30);
  EXPECT_TRUE(isOver());
}

TEST_F(WaitTest, AWaitForSomethingPastEndsAtOnce) {
  for (const char* wait : {"WaitForBossHealth Percent_0", "WaitForEnemyPercentageKilled Percent_0",
                           "WaitForDistrictStarted", "WaitForCanUseSkill", "WaitForAllMenusClosed",
                           "WaitForCertainTopmostMenu NONE", "WaitForSeconds 0"}) {
    begin(wait);
    EXPECT_TRUE(isOver()) << wait;
  }
}

// When a lesson runs again, it must wait again, even if the event has happened during its first run.
TEST_F(WaitTest, ARepeatedLessonWaitsForItsEventAgain) {
  begin("WaitForPlayerDeath");
  state(REVIVAL);
  EXPECT_TRUE(isOver());
  state(ACTION);
  lessons->ResetTutorial("One");
  EXPECT_FALSE(isOver());
  state(REVIVAL);
  EXPECT_TRUE(isOver());
}
