#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/fields/fields.h"
#include "engine/scene/event.h"

namespace platform {
ENUM(AdUnit, Interstitial, RewardedVideo, OfferWall, Banner)
ENUM(BannerSize, Standard, Large, Rectangle)
struct AdError {
  int code = 0;
  std::string description;
};
struct AdReward {
  std::string placement, name;
  int amount = 0;
};

// Whoever brings adverts to the phone: it loads and shows them by itself, and tells what becomes of them. A
// placement is the name of the place in the game that asks.
class AdMediation {
 public:
  virtual ~AdMediation() = default;
  virtual void initialise(const std::string& appKey, const std::vector<AdUnit>&) = 0;
  virtual void setUserId(const std::string&) = 0;
  virtual void paused(bool) = 0;  // the game
  virtual std::string version() const = 0;
  virtual bool isCapped(AdUnit, const std::string& placement) const = 0;  // it has had enough for now
  virtual void loadInterstitial() = 0;
  virtual void loadBanner(BannerSize, bool atTop, const std::string& placement) = 0;
  virtual void destroyBanner() = 0;
  virtual void show(AdUnit, const std::string& placement) = 0;
  virtual bool isOfferwallAvailable() const = 0;
  virtual void requestOfferwallCredits() = 0;

  Event<bool> VideoAvailabilityChanged, OfferwallAvailabilityChanged;
  Event<const AdError&> VideoShowFailed, BannerLoadFailed;
  Event<const AdReward&> VideoRewarded;
  Event<> VideoClosed;
  Event<> InterstitialReady, InterstitialLoadFailed, InterstitialOpened, InterstitialShowFailed,
      InterstitialClosed, InterstitialClicked;
  Event<> BannerLoaded, BannerClicked;
  Event<> OfferwallOpened, OfferwallClosed, OfferwallShowFailed;
  Event<const std::map<std::string, std::string>&> OfferwallCredited;
};

// The stand-in, until another one takes its place. Nobody advertises: its videos are clips of the game's own,
// which a screen plays, and it has nothing else.
std::unique_ptr<AdMediation>& adMediation();

// That screen asks here whether a clip is to be seen, and says how it has ended. Scripts and the console
// decide what there is: "clips none".
struct ClipPlayer {
  ENUM_MEMBER(Supply, Some, None, Broken)  // Broken: each begins and fails

  bool isPlaying() const { return !m_placement.empty(); }
  void end(bool watched);  // to its last second
  void supply(Supply);
  Supply supplied() const { return m_supply; }
  void play(const std::string& placement);

 private:
  std::string m_placement;
  Supply m_supply = Supply::Some;
};
ClipPlayer& clipPlayer();
}  // namespace platform
