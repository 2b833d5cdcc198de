// Tests of adverts, and of the gifts that are offered during a fight.
#include "../player/profile.h"
#include "data/enums/feature_type.h"
#include "data/enums/task_panel_item_type.h"
#include "player/events/gameplay_events.h"
#include "player/events/shop_events.h"
#include "player/profile/feature_locker.h"
#include "services/adverts/ads_system.h"
#include "services/adverts/mediation_provider.h"
#include "services/binder.h"

using namespace Service;
using data::AdCategory, data::TaskPanelItemType, platform::AdUnit;

namespace {
// An advert service whose events the tests raise themselves.
struct Mediation : platform::AdMediation {
  void initialise(const std::string&, const std::vector<AdUnit>&) override { say("begins"); }
  void setUserId(const std::string&) override {}
  void paused(bool yes) override { say(yes ? "pauses" : "goes on"); }
  std::string version() const override { return "7"; }
  bool isCapped(AdUnit, const std::string& placement) const override { return placement == "full"; }
  void loadInterstitial() override { say("loads"); }
  void loadBanner(platform::BannerSize, bool, const std::string&) override { say("loads a banner"); }
  void destroyBanner() override { say("tears it down"); }
  void show(AdUnit, const std::string& placement) override { say("shows " + placement); }
  bool isOfferwallAvailable() const override { return false; }
  void requestOfferwallCredits() override {}
};

struct Adverts : testing::Test, World {
  Mediation service;
  MediationProvider provider{service};
  Adverts() {
    provider.Initialise();
    heard();
  }
};
}  // namespace

TEST_F(Adverts, VideosPayOnlyIfTheyWereWatched) {
  EXPECT_FALSE(provider.GetVideo("store")) << "no video has been announced yet";
  service.VideoAvailabilityChanged(true);
  EXPECT_FALSE(provider.GetVideo("full"));
  const auto video = provider.GetVideo("store");
  EXPECT_EQ(provider.GetVideo("STORE"), video);
  ASSERT_TRUE(video->Show());
  EXPECT_FALSE(video->Show()) << "a video must be shown only once";
  service.VideoRewarded({"Store", "present", 1});
  EXPECT_EQ(video->State(), AdState::Showing);
  service.VideoClosed();
  EXPECT_EQ(video->State(), AdState::Finished);
  EXPECT_TRUE(video->AwardUser());

  const auto left = provider.GetVideo("store");
  EXPECT_NE(left, video);
  EXPECT_TRUE(left->Show());
  service.VideoClosed();
  EXPECT_EQ(left->State(), AdState::Shown);
  EXPECT_FALSE(left->AwardUser());

  const auto broken = provider.GetVideo("store"), other = provider.GetVideo("street");
  EXPECT_TRUE(broken->Show());
  service.VideoShowFailed({510, "torn"});
  EXPECT_EQ(broken->State(), AdState::Invalid);
  EXPECT_EQ(other->State(), AdState::Ready);
  service.VideoShowFailed({520, "none left"});
  EXPECT_EQ(other->State(), AdState::Invalid);
}

TEST_F(Adverts, BannersAndInterstitialsFollowTheEventsOfTheAdService) {
  const auto banner = provider.LoadBanner(Banner::AdPosition::Top, Banner::AdSize::Size_320x50, "");
  EXPECT_EQ(provider.LoadBanner(Banner::AdPosition::Top, Banner::AdSize::Size_320x50, ""), banner);
  banner->Destroy();
  EXPECT_EQ(provider.GetExistingBanner(), banner) << "a banner that is still loading must be kept";
  service.BannerLoaded();
  EXPECT_FALSE(provider.GetExistingBanner());
  EXPECT_EQ(heard(), "loads a banner tears it down");

  EXPECT_EQ(provider.CacheInterstitial("a"), CacheAdResponse::NotSupported);
  provider.AdFormatsToInitialise.push_back(AdUnit::Interstitial);
  EXPECT_EQ(provider.CacheInterstitial("a"), CacheAdResponse::SendingRequest);
  EXPECT_EQ(provider.CacheInterstitial("a"), CacheAdResponse::RequestStillInProgress);
  service.InterstitialReady();
  EXPECT_EQ(provider.CacheInterstitial("a"), CacheAdResponse::AdAlreadyCached);
  const auto between = provider.GetInterstitial("a");
  EXPECT_TRUE(between->Show());
  service.InterstitialClosed();
  EXPECT_EQ(between->State(), AdState::Finished);
  EXPECT_FALSE(provider.GetInterstitial("a"));
}

TEST(Advertising, ReturnsTheBestResponseOfAllProviders) {
  using enum CacheAdResponse;
  EXPECT_EQ(Advertising::GetBestResponse(RequestStillInProgress, NotSupported), RequestStillInProgress);
  EXPECT_EQ(Advertising::GetBestResponse(AdAlreadyCached, RequestStillInProgress), AdAlreadyCached);
  EXPECT_EQ(Advertising::GetBestResponse(NotSupported, SendingRequest), SendingRequest);
}

TEST(Advertising, CategoriesMatchTheirPlacementsAndTypes) {
  EXPECT_EQ(AdEnumExtentions::GetPlacement(AdCategory::DoubleEarnings), AdPlacement::In_Game_IVI);
  EXPECT_EQ(AdEnumExtentions::GetPlacement(AdCategory::RewardMultiplier), AdPlacement::DefaultRewardedVideo);
  for (auto category : {AdCategory::Store, AdCategory::SingleRewardBonus, AdCategory::BundleRewardBonus})
    EXPECT_EQ(AdEnumExtentions::GetAdCategory(AdEnumExtentions::GetIVIType(category)), category);
  EXPECT_EQ(AdEnumExtentions::GetAdCategory(online::requests::IVIType::DoubleEarnings), AdCategory::None);
  EXPECT_EQ(AdEnumExtentions::GetAdCategory(online::requests::IVIType::Unknown), AdCategory::None);
}

struct Presents : testing::Test, Profile {
  AdsSystem* ads = nullptr;
  Presents() {
    Binder::FeatureLocker = std::make_shared<GameLogic::FeatureLocker>();
    Binder::FeatureLocker->UnlockAll();
    replaceTables({{"GameplayBonusDatabase",
                    "CoinBonus m_startKillsMin=10 m_startKillsMax=10 m_startDelayMin=60 m_startDelayMax=60 "
                    "m_repeatKillsMin=20 m_repeatKillsMax=20 "
                    "m_repeatDelayMin=90 m_repeatDelayMax=90 m_isUsed=yes\n"}});
    ads = &make<AdsSystem>();
    GameLogic::gameplayEvents().GameStateInitialized();
  }
  ~Presents() override { Binder::FeatureLocker = {}; }
  int after(int kills, int seconds) {
    player().progress.MinionsKilledSinceBoot += kills;
    clock.utc += seconds;
    frames(1);
    GameLogic::gameplayEvents().EnemyGroupKilled();
    return ads->countWaitingGifts(TaskPanelItemType::GameBonusDrop);
  }
};

TEST_F(Presents, ComeAfterEnoughDefendersAndSeconds) {
  EXPECT_EQ(after(10, 30), 0);
  EXPECT_EQ(after(0, 31), 1);
  EXPECT_EQ(after(100, 1000), 1) << "while one present waits, no other may come";
  ads->ResetOffer(AdCategory::CoinBonus);
  EXPECT_EQ(ads->countWaitingGifts(TaskPanelItemType::GameBonusDrop), 0);
  EXPECT_EQ(after(19, 1000), 0);
  EXPECT_EQ(after(1, 0), 1);
  player().shop.IVIState.SingleRewardID = "offer_gems";
  GameLogic::shopEvents().IVIStateUpdated();
  EXPECT_EQ(after(1000, 1000), 1) << "a present for a video needs one that can be watched";
  EXPECT_FALSE(ads->CanDropOffer(AdCategory::BundleRewardBonus))
      << "a bonus without a row in the table must not come";
}
