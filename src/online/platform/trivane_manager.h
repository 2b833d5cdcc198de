#pragma once
#include <memory>

#include "engine/scene/component.h"
#include "online/platform/auth_service_manager.h"
#include "online/platform/aws_services.h"
#include "online/platform/device_service.h"
#include "online/platform/identity.h"
#include "online/platform/messaging_service.h"
#include "online/platform/remote_config_service.h"
#include "online/platform/request_manager.h"
#include "online/platform/reward_service.h"
#include "online/platform/time_service.h"
#include "online/platform/user_service.h"
#include "platform/device/alert_view.h"
#include "platform/device/network_state.h"

namespace backend {
// The connection to the backend platform. If lost, it is renewed; until then requests fail at once.
class TrivaneManager : public Component {
 public:
  Event<bool> ReadyStateChanged;
  Event<const Answer&> OnHandshakeComplete, OnPostHandshakeComplete;
  // Raised for each answer, after the callback of its request. Nothing listens to it yet.
  Event<const Answer&> RequestCompleted;

  // The texts and the URL of the alert that the player sees if the platform refuses this version of the game.
  struct ZQTForceUpgradeHandler {
    std::string Title, Body, Button, URL;
  } UpgradeTexts;
  bool ForceUpgrade = false;  // whether the backend platform has refused this version of the game as too old
  Event<> UpgradeForced;

  // Call this before all other functions.
  void Initialize(online::Transport&, const online::ConnectionConfig&, const std::string& appVersion);
  void Connect();
  // Ends the connection. If it would be renewed automatically, it is not any more, and the other way round.
  // Only tests call this.
  void ForceDisconnect();

  bool IsReady() const { return m_isReady; }
  const std::string& address() const { return m_requestManager->address(); }
  // Returns a URL from the backend platform, with the server's address replaced by the one to which this
  // device connects.
  std::string reachableUrl(std::string url) const;
  void SetLanguageAcceptHeader(const std::string& language);
  void setRequestTimeout(int seconds) { m_requestManager->RequestTimeout = seconds; }
  void SendRequest(const Request&, OnAnswer);
  online::Transport& transport() { return m_requestManager->transport(); }

  UserService users{*this};
  TimeService time{*this};
  RemoteConfigService remoteConfig{*this};
  MessagingService messaging{*this};
  DeviceService device{*this};
  RewardService rewards{*this};
  AWSServicesService aws{*this};
  AuthServiceManager authentication{users};
  QuillfenIdentity identity{users};

  void enabled() override;
  void update() override;

 private:
  void send(const Request&, OnAnswer);
  void handshake();
  void onHandshake(const Answer&);
  void setReady(bool);
  void resendUnansweredAndReconnect();
  void showForcedUpgradeAlert();
  void onUpgradeAnswered(int button);

  platform::AlertView m_upgrade;
  std::unique_ptr<WWWRequestManager> m_requestManager;
  std::string m_configuredAddress, m_offeredAddress;
  platform::NetworkState::Status m_networkReachability = platform::NetworkState::Status::Offline;
  double m_nextReConnectTime = -1;
  bool m_connectAutomatically = false, m_isReady = false, m_handshaking = false;
};

// Whether requests may go to the address that a handshake has offered. Foreign hosts could steal the session.
bool isAllowedRedirect(const std::string& configured, const std::string& offered);
}  // namespace backend
