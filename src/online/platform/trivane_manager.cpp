#include "online/platform/trivane_manager.h"

#include "engine/loop/trace.h"
#include "engine/system/address.h"
#include "engine/system/log.h"
#include "online/platform/ask.h"
#include "online/server_error_popup.h"
#include "platform/device/browser.h"

namespace backend {
using platform::NetworkState;

namespace {
constexpr double reconnectRetryWait = 10;
}  // namespace

bool isAllowedRedirect(const std::string& configured, const std::string& offered) {
  const auto from = parseUrl(configured), to = parseUrl(offered);
  const bool seemsElsewhere = offered.find('@') != offered.npos;
  if (!from || !to || seemsElsewhere) return false;
  if (to->scheme != "https" && to->scheme != "http") return false;
  if (to->host == from->host) return to->scheme == "https" || from->scheme == "http";
  return to->scheme == "https" && to->host.ends_with("." + from->host);
}

void TrivaneManager::Initialize(online::Transport& transport, const online::ConnectionConfig& connection,
                                const std::string& appVersion) {
  m_requestManager = std::make_unique<WWWRequestManager>(transport, connection, appVersion);
  m_configuredAddress = connection.address;
  remoteConfig.loadCache();
  identity.load();
}

std::string TrivaneManager::reachableUrl(std::string url) const {
  if (!m_offeredAddress.empty() && url.starts_with(m_offeredAddress + "/"))
    url.replace(0, m_offeredAddress.size(), address());
  return url;
}

void TrivaneManager::SetLanguageAcceptHeader(const std::string& language) {
  m_requestManager->AcceptLanguage = language;
}

void TrivaneManager::Connect() {
  m_connectAutomatically = true;
  if (!m_isReady) handshake();
}

void TrivaneManager::ForceDisconnect() {
  m_networkReachability = NetworkState::Status::Offline;
  m_connectAutomatically = !m_connectAutomatically;
  setReady(false);
}

void TrivaneManager::setReady(bool ready) {
  if (std::exchange(m_isReady, ready) != ready) ReadyStateChanged(ready);
}

void TrivaneManager::handshake() {
  if (std::exchange(m_handshaking, true)) return;
  send({.URL = "/handshake"}, [this](const Answer& answer) { onHandshake(answer); });
}

void TrivaneManager::onHandshake(const Answer& answer) {
  m_handshaking = false;
  OnHandshakeComplete(answer);
  const auto address = answer.Data.get<std::string>("address");
  if (!answer.IsSuccessful() || !address) {
    m_nextReConnectTime = clock().unscaledTime + reconnectRetryWait;
    return;
  }
  setReady(true);
  m_offeredAddress = *address;
  if (isAllowedRedirect(m_configuredAddress, *address))
    m_requestManager->setAddress(*address);
  else
    logWarning("The platform's handshake names an address that is not allowed, and is ignored: " + *address);
  // Ask for the time now, so that it is known before anything needs it.
  send({.URL = "/time"}, [this](const Answer& time) {
    this->time.applyServerTime(time);
    OnPostHandshakeComplete(time);
  });
}

void TrivaneManager::SendRequest(const Request& request, OnAnswer onAnswer) {
  if (m_isReady) return send(request, std::move(onAnswer));
  if (onAnswer) onAnswer({{Error::ServiceUnavailable, "SERVER NOT READY!", 0}, {}});
}

void TrivaneManager::send(const Request& request, OnAnswer onAnswer) {
  m_requestManager->SendRequest(
      request, [this, path = request.URL, onAnswer = std::move(onAnswer)](const Answer& answer) {
        trace("Request", {{"path", path}, {"error", static_cast<int>(answer.Status.TrivaneError)}});
        if (!answer.IsSuccessful()) traceAnswer(answer.Status);
        if (onAnswer) onAnswer(answer);
        if (answer.Status.TrivaneError == Error::OldAppVersion) {
          ForceUpgrade = true;
          UpgradeForced();
          showForcedUpgradeAlert();
        }
        RequestCompleted(answer);
      });
}

void TrivaneManager::showForcedUpgradeAlert() {
  if (!m_upgrade.IsVisible()) m_upgrade.Show(UpgradeTexts.Title, UpgradeTexts.Body, {UpgradeTexts.Button});
}

void TrivaneManager::enabled() {
  on(m_upgrade.ButtonPressed, &TrivaneManager::onUpgradeAnswered);
  on(online::serverErrorPopup().Retried, &TrivaneManager::resendUnansweredAndReconnect);
}

// Sends all open requests again, and tries at once to renew a lost connection to the backend platform.
void TrivaneManager::resendUnansweredAndReconnect() {
  if (!m_requestManager) return;
  m_requestManager->resendUnanswered();
  m_nextReConnectTime = clock().unscaledTime;
}

// Opens the page with the new version, and shows the alert again, because this version can no longer be
// played.
void TrivaneManager::onUpgradeAnswered(int) {
  platform::openUrl(UpgradeTexts.URL);
  showForcedUpgradeAlert();
}

void TrivaneManager::update() {
  if (!m_requestManager) return;
  const auto status = platform::networkState().CurrentState();
  if (std::exchange(m_networkReachability, status) != status && status == NetworkState::Status::Offline)
    setReady(false);
  if (m_connectAutomatically && status != NetworkState::Status::Offline && !m_isReady &&
      clock().unscaledTime > m_nextReConnectTime) {
    handshake();
  }
  m_requestManager->UpdateRequests();
  remoteConfig.update();
}
}  // namespace backend
