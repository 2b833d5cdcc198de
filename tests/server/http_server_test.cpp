// Tests of the server's HTTP code: its answers over the network, and hostile clients.
#include "server/http_server.h"

#include <arpa/inet.h>
#include <cstring>
#include <ctime>
#include <sys/resource.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

#include "../error_of.h"
#include "home.h"
#include "server/game/profiles.h"
#include "server/http_reader.h"

using namespace online;
using namespace std::chrono_literals;

namespace {
int connectTo(const server::HttpServer& network) {
  const int client = socket(AF_INET, SOCK_STREAM, 0);
  const sockaddr_in address{.sin_family = AF_INET,
                            .sin_port = htons(static_cast<uint16_t>(network.port())),
                            .sin_addr = {htonl(INADDR_LOOPBACK)},
                            .sin_zero = {}};
  connect(client, reinterpret_cast<const sockaddr*>(&address), sizeof address);
  return client;
}

struct HttpServerTest : ServerTest {
  server::HttpServer network{server::thisDevice, 0, [this](const HttpRequest& request, const Reply& reply) {
                               testServer->answer(request, reply);
                             }};

  HttpResponse overNetwork(const HttpRequest& request) {
    HttpCall call(request);
    while (!call.done()) {
      updateHttp();
      network.update(1ms);
      testServer->update();
    }
    return call.response();
  }

  // Sends raw bytes, and returns everything that the server answers.
  std::string raw(const std::string& bytes, bool thenSilent = false) {
    const int client = connectTo(network);
    std::string answer;
    size_t sent = 0;
    for (int quiet = 0; quiet < 20; ++quiet) {
      const ssize_t went =
          send(client, bytes.data() + sent, bytes.size() - sent, MSG_DONTWAIT | MSG_NOSIGNAL);
      if (went > 0) sent += went, quiet = 0;
      // Tell the server that no more bytes will come, unless `thenSilent` asks to keep the connection open.
      if (sent == bytes.size() && !thenSilent) shutdown(client, SHUT_WR), thenSilent = true;
      network.update(1ms);
      char part[4096];
      const ssize_t got = recv(client, part, sizeof part, MSG_DONTWAIT);
      if (got > 0) answer.append(part, got), quiet = 0;
      if (got == 0) break;
    }
    close(client);
    return answer;
  }

  // Plays a fixed series of requests over the given connection, and returns the player's profile at the end.
  RemotePlayerData play(const TestPlayer::SendFunction& sendToServer) {
    TestPlayer visitor(sendToServer, connection);
    visitor.platform("/handshake");
    visitor.logIn();
    visitor.platform("/user/alias", Json::Object{{"alias", "Mo"}});
    RemotePlayerData profile = visitor.profile();
    profile.Wallet.PremiumCurrency = 5000;
    visitor.save(profile);
    for (int i = 0; i < 6; ++i) visitor.ask(requests::CompleteFloor{});
    visitor.ask(requests::GetGachaReward{});
    visitor.ask(requests::GetMultiGachaReward{});
    visitor.ask(requests::RefreshFOMOState{});
    visitor.ask(requests::EnhanceMonster{"dino", 2});
    visitor.refused(requests::EnhanceMonster{"dino", 99});
    RemotePlayerData evening = visitor.profile();
    server::setLastChangeId(evening, online::saveName, "by chance");
    return evening;
  }
};
}  // namespace

TEST_F(HttpServerTest, AnswersAsInTheGamesOwnProcess) {
  const auto inProcess = play([&](const HttpRequest& request) { return ask(request); });
  const std::string logInProcess = std::exchange(log, "");
  testServer.reset();
  for (auto* file : {"server.sqlite", "server.sqlite-wal", "server.sqlite-shm"})
    std::filesystem::remove(folder / file);
  std::filesystem::remove_all(folder / "profiles");
  connection.address = "http://127.0.0.1:" + std::to_string(network.port());
  start();
  const auto byNetwork = play([&](const HttpRequest& request) { return overNetwork(request); });
  EXPECT_EQ(toJson(byNetwork).text(), toJson(inProcess).text());
  EXPECT_EQ(log, logInProcess);
  EXPECT_NE(log.find("/zqt/user/gacha 1 ok\n"), log.npos) << log;
}

TEST_F(HttpServerTest, AnswersInvalidRequestsWithAnErrorOrNothing) {
  const auto status = [&](const std::string& bytes) { return raw(bytes, true).substr(0, 12); };
  EXPECT_EQ(status("hello\r\n\r\n"), "HTTP/1.1 400");
  EXPECT_EQ(status("GET http://x HTTP/1.1\r\n\r\n"), "HTTP/1.1 400");
  EXPECT_EQ(status("GET / HTTP/1.1\r\nno colon\r\n\r\n"), "HTTP/1.1 400");
  for (const char* field : {"Content-Length : 5", "a[]: b", "a: \a", "\ra: b", "Host: a\r\nHost: b"})
    EXPECT_EQ(status("GET / HTTP/1.1\r\n" + std::string(field) + "\r\n\r\n"), "HTTP/1.1 400") << field;
  EXPECT_EQ(status("POST / HTTP/1.1\r\nContent-Length: -1\r\n\r\n"), "HTTP/1.1 400");
  EXPECT_EQ(status("POST / HTTP/1.1\r\nContent-Length: 1\r\nContent-Length: 2\r\n\r\n"), "HTTP/1.1 400");
  EXPECT_EQ(status("POST / HTTP/1.1\r\nContent-Length: 99999999999\r\n\r\n"), "HTTP/1.1 413");
  EXPECT_EQ(status("POST / HTTP/1.1\r\nTransfer-Encoding: chunked\r\n\r\n"), "HTTP/1.1 501");
  EXPECT_EQ(status("HEAD / HTTP/1.1\r\n\r\n"), "HTTP/1.1 501");
  EXPECT_EQ(status("GET /" + std::string(100'000, 'a')), "HTTP/1.1 431");
  std::string fields;
  for (int i = 0; i < 1000; ++i) fields += "a:\r\n";
  EXPECT_EQ(status("GET / HTTP/1.1\r\n" + fields + "\r\n"), "HTTP/1.1 431");
  EXPECT_EQ(status("POST /zqt/user/login HTTP/1.1\r\nContent-Length: 50\r\n\r\nhalf"), "");
  EXPECT_EQ(raw("POST /zqt/user/login HTTP/1.1\r\nContent-Length: 50\r\n\r\nhalf"), "");
  EXPECT_EQ(status("GET /zqt/time HTTP/1.1\r\n\r\nGET /zqt/time HTTP/1.1\r\n\r\n"), "HTTP/1.1 500")
      << "a request without a signature must fail";
  for (const char* hidden : {"GET /x?u=http://a/zqt/admin/user/get HTTP/1.0\r\n\r\n",
                             "GET /x HTTP/1.1\r\nHost: a/zqt/admin/user/get#\r\n\r\n"})
    EXPECT_EQ(status(hidden), "HTTP/1.1 200")
        << "there is no /x, and the server must not look for a credential: " << hidden;
  const std::string two =
      raw("GET /zqt/x HTTP/1.1\r\n\r\nGET /zqt/x HTTP/1.1\r\nConnection: close\r\n\r\n", true);
  EXPECT_NE(two.find("HTTP/1.1", 10), two.npos);
  EXPECT_NE(two.find("Connection: close"), two.npos);
  EXPECT_THROW(server::HttpServer(server::thisDevice, network.port(), {}), std::runtime_error);
}

TEST(HttpServer, SaysWhyAPortCannotBeOpened) {
  const server::HttpServer first(server::thisDevice, 0, {});
  const std::string taken = errorOf([&] { server::HttpServer(server::thisDevice, first.port(), {}); }),
                    foreign = errorOf([] { server::HttpServer("no address", 0, {}); });
  EXPECT_NE(taken.find(std::strerror(EADDRINUSE)), taken.npos) << taken;
  EXPECT_NE(foreign.find(std::strerror(EADDRNOTAVAIL)), foreign.npos) << foreign;
}

TEST(HttpServer, ListensOnIpv4AndIpv6) {
  server::HttpServer network(server::everybody, 0,
                             [](const HttpRequest&, const Reply& reply) { reply({.status = 200}); });
  for (const char* number : {"127.0.0.1", "[::1]"}) {
    HttpCall call({.address = "http://" + std::string(number) + ":" + std::to_string(network.port())});
    while (!call.done()) updateHttp(), network.update(1ms);
    EXPECT_EQ(call.response().status, 200) << number << ": " << call.response().error;
  }
}

TEST(HttpReader, ReadsRequestsByteByByteAndFreesItsMemory) {
  std::string requests = "POST /a HTTP/1.1\r\nContent-Length: 4\r\n\r\n\r\n\r\nPOST /b HTTP/1.1\r\n";
  for (int i = 0; i < 90; ++i) requests += "a:\r\n";
  requests += "Content-Length: 9000\r\n\r\n" + std::string(9000, 'b');
  server::HttpReader reader;
  std::string read;
  size_t room = 0;
  for (const char byte : requests) {
    reader.add({&byte, 1});
    room = std::max(room, reader.memoryUsed());
    if (const auto request = reader.next()) read += request->address + request->body.substr(0, 4);
  }
  EXPECT_EQ(read, "/a\r\n\r\n/bbbbb");
  EXPECT_GT(room, 9000 + 90 * sizeof(HttpHeaders::value_type));
  EXPECT_LT(reader.memoryUsed(), 100);
}

// A client that does not read its answers must not get more of them. They would fill the server's memory.
TEST(HttpServer, SendsNoMoreToAClientThatDoesNotRead) {
  constexpr size_t size = 8 << 20;  // bytes of an answer: more than the network can buffer
  int answers = 0;
  server::HttpServer network(server::thisDevice, 0, [&](const HttpRequest&, const Reply& reply) {
    ++answers;
    reply({.status = 200, .headers = {}, .body = std::string(size, 'x'), .error = {}});
  });
  const int client = connectTo(network);
  const std::string three = "GET /a HTTP/1.1\r\n\r\nGET /b HTTP/1.1\r\n\r\nGET /c HTTP/1.1\r\n\r\n";
  ASSERT_EQ(send(client, three.data(), three.size(), 0), std::ssize(three));
  for (int i = 0; i < 20; ++i) network.update(0ms);
  EXPECT_EQ(answers, 1);

  std::vector<char> part(1 << 20);
  size_t got = 0;
  for (int quiet = 0; got < 3 * size && quiet < 1000; ++quiet) {
    network.update(1ms);
    const ssize_t came = recv(client, part.data(), part.size(), MSG_DONTWAIT);
    if (came > 0) got += came, quiet = 0;
  }
  close(client);
  EXPECT_GE(got, 3 * size);
  EXPECT_EQ(answers, 3);
}

// Clients that never complete their requests must not fill the server's memory.
TEST(HttpServer, LimitsTheMemoryOfUnfinishedRequests) {
  server::HttpServer network(server::thisDevice, 0,
                             [](const HttpRequest&, const Reply& reply) { reply({.status = 200}); });
  const std::string half = "POST / HTTP/1.1\r\nContent-Length: 500000\r\n\r\n" + std::string(270'000, 'x');
  std::vector<int> lines;
  for (int i = 0; i < 520; ++i) {
    lines.push_back(connectTo(network));
    for (size_t sent = 0; sent < half.size(); network.update(0ms)) {
      const ssize_t went =
          send(lines.back(), half.data() + sent, half.size() - sent, MSG_DONTWAIT | MSG_NOSIGNAL);
      if (went > 0) sent += went;
    }
  }
  const int other = connectTo(network);
  send(other, "GET / HTTP/1.1\r\n\r\n", 18, 0);
  for (int i = 0; i < 5; ++i) network.update(1ms);
  char answer[100];
  EXPECT_GT(recv(other, answer, sizeof answer, MSG_DONTWAIT), 0);
  for (const int line : lines) close(line);
  close(other);
}

// Exits with code 0 if the server answers new clients while others send nothing, or request much and read
// nothing.
void serveBesideGreedyClients() {
  constexpr int places = 8;
  const rlimit files{.rlim_cur = 100 + places, .rlim_max = 100 + places};
  setrlimit(RLIMIT_NOFILE, &files);
  server::HttpServer network(server::thisDevice, 0, [&](const HttpRequest& request, const Reply& reply) {
    const size_t size = request.address == "/much" ? 8 << 20 : 1;
    reply({.status = 200, .headers = {}, .body = std::string(size, 'x'), .error = {}});
  });
  const auto ask = [&](int client, const std::string& question) {
    send(client, question.data(), question.size(), MSG_NOSIGNAL);
    for (int i = 0; i < 4; ++i) network.update(1ms);
  };
  const auto isServed = [&](int client) {
    ask(client, "GET /little HTTP/1.1\r\n\r\n");
    char answer[1000];
    return recv(client, answer, sizeof answer, MSG_DONTWAIT) > 0;
  };
  const std::string much = "GET /much HTTP/1.1\r\n\r\n";
  for (int i = 0; i < places; ++i) ask(connectTo(network), i % 2 ? much : "");
  for (int i = 0; i < 200; ++i) network.update(1ms);  // sends answers until the network's buffers are full
  const int one = connectTo(network), other = connectTo(network);
  bool areServed = isServed(one) && isServed(other);
  for (int i = 0; i < places - 2; ++i) ask(connectTo(network), much);
  areServed &= isServed(one) && isServed(other);

  const int slow = connectTo(network);
  ask(slow, "GET /lit");
  for (int i = 0; i < 3 * places; ++i) ask(connectTo(network), "");
  ask(slow, "tle HTTP/1.1\r\n\r\n");
  char answer[1000];
  areServed &= recv(slow, answer, sizeof answer, MSG_DONTWAIT) > 0;
  std::exit(areServed ? 0 : 1);
}
TEST(HttpServer, ServesNewClientsBesideGreedyAndSilentOnes) {
  // Start a new process: a forked one would wait at its end for threads that only its parent has.
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  EXPECT_EXIT(serveBesideGreedyClients(), testing::ExitedWithCode(0), "");
}

std::vector<int> connectClients(server::HttpServer& network, int count) {
  std::vector<int> clients;
  for (int i = 0; i < count; ++i) clients.push_back(connectTo(network));
  for (int i = 0; i < 5; ++i) network.update(1ms);
  return clients;
}
void ask(int client, const std::string& path) {
  const std::string question = "GET " + path + " HTTP/1.1\r\n\r\n";
  send(client, question.data(), question.size(), 0);
}

// Keeps the processor busy. Sleeping is not enough, because the server measures processor time.
void useProcessor(std::chrono::milliseconds time) {
  const auto now = [] {
    timespec spent{};  // processor time of this thread
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &spent);
    return std::chrono::seconds(spent.tv_sec) + std::chrono::nanoseconds(spent.tv_nsec);
  };
  for (const auto end = now() + time; now() < end;) {
  }
}

TEST(HttpServer, AnswersABusyAccountAfterAllOthers) {
  int ofGreedy = 0, ofOthers = 0;
  server::HttpServer network(
      server::thisDevice, 0,
      [&](const HttpRequest& request, const Reply& reply) {
        const bool isGreedy = request.address == "/much";
        if (isGreedy) useProcessor(20ms);
        ++(isGreedy ? ofGreedy : ofOthers);
        reply({.status = 200, .headers = {}, .body = {}, .error = {}});
      },
      [](auto& requests) { requests(); }, [](auto& request) { return request.address == "/much"; });
  const std::vector<int> clients = connectClients(network, 21);
  const auto allAsk = [&] {
    for (int i = 0; i < 20; ++i) ask(clients[size_t(i)], "/much");
  };
  const auto untilGreedyHas = [&](int answers) {
    for (int i = 0; i < 1000 && ofGreedy < answers; ++i) network.update(1ms);
  };
  allAsk();
  untilGreedyHas(20);
  for (int i = 0; i < 5; ++i) network.update(1ms);
  for (const int client : clients) {
    char answer[1000];
    (void)!recv(client, answer, sizeof answer, MSG_DONTWAIT);
  }
  allAsk();
  ask(clients.back(), "/little");
  network.update(1ms);
  EXPECT_EQ(ofOthers, 1);
  // The busy account has had 20 answers, and waits for 20 more. On a slow machine, the server may answer a
  // few of these before it receives the other account's request.
  EXPECT_LE(ofGreedy, 25);
  untilGreedyHas(40);
  for (const int client : clients) close(client);
  EXPECT_EQ(ofGreedy, 40) << "the busy account must be answered too";
}

TEST(HttpServer, AnswersPlayersBeforeStrangers) {
  int ofStrangers = 0, ofPlayers = 0;
  server::HttpServer network(
      server::thisDevice, 0,
      [&](const HttpRequest& request, const Reply& reply) {
        if (request.address == "/player") {
          ++ofPlayers;
        } else {
          useProcessor(20ms);
          ++ofStrangers;
        }
        reply({.status = 200, .headers = {}, .body = {}, .error = {}});
      },
      [](auto& requests) { requests(); }, [](auto& request) { return request.address == "/player"; });
  const std::vector<int> clients = connectClients(network, 31);
  for (int i = 0; i < 30; ++i) ask(clients[size_t(i)], "/stranger");
  network.update(1ms);
  ask(clients.back(), "/player");
  network.update(1ms);
  EXPECT_EQ(ofPlayers, 1);
  EXPECT_LT(ofStrangers, 30);
  for (int i = 0; i < 100 && ofStrangers < 30; ++i) network.update(1ms);
  EXPECT_EQ(ofStrangers, 30);
  for (const int client : clients) close(client);
}

// The fourth client has used less processor time than the other three, so the server must answer it first.
TEST(HttpServer, AnswersOthersBeforeSeveralBusyAccounts) {
  int ofMany = 0, ofOther = 0;
  server::HttpServer network(
      server::thisDevice, 0,
      [&](const HttpRequest& request, const Reply& reply) {
        const bool isOther = request.address == "/100";
        if (isOther)
          // This answer takes long, but uses hardly any processor time. Only processor time must count as
          // work of an account.
          std::this_thread::sleep_for(100ms);
        else
          useProcessor(60ms);
        ++(isOther ? ofOther : ofMany);
        reply({.status = 200, .headers = {}, .body = {}, .error = {}});
      },
      [](auto& requests) { requests(); }, [](auto& request) { return std::stoi(request.address.substr(1)); });
  const std::vector<int> clients = connectClients(network, 4);
  const auto allAsk = [&] {
    for (int i = 0; i < 3; ++i) ask(clients[size_t(i)], "/" + std::to_string(i + 1));
    ask(clients.back(), "/100");
  };
  const auto untilAllHave = [&](int answers) {
    for (int i = 0; i < 100 && ofMany + ofOther < answers; ++i) network.update(1ms);
    EXPECT_EQ(ofMany + ofOther, answers);
    for (int i = 0; i < 5; ++i) network.update(1ms);  // enough time to send the answers
  };
  allAsk();
  untilAllHave(4);
  allAsk();
  network.update(1ms);
  EXPECT_EQ(ofOther, 2);
  EXPECT_LT(ofMany, 6) << "the other client must not wait until all are answered";
  untilAllHave(8);
  for (const int client : clients) close(client);
}

TEST(HttpServer, ClosesTheConnectionsOfAnswersThatFail) {
  int answers = 0;
  server::HttpServer network(server::thisDevice, 0, [&](const HttpRequest&, const Reply& reply) {
    if (++answers == 2) throw std::bad_alloc();
    reply({.status = 200, .headers = {}, .body = {}, .error = {}});
  });
  const std::vector<int> clients = connectClients(network, 3);
  for (const int client : clients) ask(client, "/");
  for (int i = 0; i < 5; ++i) network.update(1ms);
  for (const int client : clients) {
    char byte = 0;
    EXPECT_EQ(recv(client, &byte, 1, MSG_DONTWAIT), 0) << "the server must close the connection";
    close(client);
  }
  EXPECT_EQ(loggedErrors("Changes cannot be stored"), 1);
}

TEST_F(HttpServerTest, DoesNotConfirmWhatCouldNotBeStored) {
  server::HttpServer full(
      server::thisDevice, 0,
      [this](const HttpRequest& request, const Reply& reply) { testServer->answer(request, reply); },
      [](auto& requests) {
        requests();
        throw std::runtime_error("the disk is full");
      });
  const int client = connectTo(full);
  const std::string question = "GET /zqt/time HTTP/1.1\r\n\r\n";
  ASSERT_EQ(send(client, question.data(), question.size(), 0), std::ssize(question));
  char byte = 0;
  ssize_t got = -1;
  for (int i = 0; i < 1000 && got < 0; ++i) {
    full.update(1ms);
    got = recv(client, &byte, 1, MSG_DONTWAIT);
  }
  close(client);
  EXPECT_EQ(got, 0) << "the server must close the connection";
  EXPECT_EQ(loggedErrors("Changes cannot be stored: the disk is full"), 1);
}
