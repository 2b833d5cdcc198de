// Tests of the squad's perks, and of the frenzy that a potion starts.
#include "data/enums/potion_type.h"
#include "fight.h"
#include "fight/combat/berserk_system.h"
#include "fight/combat/death.h"
#include "fight/commands/gameplay.h"
#include "fight/events/flow_events.h"
#include "fight/phases/gameplay_state_machine.h"
#include "fight/squad/squad_perk_system.h"
#include "fight/statistics/hero_stat_recording_system.h"
#include "online/game/online_service_manager.h"
#include "online/server_error_popup.h"
#include "player/events/gameplay_events.h"
#include "player/gameplay_holds.h"
#include "player/profile/hero_stats.h"
#include "player/profile/online_save_load_helper.h"
#include "player/profile/player_factory.h"

namespace GameLogic {
namespace {
using data::SquadUpgradeStatType;
const std::string sharper = "perk_atk_increase_attack_damage_1";

struct Rage : testing::Test, Fight {
  bool serverAgrees = true, isSlow = false;
  std::vector<std::function<void()>> late;  // answers of the server that are held back while `isSlow`
  int starts = 0, finishes = 0, began = 0, ended = 0, paused = 0;
  online::ConnectionConfig connection = online::connectionWithNewKeys("http://server");
  online::Transport transport{[this](const HttpRequest& request, const online::Reply& reply) {
    const bool isStart = request.address.find("berserk_start") != std::string::npos;
    const bool isFinish = request.address.find("berserk_finish") != std::string::npos;
    starts += isStart;
    finishes += isFinish;
    const auto refused = [] {
      return writePacket(online::packets::ErrorMessage, {"no", online::ErrorCode::Unknown});
    };
    const HttpResponse answer = {
        .status = 200,
        .headers = {{"Content-Type", std::string(online::packetContentType)}},
        .body = isStart ? writePacket(online::packets::StartBerserkRequest, {serverAgrees})
                : isFinish && !serverAgrees ? refused()
                                            : ""};
    isSlow ? late.push_back([=] { reply(answer); }) : reply(answer);
  }};
  online::OnlineServiceManager& manager =
      online::OnlineServiceManager::create(scene.root(), transport, connection);
  CharacterInstance& dino = monster("dino");
  SquadPerkSystem& perks = *Binder::SquadPerkSystem;
  BerserkSystem& rage = *Binder::BerserkSystem;
  std::vector<Subscription> hear;

  Rage() {
    Binder::OnlineServiceManager = &manager;
    player.wallet.setPotionAmount(data::PotionType::Frenzy, 2);
    hear.push_back(gameplayEvents().BerserkStart.connect([this] { ++began; }));
    hear.push_back(gameplayEvents().BerserkEnd.connect([this] { ++ended; }));
    hear.push_back(gameplayEvents().PauseBerserk.connect([this] { ++paused; }));
    bystander();
  }
  ~Rage() override { Binder::OnlineServiceManager = {}; }
  void pass(double seconds) {
    for (double t = 0; t < seconds; t += 0.05) {
      transport.update();
      frames(1, 0.05);
    }
  }
  int potions() { return player.wallet.getPotionAmount(data::PotionType::Frenzy); }
};
using SquadPerks = Rage;

TEST_F(SquadPerks, EachOfTheThreeLevelsAddsDamage) {
  EXPECT_EQ(perks.GetPerkLevel(sharper), 0);
  EXPECT_FALSE(perks.HasEnoughLevelToUnlock(sharper, SquadUpgradeStatType::Unknown));
  player.squad.Stats.SetStatLevel(data::BaseStat::AttackDamage, perks.GetUnlockLevel(sharper) - 2);
  EXPECT_FALSE(perks.HasEnoughLevelToUnlock(sharper, SquadUpgradeStatType::AttackDamage));
  player.squad.Stats.SetStatLevel(data::BaseStat::AttackDamage, perks.GetUnlockLevel(sharper) - 1);
  EXPECT_TRUE(perks.HasEnoughLevelToUnlock(sharper, SquadUpgradeStatType::AttackDamage));
  EXPECT_FALSE(perks.CanUnlock(sharper, SquadUpgradeStatType::AttackDamage))
      << "unlocking a perk costs energy";

  const double plain = dino.DamagePerHit();
  std::vector<double> damage;
  for (int level = 1; level <= 3; ++level) {
    EXPECT_TRUE(perks.Gain(sharper));
    EXPECT_EQ(perks.GetPerkLevel(sharper), level);
    pass(5.5);  // the perk renews its effect every 5 seconds
    damage.push_back(dino.DamagePerHit());
  }
  for (size_t level = 0; const double share : {0.05, 0.15, 0.3})
    EXPECT_NEAR(damage[level++], plain * (1 + share), 0.01) << "each level adds what the panel promises";
  EXPECT_FALSE(perks.Gain(sharper));
  EXPECT_TRUE(perks.IsMaxedOut(sharper));
  EXPECT_FALSE(perks.Gain("perk_of_nobody"));
  EXPECT_EQ(perks.GetCost("perk_of_nobody", 1), SquadPerkSystem::UNKONWN_COST);

  pass(12);
  gameplayEvents().GameStateInitialized();
  pass(5.5);
  EXPECT_DOUBLE_EQ(dino.DamagePerHit(), damage.back()) << "a perk is equally strong after a restart";
  perks.Clear();
  EXPECT_TRUE(player.squad.Perks.empty());
  pass(12);
  EXPECT_DOUBLE_EQ(dino.DamagePerHit(), plain);
}

TEST_F(Rage, TheNoHealingRuleHoldsForBothSides) {
  auto& soldier = defender({3, 0, 0});
  const auto heals = [&](CharacterInstance& one) {
    one.CurrentHp = 1;
    CmdHeal(one, 1, true);
    return one.CurrentHp > 1;
  };
  EXPECT_TRUE(heals(dino) && heals(soldier));
  ASSERT_TRUE(perks.GainEventRuleEffect("rule_no_healing"));
  pass(1.5);
  EXPECT_FALSE(heals(dino) || heals(soldier));
}

// A skill can defeat a whole crowd at once. The blasts must not go on until the boss has come.
TEST_F(Rage, ThePopcornRuleAnswersACrowdWithOneBlast) {
  ASSERT_TRUE(perks.GainEventRuleEffect("rule_popcorn"));
  auto& tank = defender({3, 0, 1}, "tank_v1_s2_01");
  tank.CurrentHp = 1e9;
  int blasts = 0;
  const Subscription count = combatEvents().CharacterDealtDamage.connect(
      [&](const DealtDamage& blow) { blasts += blow.target == Ref(tank); });
  std::vector<Fighter> crowd;
  for (int i = 0; i < 9; ++i) crowd.emplace_back(defender({3, 0, 0}));
  for (auto& one : crowd) hit(*one, 1e9, dino);
  pass(2);
  EXPECT_EQ(blasts, 1);
}

TEST_F(Rage, HealthPerksAlsoCountForFallenMonsters) {
  const double plain = dino.MaxLife();
  ASSERT_TRUE(perks.Gain("perk_health_increase_max_health_5"));
  pass(12);
  const double all = dino.MaxLife();
  EXPECT_GT(all, plain * 1.2);
  EXPECT_DOUBLE_EQ(dino.CurrentHp, all) << "more maximum health keeps a healthy monster healthy";
  CmdKillCharacter(dino, {});
  pass(12);
  CmdReviveCharacter(dino, 1);
  pass(12);
  EXPECT_DOUBLE_EQ(dino.CurrentHp, all) << "a fully revived monster has full health";
}

TEST_F(Rage, AFrenzyEndsAfterItsTimeAndRestoresAllStats) {
  const double speed = dino.AttacksPerSecond();
  auto& soldier = defender({3, 0, 0});
  const double damage = soldier.DamagePerHit();
  player.settings.AutoSummonBosses = true;
  rage.StartBerserk();
  EXPECT_TRUE(rage.BerserkWillBecomeActive());
  rage.StartBerserk();
  pass(4);
  EXPECT_EQ(starts, 1);
  EXPECT_EQ(began, 1);
  EXPECT_EQ(potions(), 1);
  player.settings.AutoSummonBosses = false;  // a defeat turns this setting off
  EXPECT_GT(dino.AttacksPerSecond(), speed * 1.3);
  EXPECT_LT(soldier.DamagePerHit(), damage / 2) << "defenders deal less damage during a frenzy";

  dino.CurrentHp = 10;
  hit(defender({5, 0, 0}), 1e9, dino);
  EXPECT_NEAR(dino.CurrentHp, 10 + dino.MaxLife() * 0.025, 1);
  const float left = rage.BerserkSecondsRemaining();
  {
    const Token lesson = gameplayHolds().rageMustWait.hold();
    pass(5);
    EXPECT_EQ(rage.BerserkSecondsRemaining(), left);
    EXPECT_EQ(paused, 1);
  }
  pass(95);
  EXPECT_FALSE(player.squad.BerserkActive);
  EXPECT_EQ(finishes, 1);
  EXPECT_EQ(ended, 1);
  EXPECT_TRUE(player.squad.Perks.empty());
  EXPECT_TRUE(player.settings.AutoSummonBosses) << "as before the frenzy";
  EXPECT_DOUBLE_EQ(dino.AttacksPerSecond(), speed);
}

TEST_F(Rage, TheFightWaitsUntilTheServerAllowsAFrenzy) {
  isSlow = true;
  rage.StartBerserk();
  pass(3);
  EXPECT_TRUE(isFightHeld() && online::busyOverlay().on());
  EXPECT_FALSE(player.squad.BerserkActive);
  for (auto& answer : std::exchange(late, {})) answer();
  pass(1);
  EXPECT_FALSE(isFightHeld() || online::busyOverlay().on());
  EXPECT_TRUE(player.squad.BerserkActive);
}

TEST_F(Rage, BoostsLengthenAFrenzy) {
  player.collection.PrestigeBuffs["buff_frenzy_duration"] = {{1, 0.1f}, {2, 0.1f}};
  rage.StartBerserk();
  pass(1);
  EXPECT_NEAR(rage.BerserkSecondsRemaining(), 90 * 1.2, 1.1);
}

TEST_F(Rage, AFrenzyNeedsAPotionAndTheServersConsent) {
  serverAgrees = false;
  rage.StartBerserk();
  pass(4);
  EXPECT_FALSE(player.squad.BerserkActive);
  EXPECT_FALSE(rage.BerserkWillBecomeActive());
  EXPECT_EQ(potions(), 2);
  EXPECT_EQ(began, 0);

  serverAgrees = true;
  player.wallet.setPotionAmount(data::PotionType::Frenzy, 0);
  rage.StartBerserk();
  EXPECT_FALSE(rage.BerserkWillBecomeActive()) << "there is no potion";
  player.wallet.setPotionAmount(data::PotionType::Frenzy, 2);
  rage.StartBerserk();
  pass(4);
  ASSERT_TRUE(player.squad.BerserkActive);
  rage.StopBerserk();
  rage.StopBerserk();
  pass(4);
  EXPECT_EQ(finishes, 1);
  EXPECT_TRUE(player.squad.Perks.empty());

  rage.StartBerserk();
  pass(4);
  EXPECT_EQ(player.squad.Perks.size(), 3u);
  // The game raises this event at each start: simulate a restart.
  gameplayEvents().GameStateInitialized();
  EXPECT_TRUE(player.squad.Perks.empty());
}

TEST_F(Rage, AFrenzyGoesOnAfterARestart) {
  player.wallet.setPotionAmount(data::PotionType::Frenzy, 0);
  for (const bool isKnown : {true, false}) {
    serverAgrees = isKnown;
    rage.setSavedSeconds(40);
    EXPECT_EQ(rage.BerserkSecondsRemaining(), 40) << "the remaining time is saved again";
    gameplayEvents().GameStateInitialized();
    pass(4);
    EXPECT_EQ(began, 1);
    EXPECT_NEAR(rage.BerserkSecondsRemaining(), isKnown ? 38 : 0, 3);
    pass(60);
    EXPECT_EQ(rage.BerserkSecondsRemaining(), 0);
  }
  serverAgrees = true;
  rage.setSavedSeconds(150);
  Token comesUp = holdFight();
  gameplayEvents().GameStateInitialized();
  // Only this boost allows a frenzy of 150 s. Until the boost is loaded, the game must not shorten the saved
  // time.
  player.collection.PrestigeBuffs["buff_frenzy_duration"] = {{1, 1}};
  comesUp.release();
  pass(4);
  EXPECT_NEAR(rage.BerserkSecondsRemaining(), 148, 3);
}

// A frenzy that goes on after a restart of the game has no ceremony: the player has already seen it. Nor does
// it count as another frenzy.
TEST_F(Rage, OnlyAFrenzyFromAPotionIsCelebratedAndCounted) {
  make<HeroStatRecordingSystem>();
  std::vector<bool> roars;
  hear.push_back(
      flowEvents().DungeonReloadRequested.connect([&] { roars.push_back(rage.isJustStartedByPotion()); }));
  rage.StartBerserk();
  pass(4);
  EXPECT_FALSE(rage.isJustStartedByPotion())
      << "a new start of the district must not celebrate the frenzy again";
  player.squad.BerserkActive = false;
  gameplayEvents().GameStateInitialized();
  pass(4);
  EXPECT_EQ(roars, (std::vector{true, false}));
  EXPECT_EQ(player.progress.CumulativeHeroStats->FrenzyActivations, 1);
  rage.StopBerserk();
  pass(4);
  rage.StartBerserk();
  pass(4);
  EXPECT_EQ(player.progress.CumulativeHeroStats->FrenzyActivations, 2);
}

// A frenzy of the story stops when the player joins a hunt. Its remaining time waits until he returns to the
// story.
TEST_F(Rage, AFrenzyOfTheStoryPausesDuringAHunt) {
  const auto before = Binder::GameState.Player;
  rage.setSavedSeconds(40);
  const online::RemotePlayerData story = OnlineSaveLoadHelper::LocalDataToRemoteData(player);
  online::RemotePlayerData hunt = story;
  hunt.Progress.GameProgressStats = {.JsonDump = "{}"};
  PlayerFactory::CreatePlayer(hunt);
  EXPECT_EQ(rage.BerserkSecondsRemaining(), 0);
  PlayerFactory::CreatePlayer(story);
  EXPECT_EQ(rage.BerserkSecondsRemaining(), 40);
  Binder::GameState.Player = before;
}

TEST_F(Rage, AFrenzyLosesNoTimeWhileAMenuDelaysTheBoss) {
  rage.StartBerserk();
  pass(4);
  const data::MapData won{.m_isBossLevel = true, .m_groupsRequiredToProgress = 0};
  const auto* district = std::exchange(dungeon.DistrictData, &won);
  const float left = rage.BerserkSecondsRemaining();
  {
    const Token menu = gameplayHolds().bossMustWait.hold();
    pass(20);
    EXPECT_EQ(rage.BerserkSecondsRemaining(), left);
  }
  dungeon.DistrictData = district;
  const Token menu = gameplayHolds().bossMustWait.hold();
  pass(20);
  EXPECT_NEAR(rage.BerserkSecondsRemaining(), left - 20, 0.5) << "before that, a menu does not stop the time";
}

// A frenzy must end some seconds before the hunt. Bosses killed after the hunt's last save would not count.
TEST_F(Rage, AFrenzyEndsBeforeTheHuntDoes) {
  constexpr int id = 7;
  const auto endsIn = [&](int seconds) {
    const int64_t now = manager.time.ComputedCurrentServerTimeRaw();
    online::BossHuntEventData hunt;
    hunt.EventType = online::EventType::BossHunt;
    hunt.EventID = id;
    hunt.StartTime = now - 100;
    hunt.EndTime = now + seconds;
    manager.server.News.Events(online::EventListData{{hunt}});
  };
  clock.utc = 1'000'000;
  player.EventIdForProfileData = id;
  endsIn(60);
  rage.StartBerserk();
  pass(4);
  EXPECT_TRUE(player.squad.BerserkActive);
  // The app spends 55 seconds in the background. The hunt is almost over then, so the frenzy must end.
  clock.utc += 55;
  pass(1);
  EXPECT_FALSE(player.squad.BerserkActive);
  pass(5);
  EXPECT_EQ(ended, 1);
  EXPECT_TRUE(player.squad.Perks.empty());
  EXPECT_EQ(finishes, 1);
  EXPECT_EQ(rage.BerserkSecondsRemaining(), 0);
}

// A defeat or a prestige waits for the end of the frenzy, and would wait for ever if the frenzy did not end.
TEST_F(Rage, AFrenzyEndsEvenIfTheServerRefuses) {
  int reloads = 0;
  hear.push_back(flowEvents().DungeonReloadRequested.connect([&reloads] { ++reloads; }));
  rage.StartBerserk();
  pass(4);
  serverAgrees = false;
  isSlow = true;
  rage.StopBerserk();
  pass(4);
  EXPECT_TRUE(isFightHeld() && online::busyOverlay().on()) << "the fight waits for the server";
  isSlow = false;
  for (auto& answer : late) answer();
  pass(4);
  online::serverErrorPopup().Retry();
  pass(4);
  EXPECT_EQ(reloads, 2);
  EXPECT_EQ(ended, 1);
  EXPECT_EQ(player.squad.Perks.size(), 3u) << "the perks of the frenzy stay until the next start";
}
}  // namespace
}  // namespace GameLogic
