#pragma once
#include <map>

#include "engine/scene/component.h"
#include "services/analytics/session.h"

namespace Service {
// Tells those who learn how the game is played what happens in it. It is there from the first frame and
// outlives hard resets. Nobody plays differently because of it: it hears the game's own events.
class Analytics : public Component {
 public:
  Event<AnalyticEvent*> Describing;  // whoever knows something of the player adds it
  Event<const AnalyticEvent&> Sent;
  Event<AnalyticsSession::State> SessionStateChanged;  // the event that tells of it follows

  std::map<std::string, int> Impressions;  // since the program began, of calls to action by their names

  void Send(AnalyticEvent);
  const AnalyticsSession& Session() const { return m_session; }

  // Adds who the player is, as each event with segmentation has it.
  static void attachSystemParams(AnalyticEvent&);

 private:
  void created() override { m_session.load(); }
  void enabled() override;
  void onPaused(bool);
  void onBootFlowComplete();
  void onPlayerChanged();
  void onIdentifyFound(int64_t id);
  void onSession(AnalyticsSession::State, AnalyticEvent);
  Routine<> sendAgain(size_t service, AnalyticEvent, double when);

  AnalyticsSession m_session{[this](auto state, AnalyticEvent event) { onSession(state, std::move(event)); }};
};

void send(AnalyticEvent);  // nothing where nobody keeps statistics

// Statistics of all that happens from now on. The servers' clients stand already.
void startAnalytics(SceneObject& root);
}  // namespace Service
