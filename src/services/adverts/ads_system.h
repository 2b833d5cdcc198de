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

// What a video is watched for, under the names of all who ask.
AdPlacement GetPlacement(data::AdCategory);
data::TaskPanelItemType GetTaskPanelItemType(data::AdCategory);
online::requests::IVIType GetIVIType(data::AdCategory);
data::AdCategory GetAdCategory(online::requests::IVIType);

// One video, and what has become of it.
struct VideoResult {
  bool Success = false;
  data::AdCategory Category{};
  std::string Tracking;  // finished, skipped, failed
};

// Decides when the street offers a present: coins for nothing, or something better for a video. Each comes
// after so many defenders and seconds, by GameplayBonusDatabase, and waits at the edge of the fight.
class AdsSystem : public Component {
 public:
  struct GameplayBonusState {
    data::GameplayBonusData Data;
    int NextKills = 0;          // it may come from then on
    int64_t NextTimestamp = 0;  // and not before
    int ShowCount = 0;          // videos that were watched for it
    bool Shown = false;         // it waits at the edge
    bool isOffered = false;     // there is something to give

    bool Enabled() const { return isOffered && Data.m_isUsed; }
    void Repeat();
  };

  bool Initialized() const;
  bool IsVideoAvailable(AdPlacement) const;
  bool IsShowing() const { return m_showingVideo; }
  data::AdCategory GetShopPurchaseAdAvailable() const;  // Store, or None
  bool CanDropOffer(data::AdCategory) const;
  void ResetOffer(data::AdCategory);           // the player has had it, or does not want it
  int waiting(data::TaskPanelItemType) const;  // presents of that kind at the edge of the fight

  int64_t GetRefreshTimeStamp() const;
  bool Refresh();
  std::string describe(data::AdCategory) const;  // "Kills: 12 Seconds: 3min 20sec Enabled Showing"
  bool ServerRequestActive() const { return m_request.running(); }

  Event<data::AdCategory> AdWatchStarted;
  Event<const VideoResult&> AdWatched;

  void CHEAT_EnableOffer(data::AdCategory);

 private:
  void enabled() override;
  void onGameStateInitialized();
  void onEnemyGroupKilled();
  void onIVIStateUpdated();
  void onAdWatchStarted(data::AdCategory) { m_showingVideo = true; }
  void onAdWatched(const VideoResult&);
  bool CheckBonusAvailable(const GameplayBonusState&) const;
  GameplayBonusState* stateOf(data::AdCategory);
  static bool hasReward(data::AdCategory);

  std::vector<GameplayBonusState> m_bonuses;  // coins, one thing, a parcel
  bool m_initialised = false, m_showingVideo = false;
  RoutineHandle m_request;
};
}  // namespace Service
