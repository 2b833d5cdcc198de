#include "engine/system/http.h"

#include <arpa/inet.h>
#include <atomic>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

#include "engine/system/address.h"

namespace {
// A server on this device, for one connection at a time. answerTo() chooses the answer by the request's path.
class Server {
 public:
  Server() {
    sockaddr_in address{
        .sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
    socklen_t size = sizeof address;
    bind(m_socket, reinterpret_cast<sockaddr*>(&address), size);
    listen(m_socket, 16);
    getsockname(m_socket, reinterpret_cast<sockaddr*>(&address), &size);
    url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
    // Start the thread last: it accepts connections, so the socket must already listen.
    m_thread = std::thread(&Server::run, this);
  }
  ~Server() {
    shutdown(m_socket, SHUT_RDWR);
    m_thread.join();
    close(m_socket);
  }
  std::string url;
  std::atomic<int> requests = 0;

 private:
  void run() {
    for (int client; (client = accept(m_socket, nullptr, nullptr)) >= 0;) {
      const std::string answer = answerTo(read(client));
      for (size_t sent = 0; sent < answer.size();) {
        const ssize_t now = send(client, answer.data() + sent, answer.size() - sent, MSG_NOSIGNAL);
        if (now < 0) break;
        sent += now;
      }
      if (answer.empty()) {  // no answer: keep the connection open until the client gives up
        char rest;
        while (recv(client, &rest, 1, 0) > 0) {
        }
      }
      close(client);
    }
  }
  std::string read(int client) {
    std::string request;
    size_t end = request.npos, body = 0;
    while (end == request.npos || request.size() < end + 4 + body) {
      char part[4096];
      const ssize_t got = recv(client, part, sizeof part, 0);
      if (got <= 0) break;
      request.append(part, got);
      if (end == request.npos && (end = request.find("\r\n\r\n")) != request.npos) {
        const size_t length = request.find("Content-Length: ");
        if (length < end) body = std::stoul(request.substr(length + 16));
      }
    }
    ++requests;
    return request;
  }
  static std::string answerTo(const std::string& request) {
    const size_t start = request.find(' ') + 1;
    const std::string path = request.substr(start, request.find(' ', start) - start);
    const auto answer = [](const std::string& status, const std::string& headers, const std::string& body) {
      return "HTTP/1.1 " + status + "\r\n" + headers + "Content-Length: " + std::to_string(body.size()) +
             "\r\n\r\n" + body;
    };
    if (path == "/moved") return answer("302 Found", "Location: /other\r\nX-Old: 1\r\n", "gone");
    if (path == "/cut") return "HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf";
    if (path == "/garbage") return "this is no HTTP\r\n\r\n";
    if (path == "/silent") return "";
    return answer(path == "/missing" ? "404 Not Found" : "200 OK", "Content-Type: text/plain\r\n", request);
  }
  int m_socket = socket(AF_INET, SOCK_STREAM, 0);
  std::thread m_thread;
};

const HttpResponse& finish(HttpCall& call) {
  while (!call.done()) updateHttp(std::chrono::milliseconds(100));
  return call.response();
}
}  // namespace

TEST(Http, SplitsUrlsThatContainOtherUrls) {
  constexpr struct {
    std::string_view address, asked, path;
    bool isOnThisDevice = false;
  } all[] = {{"http://a.example:80/b/c?d=http://e/f#g", "/b/c?d=http://e/f#g", "/b/c"},
             {"/b?c=http://d/e", "/b?c=http://d/e", "/b"},
             {"//b/c", "//b/c", "//b/c"},
             {"http://a.example?b=/c", "?b=/c", "/"},
             {"http://localhost", "", "/", true},
             {"https://127.1:8610/b", "/b", "/b", true},
             {"http://[::1]:8610/b", "/b", "/b", true},
             {"http://127.0.0.1.example/b", "/b", "/b"},
             {"http://localhost.example:80", "", "/"}};
  for (auto& one : all) {
    EXPECT_EQ(requestTarget(one.address), one.asked) << one.address;
    EXPECT_EQ(pathOf(one.address), one.path) << one.address;
    EXPECT_EQ(isOnThisDevice(one.address), one.isOnThisDevice) << one.address;
  }
}

TEST(Http, EscapesTheArgumentsOfAUrl) {
  EXPECT_EQ(urlQuery({}), "");
  EXPECT_EQ(urlQuery({{"a", 1}, {"b", "x&y=2"}}), "?a=1&b=x%26y%3D2");
}

TEST(Http, SendsRequestsAndReturnsStatusHeadersAndBody) {
  Server server;
  HttpCall post({.address = server.url + "/a b/é?x=1",
                 .method = "POST",
                 .headers = {{"rhash", "ab"}, {"none", ""}},
                 .body = "{\"a\":\"é\"}"});
  const HttpResponse& response = finish(post);
  EXPECT_EQ(response.error, "");
  EXPECT_EQ(response.status, 200);
  EXPECT_EQ(response.header("content-TYPE"), "text/plain");
  EXPECT_TRUE(response.body.starts_with("POST /a%20b/%C3%A9?x=1 HTTP/1.1\r\n")) << response.body;
  for (const char* line : {"\r\nrhash: ab\r\n", "\r\nnone:", "\r\nContent-Length: 10\r\n"}) {
    EXPECT_NE(response.body.find(line), response.body.npos) << line;
  }
  EXPECT_TRUE(response.body.ends_with("\r\n\r\n{\"a\":\"é\"}"));

  HttpCall missing({.address = server.url + "/missing"});
  EXPECT_EQ(finish(missing).status, 404);
  EXPECT_EQ(missing.response().error, "");

  HttpCall moved({.address = server.url + "/moved"});
  EXPECT_TRUE(finish(moved).body.starts_with("GET /other"));
  EXPECT_EQ(moved.response().header("X-Old"), "");
  EXPECT_EQ(unfinishedHttpCalls(), 0);
}

TEST(Http, SendsACallAsSoonAsItIsCreated) {
  Server server;
  const HttpCall call({.address = server.url});
  for (int i = 0; i < 200 && !server.requests; ++i)
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  EXPECT_EQ(server.requests, 1);
}

TEST(Http, ReportsWhyARequestFailed) {
  std::string closed;
  {
    Server server;
    closed = server.url;
    HttpCall cut({.address = server.url + "/cut"});
    EXPECT_NE(finish(cut).error, "");
    EXPECT_EQ(cut.response().status, 200);
    HttpCall garbage({.address = server.url + "/garbage"});
    EXPECT_NE(finish(garbage).error, "");
    HttpCall silent({.address = server.url + "/silent", .timeout = 1});
    EXPECT_NE(finish(silent).error.find("timed out"), std::string::npos) << silent.response().error;
    EXPECT_EQ(silent.response().status, 0);
  }
  HttpCall refused({.address = closed});
  EXPECT_NE(finish(refused).error.find("Failed to connect"), std::string::npos) << refused.response().error;
  HttpCall file({.address = "file:///etc/hostname"});
  EXPECT_NE(finish(file).error, "");
  EXPECT_THROW(HttpCall({.address = closed, .headers = {{"a", "b\r\nc: d"}}}), std::runtime_error);
  EXPECT_EQ(unfinishedHttpCalls(), 0);
}

TEST(Http, AbortsACallThatIsDestroyed) {
  Server server;
  {
    const HttpCall call({.address = server.url + "/silent"});
    EXPECT_FALSE(call.done());
    EXPECT_EQ(unfinishedHttpCalls(), 1);
  }
  EXPECT_EQ(unfinishedHttpCalls(), 0);
  // The server handles one connection at a time. So this request only works if the first connection was
  // closed.
  HttpCall next({.address = server.url});
  EXPECT_EQ(finish(next).status, 200);
}
