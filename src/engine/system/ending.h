#pragma once
#include <csignal>
#include <iterator>

// True once the program has been asked to end, by a signal or because its terminal closes. While this object
// lives, that does not end the program by itself, so it can save first. Signals that `nohup` or a script has
// switched off stay off. If the reader of the program's output is gone, the program goes on.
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
