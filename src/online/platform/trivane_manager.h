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
// The connection to the backend platform. After a handshake it is ready, until the network goes; then it
// connects again by itself. Requests that come in between are refused at once.
class TrivaneManager : public Component {
 public:
  Event<bool> ReadyStateChanged;
  Event<const Answer&> OnHandshakeComplete, OnPostHandshakeComplete;
  Event<const Answer&> RequestCompleted;  // each one, after whoever asked has heard it

  // The platform refuses this version of the game. The texts stay until he has the new one.
  struct Upgrade {
    std::string Title, Body, Button, URL;
  } UpgradeTexts;
  bool ForceUpgrade = false;  // stays until the process ends
  Event<> UpgradeForced;

  // The address, the keys, and what the app tells of its version.
  void Initialize(online::Transport&, const online::Connection&, const std::string& appVersion);
  void Connect();
  void ForceDisconnect();  // and stays so until Connect()

  bool IsReady() const { return m_isReady; }
  bool idle() const { return m_requestManager->idle(); }
  const std::string& address() const { return m_requestManager->address(); }
  // What the server says of its own address, by the one that leads there from here.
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
  void tryAgain();
  void showUpgrade();
  void onUpgradeAnswered(int button);

  platform::AlertView m_upgrade;
  std::unique_ptr<WWWRequestManager> m_requestManager;
  std::string m_configuredAddress, m_offeredAddress;
  platform::NetworkState::Status m_networkReachability = platform::NetworkState::Status::Offline;
  double m_nextReConnectTime = -1;
  bool m_connectAutomatically = false, m_isReady = false, m_handshaking = false;
};

// Whether later requests, with the player's session, may go where a handshake leads: to the host that was
// configured, or encrypted to one below it.
bool isAllowedRedirect(const std::string& configured, const std::string& offered);
}  // namespace backend
