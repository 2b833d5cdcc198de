#include "data/enums/resource_type.h"
#include "fight/buffs/buff_system.h"
#include "fight/characters/physics_body.h"
#include "fight/combat/death_system.h"
#include "fight/phases/gameplay_state_machine.h"
#include "fight/skills/skill_system.h"
#include "online/server_error_popup.h"
#include "player/commands/ask.h"
#include "player/commands/deal.h"
#include "player/commands/execute.h"
#include "player/events/gameplay_events.h"
#include "player/gameplay_holds.h"
#include "run.h"

namespace GameLogic {
namespace {
using enum GameplayState;
using enum RoomEndCondition;

struct Gameplay : testing::Test, Run {
  Gameplay() {
    SceneObject& systems = scene.root().addChild("Gameplay");
    Binder::BuffSystem = systems.add<BuffSystem>();
    Binder::DeathSystem = systems.add<DeathSystem>();
    Binder::NewSkillSystem = systems.add<Skills::SkillSystem>();
    systems.add<GameplayStateMachine>();
  }
};

TEST_F(Gameplay, ADistrictIsWonOrLostOnceForTheRightReason) {
  struct Case {
    const char* what;
    void (*happened)(Gameplay&);
    std::optional<RoomEndCondition> end;  // why the room must end; empty if it must not end
  };
  for (const Case& c : std::initializer_list<Case>{
           {"nothing", [](Gameplay&) {}, {}},
           {"enough defenders fell",
            [](Gameplay& g) { g.player.progress.MinionsKilledSinceLastRoomCompletion = 5; },
            NORMAL_COMPLETION},
           {"the same in a frenzy",
            [](Gameplay& g) {
              g.player.progress.MinionsKilledSinceLastRoomCompletion = 5;
              g.player.squad.BerserkActive = true;
            },
            BERSERK_COMPLETION},
           {"the squad fell in a frenzy",
            [](Gameplay& g) {
              g.player.squad.BerserkActive = true;
              g.monster.IsDead = true;
            },
            FAIL},
           {"the squad fell in the tutorial",
            [](Gameplay& g) {
              g.dungeon.DungeonId = "T1";
              g.monster.IsDead = true;
            },
            {}},
           {"the boss waits", [](Gameplay& g) { g.district.m_isBossLevel = true; }, {}},
           {"the boss fell",
            [](Gameplay& g) {
              g.district.m_isBossLevel = g.room.MainBossSummoned = true;
              g.dungeon.BossesKilled = 1;
            },
            NORMAL_COMPLETION}}) {
    district = {.m_groupsRequiredToProgress = 5};
    monster.IsDead = player.squad.BerserkActive = false;
    player.progress.MinionsKilledSinceLastRoomCompletion = dungeon.BossesKilled = 0;
    dungeon.DungeonId = "3";
    room.MainBossSummoned = room.CompletionTriggered = false;
    int ends = 0;
    const auto hold = gameplayEvents().RoomCompleted.connect([&](Ref<Room>) { ++ends; });

    CmdChangeGameplayState(WAITING);
    c.happened(*this);
    CmdChangeGameplayState(ACTION);
    EXPECT_EQ(ends, 0) << "the room does not end inside the change of state";
    frames(5);
    EXPECT_EQ(ends, c.end ? 1 : 0) << c.what;
    if (c.end) EXPECT_EQ(room.EndCondition, *c.end) << c.what;
  }
}

TEST_F(Gameplay, SurplusKillsDoNotCountForTheNextDistrict) {
  district.m_groupsRequiredToProgress = 1;
  player.progress.recordReachedDistrict(dungeon.Floor + 2);  // this district is known
  player.progress.MinionsKilledSinceLastRoomCompletion = 9;
  CmdChangeGameplayState(ACTION);
  frames(5);
  EXPECT_TRUE(room.CompletionTriggered);
  EXPECT_EQ(player.progress.MinionsKilledSinceLastRoomCompletion, 0);
}

TEST_F(Gameplay, AnAutomaticBossWaitsUntilNoMenuIsOpen) {
  SceneObject& body = scene.root().addChild("Monster", false);
  monster.PhysicsBody = body.add<PhysicsBody>(body.add<Walker>(), body.add<CharacterCapsule>());
  district.m_isBossLevel = true;
  dungeon.BossId = "boss_mech_v1_s3_01";
  player.progress.MinionsKilledSinceLastRoomCompletion = 1;
  CmdChangeGameplayState(ACTION);
  frames(3);
  EXPECT_FALSE(room.MainBossSummoned) << "the player has not asked for it";

  player.settings.AutoSummonBosses = true;
  {
    const Token menu = gameplayHolds().bossMustWait.hold();
    frames(200);
    EXPECT_FALSE(room.MainBossSummoned);
  }
  frames(3);
  EXPECT_EQ(room.BossSummonedWith, BossSummonMethod::AutoSummonCompletedBossesToggle);
  EXPECT_EQ(dungeon.CurrentGameplayState, BOSS_START);
}

TEST_F(Gameplay, ThePlayerCanCallAndForfeitABoss) {
  district.m_isBossLevel = true;
  player.progress.MinionsKilledSinceLastRoomCompletion = 1;
  CmdChangeGameplayState(ACTION);
  EXPECT_TRUE(canCallBoss());
  player.squad.BerserkActive = true;
  EXPECT_FALSE(canCallBoss()) << "during a frenzy bosses come by themselves";
  player.squad.BerserkActive = false;

  room.MainBossSummoned = true;
  EXPECT_FALSE(canCallBoss()) << "the boss is already here";
  EXPECT_FALSE(canForfeitBoss()) << "a boss that has fallen cannot be forfeited";
  CharacterInstance boss;
  boss.IsBoss = true;
  room.ActiveCharacters = {&boss};
  player.settings.AutoSummonBosses = true;
  CmdForfeitBoss();
  EXPECT_EQ(room.EndCondition, BOSS_FORFEIT);
  EXPECT_FALSE(player.settings.AutoSummonBosses) << "otherwise the next boss would come at once";
}

TEST_F(Gameplay, TheFightGoesOnWhenAllHoldsAreReleased) {
  CmdChangeGameplayState(WAITING);
  { const Token menu = holdFight(); }
  EXPECT_EQ(dungeon.CurrentGameplayState, WAITING) << "the fight had not begun before the hold";

  CmdChangeGameplayState(ACTION);
  Token monstersChange = holdFight(), menu = holdFight();
  EXPECT_EQ(dungeon.CurrentGameplayState, WAITING);
  monstersChange.release();
  EXPECT_EQ(dungeon.CurrentGameplayState, WAITING) << "another hold is left";
  menu.release();
  EXPECT_EQ(dungeon.CurrentGameplayState, ACTION);

  CmdChangeGameplayState(REVIVAL);
  Token offer = holdFight();
  EXPECT_EQ(dungeon.CurrentGameplayState, REVIVAL);
  CmdChangeGameplayState(ACTION);
  EXPECT_EQ(dungeon.CurrentGameplayState, WAITING) << "the fight cannot begin while it is held";
  CmdChangeGameplayState(WAITING);
  offer.release();
  EXPECT_EQ(dungeon.CurrentGameplayState, WAITING) << "the fight now waits for another reason";
}

// A purchase can need several answers of the server. The busy overlay must not disappear between them.
TEST_F(Gameplay, ALongRequestShowsOneOverlayWithoutGaps) {
  CmdChangeGameplayState(ACTION);
  Token all = holdFightWithOverlay();
  EXPECT_EQ(dungeon.CurrentGameplayState, WAITING);
  frames(7, 0.125);
  EXPECT_FALSE(online::busyOverlay().on()) << "the overlay comes only after a second";
  frames(3, 0.125);
  for (int answers = 0; answers < 2; ++answers) {
    EXPECT_TRUE(online::busyOverlay().on());
    const Token one = holdFightWithOverlay();
    frames(2, 0.125);
  }
  EXPECT_TRUE(online::busyOverlay().on()) << "the overlay stays from one request to the next";
  EXPECT_EQ(dungeon.CurrentGameplayState, WAITING);
  Token next = holdFightWithOverlay();
  all.release();
  EXPECT_TRUE(online::busyOverlay().on()) << "the next hold keeps the overlay";
  next.release();
  EXPECT_FALSE(online::busyOverlay().on());
  EXPECT_EQ(dungeon.CurrentGameplayState, ACTION);
}

// A payment that needs no answer from the server must not change the gameplay state: each change stops all
// attacks, and players can pay several times a second.
TEST_F(Gameplay, APaymentWithoutTheServerDoesNotInterruptAttacks) {
  CmdChangeGameplayState(ACTION);
  int changes = 0;
  const auto hears =
      gameplayEvents().GameplayStateChanged.connect([&](GameplayState, GameplayState) { ++changes; });
  player.wallet.setResourceAmount(data::ResourceType::Coin, 10);
  const Price price{.resources = {{data::ResourceType::Coin, 6}}};
  EXPECT_TRUE(payAtOnce(price));
  EXPECT_FALSE(payAtOnce(price)) << "the player has too few coins";
  EXPECT_EQ(player.wallet.getResourceAmount(data::ResourceType::Coin), 4);
  EXPECT_EQ(changes, 0);
  const Deal deal;
  EXPECT_FALSE(payAtOnce({})) << "nothing can be paid during a deal";
}

TEST_F(Gameplay, ADelayedChangeOfTheGameplayStateIsAnnouncedFirst) {
  const auto starts =
      gameplayEvents().GameplayStateChangeStarted.connect([](GameplayState, GameplayState) { say("soon"); });
  const auto changes =
      gameplayEvents().GameplayStateChanged.connect([](GameplayState, GameplayState) { say("now"); });
  clock.scale = 0.001;
  execute(CmdChangeGameplayState(WAITING, 0.1));
  frames(4);
  EXPECT_EQ(heard(), "soon");
  EXPECT_EQ(dungeon.CurrentGameplayState, UNDETERMINED);
  frames(2);
  EXPECT_EQ(heard(), "now");
  EXPECT_EQ(dungeon.CurrentGameplayState, WAITING);
}

// If a listener changes the state again, the listeners after it must still receive both changes in the right
// order.
TEST_F(Gameplay, StateChangesAreReportedInTheirOrder) {
  std::vector<GameplayState> heard;
  const auto first = gameplayEvents().GameplayStateChanged.connect([](GameplayState, GameplayState to) {
    if (to == ACTION) CmdChangeGameplayState(REVIVAL);
  });
  const auto second = gameplayEvents().GameplayStateChanged.connect(
      [&](GameplayState, GameplayState to) { heard.push_back(to); });
  CmdChangeGameplayState(ACTION);
  EXPECT_EQ(heard, (std::vector{ACTION, REVIVAL}));
  // A change to `UNDETERMINED` must cause no error, because lessons may name this state.
  CmdChangeGameplayState(UNDETERMINED);
  frames(2);
}
}  // namespace
}  // namespace GameLogic
