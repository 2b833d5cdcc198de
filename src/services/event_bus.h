#pragma once
#include <optional>
#include <string>

#include "engine/scene/event.h"

namespace Service {
// Events of the live services, for the rest of the game. So far the game raises only OnBossHuntOver.
struct EventBus {
  // Only tests raise this so far. The game uses platform::networkState().NetworkStateChanged instead.
  Event<bool /*online*/> OnNetworkStateChanged;
  Event<> OnPlayerLoggedIn;
  Event<> OnPlayerSocialAuthenticated;
  Event<> OnPlayerServerStatsUpdated;
  Event<> OnServerTimeSynced;
  // The hunt that the player is in has ended. Open menus must close, because its result will be shown.
  Event<> OnBossHuntOver;
  Event<> OnContentReady, OnNewContentAvailable;
  Event<> OnPromotionsAvailable;
  Event<> OnIngameMessageReady;
  Event<const std::string& /*name*/, const std::string& /*eventType*/, const std::string& /*action*/>
      OnPromotionAction;
  Event<> OnStartupParamsAvailable;
  // A video advert starts or ends. The shop and the sound react to this, but nothing raises the events yet.
  Event<> OnAdPlaybackStart, OnAdPlaybackStop;
  Event<const std::string& /*word*/> OnValidateWordRequest;
  Event<bool /*valid*/, const std::string& /*errorMessage*/> OnValidateWordResult;
  Event<> OnMultiplayerEventSeasonRemoteViewsUpdated;

  // Raises OnNetworkStateChanged at the first call and at each change. Only tests call this so far.
  void NetworkStateChanged(bool online) {
    if (cachedNetworkState == online) return;
    cachedNetworkState = online;
    OnNetworkStateChanged(online);
  }
  std::optional<bool> cachedNetworkState;
};
}  // namespace Service
