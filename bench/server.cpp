#include "server/server.h"

#include <unistd.h>

#include "../tests/server/client.h"
#include "bench.h"
#include "engine/content/resources.h"
#include "server/http_server.h"

BENCH(Server) {
  using namespace online;
  server::keepFreedMemory();
  const auto folder = std::filesystem::temp_directory_path() / ("ironpace-bench-" + std::to_string(getpid()));
  const ConnectionConfig connection = connectionWithNewKeys("http://127.0.0.1:8610");
  const server::Server::Options options{.file = folder / "server.sqlite",
                                        .connection = connection,
                                        .utc = [] { return 1'800'000'000; },
                                        .faults = {}};
  measure("its start", 15ms, [&] { server::Server again(options); });
  server::Server home(options);
  const auto answer = [&](const HttpRequest& request, const Reply& reply) { home.answer(request, reply); };
  Client here(
      [&](const HttpRequest& request) {
        HttpResponse response;
        answer(request, [&](HttpResponse r) { response = std::move(r); });
        return response;
      },
      connection);
  server::HttpServer network(server::thisDevice, 0, answer);
  Client elsewhere(
      [&](const HttpRequest& request) {
        HttpCall call(request);
        while (!call.done()) {
          network.update(std::chrono::milliseconds(0));
          updateHttp();
        }
        return call.response();
      },
      connection);
  elsewhere.connection.address = "http://127.0.0.1:" + std::to_string(network.port());

  for (auto [client, road] : {std::pair(&here, " in this process"), {&elsewhere, " over HTTP"}}) {
    client->logIn();
    const auto login = [&] { return client->send(client->request(requests::Login{})).body; };
    const std::string packets = login();
    const auto profile = fromMessagePack<LoginResponseData>(readPackets(packets)[0].record).PlayerData;
    measure("a login" + std::string(road), 600us, login);
    measure("a save" + std::string(road), 400us,
            [&] { client->send(client->request(requests::Save{.Profile = {profile}, .EventId = {}})); });
  }

  // Log in to get a profile, and fill its statistics with about 300 KB of text.
  const std::string packets = here.send(here.request(requests::Login{})).body;
  auto profile = fromMessagePack<LoginResponseData>(readPackets(packets)[0].record).PlayerData;
  Json statistics = Json::Object();
  for (int i = 0; i < 30'000; ++i) statistics[std::to_string(i)] = 0;
  profile.User.LifetimeStats.JsonDump = statistics.text();
  profile.Wallet.PremiumCurrency = 1e9;
  measure("a save with 30,000 statistics", 6ms,
          [&] { here.send(here.request(requests::Save{.Profile = {profile}, .EventId = {}})); });
  measure("a summon with them", 12ms, [&] { here.send(here.request(requests::GetGachaReward{})); });
  measure("the time over HTTP", 80us, [&] { elsewhere.send(elsewhere.request(requests::GetTime{})); });
  std::filesystem::remove_all(folder);
}
