#pragma once
#include <csignal>
#include <iterator>

// Lets the program save before it ends. If a signal or a closing terminal asks the program to end, it goes
// on, and this object becomes true. The program then has to save, and to end by itself. With
// `endsAtOnceIfAskedAgain`, a second SIGINT or a second SIGTERM ends it at once.
//
// Signals that `nohup` or a script has switched off stay off. The program also goes on if it writes to a pipe
// that nobody reads any more.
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
