#pragma once
#include "engine/scene/event.h"
#include "online/platform/request.h"

namespace backend {
class TrivaneManager;

// The platform's clock: by how many seconds the device's is wrong, and how far that can be trusted.
class TimeService {
 public:
  ENUM_MEMBER(Reliability, NoTime, TimeUnreliableDisconnected, TimeUnreliableLostFocus, TimeReliable)
  struct Synchronisation {
    bool success;
    int64_t serverTime;  // seconds since 1970
  };
  Event<const Synchronisation&> Synchronised;

  explicit TimeService(TrivaneManager&);

  void Synchronise(bool force = false);  // asks the server, unless the time is reliable
  void take(const Answer&);              // of "/time", whoever asked

  Reliability ServerTimeReliability() const { return m_reliability; }
  int64_t LastServerTimeRaw() const { return m_lastServerTime; }
  int64_t LocalToServerOffsetRaw() const { return m_offset; }
  int64_t ComputedCurrentServerTimeRaw() const;

 private:
  void lowerTo(Reliability);

  TrivaneManager& m_manager;
  Reliability m_reliability = Reliability::NoTime;
  int64_t m_lastServerTime = 0, m_offset = 0;
  Subscription m_onPause, m_onNetwork;
};
}  // namespace backend
