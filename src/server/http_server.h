#pragma once
#include <chrono>
#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "online/transport.h"

namespace server {
// Makes this process keep freed memory, because getting large blocks is slow. Call this only in a server's
// own process.
void keepFreedMemory();

// Addresses for an HttpServer: only programs on this device can connect, or everybody.
constexpr const char *thisDevice = "127.0.0.1", *everybody = "";

// Receives unencrypted HTTP/1.1 requests from the network, and passes them to a function that answers them.
class HttpServer {
 public:
  // Runs the given function, which answers several requests. Returns once all their changes are stored.
  using StoreTogether = std::function<void(const std::function<void()>&)>;

  // Returns the id of the account that sends a request; 0 if it is unknown.
  using FindAccount = std::function<int64_t(const HttpRequest&)>;

  // Listens at the IP address `number`; with port 0, at any free port. Throws if the port cannot be opened.
  HttpServer(
      const std::string& number, int port, online::Server answer,
      StoreTogether = [](auto& requests) { requests(); }, FindAccount = [](auto&) { return 0; });
  ~HttpServer();
  HttpServer(const HttpServer&) = delete;

  int port() const { return m_port; }
  // Answers requests. If none is there yet, waits for one, but no longer than `wait`.
  void update(std::chrono::milliseconds wait);

 private:
  struct Connection;
  struct Asked {
    std::shared_ptr<Connection> connection;
    HttpRequest request;
    std::optional<int64_t> who = {};
    // Processor time that the account `who` has used lately. Accounts with less are answered first.
    std::chrono::steady_clock::duration recentWork = {};
    bool isAnswered = false;
  };
  bool accept();
  void closeExcessConnection();
  void closeConnectionsOverMemoryLimit();
  void shareMemoryOfEqualAnswer(Connection&);
  void answer(const Asked&);
  void answerFairly();
  void halveMeasuredWorkEachSecond();

  online::Server m_answer;
  StoreTogether m_together;
  FindAccount m_whoAsks;
  size_t m_maxConnections;  // the most connections that can be open
  size_t m_answered = 0;    // bytes of answers since the last closeConnectionsOverMemoryLimit()
  size_t m_filled = 0;      // most bytes that all connections together have held since the last malloc_trim()
  int m_socket = -1, m_port = 0;
  std::vector<std::shared_ptr<Connection>> m_connections;
  std::vector<Asked> m_waiting;
  // Processor time that each account has needed lately.
  std::map<int64_t, std::chrono::steady_clock::duration> m_work;
  std::chrono::steady_clock::time_point m_forgot{}, m_servedGreedy{};
};
}  // namespace server
