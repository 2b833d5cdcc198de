#pragma once
#include <filesystem>
#include <functional>
#include <future>
#include <vector>

#include "online/transport.h"
#include "server/faults.h"
#include "server/world.h"

namespace server {
// The game server and the backend platform in one. Give it to a Transport, and the game finds it in its own
// process; give it to an HttpServer, and clients reach it over the network. Both bring the same bytes.
class Server {
 public:
  struct Options {
    std::filesystem::path file;  // its memory
    online::Connection connection;
    std::function<double()> utc;
    std::map<std::string, std::string> faults;
    uint64_t seed = 0;  // of all that comes by chance but secrets
    decltype(World::log) log = {};
    online::Transport::Time time = online::Transport::realTime;  // by which answers are late
  };
  explicit Server(Options);

  void answer(const HttpRequest&, const online::Reply&);
  void update();                                 // does what was held back
  int64_t accountOfRequest(const HttpRequest&);  // the account that plays; 0: somebody else

  // Requests that are answered in it are confirmed together, and that waits for the disk: when the result is
  // asked for, or beside the caller, who leaves the server alone until then. It throws if they cannot be:
  // then none of their answers is true.
  [[nodiscard]] std::future<void> together(const std::function<void()>& requests,
                                           std::launch waits = std::launch::deferred);

 private:
  void after(double seconds, std::function<void()>);
  void answerOverBadNetwork(const HttpRequest&, const online::Reply&);
  HttpResponse respond(const HttpRequest&, std::string_view path, Faults::Kind);
  HttpResponse respondTo(const HttpRequest&, std::string_view path, Faults::Kind);

  World m_world;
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
