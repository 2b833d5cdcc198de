#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/fields/fields.h"
#include "engine/scene/component.h"
#include "engine/scene/ref.h"

namespace Service {
// ---- Adverts and their states

ENUM(AdState, Invalid, Loading, Ready, Showing, Shown, Finished)

// A video that the player watches for a reward.
class Video : public Referable {
 public:
  ENUM_MEMBER(RewardState, Undetermined, Skipped, Reward)

  std::string PlacementId, Provider, Error;
  bool TestAd = false;
  RewardState RewardUserState = RewardState::Undetermined;
  Event<Ref<Video>> Rewarded;

  virtual ~Video() = default;
  virtual AdState State() const { return m_state; }
  // Sets the state. Unless the state is now `Shown` or `Finished`, `RewardUserState` becomes `Undetermined`.
  void State(AdState newState);
  virtual bool Show() { return false; }  // shows the video; returns false if it is not ready
  void Skip(bool didSkip);
  virtual void Destroy() { State(AdState::Invalid); }
  bool AwardUser() const { return RewardUserState == RewardState::Reward; }

 protected:
  AdState m_state = AdState::Invalid;
};

// An advert that fills the display between two screens of the game.
class Interstitial : public Referable {
 public:
  std::string PlacementId, Provider, Error;
  bool Clicked = false, TestAd = false;
  Event<Ref<Interstitial>> Finished;

  virtual ~Interstitial() = default;
  AdState State() const { return m_state; }
  void State(AdState newState);
  virtual bool Show() { return false; }
  void OnClicked() { Clicked = true; }
  virtual void Destroy() {}

 private:
  AdState m_state = AdState::Invalid;
};

// An advert at the upper or lower edge of the display.
class Banner : public Referable {
 public:
  ENUM_MEMBER(AdSize, Size_320x50, Size_300x250, Size_320x90)
  ENUM_MEMBER(AdPosition, Top, Bottom)
  ENUM_MEMBER(State, Invalid, Loading, Ready, Showing, Hidden)

  const AdPosition Position;
  const AdSize Size;
  std::string Provider, Error;
  bool Clicked = false;
  State Now = State::Invalid;
  Event<Ref<Banner>> OnShown, OnFailedToShow, OnDestroyed;

  Banner(AdPosition position, AdSize size) : Position(position), Size(size) {}
  virtual ~Banner() = default;
  virtual void Show() {}
  virtual void Hide() {}
  virtual void Refresh() {}
  virtual void Destroy() {}
  void OnClicked() { Clicked = true; }
};

// ---- Providers of adverts, and the component that uses them

ENUM(CacheAdResponse, SendingRequest, RequestStillInProgress, AdAlreadyCached, NotSupported)

struct AdNews {
  Event<> InterstitialReady, VideoReady, OfferwallOpened, OfferwallClosed;
  Event<const std::string& /*placement*/, const std::string& /*reward*/, int> RewardedVideoRewarded;
  Event<int /*credits*/, int /*of all*/> OfferwallAdCredited;
};

class AdvertisingProvider {
 public:
  AdNews News;

  virtual ~AdvertisingProvider() = default;
  virtual void Initialise() = 0;
  virtual void CleanUp() = 0;
  virtual void StartSession() = 0;
  virtual void EndSession() = 0;
  virtual std::string GetVersion() const = 0;
  virtual std::shared_ptr<Banner> LoadBanner(Banner::AdPosition, Banner::AdSize,
                                             const std::string& placement) = 0;
  virtual std::shared_ptr<Banner> GetExistingBanner() = 0;
  virtual CacheAdResponse CacheInterstitial(const std::string& placement) = 0;
  virtual bool IsInterstitialReady(const std::string& placement) = 0;
  virtual std::shared_ptr<Interstitial> GetInterstitial(const std::string& placement) = 0;
  virtual bool CanRequestVideos() = 0;
  virtual CacheAdResponse CacheVideo(const std::string& placement) = 0;
  virtual std::shared_ptr<Video> GetVideo(const std::string& placement) = 0;
  virtual bool IsVideoAvailable(const std::string& placement) = 0;
  virtual bool ShowOfferwall(const std::string& placement) = 0;
  virtual void LoadOfferCredits() = 0;
  virtual bool IsOfferwallAvailable() = 0;
  virtual void SetUserId(const std::string&) = 0;
};
using AdProviders = std::vector<std::unique_ptr<AdvertisingProvider>>;
AdProviders createAdProviders();

// Shows adverts of all providers. Starts the providers once the player's account is known.
class Advertising : public Component {
 public:
  AdNews News;
  AdProviders Providers;

  explicit Advertising(AdProviders providers = createAdProviders()) : Providers(std::move(providers)) {}

  std::shared_ptr<Banner> LoadBanner(Banner::AdPosition, Banner::AdSize, const std::string& placement);
  std::shared_ptr<Banner> GetExistingBanner();
  CacheAdResponse CacheInterstitial(const std::string& placement);
  std::shared_ptr<Interstitial> GetInterstitial(const std::string& placement);
  bool IsInterstitialReady(const std::string& placement);
  bool CanRequestVideos();
  CacheAdResponse CacheVideo(const std::string& placement);
  std::shared_ptr<Video> GetVideo(const std::string& placement);
  bool IsVideoAvailable(const std::string& placement);
  bool ShowOfferwall(const std::string& placement);
  void LoadOfferCredits();
  bool IsOfferwallAvailable();
  void SetUserId(const std::string&);
  void StartSession();
  void EndSession();

  template <class Provider>
  Provider* GetProvider() const {  // returns the first provider of this type, or null; nothing uses it yet
    for (auto& one : Providers) {
      if (auto* found = dynamic_cast<Provider*>(one.get())) return found;
    }
    return nullptr;
  }

  static CacheAdResponse GetBestResponse(CacheAdResponse, CacheAdResponse);

 private:
  void enabled() override;
  void destroyed() override;
  void onIdentityFound(int64_t accountId);
  void onPaused(bool);
  void Initialise(int64_t accountId);

  std::vector<Subscription> m_subscriptions;
  int64_t m_userId = 0;
  bool m_isInitialised = false, m_inSession = false, m_trivaneIdChangedAfterInit = false;
};
}  // namespace Service
