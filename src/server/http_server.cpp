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
constexpr size_t mostConnections = 5000;
constexpr size_t mostHeld = 256 << 20;               // bytes of requests that come and answers that go
constexpr int mostNewcomers = 100;                   // at once
constexpr int mostUntaken = 128 << 10;               // bytes that the system keeps for who does not take them
constexpr size_t mostKept = 64 << 20;                // of the memory that they have left
constexpr size_t largestPart = 16 << 10;             // of a request that is taken in at once
constexpr size_t large = 64 << 10;                   // an answer that others may be getting, too
constexpr auto patience = std::chrono::seconds(15);  // with a request that comes, an answer that goes
constexpr auto idleTime = std::chrono::seconds(60);  // between two requests

constexpr int64_t strangers = 0;                          // all together, with who comes for the first time
constexpr auto tooMuch = std::chrono::milliseconds(200);  // of work for one account in about two seconds
constexpr auto mostForGreedy = std::chrono::milliseconds(5);   // in a turn that is theirs
constexpr auto longestBehind = std::chrono::milliseconds(50);  // then it is, whoever waits
constexpr auto mostInTurn = std::chrono::milliseconds(25);     // for anybody: others wait for its end
constexpr auto longestTurn = std::chrono::milliseconds(50);    // however many ask; the rest have the next one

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

// Of this thread. That others had the processor meanwhile, or the disk, is nobody's fault who asks.
Now::duration workSoFar() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return std::chrono::seconds(time.tv_sec) + std::chrono::nanoseconds(time.tv_nsec);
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

// A socket that listens there, or -1 and the reason in errno.
int listenAt(const std::string& number, int port) {
  addrinfo wanted{}, *place = nullptr;
  wanted.ai_flags = AI_NUMERICHOST;
  wanted.ai_socktype = SOCK_STREAM;
  if (getaddrinfo(number.c_str(), std::to_string(port).c_str(), &wanted, &place) != 0) return -1;
  const int yes = 1, no = 0;
  const int listener = socket(place->ai_family, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
  setsockopt(listener, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
  setsockopt(listener, IPPROTO_IPV6, IPV6_V6ONLY, &no, sizeof no);
  const bool listens =
      bind(listener, place->ai_addr, place->ai_addrlen) == 0 && listen(listener, SOMAXCONN) == 0;
  if (!listens) close(listener);
  freeaddrinfo(place);
  return listens ? listener : -1;
}
}  // namespace

// One client. Its next request is read when the last one has been answered.
struct HttpServer::Connection {
  int socket;
  HttpReader reader;
  std::shared_ptr<const std::string> out;  // what is sent, and how much of it has gone
  size_t sent = 0;
  size_t asked = 0;  // room of the request that is being answered
  bool answering = false;
  bool isHungry = true;                // no whole request waits to be answered
  bool over = false;                   // all is answered, and what is left only has to be sent
  bool gone = false;                   // nobody is there any more
  Now::time_point since = Now::now();  // this request began, or something was last sent

  explicit Connection(int s) : socket(s) {}
  Connection(const Connection&) = delete;
  ~Connection() { close(socket); }

  size_t held() const {
    return reader.room() + asked + (out ? out->size() / static_cast<size_t>(out.use_count()) : 0);
  }
  void giveUp() {
    gone = true;
    std::exchange(reader, {});  // to assign an empty one would keep the room of its text
    asked = 0;
    out.reset();
  }
  bool isSending() const { return !answering && !out && !reader.isEmpty(); }
  short awaited() const { return out ? POLLOUT : answering || !isHungry ? 0 : POLLIN; }
  bool isLate() const {
    if (answering && !out) return false;  // it waits for us
    return Now::now() - since > (reader.isEmpty() && !out ? idleTime : patience);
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
  void say(std::string text) {
    out = std::make_shared<std::string>((out ? out->substr(sent) : "") + std::move(text));
    sent = 0;
  }

  // Whoever does not take his answers cannot ask for more.
  std::optional<HttpRequest> next() {
    if (answering || over || out) return {};
    auto request = reader.next();
    if (reader.error()) answer({.status = reader.error(), .headers = {}, .body = {}, .error = {}});
    if (reader.takeExpectContinue()) say("HTTP/1.1 100 Continue\r\n\r\n");
    answering = request.has_value();
    isHungry = !answering;
    if (request) asked = roomOf(*request);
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
    asked = 0;
    since = Now::now();
  }
};

void keepMemory() {
  mallopt(M_MMAP_THRESHOLD, 16 << 20);
  mallopt(M_TRIM_THRESHOLD, mostKept);
}

HttpServer::HttpServer(const std::string& number, int port, online::Server answer, Together together,
                       WhoAsks who)
    : m_answer(std::move(answer)),
      m_together(std::move(together)),
      m_whoAsks(std::move(who)),
      m_room(roomForConnections()),
      m_socket(listenAt(number == everybody ? "::" : number, port)) {  // which hears both kinds of numbers
  if (m_socket < 0 && number == everybody)
    m_socket = listenAt("0.0.0.0", port);  // on a machine without the longer ones
  if (m_socket < 0)
    throw std::runtime_error("port " + std::to_string(port) + " cannot be served: " + std::strerror(errno));
  sockaddr_in6 address{};  // the port of the other kind stands at the same place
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
  setsockopt(client, SOL_SOCKET, SO_SNDBUF, &mostUntaken, sizeof mostUntaken);
  m_connections.push_back(std::make_shared<Connection>(client));
  return true;
}

// A place belongs to whoever uses it: who has neither asked nor taken anything for longest is given up for
// who comes, whatever he waits for. Half of the places are for requests that are just coming in, which may
// take their time on a bad road.
void HttpServer::makeRoom() {
  if (m_connections.size() <= m_room) return;
  const auto isSending = [](auto& one) { return one->isSending(); };
  const auto sending = static_cast<size_t>(std::ranges::count_if(m_connections, isSending));
  const bool areTooMany = sending > m_room / 2;
  m_connections.erase(std::ranges::min_element(
      m_connections, {}, [&](auto& one) { return std::pair(isSending(one) != areTooMany, one->since); }));
}

// Many who send much and never end, or take nothing of what they have asked for, would fill the memory. What
// a crowd has filled goes back to the system once it has left: here and there something small would hold it.
void HttpServer::limitHeld() {
  const auto held = [](auto& one) { return one->held(); };
  const auto all = [&] {
    size_t sum = 0;
    for (auto& connection : m_connections) sum += held(connection);
    return sum;
  };
  while (all() > mostHeld) (*std::ranges::max_element(m_connections, {}, held))->giveUp();
  m_answered = 0;
  const size_t now = all();
  m_filled = std::max(m_filled, now);
  if (m_filled < mostKept || now > mostKept / 8) return;
  malloc_trim(0);
  m_filled = now;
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

void HttpServer::answer(const Asked& one) {
  m_answer(one.request, [this, asked = std::weak_ptr(one.connection)](const HttpResponse& response) {
    const auto client = asked.lock();
    if (!client || !client->answering) return;
    client->answer(response);
    share(*client);
    m_answered += response.body.size();
    if (m_answered > mostHeld / 8) limitHeld();
  });
}

// Whoever has made the server work for long waits behind all others, on however many lines he asks; if nobody
// else is there, he does not notice. Strangers count as one, but always have a turn: among them is who wants
// to log in.
void HttpServer::answerInTurn() {
  for (auto& one : m_waiting) {
    if (!one.who) one.who = m_whoAsks(one.request);
    one.before = m_work[*one.who];
  }
  // Who has asked for little goes by when he asked: in a crowd the last would wait for long.
  static constexpr auto little = std::chrono::milliseconds(5);
  std::ranges::sort(m_waiting, {},
                    [](auto& one) { return std::pair(one.before / little, one.connection->since); });
  const auto begun = Now::now();
  const bool isForGreedy =
      m_work[*m_waiting.front().who] > tooMuch || Now::now() - m_servedGreedy > longestBehind;
  Now::duration forGreedy = isForGreedy ? mostForGreedy : Now::duration(), forStrangers = mostForGreedy;
  std::map<int64_t, Now::duration> taken;
  for (Asked& one : m_waiting) {
    const auto start = Now::now();
    const bool isGreedy = m_work[*one.who] > tooMuch, isStranger = *one.who == strangers;
    const bool isOver = start - begun > longestTurn;
    Now::duration& left = isStranger ? forStrangers : forGreedy;
    const bool isLimited = isGreedy || (isStranger && isOver);
    if (isLimited ? left <= Now::duration() : isOver || taken[*one.who] > mostInTurn) continue;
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

// Within some seconds.
void HttpServer::forgetWork() {
  if (Now::now() - m_forgot < std::chrono::seconds(1)) return;
  m_forgot = Now::now();
  for (auto& [who, work] : m_work) work /= 2;
  std::erase_if(m_work, [](auto& one) { return one.second < std::chrono::milliseconds(1); });
}

void HttpServer::update(std::chrono::milliseconds wait) {
  std::vector<pollfd> news;
  for (auto& connection : m_connections) news.push_back({connection->socket, connection->awaited(), 0});
  news.push_back({m_socket, POLLIN, 0});
  const auto isReady = [](auto& one) { return !one->isHungry && !one->answering && !one->out; };
  if (!m_waiting.empty() || std::ranges::any_of(m_connections, isReady)) wait = {};
  poll(news.data(), news.size(), static_cast<int>(wait.count()));

  // Who says little is heard at once, and who says much as time allows.
  const auto start = Now::now();
  for (size_t i = 0; i < m_connections.size(); ++i) {
    const auto& connection = m_connections[i];
    const bool isHeard = connection->reader.room() < largestPart || Now::now() - start < mostInTurn;
    if (isHeard && (news[i].revents & (POLLIN | POLLHUP | POLLERR))) connection->receive();
    if (auto request = connection->next()) m_waiting.push_back({connection, std::move(*request)});
  }
  try {
    if (!m_waiting.empty()) m_together([this] { answerInTurn(); });
  } catch (const std::exception& e) {  // whoever hears nothing asks again
    logError(std::string("Nothing was kept: ") + e.what());
    for (auto& one : m_waiting) one.connection->gone = true;
  }
  forgetWork();
  for (auto& connection : m_connections) connection->send();

  limitHeld();
  std::erase_if(m_connections, [](auto& connection) {
    return connection->gone || (connection->over && !connection->out) || connection->isLate();
  });
  if (news.back().revents) {
    for (int i = 0; i < mostNewcomers && accept(); ++i) makeRoom();
  }
  // Those of whoever has been sent away, too.
  std::erase_if(m_waiting, [](auto& one) { return one.isAnswered || one.connection.use_count() == 1; });
}
}  // namespace server
