#pragma once
#include <chrono>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// ---- An address such as "http://host:80/a/b?x=http://c", or only what is asked there, as a server hears it.
// A proxy reads it in the same way: else it would let pass what it forbids.
std::string_view pathOf(std::string_view address);         // "/a/b"; "/" if there is none
std::string_view requestTarget(std::string_view address);  // "/a/b?x=http://c"
bool isOnThisDevice(std::string_view address);

using HttpHeaders = std::vector<std::pair<std::string, std::string>>;

struct HttpRequest {
  std::string address;
  std::string method = "GET";  // or "POST", with a body
  HttpHeaders headers;
  std::string body;
  int timeout = 0;  // in seconds; 0: as long as it takes

  std::string_view header(std::string_view name) const;  // capitals do not matter; empty if there is none
};

struct HttpResponse {
  int status = 0;  // 0 if none arrived
  HttpHeaders headers;
  std::string body;
  std::string error;  // why the network failed; empty if all has arrived

  std::string_view header(std::string_view name) const;  // likewise
};

// A request on its way. It is sent when it is made, goes on during updateHttp() and never blocks; when it
// goes out of scope before its end, it is aborted.
//   HttpCall call({.address = server + "/time"});
//   co_await until([&] { return call.done(); });
class HttpCall {
 public:
  explicit HttpCall(HttpRequest);
  HttpCall(HttpCall&&) noexcept;
  HttpCall& operator=(HttpCall&&) noexcept;
  ~HttpCall();

  bool done() const;
  const HttpResponse& response() const;  // whole once it is done

 private:
  friend void updateHttp(std::chrono::milliseconds);
  struct Transfer;
  std::unique_ptr<Transfer> m_transfer;
};

// Once a frame, on the main thread. With `wait` it first waits for news, but not longer.
void updateHttp(std::chrono::milliseconds wait = {});
int openHttpCalls();  // that are not done
