#pragma once
#include <optional>
#include <string>

#include "engine/scene/event.h"

namespace Service {
// Events of the live services; so far, the game raises only OnBossHuntOver.
struct EventBus {
  // The game uses platform::networkState().NetworkStateChanged instead.
  Event<bool /*online*/> OnNetworkStateChanged;
  Event<> OnPlayerLoggedIn;
  Event<> OnPlayerSocialAuthenticated;
  Event<> OnPlayerServerStatsUpdated;
  Event<> OnServerTimeSynced;
  // Raised when the player's hunt has ended, so that open menus close.
  Event<> OnBossHuntOver;
  Event<> OnContentReady, OnNewContentAvailable;
  Event<> OnPromotionsAvailable;
  Event<> OnIngameMessageReady;
  Event<const std::string& /*name*/, const std::string& /*eventType*/, const std::string& /*action*/>
      OnPromotionAction;
  Event<> OnStartupParamsAvailable;
  // The music is silent between these events, which nothing raises yet.
  Event<> OnAdPlaybackStart, OnAdPlaybackStop;
  Event<const std::string& /*word*/> OnValidateWordRequest;
  Event<bool /*valid*/, const std::string& /*errorMessage*/> OnValidateWordResult;
  Event<> OnMultiplayerEventSeasonRemoteViewsUpdated;

  // Raises OnNetworkStateChanged at each change; only tests call this so far.
  void NetworkStateChanged(bool online) {
    if (cachedNetworkState == online) return;
    cachedNetworkState = online;
    OnNetworkStateChanged(online);
  }
  std::optional<bool> cachedNetworkState;
};
}  // namespace Service
