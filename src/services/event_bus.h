#pragma once
#include <optional>
#include <string>

#include "engine/scene/event.h"

namespace Service {
// What live services tell the rest of the game. Who learns of it raises it.
struct EventBus {
  Event<bool /*online*/> OnNetworkStateChanged;  // raised by NetworkStateChanged()
  Event<> OnPlayerLoggedIn;
  Event<> OnPlayerSocialAuthenticated;
  Event<> OnPlayerServerStatsUpdated;
  Event<> OnServerTimeSynced;
  Event<> OnBossHuntOver;  // the one that is played: whatever is open makes room for its end
  Event<> OnContentReady, OnNewContentAvailable;
  Event<> OnPromotionsAvailable;
  Event<> OnIngameMessageReady;
  Event<const std::string& /*name*/, const std::string& /*eventType*/, const std::string& /*action*/>
      OnPromotionAction;
  Event<> OnStartupParamsAvailable;
  Event<> OnAdPlaybackStart, OnAdPlaybackStop;  // the music is silent in between
  Event<const std::string& /*word*/> OnValidateWordRequest;
  Event<bool /*valid*/, const std::string& /*errorMessage*/> OnValidateWordResult;
  Event<> OnMultiplayerEventSeasonRemoteViewsUpdated;

  // Tells only changes. The first state of each boot is one.
  void NetworkStateChanged(bool online) {
    if (cachedNetworkState == online) return;
    cachedNetworkState = online;
    OnNetworkStateChanged(online);
  }
  std::optional<bool> cachedNetworkState;
};
}  // namespace Service
