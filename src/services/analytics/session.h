#pragma once
#include <functional>

#include "engine/fields/fields.h"
#include "services/analytics/event.h"

namespace Service {
// From the player's coming until he has been away for more than a minute. It outlives the program: who is
// back soon goes on with the same one. Times are in UTC.
class AnalyticsSession {
 public:
  static constexpr double SESSION_TIMEOUT_SECONDS = 60;
  ENUM_MEMBER(State, Started, Paused, Resumed, Stopped)
  using Tell = std::function<void(State, AnalyticEvent)>;

  explicit AnalyticsSession(Tell tell) : m_tell(std::move(tell)) {}
  void load();                               // as the device remembers it
  void Boot(double now, double sinceStart);  // since the program began. One that runs goes on
  void Resume(double now);
  void Pause(double now);
  void forget(double now);  // another player comes, and has a session of his own

  bool HasColdBooted() const { return m_hasColdBooted; }  // this process has told of its first one
  int64_t SecondsThisSession(double now) const;
  void AttachCommonSegmentationParams(AnalyticEvent&, double now) const;

 private:
  // A moment as files keep it: in steps of 100 nanoseconds since 1601, and -1 for none.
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
    int64_t SessionPlayDuration = 0;  // before the game came to the front last
    int TotalSession = 0, ActiveDays = 0;
    int64_t LifetimePlayDuration = 0;  // in sessions that are over
    FIELDS(StartTime, StopTime, PreStartTime, LastActiveDay, CohortDate, SessionId, SessionPlayDuration,
           TotalSession, ActiveDays, LifetimePlayDuration)
  };

  void NewSession(double now);
  void StopSession();
  void noteDay(double now);
  void save() const;

  Tell m_tell;
  SessionStorage m_stored;
  double m_sinceStart = 0;
  bool m_isReady = false, m_hasColdBooted = false;
};
}  // namespace Service
