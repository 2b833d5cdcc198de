#include "services/adverts/mediation_provider.h"

#include <charconv>

#include "engine/formats/utf8.h"

namespace Service {
using platform::AdError, platform::AdUnit, platform::BannerSize;

// ---- Classes for videos, full-screen adverts and banners

// A video of the ad mediation service.
class MediationProvider::MediationVideo : public Video {
 public:
  MediationVideo(platform::AdMediation& service, const std::string& placement) : m_service(service) {
    PlacementId = placement;
    m_state = AdState::Ready;
  }
  // A closed video is `Finished` only when it is known whether the player has earned the reward.
  AdState State() const override {
    return m_state == AdState::Shown && RewardUserState != RewardState::Undetermined ? AdState::Finished
                                                                                     : m_state;
  }
  bool Show() override {
    if (State() != AdState::Ready) return false;
    m_state = AdState::Showing;
    m_service.show(AdUnit::RewardedVideo, PlacementId);
    return true;
  }

 private:
  platform::AdMediation& m_service;
};

class MediationProvider::MediationInterstitial : public Interstitial {
 public:
  MediationInterstitial(platform::AdMediation& service, const std::string& placement) : m_service(service) {
    PlacementId = placement;
    State(AdState::Ready);
  }
  bool Show() override {
    if (State() != AdState::Ready) return false;
    State(AdState::Showing);
    m_service.show(AdUnit::Interstitial, PlacementId);
    return true;
  }
  using Interstitial::State;

 private:
  platform::AdMediation& m_service;
};

class MediationProvider::MediationBanner : public Banner {
 public:
  bool DestroyPending = false;  // true: destroy the banner as soon as it is loaded

  MediationBanner(MediationProvider& owner, AdPosition position, AdSize size)
      : Banner(position, size), m_owner(owner) {
    Now = State::Loading;
  }
  void Destroy() override { m_owner.DestroyBanner(); }

 private:
  MediationProvider& m_owner;
};

// ---- Starting and ending the ad mediation service

void MediationProvider::InitialiseIfNecessary() {
  if (std::exchange(m_initialised, true)) return;
  listenForVideos();
  listenForInterstitials();
  listenForBanners();
  listenForOfferwall();
  std::vector<AdUnit> units = AdFormatsToInitialise;
  std::ranges::sort(units);
  units.erase(std::ranges::unique(units).begin(), units.end());
  m_service.initialise(AppKey, units);
}

void MediationProvider::CleanUp() {
  DestroyBanner();
  m_subscriptions.clear();
  m_initialised = false;
}

void MediationProvider::StartSession() {
  InitialiseIfNecessary();
  m_service.paused(false);
}

// ---- Videos that the player watches for a reward

void MediationProvider::listenForVideos() {
  m_subscriptions.push_back(m_service.VideoAvailabilityChanged.connect([this](bool available) {
    m_videoAvailable = available;
    if (available)
      News.VideoReady();
    else
      invalidateVideos(AdState::Ready);
  }));
  m_subscriptions.push_back(m_service.VideoShowFailed.connect([this](const AdError& error) {
    // These errors mean that the service has no videos at all, not only that this one cannot be shown.
    const bool endsAll = error.code == 509 || error.code == 520;
    invalidateVideos(AdState::Showing, endsAll);
  }));
  m_subscriptions.push_back(m_service.VideoRewarded.connect([this](const platform::AdReward& reward) {
    const auto watched = m_activeVideos.find(lowerCase(reward.placement));
    if (watched != m_activeVideos.end()) watched->second->Skip(false);
    News.RewardedVideoRewarded(reward.placement, reward.name, reward.amount);
  }));
  m_subscriptions.push_back(m_service.VideoClosed.connect([this] {
    for (auto& [placement, video] : m_activeVideos) {
      if (video->State() == AdState::Showing) video->State(AdState::Shown);
    }
  }));
}

void MediationProvider::invalidateVideos(AdState only, bool all) {
  std::erase_if(m_activeVideos, [&](auto& active) {
    const auto video = active.second;
    if (!all && video->State() != only) return false;
    video->State(AdState::Invalid);
    return true;
  });
}

bool MediationProvider::IsVideoAvailable(const std::string& placement) {
  return m_videoAvailable.value_or(false) && !m_service.isCapped(AdUnit::RewardedVideo, placement);
}

// Despite its name, only says whether a video is available. The advert service loads videos by itself.
CacheAdResponse MediationProvider::CacheVideo(const std::string& placement) {
  return IsVideoAvailable(placement) ? CacheAdResponse::AdAlreadyCached
                                     : CacheAdResponse::RequestStillInProgress;
}

std::shared_ptr<Video> MediationProvider::GetVideo(const std::string& placement) {
  const std::string key = lowerCase(placement);
  const auto active = m_activeVideos.find(key);
  if (active != m_activeVideos.end() && active->second->State() == AdState::Ready) return active->second;
  if (!IsVideoAvailable(placement)) return nullptr;
  return m_activeVideos[key] = std::make_shared<MediationVideo>(m_service, placement);
}

// ---- Interstitials: adverts between two screens of the game

void MediationProvider::listenForInterstitials() {
  using enum InterstitialRequestState;
  const auto becomes = [this](InterstitialRequestState state) {
    return [this, state] { m_interstitialstate = state; };
  };
  m_subscriptions.push_back(m_service.InterstitialReady.connect([this] {
    m_interstitialstate = Ready;
    News.InterstitialReady();
  }));
  m_subscriptions.push_back(m_service.InterstitialLoadFailed.connect(becomes(NoAdRequested)));
  m_subscriptions.push_back(m_service.InterstitialOpened.connect(becomes(Showing)));
  m_subscriptions.push_back(
      m_service.InterstitialShowFailed.connect([this] { dropInterstitial(AdState::Invalid); }));
  m_subscriptions.push_back(
      m_service.InterstitialClosed.connect([this] { dropInterstitial(AdState::Finished); }));
  m_subscriptions.push_back(m_service.InterstitialClicked.connect([this] {
    if (m_cachedInterstitial) m_cachedInterstitial->OnClicked();
  }));
}

void MediationProvider::dropInterstitial(AdState becomes) {
  m_interstitialstate = InterstitialRequestState::NoAdRequested;
  if (const auto gone = std::exchange(m_cachedInterstitial, nullptr)) gone->State(becomes);
}

CacheAdResponse MediationProvider::CacheInterstitial(const std::string& placement) {
  using enum InterstitialRequestState;
  if (IsInterstitialReady(placement) || m_interstitialstate == Showing)
    return CacheAdResponse::AdAlreadyCached;
  if (!std::ranges::count(AdFormatsToInitialise, AdUnit::Interstitial)) return CacheAdResponse::NotSupported;
  if (m_interstitialstate != NoAdRequested) return CacheAdResponse::RequestStillInProgress;
  m_interstitialstate = Requesting;
  m_service.loadInterstitial();
  return CacheAdResponse::SendingRequest;
}

bool MediationProvider::IsInterstitialReady(const std::string& placement) {
  return m_interstitialstate == InterstitialRequestState::Ready &&
         !m_service.isCapped(AdUnit::Interstitial, placement);
}

std::shared_ptr<Interstitial> MediationProvider::GetInterstitial(const std::string& placement) {
  if (!IsInterstitialReady(placement)) return nullptr;
  if (!m_cachedInterstitial)
    m_cachedInterstitial = std::make_shared<MediationInterstitial>(m_service, placement);
  return m_cachedInterstitial->State() == AdState::Ready ? m_cachedInterstitial : nullptr;
}

// ---- Banner: there is at most one

void MediationProvider::listenForBanners() {
  m_subscriptions.push_back(m_service.BannerLoaded.connect([this] {
    const auto banner = m_currentBanner;
    if (!banner) return;
    banner->Now = Banner::State::Showing;
    banner->OnShown(banner.get());
    if (banner->DestroyPending) banner->Destroy();
  }));
  m_subscriptions.push_back(m_service.BannerLoadFailed.connect([this](const AdError& error) {
    const auto banner = std::exchange(m_currentBanner, nullptr);
    if (!banner) return;
    banner->Now = Banner::State::Invalid;
    banner->Error = error.description;
    banner->OnFailedToShow(banner.get());
  }));
  m_subscriptions.push_back(m_service.BannerClicked.connect([this] {
    if (m_currentBanner) m_currentBanner->OnClicked();
  }));
}

std::shared_ptr<Banner> MediationProvider::LoadBanner(Banner::AdPosition position, Banner::AdSize size,
                                                      const std::string& placement) {
  const bool isCapped = !placement.empty() && m_service.isCapped(AdUnit::Banner, placement);
  if (m_currentBanner || isCapped) return m_currentBanner;
  m_currentBanner = std::make_shared<MediationBanner>(*this, position, size);
  const BannerSize asked = size == Banner::AdSize::Size_320x50   ? BannerSize::Standard
                           : size == Banner::AdSize::Size_320x90 ? BannerSize::Large
                                                                 : BannerSize::Rectangle;
  m_service.loadBanner(asked, position == Banner::AdPosition::Top, placement);
  return m_currentBanner;
}
std::shared_ptr<Banner> MediationProvider::GetExistingBanner() { return m_currentBanner; }

void MediationProvider::DestroyBanner() {
  if (!m_currentBanner) return;
  if (m_currentBanner->Now == Banner::State::Loading) {
    m_currentBanner->DestroyPending = true;
    return;
  }
  const auto gone = std::exchange(m_currentBanner, nullptr);
  m_service.destroyBanner();
  gone->Now = Banner::State::Invalid;
  gone->OnDestroyed(gone.get());
}

// ---- Offerwall: tasks for which the player gets credits

void MediationProvider::listenForOfferwall() {
  m_subscriptions.push_back(m_service.OfferwallAvailabilityChanged.connect(
      [this](bool available) { m_offerwallAvailable = available; }));
  m_subscriptions.push_back(m_service.OfferwallOpened.connect([this] { News.OfferwallOpened(); }));
  m_subscriptions.push_back(m_service.OfferwallClosed.connect([this] { News.OfferwallClosed(); }));
  m_subscriptions.push_back(m_service.OfferwallShowFailed.connect([this] { News.OfferwallClosed(); }));
  m_subscriptions.push_back(m_service.OfferwallCredited.connect([this](auto& told) {
    const auto number = [&told](const char* name) {
      const auto found = told.find(name);
      int value = 0;
      if (found != told.end())
        std::from_chars(found->second.data(), found->second.data() + found->second.size(), value);
      return value;
    };
    News.OfferwallAdCredited(number("credits"), number("totalCredits"));
  }));
}

bool MediationProvider::ShowOfferwall(const std::string& placement) {
  if (m_service.isOfferwallAvailable()) m_service.show(AdUnit::OfferWall, placement);
  return m_service.isOfferwallAvailable();
}
}  // namespace Service
