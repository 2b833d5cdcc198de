#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/system/http.h"

namespace online {
// The function to which a Server passes its answer, at once or later. Only the first call counts. Without a
// call, the request stays open until its time-out.
using Reply = std::function<void(HttpResponse)>;
using Server = std::function<void(const HttpRequest&, Reply)>;

// A request that has been sent, and its answer. If the last copy is destroyed before the answer arrives, the
// answer is ignored.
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

// Sends requests to a server: over HTTP, or by a call to a server in this process. An answer arrives in a
// later update(), never in the frame of the request.
class Transport {
 public:
  using Time = std::function<double()>;  // returns the time in seconds
  static double monotonicSeconds();

  Transport() = default;  // sends everything over HTTP
  // Requests to URLs that begin with `address` go to `server`, all others over HTTP. `time` is the clock for
  // time-outs of `server`; HTTP uses real time.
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
