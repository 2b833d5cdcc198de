#pragma once
#include <csignal>
#include <iterator>

// Hears, as long as it lives, that the program is asked to end: by a signal, or because its terminal closes.
// What `nohup` or a script has told the program not to hear stays unheard, and the program outlives whoever
// reads what it writes.
class StopRequest {
 public:
  explicit StopRequest(bool endsAtOnceIfAskedAgain = false);
  ~StopRequest();
  StopRequest(const StopRequest&) = delete;

  explicit operator bool() const;

 private:
  static constexpr int signals[] = {SIGTERM, SIGINT, SIGHUP, SIGPIPE};
  struct sigaction m_before[std::size(signals)];
};
