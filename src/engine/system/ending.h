#pragma once
#include <csignal>
#include <iterator>

// Becomes true when a signal asks the program to end. The program then has to save, and to end by itself.
class StopRequest {
 public:
  // With `endsAtOnceIfAskedAgain`, a second SIGINT or a second SIGTERM ends the program at once.
  explicit StopRequest(bool endsAtOnceIfAskedAgain = false);
  ~StopRequest();
  StopRequest(const StopRequest&) = delete;

  explicit operator bool() const;

 private:
  static constexpr int signals[] = {SIGTERM, SIGINT, SIGHUP, SIGPIPE};
  struct sigaction m_before[std::size(signals)];
};
