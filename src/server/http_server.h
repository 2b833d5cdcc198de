#pragma once
#include <chrono>
#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "online/transport.h"

namespace server {
// For a process that does nothing but serve: long archives and profiles come one after the other, and to be
// given new memory for each by the system takes ten times as long as to fill it.
void keepMemory();

constexpr const char *thisDevice = "127.0.0.1", *everybody = "";

// Brings requests from the network to whoever answers them: plain HTTP/1.1 for clients that hold their
// connection. Whoever is slow or silent is sent away.
class HttpServer {
 public:
  // Does what it is given, and returns once all that was confirmed meanwhile is kept.
  using Together = std::function<void(const std::function<void()>&)>;

  // Whose request it is, by a number, or 0: those who make the server work for long wait behind all others.
  using WhoAsks = std::function<int64_t(const HttpRequest&)>;

  // Listens at one number of this machine, or for everybody. Port 0 takes any that is free. Throws if the
  // port is taken.
  HttpServer(
      const std::string& number, int port, online::Server answer,
      Together = [](auto& requests) { requests(); }, WhoAsks = [](auto&) { return 0; });
  ~HttpServer();
  HttpServer(const HttpServer&) = delete;

  int port() const { return m_port; }
  void update(std::chrono::milliseconds wait);  // takes in what has come, and sends answers

 private:
  struct Connection;
  struct Asked {
    std::shared_ptr<Connection> connection;
    HttpRequest request;
    std::optional<int64_t> who = {};
    std::chrono::steady_clock::duration before = {};  // that he has made the server work
    bool isAnswered = false;
  };
  bool accept();
  void makeRoom();
  void limitHeld();
  void share(Connection&);
  void answer(const Asked&);
  void answerInTurn();
  void forgetWork();

  online::Server m_answer;
  Together m_together;
  WhoAsks m_whoAsks;
  size_t m_room;          // for connections
  size_t m_answered = 0;  // bytes since the last look at what is held
  size_t m_filled = 0;    // the most that was held since memory last went back
  int m_socket = -1, m_port = 0;
  std::vector<std::shared_ptr<Connection>> m_connections;
  std::vector<Asked> m_waiting;
  std::map<int64_t, std::chrono::steady_clock::duration> m_work;  // for each who asks, of late
  std::chrono::steady_clock::time_point m_forgot{}, m_servedGreedy{};
};
}  // namespace server
