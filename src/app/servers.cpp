#include "app/servers.h"

#include <cstdio>
#include <cstring>

#include "engine/formats/cryptography.h"
#include "engine/loop/trace.h"
#include "engine/system/files.h"
#include "server/http_server.h"
#include "server/server.h"

namespace {
bool isAddress(const std::string& text) { return text.find("://") != text.npos; }

// Another server is known by its connection file, or by its address if it has the keys of this installation.
online::Connection connectionTo(const std::string& server) {
  if (server.empty()) return online::homeConnection();
  if (!isAddress(server)) return online::readConnection(server);
  online::Connection connection = online::homeConnection();
  connection.address = server.substr(0, server.find_last_not_of('/') + 1);
  return connection;
}

uint64_t unknownSeed() {
  uint64_t seed = 0;
  std::memcpy(&seed, randomBytes(sizeof seed).data(), sizeof seed);
  return seed;
}

void traceRequest(std::string_view path, int64_t account, std::string_view outcome) {
  trace("Served", {{"path", path}, {"account", account}, {"outcome", outcome}});
}

std::unique_ptr<server::Server> homeServer(const Options& options, const Clock& clock,
                                           const online::Connection& connection) {
  return std::make_unique<server::Server>(
      server::Server::Options{.file = homeFolder() / "server.sqlite",
                              .connection = connection,
                              .utc = [&clock] { return clock.utc; },
                              .faults = options.faults,
                              .seed = options.repeatable() ? options.seed.value_or(0) : unknownSeed(),
                              .log = options.serve ? traceRequest : nullptr});
}

// "http://127.0.0.1:8610", "127.0.0.1:8610", or just the port of this device.
online::Connection connectionToOffer(const std::string& asked) {
  online::Connection connection = online::homeConnection();
  if (asked.empty()) return connection;
  const bool hasHost = asked.find(':') != asked.npos;
  connection.address = isAddress(asked) ? asked : (hasHost ? "http://" : "http://127.0.0.1:") + asked;
  online::writeConnection(connection, homeFolder() / "connection.json");
  return connection;
}

struct Place {
  bool onlyThisDevice;
  int port;
};
Place placeOf(const std::string& address) {
  const std::string host = address.substr(address.find("://") + 3);
  const size_t colon = host.find(':');
  const int port = colon == host.npos ? 80 : std::atoi(host.c_str() + colon + 1);
  if (port < 1 || port > 65535) throw OptionError("the address " + address + " has no port");
  return {host.starts_with("127.") || host.starts_with("localhost"), port};
}

double systemTime() {
  return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
}
}  // namespace

Servers::Servers(const Options& options, const Clock& clock) : connection(connectionTo(options.server)) {
  if (!options.server.empty()) {
    if (!options.faults.empty()) throw OptionError("--fault is said to the server that --serve starts");
    return;
  }
  m_home = homeServer(options, clock, connection);
  transport =
      online::Transport([home = m_home.get()](const HttpRequest& request,
                                              const online::Reply& reply) { home->answer(request, reply); },
                        connection.address);
}
Servers::~Servers() = default;

void Servers::update() {
  if (m_home) m_home->update();
  transport.update();
}

int serve(const Options& options) {
  using namespace std::chrono_literals;
  const double ahead = options.utc ? *options.utc - systemTime() : 0;
  Clock clock{.utc = systemTime() + ahead};
  const double start = clock.utc;
  if (!options.trace.empty()) openTrace(options.trace, clock);

  const online::Connection connection = connectionToOffer(*options.serve);
  const auto home = homeServer(options, clock, connection);
  const auto [onlyThisDevice, port] = placeOf(connection.address);
  server::HttpServer network(
      onlyThisDevice, port,
      [&](const HttpRequest& request, const online::Reply& reply) { home->answer(request, reply); });
  std::printf("Serving at %s\nClients elsewhere are given %s\n", connection.address.c_str(),
              (homeFolder() / "connection.json").c_str());
  std::fflush(stdout);
  while (options.seconds <= 0 || clock.unscaledTime < options.seconds) {
    network.update(100ms);
    clock.utc = systemTime() + ahead;
    clock.time = clock.unscaledTime = clock.utc - start;
    home->update();
  }
  return 0;
}
