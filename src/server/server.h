#pragma once
#include <filesystem>
#include <functional>
#include <future>
#include <vector>

#include "online/transport.h"
#include "server/faults.h"
#include "server/world.h"

namespace server {
// Answers requests to the game server and to the backend platform.
class Server {
 public:
  struct Options {
    std::filesystem::path file;  // the database file
    online::ConnectionConfig connection;
    std::function<double()> utc;
    std::map<std::string, std::string> faults;
    uint64_t seed = 0;  // seed for prizes, goods and simulated network faults; secrets never depend on it
    decltype(ServerContext::log) log = {};
    // The clock for answers that are sent late on purpose, for example to simulate a bad network.
    online::Transport::Time time = online::Transport::monotonicSeconds;
  };
  explicit Server(Options);

  void answer(const HttpRequest&, const online::Reply& sendAnswer);
  void update();  // handles the delayed requests and sends the delayed answers that are due
  int64_t accountOfRequest(const HttpRequest&);  // returns the account that sends the request; 0: unknown

  // Calls `requests`, and stores all its changes to the database in one transaction.
  //
  // Call get() of the returned future before you send the answers or use the server again. It throws if the
  // changes are not stored.
  [[nodiscard]] std::future<void> answerInOneTransaction(const std::function<void()>& requests,
                                                         std::launch whenToCommit = std::launch::deferred);

 private:
  void runLater(double seconds, std::function<void()>);
  void answerOverBadNetwork(const HttpRequest&, const online::Reply& sendAnswer);
  HttpResponse respond(const HttpRequest&, std::string_view path, Faults::Kind);
  HttpResponse routeRequest(const HttpRequest&, std::string_view path, Faults::Kind);

  ServerContext m_world;
  Faults m_faults;
  online::Transport::Time m_time;
  Random m_road;
  struct Late {
    double due;
    std::function<void()> act;
  };
  std::vector<Late> m_late;
};
}  // namespace server
