#include "server/http_server.h"

#include <algorithm>
#include <arpa/inet.h>
#include <charconv>
#include <netinet/tcp.h>
#include <poll.h>
#include <stdexcept>
#include <sys/socket.h>
#include <unistd.h>

namespace server {
namespace {
using Now = std::chrono::steady_clock;
constexpr size_t largestHead = 16 << 10, largestBody = 512 << 10;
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

std::string_view trimmed(std::string_view text) {
  const size_t first = std::min(text.find_first_not_of(" \t"), text.size());
  return text.substr(first, text.find_last_not_of(" \t") + 1 - first);
}

std::string small(std::string_view text) {
  std::string result(text);
  std::ranges::transform(result, result.begin(), [](unsigned char c) { return std::tolower(c); });
  return result;
}

// One line of the head, and what is behind it.
std::string_view takeLine(std::string_view& text) {
  const size_t end = text.find("\r\n");
  const std::string_view line = text.substr(0, end);
  text.remove_prefix(std::min(line.size() + 2, text.size()));
  return line;
}
}  // namespace

// One client. Its next request is read when the last one has been answered.
struct HttpServer::Connection {
  int socket;
  std::string in, out;
  HttpRequest request;
  size_t bodySize = 0;
  bool headIsRead = false, answering = false;
  bool isLast = false;                 // no request follows this one
  bool over = false;                   // all is answered, and what is left only has to be sent
  bool gone = false;                   // nobody is there any more
  Now::time_point since = Now::now();  // this request began, or something was last sent

  explicit Connection(int s) : socket(s) {}
  Connection(const Connection&) = delete;
  ~Connection() { close(socket); }

  bool isLate() const {
    if (answering && out.empty()) return false;  // it waits for us
    return Now::now() - since > (in.empty() && out.empty() ? idleTime : patience);
  }

  void receive() {
    char part[16384];
    const ssize_t got = recv(socket, part, sizeof part, 0);
    if (got == 0 || (got < 0 && errno != EAGAIN)) gone = true;
    if (got <= 0) return;
    if (in.empty()) since = Now::now();
    in.append(part, got);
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

  void answer(const HttpResponse& response) {
    out +=
        "HTTP/1.1 " + std::to_string(response.status) + " " + std::string(reason(response.status)) + "\r\n";
    for (auto& [name, value] : response.headers) out += name + ": " + value + "\r\n";
    if (isLast) out += "Connection: close\r\n";
    out += "Content-Length: " + std::to_string(response.body.size()) + "\r\n\r\n" + response.body;
    answering = headIsRead = false;
    over = isLast;
    since = Now::now();
  }

  void refuse(int status) {
    isLast = true;
    answer({.status = status, .headers = {}, .body = {}, .error = {}});
  }

  // True once a whole request has come.
  bool read() {
    if (answering || over) return false;
    if (!headIsRead) {
      const size_t end = in.find("\r\n\r\n");
      if (std::min(end, in.size()) > largestHead) refuse(431);
      if (over || end == in.npos) return false;
      const int status = readHead(std::string_view(in).substr(0, end + 2));
      if (status != 200) refuse(status);
      if (over) return false;
      in.erase(0, end + 4);
      headIsRead = true;
    }
    if (in.size() < bodySize) return false;
    request.body = in.substr(0, bodySize);
    in.erase(0, bodySize);
    return true;
  }

  // Gives 200 if all is well.
  int readHead(std::string_view head) {
    const std::string_view first = takeLine(head);
    const size_t path = first.find(' ') + 1, version = first.rfind(' ') + 1;
    if (path == 0 || version <= path + 1 || !first.substr(version).starts_with("HTTP/1.")) return 400;
    request = {.address = std::string(first.substr(path, version - 1 - path)),
               .method = std::string(first.substr(0, path - 1)),
               .headers = {},
               .body = {}};
    if (request.address[0] != '/') return 400;
    bodySize = 0;
    bool hasSize = false;
    while (!head.empty()) {
      const std::string_view line = takeLine(head);
      const size_t colon = line.find(':');
      if (colon == line.npos || colon == 0) return 400;
      const std::string name = small(line.substr(0, colon));
      const std::string_view value = trimmed(line.substr(colon + 1));
      if (name == "transfer-encoding") return 501;
      if (name == "content-length") {
        const auto [end, error] = std::from_chars(value.data(), value.data() + value.size(), bodySize);
        if (error != std::errc() || end != value.data() + value.size() || std::exchange(hasSize, true))
          return 400;
        if (bodySize > largestBody) return 413;
      }
      if (name == "connection" && small(value) == "close") isLast = true;
      if (name == "host") request.address = "http://" + std::string(value) + request.address;
      if (name == "expect") out += "HTTP/1.1 100 Continue\r\n\r\n";
      request.headers.emplace_back(name, value);
    }
    return 200;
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
    close(m_socket);
    throw std::runtime_error("port " + std::to_string(port) + " is taken");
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

void HttpServer::update(std::chrono::milliseconds wait) {
  std::vector<pollfd> news;
  for (auto& connection : m_connections) {
    const short events = !connection->out.empty() ? POLLOUT : connection->answering ? 0 : POLLIN;
    news.push_back({connection->socket, events, 0});
  }
  if (m_connections.size() < mostConnections) news.push_back({m_socket, POLLIN, 0});
  poll(news.data(), news.size(), static_cast<int>(wait.count()));

  for (size_t i = 0; i < m_connections.size(); ++i) {
    const auto connection = m_connections[i];
    if (news[i].revents & (POLLIN | POLLHUP | POLLERR)) connection->receive();
    if (connection->read()) {
      connection->answering = true;
      m_answer(connection->request, [asked = std::weak_ptr(connection)](const HttpResponse& response) {
        const auto client = asked.lock();
        if (client && client->answering) client->answer(response);
      });
    }
    if (!connection->gone && !connection->out.empty()) connection->send();
  }
  const bool newcomer = news.size() > m_connections.size() && news.back().revents;
  std::erase_if(m_connections, [](auto& connection) {
    return connection->gone || (connection->over && connection->out.empty()) || connection->isLate();
  });
  if (newcomer) accept();
}
}  // namespace server
