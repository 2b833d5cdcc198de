#pragma once
#include "../folder.h"
#include "engine/content/resources.h"
#include "engine/system/files.h"
#include "player.h"
#include "server/server.h"

// Base of tests with a server in this process.
struct ServerTest : testing::Test {
  const TestHome folder;
  online::ConnectionConfig connection = online::connectionWithNewKeys("http://127.0.0.1:8610");
  double utc = 1'800'000'000;  // the server's date, in seconds since 1970
  double time = 0;             // the server's clock for delayed answers, in seconds
  std::map<std::string, std::string> faults;
  std::string log;  // one line per request: path, account and outcome
  std::unique_ptr<server::Server> testServer;
  TestPlayer player{[this](const HttpRequest& request) { return ask(request); }, connection};

  ServerTest() { start(); }

  void start() {
    testServer.reset();
    testServer = std::make_unique<server::Server>(options());
  }
  server::Server::Options options() {
    return {.file = folder / "server.sqlite",
            .connection = connection,
            .utc = [this] { return utc; },
            .faults = faults,
            .seed = 7,
            .log =
                [this](auto path, auto account, auto outcome) {
                  log +=
                      std::string(path) + " " + std::to_string(account) + " " + std::string(outcome) + "\n";
                },
            .time = [this] { return time; }};
  }
  // Ends the server and returns its database, as a backup. Then starts the server again.
  std::string backUp() {
    testServer.reset();
    std::string database = readFile(folder / "server.sqlite");
    start();
    return database;
  }
  // Replaces the database by a backup. Calls `meanwhile` before the server starts again.
  void restore(
      const std::string& backup, const std::function<void()>& meanwhile = [] {}) {
    testServer.reset();
    writeFile(folder / "server.sqlite", backup);
    meanwhile();
    start();
  }
  // Sends a request to the server and returns the answer. The status is 0 if there is no answer.
  HttpResponse ask(const HttpRequest& request) {
    HttpResponse answer;
    testServer->answer(request, [&](HttpResponse response) { answer = std::move(response); });
    return answer;
  }
};
