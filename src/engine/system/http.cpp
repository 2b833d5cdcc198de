#include "engine/system/http.h"

#include <algorithm>
#include <curl/curl.h>
#include <stdexcept>

#include "engine/formats/utf8.h"
#include "engine/system/address.h"

namespace {
// The most bytes that the body of a response may have. Without a limit, a server could fill the memory.
constexpr size_t largestBody = 64 << 20;

int unfinished = 0;

// Returns curl's object for all requests. It is never freed, because a request may live until the process
// ends.
CURLM* curlMultiHandle() {
  static CURLM* all = curl_multi_init();
  return all;
}

std::string_view find(const HttpHeaders& headers, std::string_view name) {
  const auto found =
      std::ranges::find_if(headers, [&](auto& header) { return equalIgnoringCase(header.first, name); });
  return found == headers.end() ? std::string_view() : found->second;
}

// Throws if a header contains a line break: the server would read the text after it as another header.
HttpRequest checked(HttpRequest request) {
  for (const auto& [name, value] : request.headers) {
    if ((name + value).find_first_of(std::string_view("\r\n\0", 3)) == std::string::npos) continue;
    throw std::runtime_error("the header " + name + " must be one line");
  }
  return request;
}

// Returns the index at which the host begins, behind "http://".
size_t startOfHost(std::string_view address) {
  // An address without a host can still contain "://", as in "/a?x=http://b".
  const size_t scheme = address.starts_with('/') ? address.npos : address.find("://");
  return scheme == address.npos ? 0 : scheme + 3;
}
}  // namespace

std::string_view requestTarget(std::string_view address) {
  return address.substr(std::min(address.find_first_of("/?#", startOfHost(address)), address.size()));
}

std::string_view pathOf(std::string_view address) {
  // Find the path exactly as a proxy in front of the server does: otherwise, requests that the proxy forbids
  // could get through.
  const std::string_view asked = requestTarget(address);
  return asked.starts_with('/') ? asked.substr(0, asked.find_first_of("?#")) : "/";
}

bool isOnThisDevice(std::string_view address) {
  address.remove_prefix(startOfHost(address));
  const std::string_view host = address.substr(0, address.find_first_of("/?#"));
  const std::string_view name = host.substr(0, host.starts_with('[') ? host.find(']') + 1 : host.find(':'));
  const bool isNumber = name.find_first_not_of("0123456789.") == name.npos;
  return equalIgnoringCase(name, "localhost") || name == "[::1]" || (isNumber && name.starts_with("127."));
}

std::string_view HttpRequest::header(std::string_view name) const { return find(headers, name); }
std::string_view HttpResponse::header(std::string_view name) const { return find(headers, name); }

struct HttpCall::Transfer {
  HttpRequest request;
  HttpResponse response;
  bool done = false;
  CURL* curl = curl_easy_init();
  curl_slist* headers = nullptr;
  char error[CURL_ERROR_SIZE] = "";

  explicit Transfer(HttpRequest r) : request(checked(std::move(r))) {
    addHeaders();
    set(CURLOPT_PRIVATE, this);
    set(CURLOPT_ERRORBUFFER, error);
    set(CURLOPT_URL, escapeInvalidUrlCharacters(request.address).c_str());
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    // Follow redirections only if the request has no headers and no body: another server must not get them.
    set(CURLOPT_FOLLOWLOCATION, long{request.headers.empty() && request.body.empty()});
    set(CURLOPT_MAXREDIRS, 10L);
    set(CURLOPT_ACCEPT_ENCODING, "");  // accept every compression that curl can unpack
    set(CURLOPT_TIMEOUT, long{request.timeout});
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_QUICK_EXIT, 1L);  // when a request is aborted, do not wait for the name server
    if (isOnThisDevice(request.address)) set(CURLOPT_PROXY, "");
    if (request.method == "POST") {
      set(CURLOPT_POST, 1L);
      set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
      set(CURLOPT_POSTFIELDS, request.body.c_str());
    }
    set(CURLOPT_HEADERFUNCTION, &takeHeader);
    set(CURLOPT_HEADERDATA, this);
    set(CURLOPT_WRITEFUNCTION, &takeBody);
    set(CURLOPT_WRITEDATA, this);
    curl_multi_add_handle(curlMultiHandle(), curl);
    ++unfinished;
  }
  ~Transfer() {
    if (!done) --unfinished;
    curl_multi_remove_handle(curlMultiHandle(), curl);
    curl_easy_cleanup(curl);
    curl_slist_free_all(headers);
  }

  void end(CURLcode result) {
    done = true;
    --unfinished;
    long status = 0;
    curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &status);
    response.status = static_cast<int>(status);
    if (result != CURLE_OK && response.error.empty())
      response.error = *error ? error : curl_easy_strerror(result);
  }

 private:
  void set(CURLoption option, auto value) { curl_easy_setopt(curl, option, value); }

  void addHeaders() {
    // Leave out the header "Expect". With it, curl would first ask the server whether it may send a large
    // body.
    headers = curl_slist_append(headers, "Expect:");
    for (const auto& [name, value] : request.headers) {
      headers = curl_slist_append(headers, (value.empty() ? name + ";" : name + ": " + value).c_str());
    }
    set(CURLOPT_HTTPHEADER, headers);
  }

  static size_t takeHeader(const char* text, size_t, size_t size, void* self) {
    auto& response = static_cast<Transfer*>(self)->response;
    const std::string_view line(text, size);
    if (line.starts_with("HTTP/")) {
      response.headers.clear();  // the headers so far belonged to an earlier response, such as a redirection
    } else if (const size_t colon = line.find(':'); colon != line.npos) {
      response.headers.emplace_back(line.substr(0, colon), trimmed(line.substr(colon + 1)));
    }
    return size;
  }

  static size_t takeBody(const char* bytes, size_t, size_t size, void* self) {
    auto& response = static_cast<Transfer*>(self)->response;
    if (response.body.size() + size > largestBody) {
      response.error = "the response is larger than 64 MB";
      return 0;
    }
    response.body.append(bytes, size);
    return size;
  }
};

HttpCall::HttpCall(HttpRequest request) : m_transfer(std::make_unique<Transfer>(std::move(request))) {
  // The first call connects, the second one sends: so a request to a server on this device is sent at once.
  for (int i = 0; i < 2; ++i) updateHttp();
}
HttpCall::HttpCall(HttpCall&&) noexcept = default;
HttpCall& HttpCall::operator=(HttpCall&&) noexcept = default;
HttpCall::~HttpCall() = default;
bool HttpCall::done() const { return m_transfer->done; }
const HttpResponse& HttpCall::response() const { return m_transfer->response; }

void updateHttp(std::chrono::milliseconds wait) {
  if (!unfinished) return;
  if (wait.count()) curl_multi_poll(curlMultiHandle(), nullptr, 0, static_cast<int>(wait.count()), nullptr);
  int running = 0, left = 0;
  curl_multi_perform(curlMultiHandle(), &running);
  while (const CURLMsg* news = curl_multi_info_read(curlMultiHandle(), &left)) {
    if (news->msg != CURLMSG_DONE) continue;
    HttpCall::Transfer* transfer = nullptr;
    curl_easy_getinfo(news->easy_handle, CURLINFO_PRIVATE, &transfer);
    transfer->end(news->data.result);
  }
}

int unfinishedHttpCalls() { return unfinished; }
