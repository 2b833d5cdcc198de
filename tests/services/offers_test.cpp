// Tests of the offers: for whom they are, when they come, and when they end.
#include "../player/profile.h"
#include "core/root/binder.h"
#include "data/economy/rewards.h"
#include "data/enums/feature_type.h"
#include "data/enums/reward_source_type.h"
#include "fight/dungeon/active_dungeon.h"
#include "platform/storage/key_value_storage.h"
#include "player/commands/pets.h"
#include "player/events/gameplay_events.h"
#include "player/events/player_events.h"
#include "player/profile/feature_locker.h"
#include "player/profile/hero_stats.h"
#include "player/rewards/reward.h"
#include "player/time/server_time.h"
#include "services/binder.h"
#include "services/offers/lto_system.h"
#include "services/offers/offer_system.h"

using namespace App;
using data::FeatureType, GameLogic::Reward;

namespace {
constexpr int64_t day = 86400;

struct Offers : testing::Test, Profile {
  GameLogic::ActiveDungeon& run =
      *(Binder::GameState.ActiveDungeon = std::make_shared<GameLogic::ActiveDungeon>());
  Ref<SceneObject> services;

  Offers() {
    run.ActiveRoom = std::make_shared<GameLogic::Room>();
    platform::KeyValueStorage::Instance().Clear();
    Binder::FeatureLocker = std::make_shared<GameLogic::FeatureLocker>();
    clock.utc = 1'800'000'000;
  }
  ~Offers() override {
    Binder::FeatureLocker = {};
    platform::KeyValueStorage::Instance().Clear();
  }

  void offer(const std::string& rows) { replaceTables({{"LocalOfferDatabase", rows}}); }
  void boot() {
    if (services) services->destroyNow();
    Binder::GameState.ActiveDungeon = std::make_shared<GameLogic::ActiveDungeon>();
    Binder::GameState.ActiveDungeon->ActiveRoom = std::make_shared<GameLogic::Room>();
    services = object();
    App::Binder::OfferSystem = services->add<OfferSystem>();
    Service::Binder::System<Service::LTOSystem> = services->add<Service::LTOSystem>();
    GameLogic::gameplayEvents().GameStateInitialized();
    pass(6);
  }
  void pass(double seconds) {
    clock.utc += seconds;
    frames(70, 0.1);
  }
  OfferSystem& offers() { return *App::Binder::OfferSystem; }
  // Shows the next offer as a screen does. Returns its ID, or "nothing" if there is none.
  std::string showNextOffer() {
    const OfferPtr next = offers().chooseNextOffer();
    if (!next) return "nothing";
    offers().dequeue(next);
    next->MarkAsSeen();
    return next->Id;
  }
  void gain(const std::string& monster, data::EvoMaterialType parts, data::RewardSourceType source) {
    Reward reward;
    reward.RewardSource = source;
    reward.Monsters.push_back({monster, parts, parts == data::EvoMaterialType::None ? 0 : 1});
    GameLogic::playerEvents().RewardConsumed(reward);
  }
};
}  // namespace

TEST_F(Offers, EndAfterTheirDurationAndOpenByThemselvesOnlyOnce) {
  offer("gems m_duration=86400 m_rewardId=offer_gems\n  MonsterOwned dino\n");
  boot();
  ASSERT_EQ(offers().CurrentOfferCount(), 1);
  EXPECT_NEAR(double(offers().FirstOffer()->EndTime - GameLogic::serverTime()), double(day), 20);
  EXPECT_EQ(showNextOffer(), "gems");
  pass(day + 10);
  EXPECT_EQ(offers().CurrentOfferCount(), 0);
  boot();
  EXPECT_EQ(offers().CurrentOfferCount(), 1) << "its time begins anew with the game";
  EXPECT_EQ(showNextOffer(), "nothing");
}

// An offer can close open menus before it opens. If no offer waits, the menus must stay open.
TEST_F(Offers, CloseMenusOnlyIfOneWaits) {
  offer(
      "gems m_duration=86400 m_rewardId=offer_gems\n"
      "frenzy m_duration=86400 m_rewardId=offer_frenzy m_monsterId=yeti\n");
  boot();
  const auto closesMenus = [this] {
    offers().ForceShowOffer();
    return offers().mustCloseMenusFirst();
  };
  EXPECT_TRUE(offers().isOfferQueuedAbout("yeti"));
  EXPECT_TRUE(closesMenus());
  EXPECT_EQ(showNextOffer(), "frenzy");
  EXPECT_FALSE(offers().mustCloseMenusFirst()) << "the next offer waits until no menu is open";
  EXPECT_EQ(showNextOffer(), "gems");
  EXPECT_FALSE(closesMenus());
}

TEST_F(Offers, EndWhenTheyNoLongerFitThePlayer) {
  offer(
      "moves_in m_duration=86400 m_rewardId=offer_monster m_monsterId=gorilla\n  MonsterNotOwned\n"
      "parts m_duration=86400 m_rewardId=offer_parts m_monsterId=dino\n  MonsterReward\n");
  boot();
  gain("dino", data::EvoMaterialType::None, data::RewardSourceType::Boss);
  player().collection.GetOwnedMonsterById("gorilla")->Summon();
  EXPECT_EQ(showNextOffer(), "parts")
      << "the player has got the gorilla meanwhile, so its offer must not come";
  player().collection.GetOwnedMonsterById("dino")->SetEvoLevel(5);
  gain("dino", data::EvoMaterialType::None, data::RewardSourceType::Boss);
  EXPECT_EQ(offers().CurrentOfferCount(), 0) << "the monster needs no parts any more";
}

TEST_F(Offers, SellNoXpPotionsIfNoMonsterCanLevelUp) {
  const auto setLevels = [this](int level) {
    for (auto& monster : player().collection.MonsterCollection) monster.Level = level;
  };
  // The truck also brings energy, so it stays.
  for (const auto& [id, left] : {std::pair<std::string, int>{"growth", 0}, {"truck", 1}}) {
    platform::KeyValueStorage::Instance().Clear();
    offer(id + " m_duration=86400 m_rewardId=offer_" + id + "\n");
    setLevels(0);
    boot();
    EXPECT_EQ(showNextOffer(), id);
    setLevels(1000);
    boot();
    EXPECT_EQ(offers().CurrentOfferCount(), left) << id;
  }
}

TEST_F(Offers, FollowTheirConditions) {
  using online::OfferConditionData;
  using enum OfferConditionData::ConditionType;
  using enum data::EvoMaterialType;
  Binder::FeatureLocker->UnlockFeature(FeatureType::Missions);
  const auto bag = [](const char* monster, data::EvoMaterialType parts, data::RewardSourceType source) {
    Reward reward;
    reward.RewardSource = source;
    reward.Monsters = {{monster, parts, parts == None ? 0 : 3}, {"moth", None, 0}};
    return reward;
  };
  const auto gacha = data::RewardSourceType::Gacha, boss = data::RewardSourceType::Boss;
  const struct {
    OfferConditionData condition;
    std::optional<Reward> reward;
    bool holds;
  } cases[] = {{{FeatureUnlocked, "Missions"}, {}, true},
               {{FeatureUnlocked, "Store"}, {}, false},
               {{FeatureUnlocked, "Nonsense"}, {}, false},
               {{MonsterOwned, "dino"}, {}, true},
               {{MonsterOwned, "gorilla"}, {}, false},
               {{MonsterNotOwned, "gorilla"}, {}, true},
               {{MonsterReward, "yeti"}, {}, false},
               {{MonsterReward, "yeti"}, bag("yeti", None, boss), true},
               {{MonsterReward, "yeti"}, bag("yeti", Rare, boss), false},
               {{MonsterReward, "moth"}, bag("yeti", None, boss), false},
               {{GachaLegendaryDNAMonsterReward, "yeti"}, bag("yeti", Legendary, gacha), true},
               {{GachaLegendaryDNAMonsterReward, "yeti"}, bag("yeti", Legendary, boss), false},
               {{GachaLegendaryDNAMonsterReward, "yeti"}, bag("yeti", Epic, gacha), false},
               {{Unknown, "of a later version"}, {}, true}};
  offer("any\n");
  for (auto& one : cases) {
    const OfferPtr offer = OfferLocator::LocateOffers().front();
    offer->Conditions = {one.condition};
    EXPECT_EQ(offer->Show({EventTrigger::RewardConsumed, one.reward ? &*one.reward : nullptr}), one.holds)
        << nameOf(one.condition.Type) << " " << one.condition.ConditionData;
  }
}

TEST_F(Offers, TheFirstOfferComesAgainUntilThePlayerHasItsPet) {
  offer("");
  boot();
  auto& first = *Service::Binder::System<Service::LTOSystem>;
  EXPECT_FALSE(first.IsFirstTimeOfferAvailable());
  Binder::FeatureLocker->UnlockFeature(FeatureType::LimitedTimeOffer);
  EXPECT_TRUE(first.IsFirstTimeOfferAvailable());
  EXPECT_EQ(showNextOffer(), "first_time_offer");
  EXPECT_EQ(showNextOffer(), "nothing") << "the offer must come once in each period";

  pass(double(first.FirstTimeOfferData()->m_duration) + 10);
  pass(60);
  EXPECT_FALSE(first.IsFirstTimeOfferAvailable()) << "the offer must not come again before its time";
  GameLogic::activeRoom()->MainBossSummoned = true;
  pass(double(first.FirstTimeOfferData()->m_timeBetweenRecurrence) + 10);
  EXPECT_FALSE(first.IsFirstTimeOfferAvailable()) << "the offer must not come during a boss fight";
  GameLogic::activeRoom()->MainBossSummoned = false;
  pass(1);
  EXPECT_TRUE(first.IsFirstTimeOfferAvailable());
  boot();
  EXPECT_EQ(showNextOffer(), "first_time_offer") << "an offer that was not seen must come again";
  boot();
  EXPECT_EQ(showNextOffer(), "nothing");

  Binder::FeatureLocker = std::make_shared<GameLogic::FeatureLocker>();
  boot();
  EXPECT_TRUE(Service::Binder::System<Service::LTOSystem>->IsFirstTimeOfferAvailable())
      << "a player who has had the first offer must still get offers";
  auto& parcels = player().shop.UnclaimedRewards;
  parcels.emplace_back(*GameLogic::tableRow<data::RewardsDatabase>("offer_comet"));
  boot();
  EXPECT_FALSE(Service::Binder::System<Service::LTOSystem>->IsFirstTimeOfferAvailable())
      << "the player has paid, and only has to open the pet";
  parcels.clear();
  GameLogic::CmdGainPet("comet");
  pass(1);
  EXPECT_FALSE(Service::Binder::System<Service::LTOSystem>->IsFirstTimeOfferAvailable());
  pass(30. * day);
  boot();
  EXPECT_FALSE(Service::Binder::System<Service::LTOSystem>->IsFirstTimeOfferAvailable());
}

// A player who has skipped the lesson "First Offer" must get the first offer at the next start of the game.
TEST_F(Offers, FirstOneComesToPlayersWhoMissedItsLesson) {
  offer("");
  Binder::FeatureLocker->UnlockFeature(FeatureType::LimitedTimeOffer);
  boot();
  EXPECT_EQ(showNextOffer(), "first_time_offer");
}
