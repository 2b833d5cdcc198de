// Tests how a player joins, plays and leaves a hunt, and how he sees its result.
#include "fight/commands/hunts.h"

#include <ranges>

#include "../server/returning_player.h"
#include "core/root/binder.h"
#include "data/enums/resource_type.h"
#include "data/enums/reward_source_type.h"
#include "data/world/boss_hunts.h"
#include "data/world/cities.h"
#include "engine/device/application.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/room.h"
#include "fight/phases/time_system.h"
#include "fight/squad/squad_perk_system.h"
#include "player/commands/ask.h"
#include "player/commands/claims.h"
#include "player/events/gameplay_events.h"
#include "player/gameplay_holds.h"
#include "player/prestige/prestige_utils.h"
#include "player/profile/boss_hunt_event_utils.h"
#include "player/profile/district_utils.h"
#include "player/profile/hero_stats.h"
#include "player/profile/passive_treasure_gain_system.h"
#include "player/tables/database.h"
#include "services/binder.h"
#include "services/hunts/boss_hunt_system.h"

namespace {
using App::GameLoadType, GameLogic::Binder;
namespace BossHuntEventUtils = GameLogic::BossHuntEventUtils;
namespace DistrictUtils = GameLogic::DistrictUtils;

struct HuntingPlayer : ReturningPlayer {
  std::optional<GameLoadType> reset;
  const Subscription resets =
      App::Binder::EventBus.HardReset.connect([this](GameLoadType type) { reset = type; });
  Ref<Service::BossHuntSystem> hunts;

  HuntingPlayer() {
    while (!BossHuntEventUtils::GetActiveBossHuntEvent()) {
      utc += 86400;
      clock.utc = utc;
      startSystems();
    }
  }
  // Starts the game's systems again, as after a hard reset.
  void startSystems() {
    begin();
    me().EventIdForProfileData = game->events.CurrentBossHuntID();
    Binder::SquadPerkSystem = systems->add<GameLogic::SquadPerkSystem>();
    hunts = systems->add<Service::BossHuntSystem>();
    GameLogic::gameplayEvents().GameStateInitialized();
  }
  template <class Command>
  bool runAndCheckReset(Command command) {
    reset.reset();
    const auto gone = GameLogic::execute(command());
    waitFor([&] { return gone.IsComplete(); });
    EXPECT_EQ(gone.Data(), reset.has_value());
    return gone.Data();
  }
  template <class Request>
  void ask(Request request) {
    const auto asked = GameLogic::sendInBackground(request);
    waitFor([&] { return asked.IsComplete(); });
    EXPECT_TRUE(asked.IsSuccessful());
  }
};
}  // namespace

TEST_F(HuntingPlayer, HasASeparateProfileInAHunt) {
  me().wallet.setResourceAmount(data::ResourceType::Coin, 777);
  me().collection.PrestigeBuffs["buff_max_health"] = {{1, 0.1f}};
  EXPECT_FALSE(runAndCheckReset(GameLogic::CmdSwitchToStory)) << "a player in the story has no hunt to leave";
  ASSERT_TRUE(runAndCheckReset(GameLogic::CmdSwitchToBossHunt));
  EXPECT_EQ(reset, GameLoadType::SwitchToBossHunt);
  EXPECT_FALSE(me().IsInBossHunt()) << "the profile must change only with the hard reset";
  const int hunt = BossHuntEventUtils::GetActiveBossHuntEvent()->Data.EventID;
  EXPECT_EQ(BossHuntEventUtils::LastEventEntered(), hunt);

  startSystems();
  ASSERT_EQ(BossHuntEventUtils::huntOf(me())->Data.EventID, hunt);
  EXPECT_EQ(me().wallet.getResourceAmount(data::ResourceType::Coin), 0);
  EXPECT_TRUE(GameLogic::PrestigeUtils::BoostsEmpty(me()));
  const auto& details = *BossHuntEventUtils::detailsOf(*BossHuntEventUtils::huntOf(me()));
  for (auto& rule : details.m_modifierIds)
    EXPECT_EQ(Binder::SquadPerkSystem->getEventRuleEffectLevel(rule), 1) << rule;
  EXPECT_EQ(BossHuntEventUtils::GetCategoryBonus(me(), BossHuntEventUtils::huntOf(me())->Data.CategoryId),
            &details);
  EXPECT_FALSE(BossHuntEventUtils::GetCategoryBonus(me(), "another family"));

  // When the player defeats his first boss, he reaches a milestone whose reward is a card that makes the
  // squad stronger.
  ask(online::requests::CompleteFloor{});
  pass();
  const auto [reached, open] =
      BossHuntEventUtils::countMilestonesForPlayerRank(*BossHuntEventUtils::huntOf(me()), 1);
  EXPECT_EQ(reached, 1);
  EXPECT_EQ(open, 9);
  const auto card = GameLogic::execute(
      GameLogic::CmdClaimRewards(data::RewardSourceType::BossHuntMilestone, GameLogic::Ceremony{}));
  waitFor([&] { return card.IsComplete(); });
  pass();
  ASSERT_EQ(me().collection.PrestigeBuffs.size(), 1);
  EXPECT_GT(me().collection.PrestigeBuffs.begin()->second.at(0).Value, 0);
  EXPECT_EQ(me().shop.GetUnclaimedRewardsFromSource(data::RewardSourceType::Boss).size(), 1);

  Binder::GameState.ActiveDungeon = std::make_shared<GameLogic::ActiveDungeon>();
  GameLogic::activeRun()->CurrentGameplayState = GameLogic::GameplayState::START_CEREMONY_STEP2;
  ASSERT_TRUE(runAndCheckReset(GameLogic::CmdSwitchToStory))
      << "leaving must also work during the ceremonies before the fight";
  startSystems();
  EXPECT_FALSE(me().IsInBossHunt());
  EXPECT_EQ(me().wallet.getResourceAmount(data::ResourceType::Coin), 777);
  EXPECT_EQ(me().collection.PrestigeBuffs["buff_max_health"].size(), 1);
  EXPECT_TRUE(me().shop.UnclaimedRewards.empty()) << "the boss's chest must stay in the hunt";
  EXPECT_EQ(Binder::SquadPerkSystem->getEventRuleEffectLevel(details.m_modifierIds.at(0)), 0);

  // A hunt has no result while it runs.
  EXPECT_EQ(hunts->huntWithUnseenResult(), 0);
  utc = double(BossHuntEventUtils::GetBossHuntEventById(hunt)->Data.EndTime) + 60;
  clock.utc = utc;
  startSystems();
  // The hunt must be returned until its result is marked as seen, even if the player has left the hunt
  // before.
  EXPECT_EQ(hunts->huntWithUnseenResult(), hunt);
  const Token told = hunts->markResultSeenAndStayInHunt(hunt);
  EXPECT_EQ(hunts->huntWithUnseenResult(), 0);
}

TEST_F(HuntingPlayer, MeetsTheGuestAtEachMilestoneButTheFirst) {
  const auto& cities = GameLogic::database<data::BossHuntCitiesDatabase>();
  const auto milestones = BossHuntEventUtils::milestonesOf(*BossHuntEventUtils::GetActiveBossHuntEvent());
  ASSERT_GT(milestones.size(), 1);
  for (auto& milestone : milestones | std::views::drop(1))
    EXPECT_TRUE(cities.IsCityBossDistrict(milestone.bosses - 1)) << milestone.bosses;
}

TEST_F(HuntingPlayer, NeverMeetsTheSameBossTwiceInARow) {
  ASSERT_TRUE(runAndCheckReset(GameLogic::CmdSwitchToBossHunt));
  startSystems();
  for (auto& monster : GameLogic::database<data::MonsterDatabase>()) {
    const std::string guest(monster.m_id);
    BossHuntEventUtils::huntOf(me())->Data.MonsterId = guest;
    std::string last;
    for (int district = 0; district < 70; ++district) {
      const std::string boss = DistrictUtils::getBossIdForDistrict(me(), district);
      EXPECT_NE(boss, last) << "in the hunt of " << guest << ", district " << district;
      last = boss;
    }
  }
}

TEST_F(HuntingPlayer, SeesTheStreetsOfTheHuntInAllItsCities) {
  ASSERT_TRUE(runAndCheckReset(GameLogic::CmdSwitchToBossHunt));
  startSystems();
  online::BossHuntEventData& hunt = BossHuntEventUtils::huntOf(me())->Data;
  hunt.DistrictType = "Residential";
  hunt.MoodId = "Mood_Ghosts_1";
  for (const int district : {0, 30}) {
    EXPECT_EQ(DistrictUtils::getDistrictType(me(), district), "Residential") << district;
    EXPECT_EQ(DistrictUtils::getDistrictMood(me(), district), "Mood_Ghosts_1") << district;
  }
}

// Gems won since the last save must not be lost if the hunt ends while the game is in the background.
TEST_F(HuntingPlayer, KeepsUnsavedGemsIfTheHuntEndsInTheBackground) {
  const auto gems = [&]() { return me().wallet.getResourceAmount(data::ResourceType::Diamond); };
  ASSERT_TRUE(runAndCheckReset(GameLogic::CmdSwitchToBossHunt));
  startSystems();
  reset.reset();
  hunts->setEnabled(false);
  me().progress.CumulativeHeroStats->HighestFloor = 17;
  save();
  const double won = gems() + 77;
  me().wallet.setResourceAmount(data::ResourceType::Diamond, won);
  systems->add<GameLogic::PassiveTreasureGainSystem>();
  application().paused(true);
  clock.utc = utc = double(BossHuntEventUtils::huntOf(me())->Data.EndTime) + 7200;
  application().paused(false);
  for (int i = 0; i < 50; ++i) pass();
  EXPECT_FALSE(reset);
  EXPECT_TRUE(BossHuntEventUtils::isHuntOver(me()));
  EXPECT_EQ(me().shop.UnshownEarnings.NumMinionKills, 0)
      << "a hunt that is over must not pay offline earnings";

  ASSERT_TRUE(runAndCheckReset(GameLogic::CmdSwitchToStory));
  startSystems();
  EXPECT_EQ(game->events.CurrentBossHuntID(), 0);
  EXPECT_EQ(gems(), won);
  GameLogic::CmdClaimPassiveRewards();
  EXPECT_GE(me().shop.UnshownEarnings.NumMinionKills, 60)
      << "two hours of offline earnings must be paid in the story";
}

// If the game shows the result of a hunt right after a restart, the page with the result must stay open.
TEST_F(HuntingPlayer, CanFinishReadingTheResultOfAHunt) {
  ASSERT_TRUE(runAndCheckReset(GameLogic::CmdSwitchToBossHunt));
  startSystems();
  const Ref<GameLogic::TimeSystem> time = Binder::TimeSystem = systems->add<GameLogic::TimeSystem>();
  Binder::GameState.ActiveDungeon = std::make_shared<GameLogic::ActiveDungeon>();
  GameLogic::activeRun()->ActiveRoom = std::make_shared<GameLogic::Room>();
  bool isClosed = false;
  const auto closes = Service::Binder::EventBus.OnBossHuntOver.connect([&] { isClosed = true; });
  const Token told = hunts->markResultSeenAndStayInHunt(BossHuntEventUtils::huntOf(me())->Data.EventID);
  clock.utc = utc = double(BossHuntEventUtils::huntOf(me())->Data.EndTime) + 60;
  GameLogic::activeRun()->CurrentGameplayState = GameLogic::GameplayState::ACTION;
  waitFor([&] { return time->paused(); });
  EXPECT_FALSE(isClosed);
}

// The game must not pause for the result of a hunt during a cutscene: the cutscene would never end.
TEST_F(HuntingPlayer, CutscenesAreNotPausedForTheResultOfAHunt) {
  ASSERT_TRUE(runAndCheckReset(GameLogic::CmdSwitchToBossHunt));
  startSystems();
  const Ref<GameLogic::TimeSystem> time = Binder::TimeSystem = systems->add<GameLogic::TimeSystem>();
  const int hunt = BossHuntEventUtils::huntOf(me())->Data.EventID;
  Binder::GameState.ActiveDungeon = std::make_shared<GameLogic::ActiveDungeon>();
  const auto run = GameLogic::activeRun();
  run->ActiveRoom = std::make_shared<GameLogic::Room>();
  run->CurrentGameplayState = GameLogic::GameplayState::ACTION;
  clock.utc = utc = double(BossHuntEventUtils::huntOf(me())->Data.EndTime) + 60;
  pass();
  waitFor([&] { return time->paused() && hunts->huntWithUnseenResult() == hunt; });
  Token read = GameLogic::gameplayHolds().bossMustWait.hold();
  waitFor([&] { return !time->paused(); });
  read.release();
  waitFor([&] { return time->paused(); });
  const Token told = hunts->markResultSeenAndStayInHunt(hunt),
              page = GameLogic::gameplayHolds().bossMustWait.hold();
  pass();
  EXPECT_TRUE(time->paused()) << "the fight must wait while the player reads the result";
  run->CurrentGameplayState = GameLogic::GameplayState::BOSS_START;
  waitFor([&] { return !time->paused(); });
  run->CurrentGameplayState = GameLogic::GameplayState::ACTION;
  waitFor([&] { return time->paused(); });
}

TEST_F(HuntingPlayer, StaysInTheStoryIfTheServerRefuses) {
  BossHuntEventUtils::LastEventEntered(0);
  faults = {{"user/save", "refuse"}};
  start();
  EXPECT_FALSE(runAndCheckReset(GameLogic::CmdSwitchToBossHunt));
  EXPECT_EQ(BossHuntEventUtils::LastEventEntered(), 0) << "the invitation must stay";
  EXPECT_EQ(loggedErrors("The game server has not saved the profile"), 1);
  faults = {{"events/join", "refuse"}};
  start();
  EXPECT_TRUE(runAndCheckReset(GameLogic::CmdSwitchToBossHunt));
  faults.clear();
  start();
  startSystems();
  EXPECT_FALSE(me().IsInBossHunt());
  EXPECT_TRUE(runAndCheckReset(GameLogic::CmdSwitchToBossHunt));
}
