#pragma once
#include <chrono>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// Returns the path of a URL with or without a host, such as "/a/b"; "/" if there is none.
std::string_view pathOf(std::string_view address);
// Returns path and query, such as "/a/b?x=http://c".
std::string_view requestTarget(std::string_view address);
bool isOnThisDevice(std::string_view address);

using HttpHeaders = std::vector<std::pair<std::string, std::string>>;

struct HttpRequest {
  std::string address;
  std::string method = "GET";  // "GET", or "POST" with a body
  HttpHeaders headers;
  std::string body;
  int timeout = 0;  // seconds until the request fails; 0: no limit once it is connected

  // Returns the value of a header; empty if there is none. The name may be in capital or small letters.
  std::string_view header(std::string_view name) const;
};

struct HttpResponse {
  int status = 0;  // the HTTP status code, such as 200; 0 if no response arrived
  HttpHeaders headers;
  std::string body;
  std::string error;  // why the request failed; empty if the whole response has arrived

  // Returns the value of a header; empty if there is none. The name may be in capital or small letters.
  std::string_view header(std::string_view name) const;
};

// An HTTP request that starts at once, and goes on during updateHttp(). Destroying this object aborts it.
//   HttpCall call({.address = server + "/time"});
//   co_await until([&] { return call.done(); });
class HttpCall {
 public:
  explicit HttpCall(HttpRequest);
  HttpCall(HttpCall&&) noexcept;
  HttpCall& operator=(HttpCall&&) noexcept;
  ~HttpCall();

  bool done() const;
  const HttpResponse& response() const;  // complete when done() is true

 private:
  friend void updateHttp(std::chrono::milliseconds);
  struct Transfer;
  std::unique_ptr<Transfer> m_transfer;
};

// Continues all HTTP requests, and waits at most `wait` for data. Call this regularly, on the main thread.
void updateHttp(std::chrono::milliseconds wait = {});
int unfinishedHttpCalls();  // number of requests that are not done; only tests use it
