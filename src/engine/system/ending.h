#pragma once
#include <csignal>
#include <iterator>

// Notices when the program is asked to end, by a signal or because its terminal closes; the object is then
// true. While it lives, such a request does not end the program at once, so that the program can save first.
// With `endsAtOnceIfAskedAgain`, a second SIGINT or a second SIGTERM does. Signals that `nohup` or a script
// has switched off stay off. If the reader of the program's output is gone, the program goes on.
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
