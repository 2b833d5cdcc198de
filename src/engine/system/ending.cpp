#include "engine/system/ending.h"

namespace {
volatile std::sig_atomic_t isAsked = 0;
}  // namespace

StopRequest::StopRequest(bool endsAtOnceIfAskedAgain) {
  isAsked = 0;
  for (size_t i = 0; i < std::size(signals); ++i) {
    sigaction(signals[i], nullptr, &m_before[i]);
    // If this signal was already ignored, as with `nohup`, keep ignoring it.
    if (m_before[i].sa_handler == SIG_IGN) continue;
    struct sigaction hear {};
    // SIGPIPE only means that nobody reads the program's output any more: go on.
    hear.sa_handler = [](int signal) { isAsked = isAsked || signal != SIGPIPE; };
    const bool isByHand = signals[i] == SIGTERM || signals[i] == SIGINT;
    if (endsAtOnceIfAskedAgain && isByHand) hear.sa_flags = SA_RESETHAND;
    sigaction(signals[i], &hear, nullptr);
  }
}

// Restores the earlier reactions to signals, but not to SIGPIPE: it would end the program if the clean-up
// writes to an output that nobody reads.
StopRequest::~StopRequest() {
  for (size_t i = 0; i < std::size(signals); ++i)
    if (signals[i] != SIGPIPE) sigaction(signals[i], &m_before[i], nullptr);
}

StopRequest::operator bool() const { return isAsked; }
