#include "app/servers.h"

#include <charconv>
#include <cstdio>
#include <cstring>

#include "app/home_lock.h"
#include "engine/formats/cryptography.h"
#include "engine/formats/dates.h"
#include "engine/loop/trace.h"
#include "engine/system/dated_log.h"
#include "engine/system/ending.h"
#include "engine/system/files.h"
#include "engine/system/log.h"
#include "server/beside_game.h"
#include "server/http_server.h"

namespace {
bool isAddress(const std::string& text) { return text.find("://") != text.npos; }

// `server` is a connection file or the address of a server. Empty: the local server.
online::ConnectionConfig connectionTo(const std::string& server) {
  if (server.empty()) return online::readOrCreateConnectionFile();
  if (!isAddress(server)) return online::readConnection(server);
  // The address of a server contains no keys. Use those in this game's own connection file: the server must
  // have the same keys.
  online::ConnectionConfig connection = online::readOrCreateConnectionFile();
  connection.address = server.substr(0, server.find_last_not_of('/') + 1);
  return connection;
}

uint64_t randomSeed() {
  uint64_t seed = 0;
  std::memcpy(&seed, randomBytes(sizeof seed).data(), sizeof seed);
  return seed;
}

server::Server::Options localServerOptions(const Options& options, const Clock& clock,
                                           const online::ConnectionConfig& connection,
                                           online::Transport::Time time,
                                           decltype(server::Server::Options::log) log = {}) {
  return {.file = homeFolder() / "server.sqlite",
          .connection = connection,
          .utc = [&clock] { return clock.utc; },
          .faults = options.faults,
          .seed = options.isRunRepeatable() ? options.seed.value_or(0) : randomSeed(),
          .log = std::move(log),
          .time = std::move(time)};
}

constexpr int usualPort = 8610;

// Where a server can be reached.
struct Place {
  // Games connect to `address`. The server listens on `listenAddress` (empty: all IP addresses) and `port`.
  std::string address, listenAddress;
  int port;
};

// Whether the text can be an IP address, such as [::1], or the name of a host in its ASCII form.
bool isHost(const std::string& text) {
  const std::string_view marks = text.starts_with('[') && text.ends_with(']') ? "[:.]" : ".-_";
  const auto fits = [marks](unsigned char c) { return std::isalnum(c) || marks.find(c) != marks.npos; };
  return !text.empty() && std::ranges::all_of(text, fits);
}

// Reads the address after --serve. A number alone is a port of this device.
Place parseServerAddress(const std::string& asked) {
  const bool isPort = asked.find_first_not_of("0123456789") == asked.npos;
  std::string address = isAddress(asked) ? asked : (isPort ? "http://127.0.0.1:" : "http://") + asked;
  address.resize(address.find_last_not_of('/') + 1);
  const bool isEncrypted = address.starts_with("https://");
  const std::string place = address.substr(address.find("://") + 3);
  const size_t colon = place.find(':', place.starts_with('[') ? place.find(']') : 0);
  const std::string host = place.substr(0, colon);
  if (host == "0.0.0.0" || host == "[::]")
    throw OptionError(
        host +
        " is no address that other machines can reach. Give the name or IP address of this machine: "
        "--serve http://my.name:8610");
  int port = colon == place.npos ? (isEncrypted ? 443 : 80) : 0;
  if (colon != place.npos) std::from_chars(place.data() + colon + 1, place.data() + place.size(), port);
  const bool isWhole =
      (colon == place.npos && isAddress(asked)) || place.substr(colon + 1) == std::to_string(port);
  if (!isWhole || port < 1 || port > 65535 || !isHost(host) ||
      !(isEncrypted || address.starts_with("http://")))
    throw OptionError(asked + " is no address of a server, such as http://my.name:8610");
  // A proxy on this machine decrypts the requests, and passes them on to the usual port.
  if (isEncrypted) return {address, server::thisDevice, usualPort};
  if (host == "[::1]") return {address, "::1", port};
  return {address, isOnThisDevice(address) ? server::thisDevice : server::everybody, port};
}

// Throws if the home folder has accounts, but no connection.json with the keys to find them. If only
// server.sqlite is missing, logs an error.
void checkAccountKeysExist() {
  const auto exists = [](const char* file) { return std::filesystem::exists(homeFolder() / file); };
  const bool hasKeys = exists("connection.json") || exists("secrets/connection.json");
  if (!hasKeys && (exists("server.sqlite") || exists("profiles")))
    throw OptionError("connection.json is missing in " + homeFolder().string() +
                      ". Without its keys the accounts there cannot be found: restore it from their backup");
  if (!exists("server.sqlite") && exists("profiles"))
    logError(
        "server.sqlite is missing: players keep their profiles and chests, of which there are copies, but "
        "bans and letters are lost. If you have a backup, stop the server and restore it as docs/running.md "
        "says");
}

// Keeps other servers from using this home folder: they would all write to one database. Throws if one
// already runs with it.
void lockAgainstOtherServers() {
  if (!takeHomeLock("server"))
    throw OptionError("a server runs with " + homeFolder().string() +
                      " already. To run a second one, give it another folder with --home");
}

// Logs refused requests, but only 20 a minute, so that nobody can fill the disk with them.
class RefusalLog {
 public:
  void record(std::string_view path, int64_t account, std::string_view outcome) {
    trace("Served", {{"path", path}, {"account", account}, {"outcome", outcome}});
    if (outcome == "ok" || outcome == "again") return;
    const auto minute = std::chrono::steady_clock::now() - std::chrono::minutes(1);
    if (m_since < minute) beginMinute();
    if (++m_count > maxPerMinute) return;
    std::string line = "refused " + std::string(path) +
                       (account ? " of player " + std::to_string(account) : "") + ": " + std::string(outcome);
    std::ranges::replace_if(
        line, [](unsigned char c) { return c < ' ' || c == 127; }, ' ');
    logInfo(line);
  }

 private:
  // Without this limit, anybody could fill the disk: each refused request would be logged.
  static constexpr int maxPerMinute = 20;

  void beginMinute() {
    if (m_count > maxPerMinute)
      logInfo("refused " + std::to_string(m_count - maxPerMinute) + " more requests in the same minute");
    m_count = 0;
    m_since = std::chrono::steady_clock::now();
  }

  std::chrono::steady_clock::time_point m_since{};
  int m_count = 0;
};
}  // namespace

Servers::Servers(const Options& options, const Clock& clock) : connection(connectionTo(options.server)) {
  if (!options.server.empty()) {
    if (!options.faults.empty())
      throw OptionError(
          "--fault works only in the server's own program: give it to the one that runs with --serve");
    return;
  }
  const auto gameTime = [&clock] { return clock.unscaledTime; };
  m_areLocal = true;
  m_localServer = std::make_unique<server::LocalServer>(
      localServerOptions(options, clock, connection, gameTime),
      options.framesWaitForServer() ? std::launch::deferred : std::launch::async);
  transport = online::Transport(
      [home = m_localServer.get()](const HttpRequest& request, const online::Reply& reply) {
        home->answer(request, reply);
      },
      connection.address, gameTime);
}
Servers::Servers(online::ConnectionConfig place, online::Server answers, const Clock& clock)
    : connection(std::move(place)),
      transport(std::move(answers), connection.address, [&clock] { return clock.unscaledTime; }),
      m_areLocal(true) {}
Servers::~Servers() = default;

void Servers::update() {
  if (m_localServer) m_localServer->update();
  transport.update();
}

int serveUntilStopped(const Options& options) {
  using namespace std::chrono_literals;
  const double ahead = options.utc ? *options.utc - systemTime() : 0;
  Clock clock{.utc = systemTime() + ahead};
  const double start = clock.utc;
  if (!options.trace.empty()) openTrace(options.trace, clock);

  const StopRequest isAskedToEnd;
  server::keepFreedMemory();
  addDatesToLog();
  lockAgainstOtherServers();
  checkAccountKeysExist();
  online::ConnectionConfig connection = online::readOrCreateConnectionFile();
  const auto [address, listenAddress, port] =
      parseServerAddress(options.serve->empty() ? std::string(connection.address) : *options.serve);
  connection.address = address;

  std::unique_ptr<server::Server> home;
  server::HttpServer network(
      listenAddress, port,
      [&](const HttpRequest& request, const online::Reply& reply) { home->answer(request, reply); },
      [&](auto& requests) { home->answerInOneTransaction(requests).get(); },
      [&](auto& request) { return home->accountOfRequest(request); });
  const auto file = homeFolder() / "connection.json";
  // Write the file only after the port is open: games read the file, and then connect to the port.
  online::writeConnection(connection, file);
  // Called only because it also copies connection.json into the folder secrets/.
  online::readOrCreateConnectionFile();
  RefusalLog log;
  home = std::make_unique<server::Server>(localServerOptions(
      options, clock, connection, online::Transport::monotonicSeconds,
      [&log](auto path, auto account, auto outcome) { log.record(path, account, outcome); }));
  std::printf("Serving at %s\n", address.c_str());
  if (address.starts_with("https://"))
    std::printf("The HTTPS proxy must pass its requests on to http://127.0.0.1:%d\n", port);
  if (listenAddress != server::everybody && address.starts_with("http://"))
    std::puts("Only for games on this machine. For others: --serve http://my.name:8610");
  else
    std::printf("Games on other machines need a copy of %s\n", file.c_str());
  std::fflush(stdout);
  logInfo("The server has started at " + address);

  while (!isAskedToEnd && (options.seconds <= 0 || clock.unscaledTime < options.seconds)) {
    network.update(100ms);
    clock.utc = systemTime() + ahead;
    clock.time = clock.unscaledTime = clock.utc - start;
    home->update();
  }
  home.reset();
  logInfo("The server has stopped, and its database is complete");
  return 0;
}
