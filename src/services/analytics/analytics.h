#pragma once
#include <map>

#include "engine/scene/component.h"
#include "services/analytics/session.h"

namespace Service {
// Sends events to the statistics services; exists as long as the program. Code for statistics must not change
// the game.
class Analytics : public Component {
 public:
  // Raised before an event with `IncludeCommonSegmentation` is sent, so that listeners can add attributes to
  // it.
  Event<AnalyticEvent*> Describing;
  Event<const AnalyticEvent&> Sent;
  // Raised when a session starts, pauses, goes on or ends, before the event about that is sent.
  Event<AnalyticsSession::State> SessionStateChanged;

  // How often this player has seen each `CallToAction`, such as an offer, since the program started. Key: its
  // name.
  std::map<std::string, int> Impressions;

  void Send(AnalyticEvent);
  const AnalyticsSession& Session() const { return m_session; }

  // Adds the player's account and advertising id. Every event with `IncludeCommonSegmentation` gets them.
  static void addAccountAndAdvertisingId(AnalyticEvent&);

 private:
  void created() override { m_session.load(); }
  void enabled() override;
  void onPaused(bool);
  void onBootFlowComplete();
  void resetForNewPlayer();
  void setUserId(int64_t id);
  void onSession(AnalyticsSession::State, AnalyticEvent);
  Routine<> retrySending(size_t service, AnalyticEvent, double eventTime);

  AnalyticsSession m_session{[this](auto state, AnalyticEvent event) { onSession(state, std::move(event)); }};
};

void send(AnalyticEvent);  // does nothing while there is no `Analytics`

// Starts the statistics. The clients of the game server and of the backend platform must exist already.
void startAnalytics(SceneObject& root);
}  // namespace Service
