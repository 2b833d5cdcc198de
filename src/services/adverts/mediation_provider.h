#pragma once
#include <map>
#include <optional>

#include "platform/phone/ad_mediation.h"
#include "services/adverts/advertising.h"

namespace Service {
// Shows videos, full-screen adverts, banners and the offerwall of the phone's ad mediation service.
class MediationProvider : public AdvertisingProvider {
 public:
  std::string AppKey;
  std::vector<platform::AdUnit> AdFormatsToInitialise{platform::AdUnit::RewardedVideo};

  explicit MediationProvider(platform::AdMediation& service = *platform::adMediation())
      : m_service(service) {}

  void Initialise() override { InitialiseIfNecessary(); }
  void CleanUp() override;
  void StartSession() override;
  void EndSession() override { m_service.paused(true); }
  std::string GetVersion() const override { return m_service.version(); }
  std::shared_ptr<Banner> LoadBanner(Banner::AdPosition, Banner::AdSize, const std::string&) override;
  std::shared_ptr<Banner> GetExistingBanner() override;
  CacheAdResponse CacheInterstitial(const std::string& placement) override;
  bool IsInterstitialReady(const std::string& placement) override;
  std::shared_ptr<Interstitial> GetInterstitial(const std::string& placement) override;
  bool CanRequestVideos() override { return true; }
  CacheAdResponse CacheVideo(const std::string& placement) override;
  std::shared_ptr<Video> GetVideo(const std::string& placement) override;
  bool IsVideoAvailable(const std::string& placement) override;
  bool ShowOfferwall(const std::string& placement) override;
  void LoadOfferCredits() override { m_service.requestOfferwallCredits(); }
  bool IsOfferwallAvailable() override { return m_offerwallAvailable; }
  void SetUserId(const std::string& id) override { m_service.setUserId(id); }

 private:
  class MediationVideo;
  class MediationInterstitial;
  class MediationBanner;
  enum class InterstitialRequestState { NoAdRequested, Requesting, Ready, Showing };

  void InitialiseIfNecessary();
  void listenForVideos();
  void listenForInterstitials();
  void listenForBanners();
  void listenForOfferwall();
  void invalidateVideos(AdState only, bool all = false);
  void dropInterstitial(AdState becomes);
  void DestroyBanner();

  platform::AdMediation& m_service;
  std::vector<Subscription> m_subscriptions;
  bool m_initialised = false, m_offerwallAvailable = false;
  std::optional<bool> m_videoAvailable;  // whether the service has a video; empty before its first report
  // Key: the name of the place in the game that offers the video, in lower case.
  std::map<std::string, std::shared_ptr<Video>> m_activeVideos;
  InterstitialRequestState m_interstitialstate{};
  std::shared_ptr<Interstitial> m_cachedInterstitial;
  std::shared_ptr<MediationBanner> m_currentBanner;
};
}  // namespace Service
