#include "services/analytics/analytics.h"

#include "core/root/binder.h"
#include "engine/device/application.h"
#include "engine/system/log.h"
#include "online/platform/trivane_manager.h"
#include "platform/device/parameters.h"
#include "platform/phone/analytics_provider.h"
#include "player/binder.h"
#include "services/binder.h"

namespace Service {
namespace {
// Calls `tell` for each statistics service, even if it throws for one of them.
template <class F>
void toEach(F tell) {
  auto& services = platform::analyticsProviders();
  for (size_t i = 0; i < services.size(); ++i) {
    try {
      if (services[i]) tell(*services[i], i);
    } catch (const std::exception&) {
      logFailure(std::current_exception());
    }
  }
}
}  // namespace

void Analytics::enabled() {
  on(application().paused, &Analytics::onPaused);
  on(App::Binder::EventBus.OnBootFlowComplete, &Analytics::onBootFlowComplete);
  if (const auto backend = GameLogic::Binder::TrivaneManager) {
    on(backend->identity.PlayerChanged, &Analytics::resetForNewPlayer);
    on(backend->identity.IdentifyFound, &Analytics::setUserId);
    if (const int64_t known = backend->identity.TrivaneID()) setUserId(known);
  }
}

void Analytics::onPaused(bool paused) {
  paused ? m_session.Pause(clock().utc) : m_session.Resume(clock().utc);
  toEach([paused](auto& service, size_t) { paused ? service.PauseSession() : service.ResumeSession(); });
}

void Analytics::onBootFlowComplete() { m_session.Boot(clock().utc, clock().unscaledTime); }

// Ends the former account's session, and deletes its counts in `Impressions`.
void Analytics::resetForNewPlayer() {
  m_session.endSessionAndClearHistory(clock().utc);
  Impressions.clear();
}

void Analytics::setUserId(int64_t id) {
  toEach([id = std::to_string(id)](auto& service, size_t) { service.SetUserID(id); });
}

void Analytics::onSession(AnalyticsSession::State state, AnalyticEvent event) {
  SessionStateChanged(state);
  Send(std::move(event));
}

void Analytics::addAccountAndAdvertisingId(AnalyticEvent& event) {
  const auto backend = GameLogic::Binder::TrivaneManager;
  const auto* user = backend ? backend->users.CurrentUser() : nullptr;
  if (user) event.add("TrivaneID", std::to_string(user->TrivaneID));
  const auto& device = platform::parameters();
  event.Attributes["AdvertizingID"] = device.IsAdvertisingTrackingEnabled ? device.AdvertisingID : "null";
}

void Analytics::Send(AnalyticEvent event) {
  const double now = clock().utc;
  if (event.IncludeCommonSegmentation) {
    m_session.AttachCommonSegmentationParams(event, now);
    addAccountAndAdvertisingId(event);
    Describing(&event);
  }
  toEach([&](auto& service, size_t which) {
    if (!service.Send(event.Name, now, event.Attributes)) start(retrySending(which, event, now));
  });
  Sent(event);
}

Routine<> Analytics::retrySending(size_t service, AnalyticEvent event, double eventTime) {
  constexpr int NUM_RETRIES_ON_FAILURE = 5;
  for (int i = 0; i < NUM_RETRIES_ON_FAILURE; ++i) {
    co_await unscaledSeconds(1);
    if (platform::analyticsProviders().at(service)->Send(event.Name, eventTime, event.Attributes)) co_return;
  }
}

void send(AnalyticEvent event) {
  if (const auto analytics = Binder::System<Analytics>) analytics->Send(std::move(event));
}
}  // namespace Service
