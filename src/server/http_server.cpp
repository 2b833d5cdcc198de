#include "server/http_server.h"

#include <algorithm>
#include <arpa/inet.h>
#include <cerrno>
#include <cstring>
#include <netinet/tcp.h>
#include <poll.h>
#include <stdexcept>
#include <sys/socket.h>
#include <unistd.h>

#include "server/http_reader.h"

namespace server {
namespace {
using Now = std::chrono::steady_clock;
constexpr size_t mostConnections = 500;
constexpr auto patience = std::chrono::seconds(15);  // with a request that comes, an answer that goes
constexpr auto idleTime = std::chrono::seconds(60);  // between two requests

std::string_view reason(int status) {
  switch (status) {
    case 200: return "OK";
    case 400: return "Bad Request";
    case 404: return "Not Found";
    case 413: return "Content Too Large";
    case 431: return "Request Header Fields Too Large";
    case 501: return "Not Implemented";
    default: return status < 500 ? "Refused" : "Internal Server Error";
  }
}
}  // namespace

// One client. Its next request is read when the last one has been answered.
struct HttpServer::Connection {
  int socket;
  HttpReader reader;
  std::string out;
  bool answering = false;
  bool isHungry = true;                // no whole request waits to be answered
  bool over = false;                   // all is answered, and what is left only has to be sent
  bool gone = false;                   // nobody is there any more
  Now::time_point since = Now::now();  // this request began, or something was last sent

  explicit Connection(int s) : socket(s) {}
  Connection(const Connection&) = delete;
  ~Connection() { close(socket); }

  short awaited() const { return !out.empty() ? POLLOUT : answering || !isHungry ? 0 : POLLIN; }
  bool isLate() const {
    if (answering && out.empty()) return false;  // it waits for us
    return Now::now() - since > (reader.isEmpty() && out.empty() ? idleTime : patience);
  }

  void receive() {
    char part[16384];
    const ssize_t got = recv(socket, part, sizeof part, 0);
    if (got == 0 || (got < 0 && errno != EAGAIN)) gone = true;
    if (got <= 0) return;
    if (reader.isEmpty()) since = Now::now();
    reader.add({part, static_cast<size_t>(got)});
  }

  void send() {
    const ssize_t sent = ::send(socket, out.data(), out.size(), MSG_NOSIGNAL);
    if (sent > 0) {
      out.erase(0, sent);
      since = Now::now();
    } else if (errno != EAGAIN) {
      gone = true;
    }
  }

  std::optional<HttpRequest> next() {
    if (answering || over) return {};
    auto request = reader.next();
    if (reader.error()) answer({.status = reader.error(), .headers = {}, .body = {}, .error = {}});
    if (reader.takeQuestion()) out += "HTTP/1.1 100 Continue\r\n\r\n";
    answering = request.has_value();
    isHungry = !answering;
    return request;
  }

  void answer(const HttpResponse& response) {
    over = reader.isLast() || reader.error();
    out +=
        "HTTP/1.1 " + std::to_string(response.status) + " " + std::string(reason(response.status)) + "\r\n";
    for (auto& [name, value] : response.headers) out += name + ": " + value + "\r\n";
    if (over) out += "Connection: close\r\n";
    out += "Content-Length: " + std::to_string(response.body.size()) + "\r\n\r\n" + response.body;
    answering = false;
    since = Now::now();
  }
};

HttpServer::HttpServer(bool onlyThisDevice, int port, online::Server answer)
    : m_answer(std::move(answer)), m_socket(socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0)) {
  const int yes = 1;
  setsockopt(m_socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
  sockaddr_in address{.sin_family = AF_INET,
                      .sin_port = htons(static_cast<uint16_t>(port)),
                      .sin_addr = {htonl(onlyThisDevice ? INADDR_LOOPBACK : INADDR_ANY)},
                      .sin_zero = {}};
  socklen_t size = sizeof address;
  if (bind(m_socket, reinterpret_cast<sockaddr*>(&address), size) != 0 || listen(m_socket, 64) != 0) {
    const std::string why = std::strerror(errno);
    close(m_socket);
    throw std::runtime_error("port " + std::to_string(port) + " cannot be served: " + why);
  }
  getsockname(m_socket, reinterpret_cast<sockaddr*>(&address), &size);
  m_port = ntohs(address.sin_port);
}

HttpServer::~HttpServer() { close(m_socket); }

void HttpServer::accept() {
  const int client = accept4(m_socket, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC);
  if (client < 0) return;
  const int yes = 1;
  setsockopt(client, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
  m_connections.push_back(std::make_shared<Connection>(client));
}

// Who has been silent for longest makes room for who comes; if nobody is, who sends his request the slowest.
bool HttpServer::makeRoom() {
  if (m_connections.size() < mostConnections) return true;
  const auto isWaitedFor = [](auto& one) { return !one->answering && one->out.empty(); };
  const auto age = [&](auto& one) {
    return std::tuple(!isWaitedFor(one), !one->reader.isEmpty(), one->since);
  };
  const auto oldest = std::ranges::min_element(m_connections, {}, age);
  if (!isWaitedFor(*oldest)) return false;
  m_connections.erase(oldest);
  return true;
}

void HttpServer::update(std::chrono::milliseconds wait) {
  std::vector<pollfd> news;
  for (auto& connection : m_connections) news.push_back({connection->socket, connection->awaited(), 0});
  news.push_back({m_socket, POLLIN, 0});
  const auto isReady = [](auto& one) { return !one->isHungry && !one->answering && one->out.empty(); };
  if (std::ranges::any_of(m_connections, isReady)) wait = {};
  poll(news.data(), news.size(), static_cast<int>(wait.count()));

  for (size_t i = 0; i < m_connections.size(); ++i) {
    const auto connection = m_connections[i];
    if (news[i].revents & (POLLIN | POLLHUP | POLLERR)) connection->receive();
    if (const auto request = connection->next()) {
      m_answer(*request, [asked = std::weak_ptr(connection)](const HttpResponse& response) {
        const auto client = asked.lock();
        if (client && client->answering) client->answer(response);
      });
    }
    if (!connection->gone && !connection->out.empty()) connection->send();
  }
  const bool newcomer = news.back().revents;
  std::erase_if(m_connections, [](auto& connection) {
    return connection->gone || (connection->over && connection->out.empty()) || connection->isLate();
  });
  if (newcomer && makeRoom()) accept();
}
}  // namespace server
