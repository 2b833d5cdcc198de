#pragma once
#include <csignal>
#include <iterator>

// Lets the program save before it ends. This object becomes true when a signal or a closing terminal asks the
// program to end. The program does not end by itself then, except with `endsAtOnceIfAskedAgain`: a second
// SIGINT or a second SIGTERM ends it at once. Signals that `nohup` or a script has switched off stay off. If
// the reader of the program's output is gone, the program goes on.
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
