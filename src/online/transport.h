#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/system/http.h"

namespace online {
// A Server calls this function with its answer, at once or later. Only the first call counts.
using Reply = std::function<void(HttpResponse)>;
using Server = std::function<void(const HttpRequest&, Reply)>;

// A request that has been sent, and its answer. Keep it until done() is true, or the request may be lost.
//   Exchange exchange = transport.send({.address = server + "/time", .timeout = 40});
//   co_await exchange;
class Exchange {
 public:
  bool done() const;
  const HttpResponse& response() const;  // the answer, complete once done() is true
  bool timedOut() const;                 // whether the request's `timeout` has passed without an answer

 private:
  friend class Transport;
  struct State;
  std::shared_ptr<State> m_state;
};

// Sends requests over HTTP, or to a server in this process. Answers arrive only in a later update().
class Transport {
 public:
  using Time = std::function<double()>;  // returns the seconds since some fixed moment
  static double monotonicSeconds();

  Transport() = default;  // sends everything over HTTP
  // `server` answers requests whose URL begins with `address`. Their time-outs are measured with `time`.
  explicit Transport(Server server, std::string address = {}, Time time = monotonicSeconds)
      : m_server(std::move(server)), m_address(std::move(address)), m_time(std::move(time)) {}

  Exchange send(HttpRequest);
  void update();               // call it before each frame: it receives the answers
  bool hasNoOpenHttp() const;  // whether no HTTP request is open

 private:
  Server m_server;
  std::string m_address;
  Time m_time = monotonicSeconds;
  std::vector<std::weak_ptr<Exchange::State>> m_open;  // requests in the order in which they were sent
};
}  // namespace online
