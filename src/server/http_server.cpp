#include "server/http_server.h"

#include <algorithm>
#include <arpa/inet.h>
#include <cerrno>
#include <cstring>
#include <netinet/tcp.h>
#include <poll.h>
#include <stdexcept>
#include <sys/resource.h>
#include <sys/socket.h>
#include <unistd.h>

#include "engine/system/log.h"
#include "server/http_reader.h"

namespace server {
namespace {
using Now = std::chrono::steady_clock;
constexpr size_t mostConnections = 5000;
constexpr size_t mostUnread = 64 << 20;              // bytes of requests that are still coming
constexpr int mostNewcomers = 100;                   // at once
constexpr int mostUntaken = 128 << 10;               // bytes that the system keeps for who does not take them
constexpr size_t large = 64 << 10;                   // an answer that others may be getting, too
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
    case 403: return "Forbidden";
    default: return status < 500 ? "Refused" : "Internal Server Error";
  }
}

// Each connection is an open file, and there must be some for everything else.
size_t roomForConnections() {
  constexpr rlim_t others = 100;
  rlimit files{};
  getrlimit(RLIMIT_NOFILE, &files);
  files.rlim_cur = std::max(files.rlim_cur, std::min<rlim_t>(files.rlim_max, mostConnections + others));
  setrlimit(RLIMIT_NOFILE, &files);
  getrlimit(RLIMIT_NOFILE, &files);
  return std::clamp<size_t>(files.rlim_cur - std::min(files.rlim_cur, others), 1, mostConnections);
}
}  // namespace

// One client. Its next request is read when the last one has been answered.
struct HttpServer::Connection {
  int socket;
  HttpReader reader;
  std::shared_ptr<const std::string> out;  // what is sent, and how much of it has gone
  size_t sent = 0;
  bool answering = false;
  bool isHungry = true;                // no whole request waits to be answered
  bool over = false;                   // all is answered, and what is left only has to be sent
  bool gone = false;                   // nobody is there any more
  Now::time_point since = Now::now();  // this request began, or something was last sent

  explicit Connection(int s) : socket(s) {}
  Connection(const Connection&) = delete;
  ~Connection() { close(socket); }

  short awaited() const { return out ? POLLOUT : answering || !isHungry ? 0 : POLLIN; }
  bool isLate() const {
    if (answering && !out) return false;  // it waits for us
    return Now::now() - since > (reader.isEmpty() && !out ? idleTime : patience);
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
    if (gone || !out) return;
    const ssize_t went = ::send(socket, out->data() + sent, out->size() - sent, MSG_NOSIGNAL);
    if (went > 0) {
      sent += went;
      if (sent == out->size()) out.reset();
      since = Now::now();
    } else if (errno != EAGAIN) {
      gone = true;
    }
  }
  void say(std::string text) {
    out = std::make_shared<std::string>((out ? out->substr(sent) : "") + std::move(text));
    sent = 0;
  }

  // Whoever does not take his answers cannot ask for more.
  std::optional<HttpRequest> next() {
    if (answering || over || out) return {};
    auto request = reader.next();
    if (reader.error()) answer({.status = reader.error(), .headers = {}, .body = {}, .error = {}});
    if (reader.takeQuestion()) say("HTTP/1.1 100 Continue\r\n\r\n");
    answering = request.has_value();
    isHungry = !answering;
    return request;
  }

  void answer(const HttpResponse& response) {
    over = reader.isLast() || reader.error();
    std::string text =
        "HTTP/1.1 " + std::to_string(response.status) + " " + std::string(reason(response.status)) + "\r\n";
    for (auto& [name, value] : response.headers) text += name + ": " + value + "\r\n";
    if (over) text += "Connection: close\r\n";
    text += "Content-Length: " + std::to_string(response.body.size()) + "\r\n\r\n";
    say(text + response.body);
    answering = false;
    since = Now::now();
  }
};

HttpServer::HttpServer(bool onlyThisDevice, int port, online::Server answer, Together together)
    : m_answer(std::move(answer)),
      m_together(std::move(together)),
      m_room(roomForConnections()),
      m_socket(socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0)) {
  const int yes = 1;
  setsockopt(m_socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
  sockaddr_in address{.sin_family = AF_INET,
                      .sin_port = htons(static_cast<uint16_t>(port)),
                      .sin_addr = {htonl(onlyThisDevice ? INADDR_LOOPBACK : INADDR_ANY)},
                      .sin_zero = {}};
  socklen_t size = sizeof address;
  if (bind(m_socket, reinterpret_cast<sockaddr*>(&address), size) != 0 || listen(m_socket, SOMAXCONN) != 0) {
    const std::string why = std::strerror(errno);
    close(m_socket);
    throw std::runtime_error("port " + std::to_string(port) + " cannot be served: " + why);
  }
  getsockname(m_socket, reinterpret_cast<sockaddr*>(&address), &size);
  m_port = ntohs(address.sin_port);
}

HttpServer::~HttpServer() { close(m_socket); }

bool HttpServer::accept() {
  const int client = accept4(m_socket, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC);
  if (client < 0) return false;
  const int yes = 1;
  setsockopt(client, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
  setsockopt(client, SOL_SOCKET, SO_SNDBUF, &mostUntaken, sizeof mostUntaken);
  m_connections.push_back(std::make_shared<Connection>(client));
  return true;
}

// A place belongs to whoever uses it: who has neither asked nor taken anything for longest is given up for
// who comes, whatever he waits for.
void HttpServer::makeRoom() {
  if (m_connections.size() <= m_room) return;
  m_connections.erase(std::ranges::min_element(m_connections, {}, [](auto& one) { return one->since; }));
}

// Many who send much and never end would fill the memory.
void HttpServer::limitUnread() {
  const auto size = [](auto& one) { return one->reader.size(); };
  size_t unread = 0;
  for (auto& connection : m_connections) unread += size(connection);
  while (unread > mostUnread) {
    const auto largest = std::ranges::max_element(m_connections, {}, size);
    unread -= size(*largest);
    m_connections.erase(largest);
  }
}

// Many are handed the same file: it lies in the memory once.
void HttpServer::share(Connection& connection) {
  if (!connection.out || connection.sent > 0 || connection.out->size() < large) return;
  const auto same = std::ranges::find_if(m_connections, [&](auto& other) {
    return other.get() != &connection && other->out && other->out != connection.out &&
           other->out->size() == connection.out->size() && *other->out == *connection.out;
  });
  if (same != m_connections.end()) connection.out = (*same)->out;
}

void HttpServer::answer(const std::vector<Asked>& all) {
  for (auto& [connection, request] : all) {
    m_answer(request, [this, asked = std::weak_ptr(connection)](const HttpResponse& response) {
      const auto client = asked.lock();
      if (!client || !client->answering) return;
      client->answer(response);
      share(*client);
    });
  }
}

void HttpServer::update(std::chrono::milliseconds wait) {
  std::vector<pollfd> news;
  for (auto& connection : m_connections) news.push_back({connection->socket, connection->awaited(), 0});
  news.push_back({m_socket, POLLIN, 0});
  const auto isReady = [](auto& one) { return !one->isHungry && !one->answering && !one->out; };
  if (std::ranges::any_of(m_connections, isReady)) wait = {};
  poll(news.data(), news.size(), static_cast<int>(wait.count()));

  std::vector<Asked> asked;
  for (size_t i = 0; i < m_connections.size(); ++i) {
    const auto& connection = m_connections[i];
    if (news[i].revents & (POLLIN | POLLHUP | POLLERR)) connection->receive();
    if (auto request = connection->next()) asked.emplace_back(connection, std::move(*request));
  }
  try {
    if (!asked.empty()) m_together([&] { answer(asked); });
  } catch (const std::exception& e) {  // whoever hears nothing asks again
    logError(std::string("Nothing was kept: ") + e.what());
    for (auto& [connection, request] : asked) connection->gone = true;
  }
  for (auto& connection : m_connections) connection->send();

  std::erase_if(m_connections, [](auto& connection) {
    return connection->gone || (connection->over && !connection->out) || connection->isLate();
  });
  limitUnread();
  if (!news.back().revents) return;
  for (int i = 0; i < mostNewcomers && accept(); ++i) makeRoom();
}
}  // namespace server
