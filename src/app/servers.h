#pragma once
#include <memory>

#include "engine/loop/options.h"
#include "engine/scene/clock.h"
#include "online/connection.h"
#include "online/transport.h"

namespace server {
class LocalServer;
}

// The way to the servers: to the one at home, inside this process, or to another one that the options name.
class Servers {
 public:
  Servers(const Options&, const Clock&);
  Servers(online::Connection, online::Server, const Clock&);  // somebody in this program who answers
  ~Servers();

  online::Connection connection;
  online::Transport transport;
  void update();                                // once a frame, before it
  bool areLocal() const { return m_areLocal; }  // this program

 private:
  std::unique_ptr<server::LocalServer> m_home;
  bool m_areLocal = false;
};

// Runs the server at home by itself, for clients that reach it over the network, until the program is ended.
int serve(const Options&);
