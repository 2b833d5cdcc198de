#include "server/http_server.h"

#include <algorithm>
#include <arpa/inet.h>
#include <cerrno>
#include <cstring>
#include <ctime>
#include <malloc.h>
#include <netdb.h>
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
constexpr size_t maxConnections = 5000;
constexpr size_t maxHeld = 256 << 20;     // bytes of all unfinished requests and unsent answers together
constexpr int maxNewcomers = 100;         // connections that one update() accepts at most
constexpr int maxUntaken = 128 << 10;     // bytes of an answer that the kernel buffers for a slow client
constexpr size_t maxKept = 64 << 20;      // bytes of freed memory that the process may keep
constexpr size_t largestPart = 16 << 10;  // bytes that are read from one client at once
// Size in bytes from which an answer is large. Clients that get the same large answer share one copy in
// memory.
constexpr size_t large = 64 << 10;
// A client is disconnected if it takes longer than this to send a request, or reads nothing of its answer for
// this long.
constexpr auto requestTimeout = std::chrono::seconds(15);
// A client is disconnected if it sends no new request for this long.
constexpr auto idleTime = std::chrono::seconds(60);

constexpr int64_t strangers = 0;  // account id that stands for all clients without an account
// An account that has recently used more processor time than this limit may have to wait while others are
// answered.
constexpr auto tooMuch = std::chrono::milliseconds(200);
// Each call of answerFairly() reserves this much time for clients without an account. Some calls reserve as
// much for accounts above the limit `tooMuch`.
constexpr auto reservedTime = std::chrono::milliseconds(5);
// Accounts that have used more processor time than `tooMuch` wait while others are answered. After about this
// long, some of them are answered anyway.
constexpr auto longestBehind = std::chrono::milliseconds(50);
// Each update() may spend this much time on the requests of one account, and as much on receiving long
// requests.
constexpr auto maxInTurn = std::chrono::milliseconds(25);
// About how long one call of answerFairly() may take. The remaining requests wait for its next call.
constexpr auto longestTurn = std::chrono::milliseconds(50);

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

// Returns the processor time that this thread has used, to measure how much work a request causes.
Now::duration workSoFar() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return std::chrono::seconds(time.tv_sec) + std::chrono::nanoseconds(time.tv_nsec);
}

// Raises the process's limit of open files, if possible. Returns how many connections can be open.
size_t raiseConnectionLimit() {
  // Number of open files that the process may need besides its connections.
  constexpr rlim_t others = 100;
  rlimit files{};
  getrlimit(RLIMIT_NOFILE, &files);
  files.rlim_cur = std::max(files.rlim_cur, std::min<rlim_t>(files.rlim_max, maxConnections + others));
  setrlimit(RLIMIT_NOFILE, &files);
  getrlimit(RLIMIT_NOFILE, &files);
  return std::clamp<size_t>(files.rlim_cur - std::min(files.rlim_cur, others), 1, maxConnections);
}

// Returns a socket that listens at this IP address and port. If that fails, returns -1, and errno says why.
int listenAt(const std::string& number, int port) {
  addrinfo wanted{}, *place = nullptr;
  wanted.ai_flags = AI_NUMERICHOST;
  wanted.ai_socktype = SOCK_STREAM;
  if (getaddrinfo(number.c_str(), std::to_string(port).c_str(), &wanted, &place) != 0) {
    errno = EADDRNOTAVAIL;  // getaddrinfo() has error numbers of its own, and often leaves errno as it was
    return -1;
  }
  const int yes = 1, no = 0;
  const int listener = socket(place->ai_family, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
  bool listens = listener >= 0;
  if (listens) {
    setsockopt(listener, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    setsockopt(listener, IPPROTO_IPV6, IPV6_V6ONLY, &no, sizeof no);
    listens = bind(listener, place->ai_addr, place->ai_addrlen) == 0 && listen(listener, SOMAXCONN) == 0;
  }
  const int error = errno;
  if (listener >= 0 && !listens) close(listener);
  freeaddrinfo(place);
  errno = error;
  return listens ? listener : -1;
}
}  // namespace

// The connection of one client. Its next request is read when the last one has been answered.
struct HttpServer::Connection {
  int socket;
  HttpReader reader;
  // The answer that is being sent; null if there is none. `sent` is the number of its bytes that have been
  // sent.
  std::shared_ptr<const std::string> out;
  size_t sent = 0;
  size_t requestBytes = 0;  // how much memory the request that is being answered takes, in bytes
  bool answering = false;
  bool needsMoreBytes = true;   // whether next() has found no complete request
  bool closesWhenSent = false;  // whether the connection ends after the answer that is being sent
  bool gone = false;            // whether the connection is lost, or has been given up
  // The time of the last progress: the request began to arrive, its answer was ready, or bytes were sent.
  Now::time_point since = Now::now();

  explicit Connection(int s) : socket(s) {}
  Connection(const Connection&) = delete;
  ~Connection() { close(socket); }

  size_t memoryHeld() const {
    return reader.memoryUsed() + requestBytes +
           (out ? out->size() / static_cast<size_t>(out.use_count()) : 0);
  }
  void abandon() {
    gone = true;
    std::exchange(reader, {});  // moves the reader's memory out and frees it; `reader = {}` would keep it
    requestBytes = 0;
    out.reset();
  }
  bool isReceivingRequest() const { return !answering && !out && !reader.isEmpty(); }
  short awaited() const { return out ? POLLOUT : answering || !needsMoreBytes ? 0 : POLLIN; }
  bool isLate() const {
    if (answering && !out) return false;  // there is no time limit while the server prepares its answer
    return Now::now() - since > (reader.isEmpty() && !out ? idleTime : requestTimeout);
  }

  void receive() {
    char part[largestPart];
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
  void appendToOutput(std::string text) {
    out = std::make_shared<std::string>((out ? out->substr(sent) : "") + std::move(text));
    sent = 0;
  }

  // Returns the next complete request; none while an answer is unsent, so that clients must read their
  // answers.
  std::optional<HttpRequest> next() {
    if (answering || closesWhenSent || out) return {};
    auto request = reader.next();
    if (reader.error()) answer({.status = reader.error(), .headers = {}, .body = {}, .error = {}});
    if (reader.takeExpectContinue()) appendToOutput("HTTP/1.1 100 Continue\r\n\r\n");
    answering = request.has_value();
    needsMoreBytes = !answering;
    if (request) requestBytes = memoryOf(*request);
    return request;
  }

  void answer(const HttpResponse& response) {
    closesWhenSent = reader.isLastRequest() || reader.error();
    std::string text =
        "HTTP/1.1 " + std::to_string(response.status) + " " + std::string(reason(response.status)) + "\r\n";
    for (auto& [name, value] : response.headers) text += name + ": " + value + "\r\n";
    if (closesWhenSent) text += "Connection: close\r\n";
    text += "Content-Length: " + std::to_string(response.body.size()) + "\r\n\r\n";
    appendToOutput(text + response.body);
    answering = false;
    requestBytes = 0;
    since = Now::now();
  }
};

void keepFreedMemory() {
  mallopt(M_MMAP_THRESHOLD, 16 << 20);
  mallopt(M_TRIM_THRESHOLD, maxKept);
}

HttpServer::HttpServer(const std::string& number, int port, online::Server answer, StoreTogether together,
                       FindAccount who)
    : m_answer(std::move(answer)),
      m_together(std::move(together)),
      m_whoAsks(std::move(who)),
      m_maxConnections(raiseConnectionLimit()),
      m_socket(listenAt(number == everybody ? "::" : number, port)) {  // the address "::" means IPv4 and IPv6
  // On a machine without IPv6, "::" cannot be opened. Listen at all IPv4 addresses instead.
  if (m_socket < 0 && number == everybody) m_socket = listenAt("0.0.0.0", port);
  if (m_socket < 0)
    throw std::runtime_error("port " + std::to_string(port) + " cannot be opened: " + std::strerror(errno));
  sockaddr_in6 address{};  // can also hold an IPv4 address, whose port is at the same position
  socklen_t size = sizeof address;
  getsockname(m_socket, reinterpret_cast<sockaddr*>(&address), &size);
  m_port = ntohs(address.sin6_port);
}

HttpServer::~HttpServer() { close(m_socket); }

bool HttpServer::accept() {
  const int client = accept4(m_socket, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC);
  if (client < 0) return false;
  const int yes = 1;
  setsockopt(client, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
  setsockopt(client, SOL_SOCKET, SO_SNDBUF, &maxUntaken, sizeof maxUntaken);
  m_connections.push_back(std::make_shared<Connection>(client));
  return true;
}

// If there are too many connections, closes one of them.
void HttpServer::closeExcessConnection() {
  if (m_connections.size() <= m_maxConnections) return;
  const auto isReceivingRequest = [](auto& one) { return one->isReceivingRequest(); };
  const auto sending = static_cast<size_t>(std::ranges::count_if(m_connections, isReceivingRequest));
  // Keep clients that are slow to send their request, unless they have more than half of all connections.
  const bool areTooMany = sending > m_maxConnections / 2;
  m_connections.erase(std::ranges::min_element(m_connections, {}, [&](auto& one) {
    return std::pair(isReceivingRequest(one) != areTooMany, one->since);
  }));
}

// Closes the connections that need most memory, until the others need at most `maxHeld`.
void HttpServer::closeConnectionsOverMemoryLimit() {
  const auto held = [](auto& one) { return one->memoryHeld(); };
  const auto all = [&] {
    size_t sum = 0;
    for (auto& connection : m_connections) sum += held(connection);
    return sum;
  };
  // Clients that never finish a request could otherwise fill the memory.
  while (all() > maxHeld) (*std::ranges::max_element(m_connections, {}, held))->abandon();
  m_answered = 0;
  const size_t now = all();
  m_filled = std::max(m_filled, now);
  if (m_filled < maxKept || now > maxKept / 8) return;
  // Return free memory to the system after a rush of requests: free() keeps it as long as small blocks are in
  // use.
  malloc_trim(0);
  m_filled = now;
}

// If another client is getting the same large answer, such as a file, makes both share one copy in memory.
void HttpServer::shareMemoryOfEqualAnswer(Connection& connection) {
  if (!connection.out || connection.sent > 0 || connection.out->size() < large) return;
  const auto same = std::ranges::find_if(m_connections, [&](auto& other) {
    return other.get() != &connection && other->out && other->out != connection.out &&
           other->out->size() == connection.out->size() && *other->out == *connection.out;
  });
  if (same != m_connections.end()) connection.out = (*same)->out;
}

void HttpServer::answer(const Asked& one) {
  m_answer(one.request, [this, asked = std::weak_ptr(one.connection)](const HttpResponse& response) {
    const auto client = asked.lock();
    if (!client || !client->answering) return;
    client->answer(response);
    shareMemoryOfEqualAnswer(*client);
    m_answered += response.body.size();
    if (m_answered > maxHeld / 8) closeConnectionsOverMemoryLimit();
  });
}

// Answers waiting requests. Accounts that have lately caused much work come last.
void HttpServer::answerFairly() {
  for (auto& one : m_waiting) {
    if (!one.who) one.who = m_whoAsks(one.request);
    one.recentWork = m_work[*one.who];
  }
  // Accounts that have lately used less processor time are answered first. Their time is counted in steps of
  // this length.
  static constexpr auto little = std::chrono::milliseconds(5);
  std::ranges::sort(m_waiting, {},
                    [](auto& one) { return std::pair(one.recentWork / little, one.connection->since); });
  const auto begun = Now::now();
  const bool isForGreedy =
      m_work[*m_waiting.front().who] > tooMuch || Now::now() - m_servedGreedy > longestBehind;
  // Reserve time for clients without an account and, now and then, for accounts that cause much work: both
  // could otherwise wait for ever.
  Now::duration forGreedy = isForGreedy ? reservedTime : Now::duration(), forStrangers = reservedTime;
  std::map<int64_t, Now::duration> taken;
  for (Asked& one : m_waiting) {
    const auto start = Now::now();
    const bool isGreedy = m_work[*one.who] > tooMuch, isStranger = *one.who == strangers;
    const bool isOver = start - begun > longestTurn;
    Now::duration& left = isStranger ? forStrangers : forGreedy;
    const bool isLimited = isGreedy || (isStranger && isOver);
    if (isLimited ? left <= Now::duration() : isOver || taken[*one.who] > maxInTurn) continue;
    one.isAnswered = true;
    const auto before = workSoFar();
    answer(one);
    const auto end = Now::now();
    m_work[*one.who] += workSoFar() - before;
    taken[*one.who] += end - start;
    if (isLimited) left -= end - start;
    if (isGreedy && !isStranger) m_servedGreedy = end;
  }
}

// Halves the measured work of each account, once a second. So old work is forgotten within some seconds.
void HttpServer::halveMeasuredWorkEachSecond() {
  if (Now::now() - m_forgot < std::chrono::seconds(1)) return;
  m_forgot = Now::now();
  for (auto& [who, work] : m_work) work /= 2;
  std::erase_if(m_work, [](auto& one) { return one.second < std::chrono::milliseconds(1); });
}

void HttpServer::update(std::chrono::milliseconds wait) {
  std::vector<pollfd> news;
  for (auto& connection : m_connections) news.push_back({connection->socket, connection->awaited(), 0});
  news.push_back({m_socket, POLLIN, 0});
  const auto isReady = [](auto& one) { return !one->needsMoreBytes && !one->answering && !one->out; };
  if (!m_waiting.empty() || std::ranges::any_of(m_connections, isReady)) wait = {};
  poll(news.data(), news.size(), static_cast<int>(wait.count()));

  const auto start = Now::now();
  for (size_t i = 0; i < m_connections.size(); ++i) {
    const auto& connection = m_connections[i];
    // In each update(), receive long requests only for a short time, so that they do not delay all others.
    const bool isHeard = connection->reader.memoryUsed() < largestPart || Now::now() - start < maxInTurn;
    if (isHeard && (news[i].revents & (POLLIN | POLLHUP | POLLERR))) connection->receive();
    if (auto request = connection->next()) m_waiting.push_back({connection, std::move(*request)});
  }
  try {
    if (!m_waiting.empty()) m_together([this] { answerFairly(); });
  } catch (const std::exception& e) {
    logError(std::string("Changes cannot be stored: ") + e.what());
    // The changes of these requests are not stored. Close the connections, so that clients send the requests
    // again.
    for (auto& one : m_waiting) one.connection->gone = true;
  }
  halveMeasuredWorkEachSecond();
  for (auto& connection : m_connections) connection->send();

  closeConnectionsOverMemoryLimit();
  std::erase_if(m_connections, [](auto& connection) {
    return connection->gone || (connection->closesWhenSent && !connection->out) || connection->isLate();
  });
  if (news.back().revents) {
    for (int i = 0; i < maxNewcomers && accept(); ++i) closeExcessConnection();
  }
  // Drop the answered requests, and those whose connection has been closed.
  std::erase_if(m_waiting, [](auto& one) { return one.isAnswered || one.connection.use_count() == 1; });
}
}  // namespace server
