#pragma once
#include <csignal>
#include <iterator>

// Notices that the program is asked to end, by a signal or because its terminal closes, and keeps it running,
// so that it can save first. While the object lives, it is true once that has happened. Signals that `nohup`
// or a script has switched off stay off. If the reader of the program's output is gone, the program goes on.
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
