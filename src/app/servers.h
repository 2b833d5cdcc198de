#pragma once
#include <memory>

#include "engine/loop/options.h"
#include "engine/scene/clock.h"
#include "online/connection_config.h"
#include "online/transport.h"

namespace server {
class LocalServer;
}

// Connects the game to its server, which can also run inside this process.
class Servers {
 public:
  Servers(const Options&, const Clock&);
  // Passes all requests to a function of this program in place of a real server.
  Servers(online::ConnectionConfig, online::Server, const Clock&);
  ~Servers();

  online::ConnectionConfig connection;
  online::Transport transport;
  void update();  // passes requests to the server and answers to the game; call it regularly
  bool areLocal() const { return m_areLocal; }  // whether this process answers the game's requests

 private:
  std::unique_ptr<server::LocalServer> m_localServer;
  bool m_areLocal = false;
};

// Runs only the server, until the process is asked to end or the time in the options is over.
int serveUntilStopped(const Options&);
