#pragma once
#include <functional>

#include "engine/fields/fields.h"
#include "services/analytics/event.h"

namespace Service {
// Measures how often and how long the player plays. A new session begins when the player returns after more
// than a minute.
class AnalyticsSession {
 public:
  static constexpr double SESSION_TIMEOUT_SECONDS = 60;
  ENUM_MEMBER(State, Started, Paused, Resumed, Stopped)
  using Tell = std::function<void(State, AnalyticEvent)>;

  explicit AnalyticsSession(Tell tell) : m_tell(std::move(tell)) {}
  void load();  // reads the last session from the device's storage
  // Starts a session or continues the saved one. `now`: seconds since 1970; `bootSeconds`: how long the game
  // took to start.
  void Boot(double now, double bootSeconds);
  void Resume(double now);
  void Pause(double now);
  // Call this when another player has logged in. No session starts until the next Boot().
  void endSessionAndClearHistory(double now);

  // Whether this process has reported its first session.
  bool HasColdBooted() const { return m_hasColdBooted; }
  int64_t SecondsThisSession(double now) const;
  void AttachCommonSegmentationParams(AnalyticEvent&, double now) const;

 private:
  // A time as the saved file has it: in steps of 100 nanoseconds since 1601; -1: none.
  struct Moment {
    int64_t value = -1;
    FIELDS(value)

    explicit operator bool() const { return value >= 0; }
    double utc() const;
    static Moment at(double utc);
  };
  struct SessionStorage {
    Moment StartTime, StopTime, PreStartTime, LastActiveDay, CohortDate;
    FreeText SessionId;
    int64_t SessionPlayDuration = 0;  // seconds of play in this session, up to the last pause
    int TotalSession = 0, ActiveDays = 0;
    int64_t LifetimePlayDuration = 0;  // seconds of play in all sessions that have ended
    FIELDS(StartTime, StopTime, PreStartTime, LastActiveDay, CohortDate, SessionId, SessionPlayDuration,
           TotalSession, ActiveDays, LifetimePlayDuration)
  };

  void NewSession(double now);
  void StopSession();
  void countActiveDay(double now);
  void save() const;

  Tell m_tell;
  SessionStorage m_stored;
  double m_bootSeconds = 0;
  bool m_isReady = false, m_hasColdBooted = false;
};
}  // namespace Service
