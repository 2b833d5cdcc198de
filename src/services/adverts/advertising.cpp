#include "services/adverts/advertising.h"

#include <algorithm>

#include "engine/device/application.h"
#include "online/platform/trivane_manager.h"
#include "player/binder.h"
#include "services/adverts/mediation_provider.h"

namespace Service {
// ---- Videos and full-screen adverts

void Video::State(AdState newState) {
  m_state = newState;
  if (State() < AdState::Shown) RewardUserState = RewardState::Undetermined;
}
void Video::Skip(bool didSkip) {
  RewardUserState = didSkip ? RewardState::Skipped : RewardState::Reward;
  Rewarded(this);
}

void Interstitial::State(AdState newState) {
  m_state = newState;
  if (newState == AdState::Finished) Finished(this);
}

// ---- Providers of adverts, and requests to them

AdProviders createAdProviders() {
  AdProviders providers;
  providers.push_back(std::make_unique<MediationProvider>());
  return providers;
}

namespace {
// Whether `question` returns true for at least one provider.
template <class Question>
bool any(const AdProviders& providers, Question question) {
  return std::ranges::any_of(providers, [&](auto& provider) { return question(*provider); });
}

// Calls `bannerOf` for one provider after the other until it returns a banner. Returns that banner, or null.
template <class BannerOf>
std::shared_ptr<Banner> firstBanner(const AdProviders& providers, BannerOf bannerOf) {
  for (auto& provider : providers) {
    if (const auto banner = bannerOf(*provider)) return banner;
  }
  return nullptr;
}

// Returns the first advert that is ready. If none is, returns the last provider's advert, which can be null.
template <class AdvertOf>
auto firstReadyOrLastAdvert(const AdProviders& providers, AdvertOf advertOf) {
  decltype(advertOf(*providers.front())) found;
  for (auto& provider : providers) {
    found = advertOf(*provider);
    if (found && found->State() == AdState::Ready) break;
  }
  return found;
}

template <class Question>
CacheAdResponse best(const AdProviders& providers, Question question) {
  CacheAdResponse answer = CacheAdResponse::SendingRequest;
  for (size_t i = 0; i < providers.size(); ++i) {
    const CacheAdResponse next = question(*providers[i]);
    answer = i == 0 ? next : Advertising::GetBestResponse(answer, next);
  }
  return answer;
}
}  // namespace

CacheAdResponse Advertising::GetBestResponse(CacheAdResponse a, CacheAdResponse b) {
  using enum CacheAdResponse;
  constexpr CacheAdResponse order[] = {SendingRequest, AdAlreadyCached, RequestStillInProgress, NotSupported};
  return std::min(a, b, [&](auto one, auto other) {
    return std::ranges::find(order, one) < std::ranges::find(order, other);
  });
}

std::shared_ptr<Banner> Advertising::LoadBanner(Banner::AdPosition position, Banner::AdSize size,
                                                const std::string& placement) {
  return firstBanner(Providers, [&](auto& one) { return one.LoadBanner(position, size, placement); });
}
std::shared_ptr<Banner> Advertising::GetExistingBanner() {
  return firstBanner(Providers, [](auto& one) { return one.GetExistingBanner(); });
}
CacheAdResponse Advertising::CacheInterstitial(const std::string& placement) {
  return best(Providers, [&](auto& one) { return one.CacheInterstitial(placement); });
}
std::shared_ptr<Interstitial> Advertising::GetInterstitial(const std::string& placement) {
  return firstReadyOrLastAdvert(Providers, [&](auto& one) { return one.GetInterstitial(placement); });
}
bool Advertising::IsInterstitialReady(const std::string& placement) {
  return any(Providers, [&](auto& one) { return one.IsInterstitialReady(placement); });
}
bool Advertising::CanRequestVideos() {
  return any(Providers, [](auto& one) { return one.CanRequestVideos(); });
}
CacheAdResponse Advertising::CacheVideo(const std::string& placement) {
  return best(Providers, [&](auto& one) { return one.CacheVideo(placement); });
}
std::shared_ptr<Video> Advertising::GetVideo(const std::string& placement) {
  return firstReadyOrLastAdvert(Providers, [&](auto& one) { return one.GetVideo(placement); });
}
bool Advertising::IsVideoAvailable(const std::string& placement) {
  return any(Providers, [&](auto& one) { return one.IsVideoAvailable(placement); });
}
bool Advertising::ShowOfferwall(const std::string& placement) {
  return any(Providers, [&](auto& one) { return one.ShowOfferwall(placement); });
}
void Advertising::LoadOfferCredits() {
  for (auto& provider : Providers) provider->LoadOfferCredits();
}
// Whether the game may offer the player an offerwall: tasks of an advertising provider that earn credits.
bool Advertising::IsOfferwallAvailable() {
  // After a change of account, the offerwall would still pay its credits to the first account.
  return !m_trivaneIdChangedAfterInit && any(Providers, [](auto& one) { return one.IsOfferwallAvailable(); });
}
void Advertising::SetUserId(const std::string& id) {
  for (auto& provider : Providers) provider->SetUserId(id);
}

// ---- Starting, pausing and ending the providers

void Advertising::enabled() {
  on(application().paused, &Advertising::onPaused);
  if (!GameLogic::Binder::TrivaneManager) return;
  backend::QuillfenIdentity& identity = GameLogic::Binder::TrivaneManager->identity;
  on(identity.IdentifyFound, &Advertising::onIdentityFound);
  if (identity.TrivaneID() != 0) onIdentityFound(identity.TrivaneID());
}

void Advertising::onIdentityFound(int64_t accountId) {
  if (!m_isInitialised)
    Initialise(accountId);
  else if (accountId != m_userId)
    m_trivaneIdChangedAfterInit = true;
}

void Advertising::Initialise(int64_t accountId) {
  m_isInitialised = true;
  m_userId = accountId;
  const auto passOn = [this](auto& from, auto& to) {
    m_subscriptions.push_back(from.connect([&to](const auto&... told) { to(told...); }));
  };
  for (auto& provider : Providers) {
    passOn(provider->News.InterstitialReady, News.InterstitialReady);
    passOn(provider->News.VideoReady, News.VideoReady);
    passOn(provider->News.RewardedVideoRewarded, News.RewardedVideoRewarded);
    passOn(provider->News.OfferwallOpened, News.OfferwallOpened);
    passOn(provider->News.OfferwallClosed, News.OfferwallClosed);
    passOn(provider->News.OfferwallAdCredited, News.OfferwallAdCredited);
    provider->SetUserId(std::to_string(accountId));
    provider->Initialise();
  }
  StartSession();
}

void Advertising::StartSession() {
  if (std::exchange(m_inSession, true)) return;
  for (auto& provider : Providers) provider->StartSession();
}
void Advertising::EndSession() {
  if (!std::exchange(m_inSession, false)) return;
  for (auto& provider : Providers) provider->EndSession();
}
void Advertising::onPaused(bool paused) {
  if (!m_isInitialised) return;
  if (paused)
    EndSession();
  else
    StartSession();
}

void Advertising::destroyed() {
  EndSession();
  m_subscriptions.clear();
  for (auto& provider : Providers) provider->CleanUp();
  Providers.clear();
}
}  // namespace Service
