#pragma once
#include <string>

#include "data/economy/offers.h"
#include "engine/scene/component.h"
#include "online/requests.h"

namespace data {
enum class TaskPanelItemType : int;
}

namespace Service {
ENUM(AdPlacement, DefaultRewardedVideo, Store_IVI, In_Game_IVI)

// What belongs to a kind of gift.
namespace AdEnumExtentions {
// Returns the placement under which the ad service shows videos for this kind of gift.
AdPlacement GetPlacement(data::AdCategory);
data::TaskPanelItemType GetTaskPanelItemType(data::AdCategory);
online::requests::IVIType GetIVIType(data::AdCategory);
data::AdCategory GetAdCategory(online::requests::IVIType);
}  // namespace AdEnumExtentions

// How a video that the player watched for a gift has ended.
struct VideoResult {
  bool Success = false;
  data::AdCategory Category{};
  std::string Tracking;  // how the video ended: "finished", "skipped" or "failed"; nothing reads this yet
};

// Decides when gifts appear at the edge of the screen during a fight: free coins, or rewards for watching
// videos.
class AdsSystem : public Component {
 public:
  struct GameplayBonusState {
    data::GameplayBonusData Data;
    // The gift appears only after the player has killed this many defenders since his profile was loaded.
    int NextKills = 0;
    int64_t NextTimestamp = 0;  // the earliest server time at which the gift appears
    int ShowCount = 0;          // videos that the player watched for this gift; nothing reads this yet
    bool Shown = false;         // the gift waits at the edge of the screen
    bool isOffered = false;     // whether the gift has a reward; a gift without one is not shown

    bool Enabled() const { return isOffered && Data.m_isUsed; }
    void Repeat();
  };

  bool Initialized() const;
  bool IsVideoAvailable(AdPlacement) const;
  bool IsShowing() const { return m_showingVideo; }
  // Returns `Store` if the shop has a gift for a video now, otherwise `None`. Nothing in the game calls this
  // yet.
  data::AdCategory GetShopPurchaseAdAvailable() const;
  bool CanDropOffer(data::AdCategory) const;
  // Removes a gift that the player has taken or refused. The next one of this kind appears after its usual
  // delay.
  void ResetOffer(data::AdCategory);
  // Returns how many gifts of this kind wait at the edge of the screen.
  int countWaitingGifts(data::TaskPanelItemType) const;

  int64_t GetRefreshTimeStamp() const;
  bool Refresh();
  // Returns a text for developers about what a gift still waits for: "Kills: 12 Seconds: 3min 20sec Enabled".
  std::string debugTextOfGiftCountdown(data::AdCategory) const;
  bool ServerRequestActive() const { return m_request.running(); }

  Event<data::AdCategory> AdWatchStarted;
  Event<const VideoResult&> AdWatched;

  void CHEAT_EnableOffer(data::AdCategory);

 private:
  void enabled() override;
  void onGameStateInitialized();
  void refreshShownGifts();
  void onIVIStateUpdated();
  void onAdWatchStarted(data::AdCategory) { m_showingVideo = true; }
  void recordVideoResult(const VideoResult&);
  bool CheckBonusAvailable(const GameplayBonusState&) const;
  GameplayBonusState* stateOf(data::AdCategory);
  static bool hasReward(data::AdCategory);

  // The gifts at the edge of the screen: free coins, a single reward, and a bundle.
  std::vector<GameplayBonusState> m_bonuses;
  bool m_initialised = false, m_showingVideo = false;
  RoutineHandle m_request;
};
}  // namespace Service
