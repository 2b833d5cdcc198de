#pragma once
#include <map>

#include "engine/scene/component.h"
#include "services/analytics/session.h"

namespace Service {
// Sends events to the statistics services, and must not change the game.
class Analytics : public Component {
 public:
  // Lets listeners add attributes to an event before it is sent.
  Event<AnalyticEvent*> Describing;
  Event<const AnalyticEvent&> Sent;
  // Raised when the session's state changes, before the event about it is sent.
  Event<AnalyticsSession::State> SessionStateChanged;

  // Counts how often the player has seen each `CallToAction`, by its name.
  std::map<std::string, int> Impressions;

  void Send(AnalyticEvent);
  const AnalyticsSession& Session() const { return m_session; }

  static void addAccountAndAdvertisingId(AnalyticEvent&);

 private:
  void created() override { m_session.load(); }
  void enabled() override;
  void onPaused(bool);
  void onBootFlowComplete();
  void resetForNewPlayer();
  void setUserId(int64_t id);
  void onSession(AnalyticsSession::State, AnalyticEvent);
  Routine<> sendAgain(size_t service, AnalyticEvent, double when);

  AnalyticsSession m_session{[this](auto state, AnalyticEvent event) { onSession(state, std::move(event)); }};
};

void send(AnalyticEvent);  // does nothing while there is no `Analytics`

// Starts the statistics. The clients of the servers must exist already.
void startAnalytics(SceneObject& root);
}  // namespace Service
