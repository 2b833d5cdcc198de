#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/system/http.h"

namespace online {
// What answers requests: at once, or later, when it calls the reply. Only the first reply to a request
// counts; without any the request stays open until its time-out.
using Reply = std::function<void(HttpResponse)>;
using Server = std::function<void(const HttpRequest&, Reply)>;

// A request on its way. When it goes out of scope before its end, the answer is no longer heard.
//   Exchange exchange = transport.send({.address = server + "/time", .timeout = 40});
//   co_await exchange;
class Exchange {
 public:
  bool done() const;
  const HttpResponse& response() const;  // whole once it is done
  bool timedOut() const;                 // it ended without an answer, after the request's timeout

 private:
  friend class Transport;
  struct Way;
  std::shared_ptr<Way> m_way;
};

// The road to a server: HTTP, or a call into a server in this process. Both carry the same bytes, and on both
// an answer is there from the next update on, never in the frame that asked.
class Transport {
 public:
  using Time = std::function<double()>;  // in seconds
  static double realTime();

  Transport() = default;  // HTTP
  // What lies elsewhere than below its address still goes over HTTP. Only the network goes by real time: how
  // long a server in this process is waited for, the game's own clock can tell.
  explicit Transport(Server server, std::string address = {}, Time time = realTime)
      : m_server(std::move(server)), m_address(std::move(address)), m_time(std::move(time)) {}

  Exchange send(HttpRequest);
  void update();         // once a frame, before it: takes in the answers
  bool settled() const;  // nobody waits for the network

 private:
  Server m_server;
  std::string m_address;
  Time m_time = realTime;
  std::vector<std::weak_ptr<Exchange::Way>> m_open;  // in the order sent
};
}  // namespace online
