#include "services/analytics/session.h"

#include <cmath>

#include "engine/formats/cryptography.h"
#include "engine/formats/dates.h"
#include "engine/formats/json_records.h"
#include "engine/system/log.h"
#include "platform/storage/key_value_storage.h"

namespace Service {
namespace {
const std::string key = "analytics_session";
}

double AnalyticsSession::Moment::utc() const { return fromFileTime(value); }
AnalyticsSession::Moment AnalyticsSession::Moment::at(double utc) { return {toFileTime(utc)}; }

void AnalyticsSession::load() {
  const auto text = platform::storage().TryGetValue<std::string>(key);
  if (!text) return;
  try {
    m_stored = fromJson<SessionStorage>(readJson(*text, key), key);
  } catch (const std::runtime_error& e) {
    logWarning(e.what());
  }
}

void AnalyticsSession::save() const {
  auto& storage = platform::storage();
  storage.SetValue(key, toJson(m_stored).text());
  storage.Flush();
}

int64_t AnalyticsSession::SecondsThisSession(double now) const {
  const double stretch = m_stored.StopTime ? 0 : std::max(0.0, now - m_stored.PreStartTime.utc());
  return std::llrint(stretch) + m_stored.SessionPlayDuration;
}

void AnalyticsSession::AttachCommonSegmentationParams(AnalyticEvent& event, double now) const {
  if (!m_isReady) return;
  event.add("ov:PlayTime", m_stored.LifetimePlayDuration + SecondsThisSession(now))
      .add("ov:Sessions", m_stored.TotalSession)
      .add("ov:ActiveDays", m_stored.ActiveDays)
      .add("ov:Cohort",
           formatDate(TimeUtil::ToDateTime(m_stored.CohortDate.utc()), "yyyy-MM-dd HH:mm:ss.fff"));
}

void AnalyticsSession::Boot(double now, double bootSeconds) {
  const bool isFirst = !std::exchange(m_isReady, true);
  m_bootSeconds = bootSeconds;
  if (m_stored.SessionId.empty()) return NewSession(now);
  // If the program was killed during play, the time when the player left is unknown. Use the time when he
  // last arrived.
  if (isFirst && !m_stored.StopTime) m_stored.StopTime = m_stored.PreStartTime;
  Resume(now);
}

void AnalyticsSession::NewSession(double now) {
  m_stored.StopTime = {};
  m_stored.StartTime = m_stored.PreStartTime = Moment::at(now);
  m_stored.SessionId = newGuid();
  m_stored.SessionPlayDuration = 0;
  ++m_stored.TotalSession;
  if (!m_stored.CohortDate) m_stored.CohortDate = m_stored.StartTime;
  countActiveDay(now);
  AnalyticEvent start{EventIDs::SESSION_START, false};
  if (!m_hasColdBooted) start.add("Boottime", float(m_bootSeconds));
  start.add("Coldboot", !m_hasColdBooted).add("SecondsSinceStart", SecondsThisSession(now));
  m_tell(State::Started, start);
  m_hasColdBooted = true;
  save();
}

void AnalyticsSession::Pause(double now) {
  if (!m_isReady || (m_stored.StopTime && m_stored.StopTime.utc() <= now)) return;
  m_stored.SessionPlayDuration = SecondsThisSession(now);
  m_stored.StopTime = Moment::at(now);
  m_tell(State::Paused, {"Session Paused", false});
  save();
}

void AnalyticsSession::Resume(double now) {
  // If the clock has been set back to before the pause, the session stays paused until the next pause.
  if (!m_isReady || !m_stored.StopTime || now < m_stored.StopTime.utc()) return;
  const auto milliseconds = std::llrint((now - m_stored.StopTime.utc()) * 1000);
  if (milliseconds > SESSION_TIMEOUT_SECONDS * 1000) {
    StopSession();
    return NewSession(now);
  }
  m_stored.StopTime = {};
  m_stored.PreStartTime = Moment::at(now);
  countActiveDay(now);
  m_tell(State::Resumed, {"Session Resumed", false});
  save();
}

void AnalyticsSession::StopSession() {
  m_stored.LifetimePlayDuration += m_stored.SessionPlayDuration;
  m_tell(State::Stopped, {"Session End", false});
}

void AnalyticsSession::endSessionAndClearHistory(double now) {
  if (!m_stored.SessionId.empty()) {
    Pause(now);
    StopSession();
  }
  m_stored = {};
  // Another player has logged in. There is no session until the next Boot(), when the game runs with his
  // profile.
  m_isReady = false;
  save();
}

// Counts today as a day on which the player has played, but only once. A day begins at midnight UTC.
void AnalyticsSession::countActiveDay(double now) {
  constexpr double day = 24 * 60 * 60;
  const auto today = Moment::at(std::floor(now / day) * day);
  if (m_stored.LastActiveDay && today.value <= m_stored.LastActiveDay.value) return;
  m_stored.LastActiveDay = today;
  ++m_stored.ActiveDays;
}
}  // namespace Service
