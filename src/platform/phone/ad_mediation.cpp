#include "platform/phone/ad_mediation.h"

#include "platform/device/network_state.h"
#include "platform/phone/phone.h"

namespace platform {
namespace {
class BuiltInAds : public AdMediation {
 public:
  void initialise(const std::string&, const std::vector<AdUnit>&) override {
    VideoAvailabilityChanged(clipPlayer().clipAvailability() != ClipPlayer::Supply::None);
  }
  void setUserId(const std::string&) override {}
  void paused(bool) override {}
  std::string version() const override { return "1"; }
  bool isCapped(AdUnit unit, const std::string&) const override {
    return unit != AdUnit::RewardedVideo || !isOnline();
  }
  void loadInterstitial() override { InterstitialLoadFailed(); }
  void loadBanner(BannerSize, bool, const std::string&) override {
    BannerLoadFailed({1, "nobody advertises"});
  }
  void destroyBanner() override {}
  void show(AdUnit unit, const std::string& placement) override {
    if (unit == AdUnit::RewardedVideo) clipPlayer().play(placement);
    if (unit == AdUnit::Interstitial) InterstitialShowFailed();
    if (unit == AdUnit::OfferWall) OfferwallShowFailed();
  }
  bool isOfferwallAvailable() const override { return false; }
  void requestOfferwallCredits() override {}
};
}  // namespace

std::unique_ptr<AdMediation>& adMediation() {
  static std::unique_ptr<AdMediation> mediation = std::make_unique<BuiltInAds>();
  return mediation;
}

void ClipPlayer::play(const std::string& placement) {
  if (m_supply == Supply::Some) {
    m_placement = placement;
  } else {
    constexpr int nothingToShow = 509, broken = 510;
    adMediation()->VideoShowFailed(
        {m_supply == Supply::None ? nothingToShow : broken, "the clip does not begin"});
  }
}

void ClipPlayer::end(bool watched) {
  const std::string placement = std::exchange(m_placement, {});
  if (placement.empty()) return;
  appendPhoneRecord("clips", {{"placement", placement}, {"watched", watched}});
  if (watched) adMediation()->VideoRewarded({placement, "present", 1});
  adMediation()->VideoClosed();
}

void ClipPlayer::setClipAvailability(Supply what) {
  m_supply = what;
  adMediation()->VideoAvailabilityChanged(what != Supply::None);
}

ClipPlayer& clipPlayer() {
  static ClipPlayer theatre;
  return theatre;
}
}  // namespace platform
