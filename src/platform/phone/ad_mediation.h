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

// Loads and shows ads on the phone. `placement` is the name of the place in the game where an ad is shown.
class AdMediation {
 public:
  virtual ~AdMediation() = default;
  virtual void initialise(const std::string& appKey, const std::vector<AdUnit>&) = 0;
  virtual void setUserId(const std::string&) = 0;
  virtual void paused(bool) = 0;  // call it with true when the game pauses, with false when it resumes
  virtual std::string version() const = 0;
  // Whether the service will show no more ads of this kind at this placement for now.
  virtual bool isCapped(AdUnit, const std::string& placement) const = 0;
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

// Returns the ad service; assign another one to replace it. The built-in one shows clips of the game itself.
std::unique_ptr<AdMediation>& adMediation();

// Holds the clip that the built-in ad service shows. A screen of the game plays the clip, and then calls
// end().
struct ClipPlayer {
  ENUM_MEMBER(Supply, Some, None, Broken)  // `Broken`: there are clips, but showing them fails

  bool isPlaying() const { return !m_placement.empty(); }
  void end(bool watched);  // closes the clip; `watched`: the player has seen all of it
  // Sets whether there are clips to show. The command "clips" calls this.
  void setClipAvailability(Supply);
  Supply clipAvailability() const { return m_supply; }
  void play(const std::string& placement);

 private:
  std::string m_placement;
  Supply m_supply = Supply::Some;
};
ClipPlayer& clipPlayer();
}  // namespace platform
