// Measures how many players one server can serve. All connections stay on this computer.
#include <arpa/inet.h>
#include <cerrno>
#include <chrono>
#include <csignal>
#include <cstdio>
#include <cstring>
#include <fcntl.h>
#include <fstream>
#include <limits>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/prctl.h>
#include <sys/resource.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include "../tests/server/client.h"
#include "data/enums/reward_source_type.h"
#include "engine/formats/messagepack.h"
#include "engine/system/random.h"
#include "server/http_server.h"
#include "server/server.h"
#include "words.h"

namespace {
constexpr const char* usage =
    R"(load                        measures 10, 100 and 1,000 players with up to 100,000 accounts: all log in at
                            the same moment, then save and claim potions without a pause
load PLAYERS [ACCOUNTS]     one of these measurements
load greedy [SECONDS]       how much longer players wait while strangers fill connections and memory, and
                            while other players send expensive requests without a pause
load year [MINUTES [PLAYERS]]
                            how long a server starts, and how long ordinary players wait, after a year with
                            100,000 accounts; needs 6 GB of disk space
)";

using namespace std::chrono_literals;
using Clock = std::chrono::steady_clock;
using Seconds = std::chrono::duration<double>;
namespace requests = online::requests;

// The start of the first hunt in seconds since 1970, and the seconds from the start of one hunt to the next.
constexpr double firstHunt = 1767225600, aWeek = 7 * 86400;
int huntIdAt(double time) { return 1 + static_cast<int>((time - firstHunt) / aWeek); }
double utc() { return Seconds(std::chrono::system_clock::now().time_since_epoch()).count(); }
std::string secretOf(int account) {
  std::string secret = std::to_string(account);
  return std::string(64 - secret.size(), '0') + secret;
}

// ---- What the measurements need: a server, accounts on it, and child processes

server::Server::Options serverOptions(const std::filesystem::path& home,
                                      const online::ConnectionConfig& connection,
                                      std::function<double()> time) {
  return {.file = home / "server.sqlite", .connection = connection, .utc = std::move(time), .faults = {}};
}

// Makes a profile as large as after a month with an hour of play each day: 16 KB.
online::RemotePlayerData withMonthOfPlay(online::RemotePlayerData profile) {
  profile.Progress.CurrentFloor = 60;
  profile.User.LifetimeStats.JsonDump = "{\"Kept\":\"" + std::string(15000, 'x') + "\"}";
  profile.Items.XPPotions = 1000;
  return profile;
}

Client::SendFunction directSendFunctionFor(server::Server& server) {
  return [&server](const HttpRequest& request) {
    HttpResponse answer;
    server.answer(request, [&](HttpResponse response) { answer = std::move(response); });
    return answer;
  };
}

template <class R>
auto answerOf(Client& client, const R& request) {
  const HttpResponse response = client.send(client.request(request));
  for (auto& packet : online::readPackets(response.body)) {
    if (packet.header == R::answer.header)
      return fromMessagePack<typename decltype(R::answer)::Record>(packet.record);
  }
  throw std::runtime_error("refused: " + std::string(R::endpoint.path));
}

void fill(const std::filesystem::path& home, const online::ConnectionConfig& connection, int accounts) {
  online::RemotePlayerData profile;
  {
    server::Server server(serverOptions(home, connection, utc));
    Client first(directSendFunctionFor(server), connection);
    first.secret = secretOf(1);
    first.logIn();
    profile = withMonthOfPlay(answerOf(first, requests::Login{}).PlayerData);
  }
  server::Database database(home / "server.sqlite");
  server::Transaction all(database);
  const auto now = static_cast<int64_t>(utc());
  const std::string bytes = toMessagePack(profile);
  const std::string hunt = toMessagePack(online::EventUserStateData{.EventID = 1});
  for (int id = 1; id <= accounts; ++id) {
    using server::Bytes;
    database.run("INSERT OR IGNORE INTO accounts (id, alias, saved) VALUES (?, ?, ?)", id,
                 "Player" + std::to_string(id), now);
    database.run("INSERT OR IGNORE INTO keys VALUES (?, ?)", Bytes{rawSha256(secretOf(id))}, id);
    database.run("INSERT OR REPLACE INTO profiles VALUES (?, 0, ?)", id, Bytes{bytes});
    database.run("INSERT INTO sessions VALUES (?, ?, ?)", Bytes{randomBytes(32)}, id, now - id % 600'000);
    for (int i = 0; i < 10; ++i)
      database.run("INSERT INTO asked VALUES (?, ?)", Bytes{randomBytes(16)}, now - (id * 7 + i) % 600'000);
    database.run("INSERT INTO hunters VALUES (1, ?, ?, ?)", id, id % 100, Bytes{hunt});
    database.run("INSERT INTO rewards (account, hash, reward) VALUES (?, ?, '')", id,
                 "-" + std::to_string(id));
  }
  database.run("DELETE FROM rewards");
  all.commit();
}

// Runs a function in a child process. The child is killed when this object is destroyed or the parent process
// ends.
class Process {
 public:
  explicit Process(const std::function<void()>& live) : id(fork()) {
    // Without this check, the destructor would call kill(-1), which ends all processes of the user.
    if (id < 0) throw std::runtime_error(std::string("cannot start a process: ") + std::strerror(errno));
    if (id > 0) return;
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    try {
      live();
    } catch (const std::exception& e) {
      std::fprintf(stderr, "%s\n", e.what());
    }
    _exit(1);
  }
  ~Process() { kill(id, SIGKILL), waitpid(id, nullptr, 0); }
  Process(const Process&) = delete;
  const pid_t id;
};

// Child processes that run the same function at the same time.
using Processes = std::vector<std::unique_ptr<Process>>;
Processes startProcesses(int count, const std::function<void()>& run) {
  Processes all;
  for (int i = 0; i < count; ++i) all.push_back(std::make_unique<Process>(run));
  return all;
}

class ServerProcess {
 public:
  ServerProcess(const std::filesystem::path& home, online::ConnectionConfig& connection,
                const std::function<double()>& time = utc, unsigned longest = 600) {
    int tell[2];
    if (pipe(tell) != 0) throw std::runtime_error("no pipe");
    m_process.emplace([&] {
      close(tell[0]);
      alarm(longest);
      server::keepFreedMemory();
      std::unique_ptr<server::Server> server;
      server::HttpServer network(
          server::thisDevice, 0,
          [&](const HttpRequest& request, const online::Reply& reply) { server->answer(request, reply); },
          [&](auto& all) { server->answerInOneTransaction(all).get(); },
          [&](auto& request) { return server->accountOfRequest(request); });
      connection.address = "http://127.0.0.1:" + std::to_string(network.port());
      server = std::make_unique<server::Server>(serverOptions(home, connection, time));
      const int port = network.port();
      (void)!write(tell[1], &port, sizeof port);
      for (;;) network.update(100ms);
    });
    close(tell[1]);  // otherwise read() would wait for ever if the server crashes
    const bool isThere = read(tell[0], &port, sizeof port) == sizeof port;
    close(tell[0]);
    if (!isThere) throw std::runtime_error("the server did not start");
    connection.address = "http://127.0.0.1:" + std::to_string(port);
  }
  double megabytes() const {
    std::ifstream pages("/proc/" + std::to_string(m_process->id) + "/statm");
    double all = 0, resident = 0;
    pages >> all >> resident;
    return resident * static_cast<double>(sysconf(_SC_PAGESIZE)) / 1e6;
  }
  int port = 0;

 private:
  std::optional<Process> m_process;
};

// ---- Simulated players

struct Visitor {
  Client client;
  int socket = -1;
  int step = 0;
  std::string out, in;
  Clock::time_point asked{};
  online::RemotePlayerData profile{};
};

std::string written(const HttpRequest& request) {
  std::string text = request.method + " " + std::string(requestTarget(request.address)) + " HTTP/1.1\r\n";
  for (auto& [name, value] : request.headers) text += name + ": " + value + "\r\n";
  return text + "Content-Length: " + std::to_string(request.body.size()) + "\r\n\r\n" + request.body;
}

// Returns the body of an answer, or nothing while it is incomplete. Throws if the status is not 200.
std::optional<std::string> takeAnswer(std::string& in) {
  const size_t head = in.find("\r\n\r\n"), length = in.find("Content-Length: ");
  if (head == in.npos) return {};
  if (!in.starts_with("HTTP/1.1 200")) throw std::runtime_error(in.substr(0, head));
  const size_t size = std::strtoul(in.c_str() + length + 16, nullptr, 10);
  if (in.size() < head + 4 + size) return {};
  return std::exchange(in, {}).substr(head + 4);
}

int openSocketTo(int port, int options = 0) {
  const int line = socket(AF_INET, SOCK_STREAM | options, 0), yes = 1;
  const sockaddr_in address{.sin_family = AF_INET,
                            .sin_port = htons(static_cast<uint16_t>(port)),
                            .sin_addr = {htonl(INADDR_LOOPBACK)},
                            .sin_zero = {}};
  setsockopt(line, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
  if (connect(line, reinterpret_cast<const sockaddr*>(&address), sizeof address) != 0 && errno != EINPROGRESS)
    throw std::runtime_error("cannot connect to the server at port " + std::to_string(port) + ": " +
                             std::strerror(errno));
  return line;
}

// Returns a function that sends a request and waits for its answer.
Client::SendFunction sendFunctionFor(int port) {
  return [line = openSocketTo(port)](const HttpRequest& request) {
    const std::string text = written(request);
    if (send(line, text.data(), text.size(), MSG_NOSIGNAL) != std::ssize(text))
      throw std::runtime_error("the server has closed the connection");
    std::string in;
    for (;;) {
      if (auto body = takeAnswer(in))
        return HttpResponse{.status = 200, .headers = {}, .body = *body, .error = {}};
      static char part[1 << 20];
      const ssize_t got = recv(line, part, sizeof part, 0);
      if (got <= 0) throw std::runtime_error("the server has closed the connection");
      in.append(part, got);
    }
  };
}

struct Measured {
  int done = 0;
  double slowest = 0, seconds = 0;
};

class Crowd {
 public:
  Crowd(int players, int accounts, const online::ConnectionConfig& connection, int port) : m_port(port) {
    for (int i = 0; i < players; ++i) {
      Client client(nullptr, connection);
      client.secret = secretOf(i * std::max(accounts / players, 1) % accounts + 1);
      m_all.push_back({.client = std::move(client), .out = {}, .in = {}});
    }
  }
  ~Crowd() {
    for (auto& one : m_all) close(one.socket);
  }

  // All players log in at the same moment, as they do after an outage.
  Measured logInAllAtOnce() {
    for (auto& one : m_all) one.socket = openSocketTo(m_port, SOCK_NONBLOCK);
    return run([](Visitor& one) { return one.step == 2; }, 60, &Crowd::nextLoginRequest);
  }
  Measured logInAgain() { return run({}, 3, &Crowd::nextLoginRequest); }
  Measured save() {
    return run({}, 3, [](Visitor& one) {
      ++one.profile.Items.XPPotions;
      return one.client.request(requests::Save{.Profile = {one.profile}, .EventId = {}});
    });
  }
  Measured claimPotions() {
    return run({}, 3, [](Visitor& one) { return one.client.request(requests::ClaimPotion{3, 1}); });
  }

  using Next = std::function<HttpRequest(Visitor&)>;
  // Lets each visitor send one request after the other. If `sessions` is empty, they do so without a
  // login.
  void sendForever(const std::vector<std::string>& sessions, const Next& next) {
    for (size_t i = 0; i < m_all.size(); ++i) {
      m_all[i].socket = openSocketTo(m_port, SOCK_NONBLOCK);
      if (!sessions.empty()) m_all[i].client.session = sessions[i % sessions.size()];
    }
    m_listens = false;
    run({}, std::numeric_limits<double>::max(), next);
  }

 private:
  static HttpRequest nextLoginRequest(Visitor& one) {
    one.step %= 2;
    if (one.step == 1) return one.client.request(requests::Login{});
    one.client.session.clear();
    return one.client.platformRequest(
        "/user/login/login",
        Json::Object{{"login", Json::Object{{"type", "guid"}, {"token", one.client.secret}}}});
  }

  // Reads the session and the profile from an answer. Throws if the server has refused the request.
  static void applyAnswer(Visitor& one, const std::string& body) {
    if (body.starts_with("{")) {
      const Json answer = readJson(body);
      const Json* login = answer.find("login");
      if (!login) throw std::runtime_error(body);
      one.client.session = *login->find("session_id")->as<std::string>();
    }
    for (auto& packet : online::readPackets(body.starts_with("{") ? "" : body)) {
      if (packet.header == online::packets::ErrorMessage.header)
        throw std::runtime_error(fromMessagePack<online::ErrorResponse>(packet.record).Description);
      if (packet.header == online::packets::LoginRequest.header)
        one.profile = fromMessagePack<online::LoginResponseData>(packet.record).PlayerData;
    }
    ++one.step;
  }

  // Lets all players send requests until `hasEnough` is true for each; throws if that takes more than
  // `longest` seconds. Without `hasEnough`, lets them send requests for `longest` seconds.
  Measured run(std::function<bool(Visitor&)> hasEnough, double longest, const Next& next) {
    Measured measured;
    const auto start = Clock::now();
    for (auto& one : m_all) {
      one.step = 0;
      one.out = written(next(one));
      one.asked = start;
    }
    std::vector<pollfd> news(m_all.size());
    for (size_t waiting = m_all.size(); waiting > 0;) {
      const double passed = Seconds(Clock::now() - start).count();
      if (hasEnough && passed > longest)
        throw std::runtime_error("not all players have been answered after " + std::to_string(int(longest)) +
                                 " seconds");
      for (size_t i = 0; i < m_all.size(); ++i)
        news[i] = {m_all[i].socket, static_cast<short>(m_all[i].out.empty() ? POLLIN : POLLOUT), 0};
      poll(news.data(), news.size(), 100);
      for (size_t i = 0; i < m_all.size(); ++i) {
        Visitor& one = m_all[i];
        if (news[i].revents & POLLOUT) {
          const ssize_t sent = send(one.socket, one.out.data(), one.out.size(), MSG_NOSIGNAL);
          if (sent > 0) one.out.erase(0, sent);
        } else if (news[i].revents) {
          char part[65536];
          const ssize_t got = recv(one.socket, part, sizeof part, 0);
          if (got <= 0) throw std::runtime_error("the server has closed the connection");
          one.in.append(part, got);
        }
        const auto answer = takeAnswer(one.in);
        if (!answer) continue;
        if (m_listens) applyAnswer(one, *answer);
        ++measured.done;
        measured.slowest = std::max(measured.slowest, Seconds(Clock::now() - one.asked).count());
        if (hasEnough ? hasEnough(one) : passed > longest && one.step % 2 == 0) {
          --waiting;
          continue;
        }
        one.out = written(next(one));
        one.asked = Clock::now();
      }
    }
    measured.seconds = Seconds(Clock::now() - start).count();
    return measured;
  }

  std::vector<Visitor> m_all;
  int m_port;
  bool m_listens = true;
};

// ---- Measuring how quickly a server answers, and how much its database grows

// A temporary folder for the measured server. If this program is killed, a child process deletes the folder.
struct Home {
  const std::filesystem::path folder = [] {
    std::string name = std::filesystem::temp_directory_path() / "load-XXXXXX";
    if (!mkdtemp(name.data()))
      throw std::runtime_error("cannot create the folder " + name + ": " + std::strerror(errno));
    return name;
  }();
  ~Home() { std::filesystem::remove_all(folder); }

 private:
  // A child process that deletes the server's temporary folder if this program is killed.
  const Process m_heir{[this] {
    sigset_t all, end;
    sigfillset(&all), sigemptyset(&end), sigaddset(&end, SIGUSR1);
    sigprocmask(SIG_BLOCK, &all, nullptr);
    // The system sends SIGUSR1 when the parent process has ended.
    prctl(PR_SET_PDEATHSIG, SIGUSR1);
    int heard = 0;
    sigwait(&end, &heard);
    std::filesystem::remove_all(folder);
  }};
};

void measureServerLoad(int players, Home& home, online::ConnectionConfig connection, int accounts) {
  const ServerProcess server(home.folder, connection);
  Crowd crowd(players, accounts, connection, server.port);
  const Measured arrival = crowd.logInAllAtOnce(), logins = crowd.logInAgain(), saves = crowd.save(),
                 deeds = crowd.claimPotions();
  std::printf("%7d %8d %9.2f s", players, accounts, arrival.seconds);
  for (auto& [what, each] : {std::pair(logins, 2), std::pair(saves, 1), std::pair(deeds, 1)})
    std::printf(" %8.0f %6.0f ms", what.done / each / what.seconds, 1000 * what.slowest);
  std::puts("");
  std::fflush(stdout);
}

// Measures how much the database grows for a player in a month with an hour of play each day.
void measureDatabaseGrowth() {
  constexpr int players = 5, days = 30, savesAnHour = 390, deedsAnHour = 140, questionsAnHour = 150;
  const Home home;
  const auto connection = online::connectionWithNewKeys("http://127.0.0.1:8610");
  double time = utc();
  const auto size = [&] {
    server::Database database(home.folder / "server.sqlite");
    auto pages = database.query(
        "SELECT (page_count - freelist_count) * page_size FROM pragma_page_count, pragma_freelist_count, "
        "pragma_page_size");
    pages.next();
    return static_cast<double>(pages.number(0));
  };
  {
    const server::Server empty(serverOptions(home.folder, connection, [&] { return time; }));
  }
  const double before = size();
  {
    server::Server server(serverOptions(home.folder, connection, [&] { return time; }));
    std::vector<Client> all(players, Client(directSendFunctionFor(server), connection));
    for (int day = 0; day < days; ++day, time += 23 * 3600) {
      server
          .answerInOneTransaction([&] {
            for (auto& one : all) {
              one.logIn();
              const auto profile = withMonthOfPlay(answerOf(one, requests::Login{}).PlayerData);
              for (int i = 0; i < savesAnHour; ++i, time += 3600.0 / savesAnHour / players) {
                one.send(one.request(requests::Save{.Profile = {profile}, .EventId = {}}));
                if (i < deedsAnHour) one.send(one.request(requests::ClaimPotion{3, 1}));
                if (i < questionsAnHour) one.send(one.request(requests::FetchEventData{}));
              }
            }
          })
          .get();
    }
  }
  std::printf("\nA month of an hour a day leaves %.2f MB for each player.\n",
              (size() - before) / players / 1e6);
}

// ---- Clients that try to slow down the server for others

// Clients without a login that delay the last byte of the request `text`, or never send it.
struct Strangers {
  const char* name;
  int lines;
  std::string text;
  // If true, all clients send the last byte of `text` at the same moment. If false, they never send it, so
  // that the server keeps waiting.
  bool sendsLastByte;
};

const Strangers strangers[] = {
    {"halves", 1000, "POST /time HTTP/1.1\r\nContent-Length: 500000\r\n\r\n" + std::string(270'000, 'x'),
     false},
    {"heads", 2400, "POST /time HTTP/1.1\r\n" + std::string(16'300, '\r'), false},
    {"fields", 2400,
     [] {
       std::string text = "POST /time HTTP/1.1\r\nContent-Length: 9\r\n";
       for (int i = 0; i < 4000; ++i) text += "a:\r\n";
       return text + "\r\n12345678";
     }(),
     false},
    {"at once", 1500, "POST /time HTTP/1.1\r\nContent-Length: 270000\r\n\r\n" + std::string(270'000, 'x'),
     true}};

void attackForever(const Strangers& all, int port) {
  constexpr unsigned pause = 1;
  const size_t most = all.text.size() - 1;
  for (;; sleep(pause)) {
    std::vector<int> lines;
    for (int i = 0; i < all.lines; ++i) {
      lines.push_back(openSocketTo(port));
      (void)!send(lines.back(), all.text.data(), most, MSG_NOSIGNAL);
    }
    if (!all.sendsLastByte) sleep(10 * pause);
    for (const int line : lines) {
      if (all.sendsLastByte) (void)!send(line, all.text.data() + most, 1, MSG_NOSIGNAL);
    }
    for (const int line : lines) {
      char answer[1000];
      if (all.sendsLastByte) (void)!recv(line, answer, sizeof answer, 0);
      close(line);
    }
  }
}

Client playerOn(int port, const online::ConnectionConfig& connection, int account) {
  Client player(sendFunctionFor(port), connection);
  player.secret = secretOf(account);
  player.logIn();
  return player;
}

// Returns a player whose profile is about as large as the server accepts.
Client playerWithLargeProfile(int port, const online::ConnectionConfig& connection, int account) {
  Client player = playerOn(port, connection, account), his = player;
  auto profile = answerOf(his, requests::Login{}).PlayerData;
  for (size_t size = 360'000;; size = size * 9 / 10) {
    // Fill the profile with empty lists, so that reading it costs the server much time. The server would read
    // one long text of the same size faster.
    std::string& statistics = profile.User.LifetimeStats.JsonDump = "{\"x\":[";
    while (statistics.size() < size) statistics += "[],";
    statistics += "0]}";
    const HttpResponse response = his.send(his.request(requests::Save{.Profile = {profile}, .EventId = {}}));
    for (auto& packet : online::readPackets(response.body))
      if (packet.header == requests::Save::answer.header) return player;
  }
}

// Requests that are expensive for the server, and the sessions of the players who send them.
struct Attack {
  const char* name;
  int lines;
  std::vector<std::string> sessions;  // empty: the requests are sent without a login
  Crowd::Next next;
};

std::vector<Attack> attacks(int port, const online::ConnectionConfig& connection) {
  constexpr int hunt = 1, packs = 400, hashes = 60;
  const auto asks = [](const std::string& path, const Json& arguments) {
    return [=](Visitor& one) { return one.client.platformRequest(path, arguments); };
  };
  const auto summon = [](Visitor& one) { return one.client.request(requests::GetGachaReward{}); };
  Json numbers = Json::List(), members = Json::Object();
  for (int i = 1; i <= 100; ++i) numbers.add(i);
  for (int i = 0; i < 8000; ++i) members[std::to_string(i)] = i;

  const Client keeper = playerOn(port, connection, 4), collector = playerOn(port, connection, 5);
  std::vector<std::string> largeProfiles;
  for (int i = 0; i < 100; ++i)
    largeProfiles.push_back(playerWithLargeProfile(port, connection, 100 + i).session);
  Client(keeper).platform("/user/state/update",
                          Json::Object{{"state", Json::Object{{"version", ""}, {"data", members}}}});

  Client hunter = collector;
  answerOf(hunter, requests::Login{});
  hunter.send(hunter.request(requests::JoinBossHunt{.EventId = hunt}));
  for (int i = 0; i < packs; ++i) hunter.send(hunter.request(requests::BuyVendorBuff{.BuffType = 2}));

  return {
      {"events", 1000, {}, asks("/event/v1/ids/get", Json::Object{{"ids", numbers}})},
      {"long", 100, {}, asks("/time", Json::Object{{"x", members}})},
      {"state",
       1000,
       {keeper.session},
       asks("/user/state/load", Json::Object{{"state", ""}, {"login", Json::Object()}})},
      {"boards",
       4,
       {keeper.session},
       [count = 0](Visitor& one) mutable {
         return one.client.platformRequest("/leaderboard/v1/score/submit",
                                           Json::Object{{"lb_name", "Event " + std::to_string(++count)},
                                                        {"score", 1},
                                                        {"score_metadata", std::string(1000, 'x')}});
       }},
      {"cards",
       4,
       {collector.session},
       [](Visitor& one) {
         return one.client.request(requests::ClaimRewards{std::vector<FreeText>(hashes, FreeText("none"))});
       }},
      {"summons", 4, {largeProfiles.front()}, summon},
      {"a hundred", 100, largeProfiles, summon},
  };
}

void measureSavesUnderAttack(int seconds) {
  constexpr int lines = 4, hunt = 1;
  const Home home;
  const auto begun = utc();
  const auto time = [begun] { return firstHunt + 3600 + utc() - begun; };
  auto connection = online::connectionWithNewKeys("http://127.0.0.1");
  fill(home.folder, connection, 1000);
  const ServerProcess server(home.folder, connection, time, static_cast<unsigned>(seconds) + 300);
  const auto dearest = attacks(server.port, connection);
  struct Other {
    Client player;
    online::RemotePlayerData profile;
  };
  std::vector<Other> usual;
  for (int i = 0; i < 20; ++i) {
    Client player = playerOn(server.port, connection, 800 + i);
    usual.push_back({player, answerOf(player, requests::Login{}).PlayerData});
  }

  // Lets players save for `length` seconds while the processes `others` attack the server. Prints how long
  // the saves took, and how much disk space and memory the server uses.
  const auto tell = [&](const std::string& when, double length, Processes others = {}) {
    std::vector<double> waits;
    for (const auto start = Clock::now(); Seconds(Clock::now() - start).count() < length;) {
      auto& [player, profile] = usual[waits.size() % usual.size()];
      ++profile.Items.XPPotions;
      const auto asked = Clock::now();
      answerOf(player, requests::Save{.Profile = {profile}, .EventId = {}});
      waits.push_back(1000 * Seconds(Clock::now() - asked).count());
      usleep(50'000);
    }
    others.clear();
    std::ranges::sort(waits);
    uintmax_t size = 0;
    for (auto& file : std::filesystem::directory_iterator(home.folder))
      if (file.is_regular_file()) size += file.file_size();
    sleep(1);
    std::printf("%-10s %6.1f ms %6.1f ms %6.1f ms %8.1f MB %6.0f MB\n", when.c_str(), waits[waits.size() / 2],
                waits[waits.size() * 99 / 100], waits.back(), static_cast<double>(size) / 1e6,
                server.megabytes());
    std::fflush(stdout);
  };
  std::puts("            usual save  1 in 100   slowest   database    memory");
  tell("alone", 10);
  for (auto& one : strangers) tell(one.name, 10, startProcesses(1, [&] { attackForever(one, server.port); }));
  for (auto& attack : dearest) {
    const auto live = [&] {
      Crowd(attack.lines, 1, connection, server.port).sendForever(attack.sessions, attack.next);
    };
    tell(attack.name, 10, startProcesses(1, live));
  }
  const Processes sessions = startProcesses(lines, [&] {
    for (Client one = playerOn(server.port, connection, 1);;) one.logIn();
  });
  Client buyer = playerOn(server.port, connection, 2);
  answerOf(buyer, requests::Login{});
  buyer.send(buyer.request(requests::JoinBossHunt{.EventId = hunt}));
  const Processes cards = startProcesses(lines, [&] {
    Client one(sendFunctionFor(server.port), connection);
    one.session = buyer.session;
    const std::string line = std::to_string(getpid()) + "-";
    for (int i = 0;; ++i) {
      one.send(one.request(requests::BuyVendorBuff{.BuffType = 2}, line + std::to_string(i)));
      for (int claims = 0; claims < 10; ++claims)
        one.send(
            one.request(requests::ClaimRewards{}, line + std::to_string(i) + "-" + std::to_string(claims)));
    }
  });
  for (int passed = 0; passed < seconds; passed += 60)
    tell(std::to_string(passed / 60 + 1) + " min", std::min(seconds - passed, 60));
}

// ---- Measuring a server that has run for a year

constexpr int yearsAccounts = 100'000, playADay = 3000, questionsAnHour = 680;

void createYearOldDatabase(const std::filesystem::path& home, const online::ConnectionConfig& connection,
                           double time) {
  constexpr int day = 86400, hunts = 52, hunters = 6000, chests = 400'000, deedsADay = 140 * playADay;
  fill(home, connection, yearsAccounts);
  server::Database database(home / "server.sqlite");
  // Without these indexes the rows are inserted much faster. The next start of the server creates them again.
  database.runScript("DROP INDEX asked_by_time; DROP INDEX deeds_by_time; DROP INDEX deeds_with_answers;");
  server::Transaction all(database);
  const auto now = static_cast<int64_t>(time);
  const auto add = [&](int count, const std::string& rows, auto... values) {
    database.run("WITH RECURSIVE n(i) AS (SELECT 0 UNION ALL SELECT i + 1 FROM n WHERE i < ?) INSERT " + rows,
                 count - 1, values...);
  };
  add(7 * questionsAnHour * playADay,
      "INTO asked SELECT randomblob(16) AS hash, ? - i % ? FROM n ORDER BY hash", now, 7 * day);
  add(30 * deedsADay,
      "INTO deeds SELECT randomblob(16) AS hash, ? - i % ?, CASE WHEN i % ? < ? THEN randomblob(300) ELSE "
      "x'00' END FROM n ORDER BY hash",
      now, 30 * day, 30 * day, day);
  add(hunts * hunters, "OR IGNORE INTO hunters SELECT 1 + i / ?, 1 + i * 7919 % ?, i * 31 % 200, ? FROM n",
      hunters, yearsAccounts, server::Bytes{toMessagePack(online::EventUserStateData{.EventID = 1})});
  const online::RemoteRewardData chest{.CurrencySquadStatsEnemyCount = 30,
                                       .Source = data::RewardSourceType::Boss};
  add(chests, "INTO rewards (account, hash, reward) SELECT 1 + i % ?, 'year-' || i, ? FROM n", yearsAccounts,
      server::Bytes{toMessagePack(chest)});
  all.commit();
}

struct Waited {
  char what[40];
  double at, seconds;
};

// Logs in as a random player, sends requests as the game does, and after a while goes on as another player.
void playAsRandomPlayers(int port, const online::ConnectionConfig& connection,
                         const std::function<double()>& time, int resultPipe) {
  constexpr double visit = 600, pause = 3600.0 / questionsAnHour;
  Random dice(static_cast<uint64_t>(getpid()));
  const auto timed = [&](std::string_view what, const auto& ask) {
    const double at = utc();
    const auto asked = Clock::now();
    ask();
    Waited waited{.what = {}, .at = at, .seconds = Seconds(Clock::now() - asked).count()};
    what.copy(waited.what, sizeof waited.what - 1);
    (void)!write(resultPipe, &waited, sizeof waited);
  };
  for (int count = 0;;) {
    usleep(static_cast<useconds_t>(1e6 * dice.fraction() * 2 * pause));
    Client player(sendFunctionFor(port), connection);
    player.secret = secretOf(dice.whole(1, yearsAccounts + 1));
    const auto ask = [&](const auto& request) {
      const std::string deed = std::to_string(getpid()) + "-" + std::to_string(++count);
      timed(request.endpoint.path, [&] { player.send(player.request(request, deed)); });
    };
    online::RemotePlayerData profile;
    const auto logIn = [&] {
      timed("/user/login/login", [&] { player.logIn(); });
      timed("/zqt/user/login", [&] { profile = answerOf(player, requests::Login{}).PlayerData; });
    };
    logIn();
    std::optional<int> hunt;
    if (dice.whole(0, 4) == 0) {
      hunt = huntIdAt(time());
      ask(requests::JoinBossHunt{.EventId = *hunt});
      logIn();
    }
    for (const double end = utc() + 2 * visit * dice.fraction(); utc() < end;) {
      usleep(static_cast<useconds_t>(1e6 * dice.fraction() * 2 * pause));
      ++profile.Items.XPPotions;
      const int what = dice.whole(0, questionsAnHour);
      if (what < 390)
        ask(requests::Save{.Profile = {profile}, .EventId = hunt});
      else if (what < 460)
        ask(requests::CompleteFloor{});
      else if (what < 510)
        ask(requests::ClaimPotion{3, 1});
      else if (what < 530)
        ask(requests::ClaimRewards{{FreeText("none")}});
      else if (what < 600)
        ask(requests::FetchEventData{});
      else
        ask(requests::GetUnclaimedRewards{});
    }
  }
}

// Measures a server whose database has grown for a year. In the middle of the measurement, a new day and a
// new hunt begin.
void measureYearOldServer(int minutes, int players) {
  const Home home;
  auto connection = online::connectionWithNewKeys("http://127.0.0.1");
  const double now = utc(), turn = firstHunt + aWeek * huntIdAt(now), ahead = turn - 30 * minutes - now;
  const auto time = [ahead] { return utc() + ahead; };
  createYearOldDatabase(home.folder, connection, time());
  for (const char* start : {"first start", "start"}) {
    const auto asked = Clock::now();
    const ServerProcess server(home.folder, connection, time);
    const double started = Seconds(Clock::now() - asked).count();
    playerOn(server.port, connection, 1);
    std::printf("%-12s %6.1f s, first login %.0f ms after it\n", start, started,
                1000 * (Seconds(Clock::now() - asked).count() - started));
    std::fflush(stdout);
  }
  const ServerProcess server(home.folder, connection, time, 60 * (minutes + 2));
  int line[2];
  if (pipe(line) != 0) throw std::runtime_error("no pipe");
  const Processes all =
      startProcesses(players, [&] { playAsRandomPlayers(server.port, connection, time, line[1]); });
  std::vector<Waited> waits;
  for (const double begun = utc(), end = begun + 60 * minutes; utc() < end;) {
    pollfd news{line[0], POLLIN, 0};
    Waited waited;
    if (poll(&news, 1, 1000) > 0 && read(line[0], &waited, sizeof waited) == sizeof waited) {
      waited.at -= begun;
      waits.push_back(waited);
    }
  }
  if (waits.empty())
    throw std::runtime_error("the server has answered no request in " + std::to_string(minutes) + " minutes");
  std::ranges::sort(waits, {}, &Waited::seconds);
  const auto at = [&](double share) { return 1000 * waits[size_t(share * double(waits.size()))].seconds; };
  std::printf("%zu answers: usually %.1f ms, 1 in 100 %.1f, 1 in 1,000 %.1f, slowest %.1f\n", waits.size(),
              at(0.5), at(0.99), at(0.999), 1000 * waits.back().seconds);
  for (size_t i = waits.size(); i > 0 && i + 20 > waits.size(); --i) {
    const Waited& one = waits[i - 1];
    std::printf("%8.1f ms %s after %.0f s\n", 1000 * one.seconds, one.what, one.at);
  }
}
}  // namespace

// ---- Choosing what to measure

int main(int count, char** said) try {
  Words words(count, said, usage);
  rlimit files{};
  getrlimit(RLIMIT_NOFILE, &files);
  files.rlim_cur = files.rlim_max;
  setrlimit(RLIMIT_NOFILE, &files);

  if (words.takeIfNext("greedy")) {
    const int seconds = words.number(600);
    words.end();
    measureSavesUnderAttack(seconds);
    return 0;
  }
  if (words.takeIfNext("year")) {
    const int minutes = words.number(60), players = words.number(125);
    words.end();
    measureYearOldServer(minutes, players);
    return 0;
  }
  const int onlyPlayers = words.number(0), onlyAccounts = words.number(0);
  words.end();
  const std::vector<int> players = onlyPlayers > 0 ? std::vector{onlyPlayers} : std::vector{10, 100, 1000};
  const std::vector<int> accounts =
      onlyAccounts > 0 ? std::vector{onlyAccounts} : std::vector{100, 10'000, 100'000};
  std::puts(
      "players accounts   all in      logins, slowest      saves, slowest      deeds, slowest   (a second)");
  for (const int known : accounts) {
    Home home;
    const auto connection = online::connectionWithNewKeys("http://127.0.0.1");
    fill(home.folder, connection, known);
    for (const int at : players) {
      if (at <= known) measureServerLoad(at, home, connection, known);
    }
  }
  if (count == 1) measureDatabaseGrowth();
} catch (const std::exception& e) {
  std::fprintf(stderr, "%s\n", e.what());
  return 1;
}
