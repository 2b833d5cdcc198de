#pragma once
#include <chrono>
#include <memory>
#include <vector>

#include "online/transport.h"

namespace server {
// Brings requests from the network to whoever answers them: plain HTTP/1.1 for clients that hold their
// connection. Whoever is slow or silent is sent away.
class HttpServer {
 public:
  // Does what it is given, and returns once all that was confirmed meanwhile is kept.
  using Together = std::function<void(const std::function<void()>&)>;

  // Port 0 takes any that is free. Throws if the port is taken.
  HttpServer(
      bool onlyThisDevice, int port, online::Server answer, Together = [](auto& requests) { requests(); });
  ~HttpServer();
  HttpServer(const HttpServer&) = delete;

  int port() const { return m_port; }
  void update(std::chrono::milliseconds wait);  // takes in what has come, and sends answers

 private:
  struct Connection;
  using Asked = std::pair<std::shared_ptr<Connection>, HttpRequest>;
  bool accept();
  void makeRoom();
  void limitUnread();
  void share(Connection&);
  void answer(const std::vector<Asked>&);

  online::Server m_answer;
  Together m_together;
  size_t m_room;  // for connections
  int m_socket = -1, m_port = 0;
  std::vector<std::shared_ptr<Connection>> m_connections;
};
}  // namespace server
